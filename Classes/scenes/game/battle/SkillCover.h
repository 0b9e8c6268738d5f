// What announces a skill: its name, and the figures of those who cast it.
#pragma once

#include <string>

#include "scenes/game/common/Screen.h"

namespace battle {
class ActionSkill;
class BattleInfo;
}  // namespace battle
namespace skill {
class SkillColorConfig;
}

/// It is hidden until its delay has passed, and leaves by itself.
class SkillCover : public Node {
public:
    /// The cover over the whole screen for as many as cast the skill. Null when its animation is missing.
    static SkillCover* create(const battle::BattleInfo& record, const battle::ActionSkill& action,
                              float delay);

    /// When it leaves, in seconds from its creation.
    float getDuration() const { return m_duration; }

protected:
    bool initCover(const battle::ActionSkill& action, float delay, float length, sp::Armature* armature);
    bool hasName() const { return m_name != "-1"; }

    std::string m_name;
    Ref<skill::SkillColorConfig> m_colors;

private:
    void showCasters(const battle::BattleInfo& record, const battle::ActionSkill& action, size_t count);
    void showSkillName();
    void show();

    Ref<sp::Armature> m_armature;
    float m_duration = 0;
};

/// The small one on the caster, with the name as a column of letters.
class SkillCoverUnit : public SkillCover {
public:
    static SkillCoverUnit* create(const battle::ActionSkill& action, float delay, bool isOnRight);

private:
    void showSkillName(float delay, bool isOnRight);
};
