/*
 * Works out the level of a joint skill from its partners, who must stand in the line-up or among
 * the engineers. The weakest partner decides: up-levels of 5, 3 and 7 give 3.
 */
#include <algorithm>

#include "managers/DataManager.h"
#include "model/ConfigModel.h"
#include "model/formation/FormationModel.h"
#include "model/riravu/RiravuEngineerFModel.h"
#include "model/skill/SkillModel.h"
#include "model/warrior/WarriorModel.h"

int8_t SkillModel::getSpecialSkillLv(const skill::Skill* skill) const {
    if (!skill) return -1;
    auto partners = skill->getPartners();
    // The setting may be lower than the number of partners; those beyond it are not looked at.
    size_t count = std::min<size_t>(partners.size(), configUnsigned("SKILL_SPECIAL_MAXWARRIOR"));
    uint8_t lowest = UINT8_MAX;
    for (size_t i = 0; i < count; ++i) {
        uint32_t id = partners[i];
        if (id == 0) continue;
        bool isPlaced = lineUp()->isWarriorBattle(id) || models()->getRiravuEFModel()->isEgineerBattle(id);
        auto partner = isPlaced ? warriors()->getWarriorCurInfoByWID(id) : nullptr;
        if (!partner) return -1;
        lowest = std::min<uint8_t>(lowest, partner->getWarriorUpLv());
    }
    // If no partner was looked at, lowest is still 255, which becomes -1 here, the same answer as
    // for a missing partner.
    return int8_t(lowest);
}
