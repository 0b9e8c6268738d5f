/*
 * Assembles the shop from product pages and the card draws, and acts as their delegate. Taps in a
 * page come back as showInfoView or showAvatar and open the shared details holder, while panels
 * passed to addHead sit in a node visible only on the card draws tab. The place of that tab
 * varies, so addPages records it for the other methods.
 */
#include "scenes/game/mall/Mall.h"

#include "managers/DataManager.h"
#include "model/avatar/AvatarModel.h"
#include "model/lottery/LotteryModel.h"
#include "model/user/UserModel.h"
#include "scenes/game/Game.h"
#include "scenes/game/activity/ActivitySoulExchange.h"
#include "scenes/game/common/UserInfoView.h"
#include "scenes/game/lottery/Lottery.h"

using namespace mall;

bool Mall::initWithTab(bool openOnCardDraw) {
    if (!DLayer::init() || !addLayout(this, "SN_ui/ccb/sn_shop/SN_shop")) return false;
    // Made before the pages, since SelectTabAtIndex and addHead both use it without a test.
    m_head = Node::create();
    addChild(m_head, 1);
    addPages();
    // Needs addPages to have run, which sets both m_tabs and m_cardDraws.
    if (openOnCardDraw) m_tabs->selectedTab(m_cardDraws);
    m_details = addDetails(this, 2);
    shop()->syncFromServer();
    return true;
}

/// A kind without products has no page.
void Mall::addPages() {
    std::vector<Tab> pages;
    auto add = [&](eng::Node* page, const char* title) {
        if (page) pages.push_back({page, eng::format("SN_ui/beibao/sn_bb_wenzi_%s.png", title)});
    };
    auto addProducts = [&](ProductType type, const char* title) {
        auto page = MallView::create(type, shortened(m_pContainer).size);
        if (page) page->setDelegate(this);
        add(page, title);
    };
    addProducts(kProductTypeItem, "daoju_x");
    // Taken just before the card draws are added, so it equals the number of pages in front: 1
    // with an item page, 0 when that page is missing.
    m_cardDraws = int(pages.size());
    add(Lottery::create(this), "chouka");
    addProducts(kProductTypeVipPk, "libao");
    addProducts(kProductTypeDress, "shizhuang");
    TabLook look = kSmallTabs;
    look.margin = 25;
    look.gap = 15;
    look.headroom = 4;
    m_tabs = addTabs(m_pTableNode, m_pContainer, look, pages, this);
}

void Mall::onEnter() {
    DLayer::onEnter();
    UserInfoView::showIn(this);
    lottery()->observeOnScene(this, &Mall::showLotteryDing, "free draws changed");
    showEither(m_pSellButton, m_pSellButtonFirst, player()->isPayed());
}

void Mall::showLotteryDing() {
    constexpr float kCardsTabX = 230;
    m_pFreeCardBg->setPositionX(kCardsTabX);
    showBadge(m_pFreeCardBg, m_pFreeCardLabel, lottery()->getFreeCount());
}

void Mall::SelectTabAtIndex(DTabView*, unsigned index) {
    m_head->setVisible(int(index) == m_cardDraws);
}

void Mall::addHead(DLayer* panel) {
    m_head->addChild(panel);
}

void Mall::rechargeCallBack() {
    postToGame("show recharge");
}

// One press undoes one layer: the shop's own details first, then those of an exchange panel if it
// is the head's last child, and only then does it leave for home.
void Mall::onBackKey() {
    auto exchange = eng::as<ActivitySoulExchange>(m_head->getChildren().last());
    if (!m_details->close() && !(exchange && exchange->closeDetails()))
        game()->NavigateTo(navigation::kNavHome, false, nullptr, true);
}

// --- details ---

void Mall::showInfoView(InventoryType, item::ItemInfo* stack, Object*) {
    showDetails(m_details, this, stack);
}

void Mall::showAvatar(ProductInfo* product) {
    // A null product or an item id without a known dress opens nothing.
    auto dress =
        product
            ? models()->getAvatarModel()->getAvatarBaseInfoById(uint32_t(product->getBaseInfo()->getItemId()))
            : nullptr;
    if (dress) showDetails(m_details, this, dress);
}
