/*
 * Decides which advice fits the player after a defeat, by asking the models for line-up,
 * equipment, items, skills and warriors whether something is still undone. applies checks the
 * level first and then chooses a test by type. The tests that concern single warriors run through
 * anyBattleWarrior, which needs just one of them to pass.
 */
#include "model/pve/PveFailureInfo.h"

#include "managers/DataManager.h"
#include "model/ConfigModel.h"
#include "model/equip/EquipModel.h"
#include "model/formation/FormationModel.h"
#include "model/item/ItemModel.h"
#include "model/skill/SkillModel.h"
#include "model/user/UserModel.h"
#include "model/warrior/WarriorModel.h"

namespace pve {

namespace {

using warrior::WarriorCurInfo;

bool anyBattleWarrior(bool (*test)(const WarriorCurInfo&)) {
    eng::Array ids;
    lineUp()->getBattleWarriors(&ids);
    return ids.find<eng::Integer>([&](eng::Integer* id) {
        auto* warrior = warriors()->getWarriorCurInfoByWID(uint32_t(id->get()));
        // An id without warrior data is skipped, so the tests may take a reference.
        return warrior && test(*warrior);
    });
}

bool canBePromoted(const WarriorCurInfo& warrior) {
    return warriors()->isPromotionReady(&warrior);
}

bool canRaiseSkill(const WarriorCurInfo& warrior) {
    SkillModel* skills = models()->getSkillModel();
    auto* skill = skills->getSkill(warrior.getBaseInfo()->getSkillId());
    if (!skill || warrior.checkSkillLimit()) return false;
    // Each item held is weighed as one point of experience: with 500 needed and 380 gathered, 120
    // items are enough. The subtraction is done in 64 bits, so a surplus gives a negative number,
    // which passes, instead of wrapping.
    int64_t missing = int64_t(skills->getSkillUpExp(skill->grade, warrior.getSlv())) - warrior.getSexp();
    return missing <= itemsHeld(configUnsigned("ITEM_NEILIDAN"));
}

bool canRaiseLevel(const WarriorCurInfo& warrior) {
    return !warrior.checkLevelLimit();
}

}  // namespace

void PveFailureInfo::load(const TableRow& row) {
    // Columns 2 and 3 of the row are not read.
    row[0].to(type);
    text = row[1].text();
    picture = "SN_ui/pve/failure/" + row[4].text() + ".png";
    minLevel = row[5];
    priority = row[6];
}

bool PveFailureInfo::isLevelReached() const {
    return player()->getUserLv() >= minLevel;
}

bool PveFailureInfo::applies() const {
    if (!isLevelReached()) return false;
    switch (type) {
        case kFailureFormation:
            return !lineUp()->isFormationFull();
        case kFailureEnhance:
            return equips()->needToEnhance();
        case kFailurePromote:
            return anyBattleWarrior(canBePromoted);
        case kFailureDevelop:
            return itemsHeld(configUnsigned("ITEM_PEIYANGDAN")) >= configUnsigned("PVE_DEVELOP_ITEM_MIN");
        case kFailureSkill:
            return anyBattleWarrior(canRaiseSkill);
        case kFailureLevel:
            return anyBattleWarrior(canRaiseLevel);
        case kFailureDefault:
            return true;
        case kFailureEquip:
            return !lineUp()->isEquipFull();
        // The types for advanced players, 1001 to 1004, end here too, so applies is false for them
        // at any level; isLevelReached is what can be asked of them.
        default:
            return false;
    }
}

}  // namespace pve
