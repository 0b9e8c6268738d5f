/*
 * Shows one drawn warrior, and holds the closing that LotteryResult shares with the tenfold
 * result. init prepares the popup with its buttons hidden; setData fills it once, which also lets
 * closeCallBack work, and a part of a tenfold draw then starts a timer that closes it. Opening the
 * details stops that timer, and closing them starts it anew.
 */
#include "scenes/game/lottery/LotteryEffect.h"

#include "model/warrior/WarriorModel.h"
#include "scenes/game/common/Armatures.h"

using card::CardType;

namespace {

constexpr int kAutoCloseTag = 1;

}  // namespace

void LotteryResult::closeCallBack() {
    if (!m_isFilled) return;
    // The callback may drop the owner's last reference, and this object is still needed for the
    // lines below.
    Ref<LotteryResult> hold(this);
    m_closed(this);
    if (m_delegate && tellsOfClosing()) m_delegate->onClose();
    removeFromParent();
}

bool LotteryEffect::init() {
    if (!DPopup::init() || !addLayout(this, "SN_ui/ccb/sn_shop/SN_beibao_chouka_3ji", {cardButtonLoader()}))
        return false;
    m_details = addDetails(this, 2);
    m_armature = resources()->getUIAnimateOnly("lottery0", sp::ZORDER);
    hideAll({m_pBtnNode, m_pHeroOwned});
    whenTapped(m_pCloseButton, this, &LotteryEffect::closeCallBack);
    whenTapped(m_pCheckButton, this, &LotteryEffect::checkCallBack);
    whenTapped(m_pCheckButtonTen, this, &LotteryEffect::checkCallBack);
    whenTapped(m_pDBtnContinue, this, &LotteryEffect::onceMoreCallBack);
    return true;
}

void LotteryEffect::setData(warrior::WarriorBaseInfo* warrior, CardType type) {
    if (!warrior || m_isFilled) return;
    m_warrior = warrior;
    m_type = type;
    m_isFilled = true;
    // What was beneath shines through.
    setOpacity(0);
    showFigure();
    showWarrior();
    showDrawKind();
    showIf(m_pBtnNode, true);
    startAutoClose();
}

void LotteryEffect::showFigure() {
    if (!m_armature) return;
    showInBone(m_armature, "grade2",
               Sprite::create(eng::format("SN_ui/all/heroGradeFont%d.png", m_warrior->getColorGrade())));
    if (Sprite* figure = resources()->getWarriorIcon(int(m_warrior->getWarriorId()))) {
        figure->setAnchorPoint({0.5f, 0.5f});
        figure->setPositionY(25);
        showInBone(m_armature, "hero", figure);
    }
    // A heightShortfall of 100 puts the figure 75 below the middle of the design size.
    m_armature->setPosition(kDesignSize.width / 2, kDesignSize.height / 2 - 0.75f * heightShortfall());
    addChild(m_armature, 1, kNoTag);
    playMovement(m_armature, 0);
}

void LotteryEffect::showWarrior() {
    showGrade(m_pGrade, m_warrior->getColorGrade());
    showGrade(m_pGradeName, m_warrior->getColorGrade());
    m_pGrade->hideGradeLabel();
    setLabel(m_pTTFWarriorName, m_warrior->getWarriorName());
    setLabel(m_pZizhiNum, tr(std::to_string(m_warrior->getQuality())));
}

void LotteryEffect::showDrawKind() {
    m_pCard->setCard(lottery()->getCardInfoByType(m_type));
    showEither({m_pNodeOne, m_pNodeBack}, {m_pNodeTen, m_pNodeGoon}, !card::isTenfold(m_type));
    // Both tenfold kinds fail this test, so the counters are seen with single premium and special
    // draws.
    showIf(m_pNodeTips, m_type == CardType::Premium || m_type == CardType::Special);
    m_counters.show(card::isSpecial(m_type));
}

void LotteryEffect::startAutoClose() {
    constexpr float kSeconds = 5;
    // Single draws get no timer and wait for the player.
    if (card::isTenfold(m_type)) callAfter(this, kSeconds, &LotteryEffect::closeCallBack, kAutoCloseTag);
}

void LotteryEffect::onBackKey() {
    if (!closeDetails()) closeCallBack();
}

// --- details ---

void LotteryEffect::checkCallBack() {
    if (!m_warrior) return;
    stopActionByTag(kAutoCloseTag);
    showDetails(m_details, this, warrior::WarriorCurInfo::create(m_warrior));
}

bool LotteryEffect::closeDetails() {
    // The result tells onBackKey whether the key has been used up on the details. If they were not
    // open, the timer must not be started a second time.
    if (!m_details->close()) return false;
    startAutoClose();
    return true;
}

void LotteryEffect::closeInfoView(WarriorViewType type) {
    WarriorDelegate::closeInfoView(type);
    closeDetails();
}
