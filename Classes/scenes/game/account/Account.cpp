/*
 * Switches between the recharge and VIP pages in one holder and shows item details in a second
 * one. Pages call back through the delegate that showPage sets. A notice about the player leads to
 * updateView, which changes the page only when the paid state differs from the one that showInfo
 * recorded.
 */
#include "scenes/game/account/Account.h"

#include "model/platform/PlatformModel.h"
#include "model/user/UserModel.h"
#include "scenes/game/Game.h"
#include "scenes/game/account/RechargeView.h"
#include "scenes/game/account/VipView.h"

bool Account::init() {
    if (!DLayer::init()) return false;
    m_pages = addDetails(this, 0);
    m_pages->setPositionY(heightShortfall() / 2);
    m_details = addDetails(this, 1);
    showInfo(kAccountRecharge);
    return true;
}

void Account::onEnter() {
    DLayer::onEnter();
    player()->observeOnScene(this, &Account::updateView, "update useinfo");
}

void Account::updateView() {
    // The pages follow the player by themselves; only his first payment brings another one.
    if (m_page == kAccountRecharge && m_isPayed != player()->isPayed()) showInfo(kAccountRecharge);
}

template <class Page>
void Account::showPage() {
    auto page = m_pages->kept<Page>();
    if (page) page->setDelegate(this);
    m_pages->show(page);
}

void Account::showInfo(AccountType page) {
    m_page = page;
    m_isPayed = player()->isPayed();
    if (page == kAccountVip) return showPage<VipView>();
    // Any other type, such as kAccountNone, hands the holder null instead of a page.
    if (page != kAccountRecharge) return m_pages->show(nullptr);
    m_isPayed ? showPage<RechargeView>() : showPage<RechargeFirstView>();
}

void Account::closeInfo() {
    game()->NavigateTo(navigation::kNavHome, false, nullptr, true);
}

void Account::recharge(platform::RechargeInfo* product) {
    // The order call takes no argument, so the product has to be in the model before it.
    platformModel()->setRechargeInfo(product);
    platformModel()->getChargeOrder();
}

void Account::showInfoView(InventoryType, item::ItemInfo* item, Object*) {
    showDetails(m_details, this, item);
}
