/*
 * Runs the training of a warrior as a cycle of request, waiting result and decision. The result
 * lives in the model, and result() reads it anew whenever the page must know which of its two
 * states it is in. With none waiting the buttons return or train; with one they give it up, train
 * again or confirm it. Server answers lead back to updateDevelopResult, which sets buttons and
 * figures from the model.
 */
#include "scenes/game/warrior/WarriorDevelopView.h"

#include "core/Log.h"
#include "managers/DataManager.h"
#include "model/ConfigModel.h"
#include "model/SoundModel.h"
#include "model/item/ItemModel.h"
#include "model/user/UserModel.h"
#include "model/warrior/WarriorModel.h"
#include "network/HttpClient.h"
#include "scenes/game/warrior/WarriorLook.h"

using namespace warrior;

namespace {

constexpr float kPictureScale = 0.83f;
constexpr eng::Color3 kGain{0, 255, 0}, kLoss{255, 0, 0};

/// In the order of the captions.
enum ButtonTag { kReturn = 87653, kTen, kOne, kAgain, kConfirm, kGiveUp };
/// What the server is told to do with a result.
enum ConfirmAct : unsigned { kKeep = 2, kDrop = 3 };
// The values are the numbers under which the sounds are asked for.
enum Sound : uint32_t { kTrains, kTrained };

void playTraining(Sound number) {
    sounds()->playCommonEffectSound("warrior_dev", number);
}

}  // namespace

uint32_t WarriorDevelopView::pillsFor(unsigned type) {
    // Types 1 and 2 take one pill, 3 and 4 the configured number.
    return type > kPillsAndPoints ? configUnsigned("WARRIOR_DEV_ONCE_MAX") : 1;
}

uint32_t WarriorDevelopView::pointsFor(unsigned type) {
    // Points are paid per pill: if the configured number were 10 and the cost 20, type 4 would
    // need 200 and type 3 none.
    return type % 2 == 0 ? pillsFor(type) * configUnsigned("WARRIOR_DEV_COST") : 0;
}

bool WarriorDevelopView::init() {
    if (!DLayer::init() || !addLayout(this, "SN_ui/ccb/sn_peiyang/SN_peiyang")) return false;
    for (DButton* button : m_pButtons) whenTapped(button, this, &WarriorDevelopView::BottomButtonsCallBack);
    whenTapped(m_pCloseButton, this, &WarriorDevelopView::closeCallBack);
    // The buttons get the tags 1 and 2, which selectCallBack takes over as the type.
    for (int type = kPills; DButton * button : m_pSelectButtons)
        whenTapped(button, this, &WarriorDevelopView::selectCallBack, type++);
    return true;
}

void WarriorDevelopView::onEnter() {
    const PotBuff* waiting = result();
    // A waiting result brings its type along, so that training again repeats it. This comes before
    // the base's onEnter, because filling the page reads m_type.
    m_type = waiting && waiting->type ? waiting->type : kPills;
    WarriorPage::onEnter();
    models()->getItemModel()->observeOnScene(this, &WarriorDevelopView::updatePills, "update itemNum");
    showSimpleBar(this);
}

const PotBuff* WarriorDevelopView::result() const {
    // Null without a warrior too, so whoever has got a result may use m_warrior.
    return m_warrior ? warriors()->getWarriorPotBuff(m_warrior) : nullptr;
}

// --- the warrior ---

void WarriorDevelopView::updateWarriorDevelop() {
    const int grade = m_warrior->getColorGrade();
    m_card.show(m_warrior, resources()->getWarriorIcon(int(m_warrior->getAvatarId()), kPictureScale, false));
    m_pWarriorGradeBg->setWarriorGrade(grade);
    showOnly(m_pColorGrades, grade - 1);
    showUpLevel();
    setLabel(m_pFight, m_warrior->computeWarriorForce());
    showFinalValues({m_pValues[0], m_pValues[1], m_pValues[2], m_pValues[3]}, m_warrior);
    setLabel(m_pPot, m_warrior->getPotential());
    updateSelectButtons();
    updateDevelopResult();
}

void WarriorDevelopView::updatePills() {
    setLabel(m_pPill, itemsHeld(configUnsigned("ITEM_PEIYANGDAN")));
}

void WarriorDevelopView::showUpLevel() {
    const bool isReborn = m_warrior->getReborn();
    setLabel(m_pUpLevel, "+%d", shownUpLevel(m_warrior));
    setLabel(m_pRebornUpLevel, shownUpLevel(m_warrior));
    showIf(m_pUpLevel, !isReborn);
    // The label's parent is switched, so that what stands around the number goes with it.
    if (m_pRebornUpLevel) showIf(m_pRebornUpLevel->getParent(), isReborn);
}

// --- the result ---

void WarriorDevelopView::updateDevelopResult() {
    const PotBuff* waiting = result();
    changeDevelopButtonState(!waiting);
    setDevelopResultInfoVisible(waiting);
    if (waiting) showResult(*waiting);
}

void WarriorDevelopView::setDevelopResultInfoVisible(bool isVisible) {
    for (size_t i = 0; i < m_pAdded.size(); ++i)
        showIf({m_pAdded[i], m_pUpArrows[i], m_pDownArrows[i]}, isVisible);
    showIf({m_pExpendPot, m_pExpendPill}, isVisible);
}

