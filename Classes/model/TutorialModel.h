#pragma once

#include "model/Model.h"

/// The guided steps of a new player.
class TutorialModel : public Model {
public:
    bool init() override;
    /// Above this level no step starts any more by the player's level.
    uint16_t getMaxTriggerLevel() const { return m_maxTriggerLevel; }
    /// Posts "init complete" once the player's progress is known.
    void getRookieInfo();

private:
    uint16_t m_maxTriggerLevel = 0;
};
