#pragma once

#include "model/Model.h"

/// The guided steps of a new player.
class TutorialModel : public Model {
public:
    bool init() override;
    /// Above this level no step starts any more by the player's level.
    uint16_t getMaxTriggerLevel() const { return m_maxTriggerLevel; }
    /// Asks the server for the player's progress, unless it is known.
    void getRookieInfo();
    /// The step that the player finished last. Posts "init complete" the first time.
    void setLastStep(uint16_t stepId);
    bool getSelectMode() const { return m_selectMode; }
    void setSelectMode(bool on) { m_selectMode = on; }

private:
    bool m_selectMode = false;
    bool m_rookieInfoReceived = false;
    uint16_t m_lastStepId = 0;
    uint16_t m_maxTriggerLevel = 0;
};