void WarriorDevelopView::showResult(const PotBuff& result) {
    setLabel(m_pExpendPot, "- %d", result.cost);
    // The pills come from the result's own type, as the player may have selected another since.
    setLabel(m_pExpendPill, "- %d", pillsFor(result.type));
    // The result has no change of speed, so the fourth property gets 0.
    for (size_t i = 0; int change : {result.attack, result.defence, result.hp, 0}) showChange(i++, change);
}

void WarriorDevelopView::showChange(size_t property, int change) {
    // Negative numbers bring their own sign: -5 stays "-5", 3 becomes "+3". Zero reads "+0" in the
    // colour of a gain, with no arrow.
    setLabel(m_pAdded[property], "%s%d", change < 0 ? "" : "+", change);
    tint(m_pAdded[property], change < 0 ? kLoss : kGain);
    showIf(m_pUpArrows[property], change > 0);
    showIf(m_pDownArrows[property], change < 0);
}

void WarriorDevelopView::changeDevelopButtonState(bool isNormal) {
    const std::array<int, 3> tags =
        isNormal ? std::array<int, 3>{kReturn, kTen, kOne} : std::array<int, 3>{kGiveUp, kAgain, kConfirm};
    hideAll(m_pTexts);
    for (size_t i = 0; i < tags.size(); ++i) {
        // The tag decides both what a tap does and which caption shows: kConfirm less kReturn is
        // 4, the index of TextConfirm. ButtonTag and m_pTexts must therefore keep the same order.
        if (MenuItem* item = menuItemOf(m_pButtons[i])) item->setTag(tags[i]);
        showIf(m_pTexts[size_t(tags[i] - kReturn)], true);
    }
    // Without potential a result would be kept for nothing, or lost to the next one.
    enableIf(m_pButtons[1], isNormal || m_warrior->getPotential() > 0);
}

// --- the buttons ---

void WarriorDevelopView::updateSelectButtons() {
    // Even types cost points and belong to the second button, whatever the number of pills.
    selectOnly(m_pSelectButtons, m_type % 2 == 0 ? 1 : 0);
}

void WarriorDevelopView::selectCallBack(Object* sender) {
    m_type = unsigned(tagOf(sender));
    updateSelectButtons();
}

void WarriorDevelopView::BottomButtonsCallBack(Object* sender) {
    // Whether points are used survives the choice of number: from type 2, kTen leads to 4 and kOne
    // back to 2. kAgain takes the type as it stands.
    const bool usesPoints = m_type % 2 == 0;
    switch (tagOf(sender)) {
        case kReturn:
            return closeCallBack();
        case kTen:
            m_type = usesPoints ? kManyPillsAndPoints : kManyPills;
            return developWarrior();
        case kOne:
            m_type = usesPoints ? kPillsAndPoints : kPills;
            return developWarrior();
        case kAgain:
            return developWarrior();
        case kConfirm:
            return confirmButtonCallBack();
        case kGiveUp:
            return giveUpCallBack();
        default:
            eng::log("error button tag in WarriorDevelopView::BottomButtonsCallBack");
    }
}

bool WarriorDevelopView::canDevelop() const {
    const uint32_t pill = configUnsigned("ITEM_PEIYANGDAN");
    if (!m_warrior->checkDevelopLevel()) {
        tip("WarriorLevel%dCantDev", WarriorCurInfo::kDevelopLevel);
        return false;
    }
    // The game is told which item is short, and the points are not looked at until there are
    // enough pills.
    if (pillsFor(m_type) > itemsHeld(pill)) {
        postToGame("not enough items", eng::Integer::create(int32_t(pill)));
        return false;
    }
    return !lacksPoints(pointsFor(m_type));
}

void WarriorDevelopView::developWarrior() {
    if (!m_warrior || !canDevelop()) return;
    playTraining(kTrains);
    // With a result waiting two requests are needed, and the second is sent from onKeptBeforeNext
    // once the first has succeeded.
    if (!result()) return sendDevelop();
    // Training again keeps what there is.
    gameServer()->confDevelopWarrior(m_warrior->getWid(), kKeep,
                                     {this, &WarriorDevelopView::onKeptBeforeNext});
}

void WarriorDevelopView::onKeptBeforeNext(const Json::Value& request, const Json::Value& answer) {
    const uint32_t wid = JsonView(request)["wid"];
    // The page may have been left or given another warrior since the request, so training goes on
    // just for the one asked about.
    if (succeeded(answer) && isRunning() && m_warrior && m_warrior->getWid() == wid) return sendDevelop();
    onAnswer(request, answer);
}

void WarriorDevelopView::sendDevelop() {
    gameServer()->developWarrior(m_warrior->getWid(), m_type, {this, &WarriorDevelopView::onAnswer});
}

void WarriorDevelopView::confirmButtonCallBack() {
    // The result may be gone by the time of the tap; then the buttons are merely brought up to
    // date.
    if (!result()) return updateDevelopResult();
    playTraining(kTrained);
    gameServer()->confDevelopWarrior(m_warrior->getWid(), kKeep, {this, &WarriorDevelopView::onAnswer});
}

void WarriorDevelopView::giveUpCallBack() {
    if (!result()) return updateDevelopResult();
    gameServer()->confDevelopWarrior(m_warrior->getWid(), kDrop, {this, &WarriorDevelopView::onAnswer});
}

/// The model says what waits, whether the server has agreed or not.
void WarriorDevelopView::onAnswer(const Json::Value&, const Json::Value&) {
    if (isRunning()) updateDevelopResult();
}
