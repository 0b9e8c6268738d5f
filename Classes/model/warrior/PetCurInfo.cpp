/*
 * Builds pets from a table row or from JSON and works out their stored properties. The row
 * supplies the basic values and the colour grade, the model computes the growth, and `storeProps`
 * adds the training. Loading and computing are separate steps, so `computeWarriorProps` has to
 * follow `load` before the properties reflect it.
 */
#include "model/warrior/PetCurInfo.h"

#include "core/Log.h"
#include "model/warrior/WarriorModel.h"

namespace warrior {

PetCurInfo* PetCurInfo::create(PetBaseInfo* base, uint32_t upLevel) {
    if (!base) return nullptr;
    PetCurInfo* pet = create();
    pet->m_wid = base->getWarriorId();
    pet->m_base = base;
    pet->computeWarriorProps();
    // Set after the computation, which therefore still sees promotion level 0.
    pet->m_upLevel = uint8_t(upLevel);
    return pet;
}

PetCurInfo* PetCurInfo::create(uint32_t petId) {
    return create(warriors()->getPetBaseByWID(petId));
}

void PetCurInfo::load(JsonView pet) {
    pet["id"].to(m_nid);
    pet["petExp"].to(m_exp);
    pet["petId"].to(m_wid);
    pet["petLv"].to(m_level);
    loadTraining(pet);
    pet["petUpExp"].to(m_petUpExp);
    // A pet in the list keeps its row when an answer gives it an unknown kind.
    if (auto base = warriors()->getPetBaseByWID(m_wid)) m_base = base;
}

bool PetCurInfo::isPetUp() const {
    // Without a row or an upgrade entry the pet counts as not upgraded; reaching the required
    // experience exactly is enough.
    auto upgrade = m_base ? warriors()->getPetBurnUpInfo(m_base->getColorGrade()) : nullptr;
    return upgrade && m_petUpExp >= upgrade->requiredExp;
}

void PetCurInfo::computeWarriorProps() {
    if (!m_base) m_base = warriors()->getPetBaseByWID(m_wid);
    // The stored properties keep their former values here.
    if (!m_base) return eng::logError("error pet!, id:%d", int(m_wid));

    auto grown = [&](uint32_t basic, float grow, WarriorTalentType type) {
        return warriors()->computePetBasicAddProps(m_wid, basic, grow, m_level, m_upLevel, type);
    };
    storeProps(grown(m_base->getBasicHp(), m_base->getBasicHpAdd(), kTalentTypeHP),
               grown(m_base->getBasicAttack(), m_base->getBasicAttackAdd(), kTalentTypeAttack),
               grown(m_base->getBasicDefence(), m_base->getBasicDefenceAdd(), kTalentTypeDefence));
}

uint32_t PetCurInfo::computeWarriorFinalProps(WarriorPropType type, formation::PositionInfo*) const {
    // The position is ignored, and the fight is computed with speed 0.
    return storedProp(type, 0);
}

UnitCurInfo::LevelColumn PetCurInfo::levelColumn() const {
    // A pet without a row gives grade 0, for which `levelByExp` returns the level unchanged.
    return {warriors()->getPetLevels(), getColorGrade()};
}

}  // namespace warrior
