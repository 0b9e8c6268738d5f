#pragma once

#include <vector>

#include "model/Model.h"
#include "model/tutorial/TutorialInfo.h"

/// The guided steps of a new player. What is not found is null, empty or zero.
///
/// Posts "init complete" when the player's progress has first arrived.
class TutorialModel : public Model {
public:
    bool init() override;
    /// Keeps everything.
    void reset() override;

    // --- steps; their ids rise in the order of the table ---
    tutorial::StepInfo* getStepInfoById(uint16_t id) const {
        return m_stepsById.get<tutorial::StepInfo>(int32_t(id));
    }
    tutorial::StepInfo* getStepInfoByIndex(uint32_t index) const {
        return m_steps.at<tutorial::StepInfo>(index);
    }
    /// Above this level no step starts any more by the player's level.
    uint16_t getMaxTriggerLevel() const { return m_maxTriggerLevel; }

    // --- progress ---
    /// Asks the server for it, unless it is known.
    void getRookieInfo();
    /// The step that the player finished last, 0 for none.
    uint16_t getLastStepId() const { return m_lastStepId; }
    tutorial::StepInfo* getLastStep() const { return getStepInfoById(m_lastStepId); }
    void setLastStep(uint16_t id);
    tutorial::StepInfo* getNextStep() const;
    /// Also true while the progress is not known; not yet true after the table's last step.
    bool isAllStepComplete() const;
    /// The next step is a prompt, which makes way for a battle.
    bool isNeedHide() const;
    bool whetherNeedToMuteMusic() const;
    /// Refills the list with the features that steps still to come unlock.
    void getLockedNavSteps(std::vector<uint8_t>& navIds) const;
    /// The setting that keeps the sub-step between runs, and what it held when this model began.
    static std::string subStepKey();
    int32_t getSavedSubStep() const { return m_savedSubStep; }

    /// A forced step is running.
    bool getIsRunning() const { return m_isRunning; }
    void setIsRunning(bool isRunning) { m_isRunning = isRunning; }
    /// The campaign has shown an encounter.
    bool getHasWonder() const { return m_hasWonder; }
    void setHasWonder(bool has) { m_hasWonder = has; }

    // --- dialogs ---
    tutorial::StepDialog* getStepDialog(std::string_view id) const {
        return m_dialogs.get<tutorial::StepDialog>(id);
    }
    std::string getContent(std::string_view id) const;
    eng::Point getDialogPosition(std::string_view id) const;
    eng::Rect getTouchRect(std::string_view id) const;

    // --- the first warrior ---
    const eng::Array* getWarriors() const { return &m_warriors; }
    tutorial::WarriorInfo* getWarriorInfoByIndex(uint32_t index) const {
        return m_warriors.at<tutorial::WarriorInfo>(index);
    }
    tutorial::WarriorInfo* getDefaultWarrior() const;
    /// Which of the two layouts offers them.
    bool getSelectMode() const { return m_selectMode; }
    void setSelectMode(bool on) { m_selectMode = on; }

private:
    void loadData();

    eng::Array m_steps, m_warriors;
    eng::Dictionary m_stepsById, m_dialogs;
    int32_t m_savedSubStep = 0;
    uint16_t m_lastStepId = 0, m_maxTriggerLevel = 0;
    bool m_rookieInfoReceived = false, m_selectMode = false, m_isRunning = false, m_hasWonder = false;
};
