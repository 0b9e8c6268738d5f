#pragma once

#include <json/forwards.h>

#include "scenes/game/common/Screen.h"
#include "scenes/game/pve/PveDelegate.h"

/// Sells power for points, as often a day as the player's VIP level allows. On the super weapon's page it
/// sells that weapon's points instead.
class RecoverPower : public DPopup, public LayoutOwner {
public:
    using DPopup::init;
    bool init() override;
    void onEnter() override;

    /// The campaign, when this is one of its popups.
    PveDelegate* getDelegate() const { return m_delegate; }
    void setDelegate(PveDelegate* delegate) { m_delegate = delegate; }
    bool getIsSwordPage() const { return m_isSwordPage; }
    void setIsSwordPage(bool isSwordPage) { m_isSwordPage = isSwordPage; }
    static uint32_t getSwordRemainTimes();

private:
    /// What is on sale: today's purchases, and the price and gain of one.
    struct Offer {
        uint32_t made, allowed, left, price, gain;
    };
    Offer offer() const;
    void fetchPrices();
    void updateView();
    void setCount(uint32_t count);

    void addCallBack() { setCount(m_count + 1); }
    void addMaxCallBack() { setCount(offer().left); }
    void subCallBack() { setCount(m_count - 1); }
    void subMinCallBack() { setCount(1); }
    void submitCallBack();
    void buyCallBack(const Json::Value& request, const Json::Value& answer);
    void closeCallBack();

    WeakRef<PveDelegate> m_delegate;
    bool m_isSwordPage = false;
    uint32_t m_count = 1;

    Member<Label> m_pTodayCurrent{this, "m_pTodayCurrent"};
    Member<Label> m_pTodayTotal0{this, "m_pTodayTotal0"};
    Member<BitmapLabel> m_pCount{this, "m_pCount"};
    Member<Label> m_pCost{this, "m_pCost"};
    Member<BitmapLabel> m_pPower{this, "m_pPower"};
    Member<Node> m_pFontSword{this, "m_pFontSword"};
    Member<MenuItem> m_pSubMinButton{this, "m_pSubMinButton"};
    Member<DButton> m_pSubButton{this, "m_pSubButton"};
    Member<DButton> m_pAddButton{this, "m_pAddButton"};
    Member<DButton> m_pAddMaxButton{this, "m_pAddMaxButton"};
    Member<DButton> m_pSubmitButton{this, "m_pSubmitButton"};
    Member<DButton> m_pCannelButton{this, "m_pCannelButton"};
    Member<DButton> m_pCloseButton{this, "m_pCloseButton"};
    Callbacks m_callbacks{this, {{"subMinCallBack", &RecoverPower::subMinCallBack}}};
};
