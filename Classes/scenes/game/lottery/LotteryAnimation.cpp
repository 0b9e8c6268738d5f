/*
 * Runs one draw's animation through three states, waiting, playing and ended, which never go back.
 * A touch on the cards leads through the price check to the playing state, where the delegate is
 * told to send the draw, and the last picture or the time limit ends it. The state is checked at
 * these steps, so a late or repeated call does nothing. Without a delegate the popup closes
 * itself.
 */
#include "scenes/game/lottery/LotteryAnimation.h"

#include "model/lottery/LotteryModel.h"
#include "scenes/game/Game.h"
#include "scenes/game/common/PriceQuestion.h"

using card::CardType;

bool LotteryAnimation::initWithType(CardType type) {
    if (!DPopup::init() || !addLayout(this, "SN_ui/ccb/sn_shop/SN_chouka_ani")) return false;
    m_type = type;
    m_pAnimateLottery->stop();
    showEither(m_pAnimateBack, m_pAnimateLottery, true);
    whenTapped(m_pBack, this, &LotteryAnimation::callBackCancel);
    return true;
}

/// Whatever takes it away, the game takes touches again.
void LotteryAnimation::onExit() {
    if (m_state == kPlaying) game()->setTouchEnable(true);
    DPopup::onExit();
    if (m_state != kWaiting) return;
    // A draw that has not begun never will, and its empty result would stay.
    m_state = kEnded;
    // The state is already kEnded here, because doCancel may close this popup again.
    if (m_delegate) m_delegate->doCancel(m_type);
}

bool LotteryAnimation::onTouchBegan(eng::Touch* touch, eng::Event* event) {
    if (!DPopup::onTouchBegan(touch, event)) return false;
    // They lie to the upper right of the node's place, whatever its anchor.
    const eng::Rect cards{m_pTouchNode->getPosition(), m_pTouchNode->getContentSize()};
    const Node* table = m_pTouchNode->getParent();
    if (table && cards.contains(table->convertToNodeSpace(touch->getLocation()))) askOrPlay();
    return true;
}

uint32_t LotteryAnimation::price() const {
    const card::CardInfo* card = lottery()->getCardInfoByType(m_type);
    return card ? card->getPrice() : 0;
}

void LotteryAnimation::askOrPlay() {
    const card::CardInfo* card = lottery()->getCardInfoByType(m_type);
    if (!card || m_state != kWaiting) return;
    if (!needsConfirmation(*card)) return startPlay();
    askForPrice(this, tr("cost_tips2", price()), &LotteryAnimation::price, &LotteryAnimation::askOrPlay,
                &LotteryAnimation::startPlay);
}

// A tenfold draw always asks. A single one asks if it costs, is no Token draw and has no ticket to
// pay for it.
bool LotteryAnimation::needsConfirmation(const card::CardInfo& card) const {
    if (card::isTenfold(m_type)) return true;
    return card.isCost() && m_type != CardType::Token && !card::hasTicketFor(m_type);
}

void LotteryAnimation::startPlay() {
    constexpr int kDraw = 2;
    constexpr float kLongest = 1.3f;
    // The question may be answered after the popup has left the waiting state, and a second draw
    // must not be sent.
    if (m_state != kWaiting) return;
    m_state = kPlaying;
    game()->setTouchEnable(false);
    m_pAnimateBack->stop();
    m_pAnimateShine->stop();
    showEither({m_pAnimateLottery}, {m_pAnimateBack, m_pAnimateShine}, true);
    m_pAnimateLottery->setDelegate(this);
    m_pAnimateLottery->playAtIndex(kDraw);
    // If animationComplete comes within the 1.3 seconds, this later call finds kEnded and does
    // nothing.
    callAfter(this, kLongest, &LotteryAnimation::animationEnd);
    if (m_delegate) m_delegate->doConfirm(m_type);
}

/// With its last picture or its longest time, whichever comes first.
void LotteryAnimation::animationEnd() {
    if (m_state != kPlaying) return;
    m_state = kEnded;
    game()->setTouchEnable(true);
    m_delegate ? m_delegate->animationEnded(m_type) : closePopup();
}

void LotteryAnimation::callBackCancel() {
    m_delegate ? m_delegate->doCancel(m_type) : closePopup();
}
