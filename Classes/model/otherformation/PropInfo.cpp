/*
 * Holds the values of single warriors and pets in a line-up that is not the player's own. A
 * warrior gets them from two server lists or, for robots, from computeAt, which works them out
 * from the base tables. A pet is loaded in one step and looks up its base info at the end.
 */
#include "model/otherformation/PropInfo.h"

#include "model/warrior/WarriorModel.h"

namespace otherFormation {

WarriorPropInfo* WarriorPropInfo::create(uint32_t warriorId) {
    auto* base = warriors()->getWarriorBaseByWID(warriorId);
    // The other methods use m_base without a test, so no warrior is made without one.
    if (!base) return nullptr;
    auto* warrior = eng::create<WarriorPropInfo>();
    warrior->m_warriorId = warriorId;
    warrior->m_base = base;
    return warrior;
}

void WarriorPropInfo::loadGrowth(JsonView warrior) {
    // A missing key leaves the value as it was, such as level 1 for a new record.
    warrior["exp"].to(m_exp);
    warrior["lv"].to(m_level);
    warrior["uplv"].to(m_upLevel);
    warrior["slv"].to(m_skillLevel);
    warrior["sexp"].to(m_skillExp);
    warrior["dressId"].to(m_dressId);
    warrior["isReincarnation"].to(m_reincarnation);
}

void WarriorPropInfo::loadProperties(JsonView nature) {
    nature["grade"].to(m_grade);
    nature["hp"].to(m_hp);
    nature["def"].to(m_defence);
    nature["att"].to(m_attack);
    nature["speed"].to(m_speed);
    nature["block"].to(m_block);
    nature["crit"].to(m_critical);
    nature["dodge"].to(m_dodge);
    nature["fight"].to(m_fight);
}

void WarriorPropInfo::computeAt(uint16_t level, uint32_t robotLevel) {
    using namespace warrior;
    // Fixes the inputs that all four properties share. Robots' warriors are never given growth
    // data by the server, so their promotion level stays at its default of 0.
    auto grown = [&](uint32_t basic, float growth, WarriorTalentType talent) {
        return warriors()->computeBasicAddProps(m_warriorId, m_base->getRealGrade(), basic, growth, level,
                                                m_upLevel, talent, 0);
    };
    m_level = level;
    // Experience follows the robot's own level, whereas the properties follow the higher or halved
    // level of its warriors.
    m_exp = warriors()->getWarriorAddExp(robotLevel, m_base->getRealGrade());
    // The defaults, for the player's own dresses change the other values.
    m_hp = grown(m_base->getDefaultBasicHp(), m_base->getDefaultBasicHpAdd(), kTalentTypeHP);
    m_attack = grown(m_base->getDefaultBasicAttack(), m_base->getDefaultBasicAttackAdd(), kTalentTypeAttack);
    m_defence =
        grown(m_base->getDefaultBasicDefence(), m_base->getDefaultBasicDefenceAdd(), kTalentTypeDefence);
    // Speed is given a growth of 0 per level.
    m_speed = grown(m_base->getDefaultBasicSpeed(), 0, kTalentTypeSpeed);
    // Computed last, because it needs the four values above.
    m_fight = warriors()->computeWarriorForce(float(m_hp), float(m_attack), float(m_defence), float(m_speed));
}

uint32_t WarriorPropInfo::getAvatarId() const {
    return warrior::avatarIdOf(m_base, m_dressId);
}

bool WarriorPropInfo::checkLevelLimit() const {
    return warriors()->checkLevelLimit(m_level);
}

void PetPropInfo::load(JsonView pet) {
    pet["id"].to(m_id);
    pet["petId"].to(m_petId);
    pet["petLv"].to(m_level);
    pet["petExp"].to(m_exp);
    pet["uplv"].to(m_upLevel);
    pet["petUpExp"].to(m_upExp);
    pet["hp"].to(m_hp);
    pet["att"].to(m_attack);
    pet["def"].to(m_defence);
    pet["hpadd"].to(m_hpAdd);
    pet["attadd"].to(m_attackAdd);
    pet["defadd"].to(m_defenceAdd);
    // Needs the kind read above. It stays null for an unknown kind, which parsePets tests before
    // keeping the pet.
    if (!m_base) m_base = warriors()->getPetBaseByWID(m_petId);
}

bool PetPropInfo::checkLevelLimit() const {
    return warriors()->checkLevelLimit(m_level);
}

}  // namespace otherFormation
