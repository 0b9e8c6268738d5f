// The animations of skills, hits and buffs. Each `create` gives null when the animation is missing.
#pragma once

#include <functional>

#include "scenes/game/common/Screen.h"

namespace battle {
class Skill;
}

/// Waits, plays one movement of an armature with its sound, and leaves when that is complete. A looping one
/// stays until it is removed.
class TimedEffect : public Node {
public:
    static TimedEffect* create(sp::Armature* armature, float delay);

    /// When its movement ends, in seconds from its creation.
    float getDuration() const { return m_duration; }
    /// It remains at its last picture instead of leaving.
    void stayAtEnd() { m_stays = true; }

protected:
    bool initWithArmature(sp::Armature* armature, float delay, std::function<void()> playSound,
                          int movement = 0);

private:
    void onComplete(sp::Armature*, std::string_view, std::string_view);

    float m_duration = 0;
    bool m_stays = false;
};

/// A skill's main animation, in the middle of the battlefield.
class SkillView : public TimedEffect {
public:
    /// Null only for a skill without a presentation; without its animation it is empty and takes no time.
    static SkillView* create(uint32_t skillId, float delay);
};

/// What a skill does to the whole screen, or to a row or column of it.
class SkillEffect : public TimedEffect {
public:
    static SkillEffect* create(uint32_t skillId, float delay);
};

/// A skill's hit on one unit. The hits of a skill take turns among its movements.
class SkillUnitEffect : public TimedEffect {
public:
    static SkillUnitEffect* create(battle::Skill* skill, float delay);
};

/// The spark of a plain hit.
class UnitEffect : public TimedEffect {
public:
    static UnitEffect* create(float delay);
};

class BuffEffect : public TimedEffect {
public:
    static BuffEffect* create(uint32_t buffId, std::string_view movementSet, float delay);

    uint32_t getBuffId() const { return m_buffId; }
    void stopAnimation() { removeFromParent(); }

private:
    uint32_t m_buffId = 0;
};
