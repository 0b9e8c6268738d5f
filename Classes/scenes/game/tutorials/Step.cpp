/*
 * Builds the step object for a tutorial record, waits for its trigger, presents its dialogs and
 * reports its end. The factory picks the class, and init subscribes to the notification after
 * which the trigger is worth testing. Once triggered, a subclass sets a content id and calls
 * updateContentInfo, which places the speaker, writes the text and starts the voice. The end runs
 * from finishStep through the server to the record's "step complete" notice, which calls
 * onStepFinished; nextStep then hands over to the delegate.
 */
#include "scenes/game/tutorials/Step.h"

#include <cfloat>
#include <cmath>
#include <utility>

#include "managers/DataManager.h"
#include "managers/SoundManager.h"
#include "model/pve/PveModel.h"
#include "model/user/UserModel.h"
#include "network/HttpClient.h"
#include "scenes/game/tutorials/InputName.h"
#include "scenes/game/tutorials/StepFirstBattle.h"
#include "scenes/game/tutorials/StepPrompt.h"
#include "scenes/game/tutorials/StepPve.h"
#include "scenes/game/tutorials/StepSelectWarrior.h"
#include "scenes/game/tutorials/Tutorial.h"
#include "utils/UIUtil.h"

using namespace tutorial;

namespace {

constexpr int kVoiceTag = 678;

// Only forced steps are told apart by id, and an id without a class of its own gets the common
// StepEnForce. A type that is neither prompt nor forced gives null, which create passes on.
Step* construct(const StepInfo& info) {
    if (info.getType() == kStepPrompt) return eng::make<StepPrompt>();
    if (info.getType() != kStepForced) return nullptr;
    switch (info.getID()) {
        case kStepFirstBattle:
            return eng::make<StepFirstBattle>();
        case kStepSelectWarrior:
            return eng::make<StepSelectWarrior>();
        case kStepInputName:
            return eng::make<InputName>();
        case kStepPve:
            return eng::make<StepPve>();
        case kStepSecondPve:
            return eng::make<StepSecondPve>();
        default:
            return eng::make<StepEnForce>();
    }
}

/// After what a trigger is worth testing again; never, without a source.
struct Occasion {
    Notification* source = nullptr;
    std::string_view name;
};

// For the prestige and map triggers the source is the single chapter or map named by the
// condition, so changes to others cause no test. A type that is not listed has no source and is
// tested just once, in init.
Occasion occasionOf(const StepInfo& info) {
    switch (info.getTriggerType()) {
        case kTriggerLevel:
            return {gameCenter(), "hide levelup"};
        case kTriggerPrestigeReward:
            return {models()->getPveModel()->getChapterInfo(info.getTriggerCondition()),
                    "pve chapter updated"};
        case kTriggerAllStarReward:
            return {gameCenter(), "end battle"};
        case kTriggerWonder:
            return {gameCenter(), "pve get wonder"};
        case kTriggerLevelAtHome:
            return {gameCenter(), "game view changed"};
        case kTriggerMapWon:
            return {models()->getPveModel()->getMapInfo(info.getTriggerCondition()), "pve map updated"};
        default:
            return {};
    }
}

}  // namespace

Step* Step::create(StepInfo* info) {
    Step* step = info ? construct(*info) : nullptr;
    return step && step->init(info) ? step : nullptr;
}

bool Step::init(StepInfo* info) {
    if (!DLayerModal::init()) return false;
    setTouchPriority(kTouchPriority);
    setVisible(false);
    m_info = info;
    info->addObserver(this, &Step::onStepFinished, "step complete");
    if (auto [source, name] = occasionOf(*info); source) {
        const bool forWonder = info->getTriggerType() == kTriggerWonder;
        source->addObserver(this, forWonder ? &Step::waitForWonder : &Step::checkIsTrigger, name);
    }
    // A level that came with a lost answer has no popup.
    if (info->getTriggerType() == kTriggerLevel)
        gameCenter()->addObserver(this, &Step::checkIsTrigger, "fetched anew");
    // The condition may hold already, and then no notification need ever come to say so.
    checkIsTrigger();
    return true;
}

void Step::onExit() {
    stopSound();
    unloadVoice();
    DLayerModal::onExit();
}

void Step::setDelegate(TutorialDelegate* delegate) {
    m_delegate = delegate;
}

// --- the trigger ---

