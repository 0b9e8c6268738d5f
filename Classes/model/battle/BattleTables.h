#pragma once

#include <string>

#include "model/ValueObjcet.h"
#include "model/skill/Skill.h"
#include "utils/Json.h"

namespace battle {

/// The place of a battle.
class SceneInfo : public ValueObjcet {
public:
    void load(const TableRow& row);

    uint32_t id = 0;
    /// The effect in the middle of the battlefield.
    uint32_t effectId = 0;
    uint32_t backgroundId = 0;
};

/// One line of a dialog.
class BattleDialogInfo : public ValueObjcet {
public:
    void load(const TableRow& row);

    /// The side of the speaker's head.
    int32_t getDirection() const { return m_direction; }
    const std::string& getContent() const { return m_content; }
    /// 0 when nobody is shown.
    uint32_t getWarriorId() const { return m_warriorId; }

private:
    int32_t m_direction = 1;
    uint32_t m_warriorId = 0;
    std::string m_content;
};

/// The list under a key, which is made when it is first asked for.
eng::Array* listUnder(eng::Dictionary& lists, int32_t key);

/// One of the blows in which a skill's damage is shown.
class DmgDelay : public ValueObjcet {
public:
    void load(JsonView blow);

    /// Its share of the damage; 1 is all of it.
    float percent = 1;
    float delay = 0;
};

/// How a skill is shown; skills of one resource share it. Delays are in seconds, and a negative one leaves
/// its step out.
class Skill : public ValueObjcet {
public:
    void load(JsonView presentation);
    /// Never null: a blank one when the table has no skill `sid`.
    skill::Skill* getSkillInfo() const { return m_skillInfo; }
    /// The movement of the next hit on a unit: they take turns.
    unsigned nextUnitEffect() { return unit_effect_num ? m_hits++ % unit_effect_num : 0; }

    /// The resource id.
    uint32_t sid = 0;
    /// It opens with a cover.
    bool screen_cover = false;
    /// The caster plays its opening movement and its own cover.
    bool action = false;
    /// It has animations and sounds.
    bool visible = true;
    /// Where its effect is placed.
    uint32_t effect_type = 0;
    /// The results that get unit effects: 0 damages, 1 heals, otherwise all.
    uint32_t skill_type = 0;
    /// Its `DmgDelay`s.
    eng::Ref<eng::Array> dmg_delay = eng::Array::create();
    float skill_delay = 0, effect_delay = 0, unit_effect_delay = 0, buff_delay = 0;
    /// Added at each change of target.
    float unit_delay = 0;
    uint32_t skill_layer = 0, effect_layer = 0, unit_effect_layer = 0;
    uint8_t unit_effect_num = 0;

private:
    eng::Ref<skill::Skill> m_skillInfo;
    unsigned m_hits = 0;
};

}  // namespace battle
