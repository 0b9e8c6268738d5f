/*
 * Offers the draws and keeps their prices, tickets and counters current. fetch asks the model for
 * the cards, and the events registered in onEnter bring the results back: updateView hands the
 * cards to the buttons, and updateState refreshes the premium part. A tap goes through drawCard,
 * which checks the means before the animation starts. The panel with the premium draws is taken
 * out of the layout once, during init, and lives in a popup of its own that is opened and closed
 * as needed.
 */
#include "scenes/game/lottery/Lottery.h"

#include "managers/DataManager.h"
#include "model/ConfigModel.h"
#include "model/activity/ActivityModel.h"
#include "model/item/ItemModel.h"
#include "scenes/game/Game.h"
#include "scenes/game/activity/ActivitySoulExchange.h"
#include "scenes/game/common/UserInfoView.h"

using card::CardType;

bool Lottery::initWithDelegate(SoulExchangeDelegate* delegate) {
    if (!DLayer::init() || !addLayout(this, "SN_ui/ccb/sn_shop/SN_beibao_chouka", {cardButtonLoader()}))
        return false;
    // With a delegate the soul exchange goes in as the head; otherwise the screen shows the
    // player's info itself.
    if (delegate)
        delegate->addHead(eng::create<ActivitySoulExchange>());
    else
        UserInfoView::showIn(this);
    whenTapped(m_pDBtnClose, this, &Lottery::closeMorePop);
    fitScreen();
    moveMoreToPopup();
    fetch();
    return true;
}

void Lottery::fetch() {
    lottery()->getCardInfo();
}

/// Into the middle of the screen.
void Lottery::moveMoreToPopup() {
    const Size size = m_pNodeMore->getContentSize();
    // A node can have only one parent, so it must leave the layout before the popup takes it in.
    m_pNodeMore->removeFromParent();
    m_pNodeMore->setPosition((kDesignSize.width - size.width) / 2,
                             (kDesignSize.height - size.height - heightShortfall()) / 2);
    // Stays hidden until moreCallBack has filled it.
    showIf(m_pNodeMore, false);
    m_more = eng::create<DPopup>();
    m_more->addChild(m_pNodeMore);
}

/// The prices stand in nodes that fit themselves to the screen, and the buttons go with them.
void Lottery::fitScreen() {
    const float lacking = heightShortfall();
    // Half of what the screen lacks: with 80 missing, each button moves down by 40.
    for (auto& button : m_pBtns) button->setPositionY(button->getPositionY() - lacking / 2);
    // A shortfall of up to 1 keeps the layout's own pictures.
    if (lacking <= 1) return;
    constexpr const char* kPictures[] = {"yiyidibai", "yiqidangqian", "wanfumokai"};
    // The names follow the order of the buttons, and there must be one for each button.
    for (size_t i = 0; i < m_pBtns.size(); ++i) {
        const std::string picture = eng::format("SN_ui/chouka/sn_ck_btn_%s_ip4", kPictures[i]);
        m_pBtns[i]->setNormalImage(Sprite::create(picture + ".png"));
        m_pBtns[i]->setSelectedImage(Sprite::create(picture + "_up.png"));
    }
}

void Lottery::onEnter() {
    DLayer::onEnter();
    lottery()->observeOnScene(this, &Lottery::updateView, "card inited");
    // Tickets come and go.
    models()->getItemModel()->listenOnScene(this, &Lottery::updateView, "update itemNum");
    lottery()->listenOnScene(this, &Lottery::onCardDraw, "card draw");
    gameCenter()->listenOnScene(this, &Lottery::fetch, "fetched anew");
    // The premium card reports its own changes, which touch only the premium part, so the full
    // updateView isn't needed.
    if (card::CardInfo* premium = lottery()->getCardInfoByType(CardType::Premium))
        premium->listenOnScene(this, &Lottery::updateState, "card info changed");
}

void Lottery::updateView() {
    // Card types count from 1, so button 0 shows type 1. Until the model is synced the buttons get
    // null and hide their prices.
    for (size_t i = 0; i < m_pCards.size(); ++i)
        m_pCards[i]->setCard(lottery()->isSynced ? lottery()->getCardInfoByType(CardType(i + 1)) : nullptr);
    const card::CardInfo* one = lottery()->getCardInfoByType(CardType::Premium);
    const card::CardInfo* ten = lottery()->getCardInfoByType(CardType::PremiumTen);
    setLabel(m_pBMFPriceOne, one ? one->getPrice() : 0);
    setLabel(m_pBMFPriceTen, ten ? ten->getPrice() : 0);
    updateState();
}

void Lottery::updateState() {
    const card::CardInfo* premium = lottery()->getCardInfoByType(CardType::Premium);
    const bool costs = premium && premium->isCost(), hasTicket = card::hasTicketFor(CardType::Premium);
    // One of these three shows: free, paid without a ticket, or paid with one. A ticket is not
    // offered while the draw is free.
    showIf(m_pNodeFree, !costs);
    showIf(m_pNodeGold, costs && !hasTicket);
    showIf(m_pItemCost, costs && hasTicket);
    // These are the counters of the ordinary draws, not of the special ones.
    m_counters.show(false);
}

// --- draws ---

bool Lottery::offers(CardType type) const {
    // Relies on the order of the enum: every type from Token to PremiumTen counts as offered here.
    return type >= CardType::Token && type <= CardType::PremiumTen;
}

void Lottery::drawCard(CardType type) {
    const card::CardInfo* card = offered(type);
    if (!card) return;
    // Token draws cost an item, so running out of it gets a tip of its own instead of the one for
    // lacking points.
    if (type == CardType::Token && itemsHeld(configUnsigned("ZHAOMULING_ITEM")) == 0)
        return tip("zhaomulingnotenough");
    canPay(*card) ? showAnimation(type) : lackPoints();
}

void Lottery::onCardDraw() {
    updateView();
    showDrawn();
}

// --- taps ---

void Lottery::menuCallBack(Object* sender) {
    showIf(m_pSoulNode, false);
    // The tag of the tapped item is the number of its card type.
    drawCard(CardType(tagOf(sender)));
}

void Lottery::moreCallBack() {
    // The panel is brought up to date while still hidden, then made visible and opened.
    showSoulPoints();
    updateState();
    showIf(m_pNodeMore, true);
    game()->openPopup(m_more);
}

void Lottery::showSoulPoints() {
    constexpr int kPremium = 2, kPremiumTen = 3;
    const activity::SoulPointInfo* points = models()->getActivityModel()->getSoulPointInfo();
    // The points are shown only while the activity is open; the labels are filled in either case.
    showIf(m_pSoulNode, points->isOpen());
    setLabel(m_pBMFSoulLeft, "+%d", points->getSoulPointFromCardAtIndex(kPremium));
    setLabel(m_pBMFSoulRight, "+%d", points->getSoulPointFromCardAtIndex(kPremiumTen));
}

void Lottery::closeMorePop() {
    showIf(m_pSoulNode, false);
    // The popup is kept, and moreCallBack opens the same one again.
    m_more->closePopup();
}
