/*
 * Loads the tutorial's tables once and tracks the player's place in them by a single number, the
 * id of the last finished step. The server's answer arrives through setLastStep; until then the
 * progress counts as unknown and the tutorial as complete. The next step, the locked features and
 * the hints for hiding or muting are all derived from that id at each call, so nothing else has to
 * be kept in step with it.
 */
#include "model/tutorial/TutorialModel.h"

#include <algorithm>
#include <utility>

#include "core/Log.h"
#include "files/Settings.h"
#include "managers/Shortcuts.h"
#include "network/HttpClient.h"

using namespace tutorial;

bool TutorialModel::init() {
    std::string saved = eng::Settings::shared().getText(subStepKey());
    m_savedSubStep = Cell(saved);
    loadData();
    return Model::init();
}

void TutorialModel::loadData() {
    for (auto& row : CSVDecoder::create("data/rookie/tutorial")->getData()) {
        auto* step = createRecord<StepInfo>(row);
        // Must come before the add, while the count still equals this row's position; the first
        // step gets 0.
        step->setIndex(uint32_t(m_steps.count()));
        m_steps.add(step);
        m_stepsById.set(int32_t(step->getID()), step);
        if (step->getTriggerType() == kTriggerLevel)
            m_maxTriggerLevel = std::max(m_maxTriggerLevel, step->getTriggerCondition());
    }
    loadRecords<WarriorInfo>("data/warrior/first_warrior_info", m_warriors);
    for (auto& row : CSVDecoder::create("data/rookie/tutorial_content")->getData())
        m_dialogs.set(row[0].text(), createRecord<StepDialog>(row));
}

void TutorialModel::reset() {
    eng::log("TutorialModel::reset");
}

std::string TutorialModel::subStepKey() {
    return accountKey("KEY_TUTORIAL_SUBSTEP");
}

// --- progress ---

void TutorialModel::getRookieInfo() {
    // The flag is set by setLastStep and not here, so each call before the answer sends another
    // request.
    if (!m_rookieInfoReceived) gameServer()->getRookieInfo();
}

void TutorialModel::setLastStep(uint16_t id) {
    // The id is stored before the post, so a listener already sees the new progress. The same id
    // again posts nothing, nor does an id that the table lacks.
    if (std::exchange(m_lastStepId, id) != id)
        if (StepInfo* step = getLastStep()) step->postNotification("step complete");
    // The first call posts this even when the id is 0, as for a player who has finished no step.
    if (!std::exchange(m_rookieInfoReceived, true)) postNotification("init complete");
}

StepInfo* TutorialModel::getNextStep() const {
    if (StepInfo* last = getLastStep()) return getStepInfoByIndex(last->getIndex() + 1);
    // Id 0 leads to the first row. Any other id that the table lacks has no next step.
    return m_lastStepId == 0 ? getStepInfoByIndex(0) : nullptr;
}

bool TutorialModel::isAllStepComplete() const {
    // A finished tutorial shows as a non-zero id that is not in the table. With the id of the last
    // row this is still false, although getNextStep is already null.
    return !m_rookieInfoReceived || (m_lastStepId != 0 && !getLastStep());
}

bool TutorialModel::isNeedHide() const {
    StepInfo* next = getNextStep();
    return next && next->getType() == kStepPrompt;
}

bool TutorialModel::whetherNeedToMuteMusic() const {
    StepInfo* next = getNextStep();
    return next && next->getID() == kStepFirstBattle;
}

void TutorialModel::getLockedNavSteps(std::vector<uint8_t>& navIds) const {
    navIds.clear();
    // The list stays empty while the progress is unknown, so nothing is reported as locked before
    // the answer.
    if (isAllStepComplete()) return;
    // Walks from the next step to the table's end; a feature that two steps name is listed twice.
    for (StepInfo* step = getNextStep(); step; step = getStepInfoByIndex(step->getIndex() + 1))
        if (step->getNavId()) navIds.push_back(step->getNavId());
}

// --- dialogs and warriors ---

std::string TutorialModel::getContent(std::string_view id) const {
    StepDialog* dialog = getStepDialog(id);
    return dialog ? dialog->getContents() : std::string();
}

eng::Point TutorialModel::getDialogPosition(std::string_view id) const {
    StepDialog* dialog = getStepDialog(id);
    return dialog ? dialog->getDialogPosition() : eng::Point();
}

eng::Rect TutorialModel::getTouchRect(std::string_view id) const {
    StepDialog* dialog = getStepDialog(id);
    // A missing dialog looks the same as one with nothing to tap.
    return dialog ? dialog->getTouchRect() : eng::Rect();
}

WarriorInfo* TutorialModel::getDefaultWarrior() const {
    return m_warriors.find<WarriorInfo>(&WarriorInfo::getSelectedDefault);
}
