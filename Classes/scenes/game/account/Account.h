#pragma once

#include "scenes/game/account/AccountDelegate.h"
#include "scenes/game/common/DetailHolder.h"
#include "scenes/game/common/Screen.h"

/// Where the player buys points and sees what his VIP level brings, a page at a time.
class Account : public DLayer, public AccountDelegate {
public:
    bool init() override;
    void onEnter() override;

    void showInfo(AccountType page) override;
    void closeInfo() override;
    void recharge(platform::RechargeInfo* product) override;
    void showInfoView(InventoryType type, item::ItemInfo* item, Object* sender) override;
    void closeInfoView(InventoryType) override { m_details->close(); }

private:
    void updateView();
    template <class Page>
    void showPage();

    AccountType m_page = kAccountNone;
    /// The player had paid when the page was shown.
    bool m_isPayed = false;
    Ref<DetailHolder> m_pages, m_details;
};
