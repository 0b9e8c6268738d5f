/*
 * Walks the player through numbered sub-steps, each with its own layout, dialog and tap target. A
 * tap on a button is remembered as a point in the window, and shortly afterwards nextSubStep plays
 * it on the game, clears the old layout and shows the next sub-step. After the last one the step
 * reports its end, and the record's notice comes back through onStepFinished to the same
 * nextSubStep. The tutorial counts as running from the trigger until nextStep.
 */
#include "scenes/game/tutorials/StepEnForce.h"

#include <cfloat>
#include <utility>

#include "components/DCCBReader.h"
#include "core/Log.h"
#include "files/Settings.h"
#include "managers/DataManager.h"
#include "network/BusyLayer.h"
#include "network/HttpClient.h"
#include "scene/Director.h"
#include "scenes/game/Game.h"
#include "scenes/game/tutorials/Tutorial.h"

using namespace tutorial;

namespace {

constexpr float kFingerSeconds = 0.5f, kReplayDelay = 0.1f;

Point middleOf(const Node* node) {
    return {node->getContentSize().width / 2, node->getContentSize().height / 2};
}

}  // namespace

// --- the course ---

void StepEnForce::trigger() {
    Step::trigger();
    setRunning(true);
    nextSubStep();
}

void StepEnForce::setRunning(bool running) {
    models()->getTutorialModel()->setIsRunning(running);
    game()->setTutorialRunning(running);
}

// With three sub-steps, the call after the third raises the counter to 4 and asks the server to
// finish. The notice that follows calls this again, the counter becomes 5, and nextStep now finds
// the record complete and hands over. The layout of the last sub-step is kept meanwhile.
void StepEnForce::nextSubStep() {
    // The record is observed from init on, so its notice can arrive before the trigger.
    if (!isTriggered()) return;
    simTouch();
    // Once the step is skipped it stays so, and the notice of its end leads straight to the
    // handover.
    if (m_keyStepSkipped) return nextStep();
    if (m_subStep < m_info->getSteps()) {
        removeAllChildren();
        m_keyStepSkipped = checkWhetherNeedSkipKeyStep();
    }
    m_keyStepSkipped ? nextStep() : showNextSubStep();
}

void StepEnForce::showNextSubStep() {
    if (++m_subStep > m_info->getSteps()) return nextStep();
    loadUI();
    updateContentInfo();
}

bool StepEnForce::checkWhetherNeedSkipKeyStep() const {
    const int32_t key = m_info->getKeyStepId();
    if (key == 0) return false;
    eng::log("key step:%d, step id: %d", key, m_info->getID());
    // The comparison is strict: with a key of 32, a saved 33 skips the step and a saved 32 does
    // not. Both sides are unsigned, so a negative value would count as very large.
    return uint32_t(models()->getTutorialModel()->getSavedSubStep()) > uint32_t(key);
}

void StepEnForce::nextStep() {
    setRunning(false);
    Step::nextStep();
}

// --- a sub-step ---

void StepEnForce::loadUI() {
    addLayout(this, "SN_ui/ccb/sn_xinshou/sn_xinshou_yindao");
    updateContentId();
}

void StepEnForce::updateContentId() {
    setContentId(int(m_subStep));
    eng::Settings::shared().setText(TutorialModel::subStepKey(), m_contentId);
    eng::Settings::shared().purge();
}

void StepEnForce::updateContentInfo() {
    Step::updateContentInfo();
    const StepDialog* dialog = getDialog();
    if (!dialog) return;
    const float delay = dialog->getDelay() > FLT_EPSILON ? dialog->getDelay() : 0;
    placeTarget(*dialog);
    showFinger(delay);
    showIf(m_pTouchContinue, dialog->getTouchType() == kTouchArea);
    // The layout stays hidden for the same delay that Step gives the voice, so both begin
    // together.
    if (Node* root = m_pRootNode; root && delay > 0) {
        root->setVisible(false);
        callAfter(root, delay, [root] { root->setVisible(true); });
    }
}

void StepEnForce::placeTarget(const StepDialog& dialog) {
    if (!m_pTouchMenu) return;
    const eng::Rect area = dialog.getTouchRect();
    // An empty rectangle means that this dialog has no target, and showFinger relies on the
    // disabled menu to see that.
    m_pTouchMenu->setEnabled(area != eng::Rect());
    if (!m_pTouchMenu->isEnabled()) return;
    // Shifts the target by a share of the height shortfall: with a shortfall of 100, a factor of
    // 0.5 and a y of 200 it ends at 250.
    const float y = heightShortfall() * dialog.getTouchAjustFactor() + area.origin.y;
    // With the anchor in the corner, the position is the rectangle's origin; showFinger adds half
    // the size to it to find the middle.
    m_pTouchMenu->setAnchorPoint({0, 0});
    m_pTouchMenu->setPosition({area.origin.x, y});
    m_pTouchMenu->setContentSize(area.size);
    whenTapped(m_pTouchMenu, this, &StepEnForce::touchMenuCallBack);
    eng::log("TouchAjustFactor %f", dialog.getTouchAjustFactor());
    eng::log("original Y:%f, current Y:%f", area.origin.y, y);
}