void Step::checkIsTrigger(Object*) {
    // While the condition fails, the observer stays and the next notification tests again.
    if (!m_info->isTrigger()) return;
    if (auto [source, name] = occasionOf(*m_info); source) source->removeObserver(this, name);
    // A level trigger also observes "fetched anew", which is not removed above, so this line can
    // be reached again; the exchange keeps trigger to a single call. It also sets the flag before
    // trigger runs, which StepEnForce::nextSubStep needs, as it returns at once while the flag is
    // false.
    if (!std::exchange(m_triggered, true)) trigger();
}

void Step::waitForWonder(Object*) {
    models()->getTutorialModel()->setHasWonder(true);
    checkIsTrigger();
}

// --- the dialog ---

void Step::setContentId(int subStep) {
    // Step 3 with sub-step 2 gives "32". A sub-step of 10 or more carries into the digits of the
    // id: 3 and 12 give "42".
    m_contentId = std::to_string(m_info->getID() * 10 + subStep);
}

StepDialog* Step::getDialog() const {
    return models()->getTutorialModel()->getStepDialog(m_contentId);
}

void Step::updateContentInfo() {
    // The old voice goes first, so that it ends even when the new content id has no dialog.
    stopSound();
    unloadVoice();
    const StepDialog* dialog = getDialog();
    if (!dialog) return;
    if (m_pDialogNode && m_info->getType() == kStepForced)
        m_pDialogNode->setPosition(dialog->getDialogPosition());
    showSpeaker(*dialog);
    showText(*dialog);
    startVoice(*dialog);
}

void Step::showSpeaker(const StepDialog& dialog) {
    if (!m_pSpriteHead) return;
    if (Sprite* face = resources()->getTutorialEmotion(dialog.getEmotionID()))
        m_pSpriteHead->setSpriteFrame(face->getSpriteFrame());
    if (!m_pLeftMark || !m_pRightMark || !m_pLeftLabelMark || !m_pRightLabelMark) return;
    const bool onRight = dialog.getProfileSide() == kProfileRight;
    const bool onLeft = dialog.getProfileSide() == kProfileLeft;
    // Head and text take opposite sides: a speaker on the right has the text at the left label
    // mark. A side that is neither left nor right puts both at their left marks.
    m_pSpriteHead->setPosition((onRight ? m_pRightMark : m_pLeftMark)->getPosition());
    m_pSpriteHead->setFlipX(onRight);
    if (m_pContent) m_pContent->setPosition((onLeft ? m_pRightLabelMark : m_pLeftLabelMark)->getPosition());
}

/// The layout's label only says how the text looks; one that knows colours takes its place.
void Step::showText(const StepDialog& dialog) {
    auto rich = UIUtil::replaceByRichLabel(m_pContent);
    if (!rich) return;
    rich->setFontFillColor(m_pContent->getFontFillColor(), false);
    // The name is escaped because the label reads markup, and a player's name must not be taken
    // for any.
    rich->setString(eng::format(dialog.getContents(), eng::escapeMarkup(player()->getUserName())));
}

// --- the voice ---

void Step::startVoice(const StepDialog& dialog) {
    m_voiceFile = "tutorial/" + dialog.getResID();
    soundManager()->preloadEffect(m_voiceFile);
    if (std::abs(dialog.getDelay()) < FLT_EPSILON) return delayPlay();
    // The tag lets stopSound cancel a voice that is still waiting for its delay.
    callAfter(this, dialog.getDelay(), &Step::delayPlay, kVoiceTag);
}

void Step::delayPlay() {
    m_voiceId = soundManager()->playSFX(m_voiceFile);
}

void Step::stopSound() {
    stopActionByTag(kVoiceTag);
    // An id of 0 means that no voice is playing, so a second stop does nothing.
    if (m_voiceId) soundManager()->stopSFX(std::exchange(m_voiceId, 0));
}

void Step::unloadVoice() {
    if (!m_voiceFile.empty()) soundManager()->unloadEffect(std::exchange(m_voiceFile, {}));
}

// --- the end ---

void Step::nextStep() {
    // An unfinished step passes here twice: first it is sent off to finish, and then, with the
    // record complete, onStepFinished leads back here and on to the delegate.
    if (!m_info->isComplete()) return finishStep();
    // The delegate may let go of this step while it moves on, so a reference is held until the
    // call returns.
    const Ref<Step> hold(this);
    if (m_delegate) m_delegate->nextStep();
}

void Step::finishStep() {
    if (models()->getTutorialModel()->getLastStepId() == m_info->getID()) return onStepFinished();
    reportFinished();
}

void Step::reportFinished() {
    gameServer()->finishRookie(m_info->getID(), 0u);
}