void StepEnForce::showFinger(float delay) {
    Tutorial* tutorial = Tutorial::sharedTutorial();
    if (!tutorial) return;
    const bool hasTarget =
        m_pTouchMenu && m_pTouchMenu->isEnabled() && m_pTouchMenu->getContentSize() != kDesignSize;
    // A target as large as the whole design size needs no pointing. Forgetting the last position
    // makes the next finger start from the left label mark.
    if (!m_pAwContainer || !hasTarget) return tutorial->setLastFingerPositon({});

    if (m_finger) m_finger->removeFromParent();
    m_finger = resources()->getUIAnimate("tutorial_finger");
    if (!m_finger) return;
    m_pAwContainer->addChild(m_finger);

    const Point target = m_pTouchMenu->getPosition() + middleOf(m_pTouchMenu);
    Point start = tutorial->getLastFingerPositon();
    if (start == Point() && m_pLeftLabelMark) start = m_pLeftLabelMark->convertToWorldSpaceAR({});
    m_pAwContainer->setPosition(start);
    m_pAwContainer->runAction(
        eng::Sequence::create({eng::Delay::create(delay), eng::MoveTo::create(kFingerSeconds, target),
                               eng::Call::create(this, &StepEnForce::runArrowTapAction)}));
    // Saved at once rather than on arrival, so the next finger starts here even if the player taps
    // during the movement.
    tutorial->setLastFingerPositon(target);
}

void StepEnForce::runArrowTapAction() {
    if (m_finger) m_finger->getAnimation()->play("ani2");
}

// --- the player's tap ---

bool StepEnForce::dTouchBegan(eng::Touch* touch, eng::Event* event, bool* claimed) {
    const bool isEmpty = getChildrenCount() == 0 || lacksLayout(this);
    // Only its dialog gives the target a place.
    const bool lacksTarget = m_pTouchMenu && !getDialog();
    if (!isVisible() || (!isEmpty && !lacksTarget)) return Step::dTouchBegan(touch, event, claimed);
    // There is nothing to tap: the layout or the dialog is missing, or the server has refused an end that
    // shows none.
    isEmpty ? nextSubStep() : touchMenuCallBack(nullptr);
    return true;
}

void StepEnForce::touchMenuCallBack(Object* item) {
    const BusyLayer* busy = gameServer()->getBusyLayer();
    // A second tap before the first is played would count for the next sub-step.
    if (m_replayPoint || (busy && busy->getBusyCount() > 0)) return;
    const StepDialog* dialog = getDialog();
    if (!dialog) return finishStep();
    dialog->getTouchType() == kTouchArea ? areaCallBack() : buttonCallBack(item);
}

void StepEnForce::buttonCallBack(Object* item) {
    simTouch(item);
    // The pause leaves this tap's own handling behind before nextSubStep plays the remembered one
    // on the game.
    scheduleOnce(&StepEnForce::delayToNextSubStep, kReplayDelay);
}

void StepEnForce::finishCallBack(Object* item) {
    simTouch(item);
    simTouch();
    finishStep();
}

// Takes the middle of the item from its own space through world and game space to window
// coordinates, the form in which a touch is created. An item that is not a node leaves no tap to
// play.
void StepEnForce::simTouch(Object* item) {
    const Node* target = eng::as<Node>(item);
    if (!target) return;
    const Point inGame = game()->convertToNodeSpace(target->convertToWorldSpace(middleOf(target)));
    m_replayPoint = eng::Director::shared().getView().worldToWindow(inGame);
}

void StepEnForce::simTouch() {
    if (!m_replayPoint) return;
    // The point is emptied before the touch is played, so that a call made from within the game's
    // handling cannot play it twice.
    const Ref<eng::Touch> touch = eng::Touch::create(0, *std::exchange(m_replayPoint, std::nullopt));
    eng::log("xx = %f yy = %f", touch->getLocation().x, touch->getLocation().y);
    // The tap may replace the running game, which must live until both calls have returned.
    const Ref<Game> root = game();
    root->dropTouch();
    root->onTouchBegan(touch, nullptr);
    root->onTouchEnded(touch, nullptr);
}
