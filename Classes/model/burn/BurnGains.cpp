/*
 * Works out what refining the current selection would bring back. changeItem rebuilds the result
 * for one kind: warriors, souls and pets are summed into burnGain, equipment and battle arrays
 * into m_equipPreview. Each unit or piece adds its own share, as a rule part of what was spent on
 * it and a base amount for its grade, so the totals must be emptied before a rebuild.
 * getTreasureExpAdd stands apart from this and touches neither total.
 */
#include <algorithm>

#include "core/Format.h"
#include "core/Log.h"
#include "core/Values.h"
#include "managers/DataManager.h"
#include "model/ConfigModel.h"
#include "model/burn/BurnModel.h"
#include "model/equip/EquipModel.h"
#include "model/matrix/MatrixModel.h"
#include "model/skill/SkillModel.h"
#include "model/warrior/WarriorModel.h"
#include "utils/Saturate.h"

using namespace equip;
using namespace warrior;

namespace {

constexpr uint32_t kEquipEssence = 11005, kTreasureEssence = 10570;
/// Of attack; those of defence and hit points follow.
constexpr uint32_t kFirstMatrixStone = 60001;
constexpr uint32_t kItemsPerPetUpExp = 100;

/// What comes back of something that was spent.
uint32_t refund(uint32_t spent) {
    // The fraction is cut off, not rounded: 7 spent give 5.6 and so 5.
    return uint32_t(float(spent) * 0.8f);
}

/// A unit's experience, as so many of the item that suits its level.
struct ExpItems {
    // An index into burnGain, not an item id.
    size_t gain;
    uint32_t count;
};

// Level 55 passes two of the three limits, so band is 2: the worth is read from BURN_ITEM3 and the
// gain is kGainExpItem + 2. The bands 0 to 3 fill the places 1 to 4 of burnGain; a fifth band
// would run into kGainUpItems. A worth of 0 yields no items instead of a division by zero.
ExpItems expItemsOf(const UnitCurInfo* unit) {
    uint32_t level = unit->getWarriorLv();
    uint32_t band = (level > 30) + (level > 50) + (level > 70);
    uint32_t worth = warriors()->getItemExp(configUnsigned(eng::format("BURN_ITEM%u", band + 1)));
    return {BurnModel::kGainExpItem + band, worth ? unit->getWarriorExp() / worth : 0};
}

}  // namespace

// Equipment and battle arrays lie in the same list, so the kind decides how its pieces are valued.
// An unknown kind leaves the totals alone and posts nothing.
void BurnModel::changeItem(BurnType kind) {
    switch (kind) {
        case kBurnTypeHero:
            // Heroes and pets share burnGain, so working out one kind discards the result of the
            // other.
            burnGain = {};
            for (auto& warrior : *m_burnDict) setBurnGain(warrior.id, kHeroWarrior);
            for (auto& soul : *m_soulDict) setBurnGain(soul.id, kHeroSoul);
            break;
        case kBurnTypePet:
            burnGain = {};
            for (auto& pet : *m_petDict) setBurnPetGain(pet.id);
            break;
        case kBurnTypeEquip:
        case kBurnTypeMatrix:
            m_equipPreview->clear();
            for (auto* piece : m_equipList->each<EquipCurInfo>()) {
                if (!piece)
                    eng::log("ERROR: BurnModel::changeItem");
                else if (kind == kBurnTypeEquip)
                    previewEquip(piece);
                else
                    previewMatrix(piece);
            }
            break;
        default:
            return;
    }
    postNotification("burn_update");
}

// Only adds to burnGain; changeItem empties it first.
void BurnModel::setBurnGain(uint32_t warriorId, int heroType) {
    // A stack of souls counts as one new warrior.
    auto* warrior = heroType == kHeroWarrior ? warriors()->getWarriorCurInfoByWID(warriorId)
                                             : WarriorCurInfo::create(warriorId);
    // The base info is needed below for the skill id.
    if (!warrior || !warrior->getBaseInfo()) return;
    WarriorGrade grade = warrior->getColorGrade();
    auto spent = [&](UpCostType type) { return warriors()->getWarriorUpTotalAmount(warrior, type); };

    // With 1000 coins spent and a base of 50, this adds 800 + 50 = 850.
    burnGain[kGainCoins] += refund(spent(kUpCostCoins)) + m_coinBase[grade];
    // Souls are not cut to 80% but turned into items at the rate of the grade: 100 items and 3
    // souls spent, at a rate of 10 and a base of 5, give 80 + 30 + 5 = 115. A grade beyond the
    // tables adds no base and has a rate of 0.
    burnGain[grade == kWarGradeDeepRed ? kGainRareUpItems : kGainUpItems] +=
        refund(spent(kUpCostItems)) + spent(kUpCostSouls) * m_soulItemRate[grade] + m_itemBase[grade];

    auto* skills = models()->getSkillModel();
    if (auto* skill = skills->getSkill(warrior->getBaseInfo()->getSkillId()))
        burnGain[kGainSkillItems] += refund(skills->getSkillUpTotalAmount(skill->grade, warrior->getSlv()));

    auto [gain, count] = expItemsOf(warrior);
    // Experience comes back at 60%, rounded to the nearest item: 3 items' worth gives 1.8 and so
    // 2. The base is added afterwards, unreduced.
    burnGain[gain] += uint32_t(float(count) * 0.6f + 0.5f) + m_expItemBase[grade];
}

void BurnModel::setBurnPetGain(uint32_t petId) {
    auto* pet = warriors()->getPetCurInfoByNID(petId);
    if (!pet) return;
    // A deep red pet brings no upgrade items, neither for its upgrades nor as a base.
    if (WarriorGrade grade = pet->getColorGrade(); grade != kWarGradeDeepRed)
        burnGain[kGainUpItems] += pet->getPetUpExp() * kItemsPerPetUpExp + m_petReburnBase[grade];
    // The same experience counts twice, once as coins, one for one, and once as items, both
    // without a deduction.
    burnGain[kGainCoins] += pet->getWarriorExp();
    auto [gain, count] = expItemsOf(pet);
    burnGain[gain] += count;
}

void BurnModel::previewEquip(const EquipCurInfo* piece) {
    auto add = [&](uint32_t itemId, EquipBurnKind kind) {
        addToPreview(itemId, equips()->getEquipBurnCount(piece, kind));
    };
    add(configUnsigned("ITEM_COIN"), kBurnCoins);
    add(piece->isTreasure() ? kTreasureEssence : kEquipEssence, kBurnItems);
    add(equips()->getEquipBurnItemId(piece), kBurnRefineItems);
    add(EquipModel::kWashItemId, kBurnWashItems);
}

void BurnModel::previewMatrix(const EquipCurInfo* piece) {
    using namespace matrix;
    auto* array = battleArrays()->getMatrixDic()->get<MatrixInfo>(piece->getId());
    if (!array) return;
    // The item id is the first stone's id plus the type's value, so MatrixType and the item ids
    // must keep the same order.
    for (MatrixType type : {kMatrixAttack, kMatrixDefence, kMatrixHp})
        addToPreview(kFirstMatrixStone + type, refund(array->getTotalCost(type)));
    // Only the first material is reduced to 80%; the second comes back in full.
    addToPreview(kMatrixMaterial1, refund(array->getPromotionTotalCostByType(kMatrixMaterial1)));
    addToPreview(kMatrixMaterial2, array->getPromotionTotalCostByType(kMatrixMaterial2));
}

// Sums up over all pieces: 30 of an item from one piece and 12 from the next leave a single entry
// of 42. A count of 0 makes no entry, so the preview lists just what will really come.
void BurnModel::addToPreview(uint32_t itemId, uint32_t count) {
    if (count == 0) return;
    if (auto* before = m_equipPreview->get<eng::Integer>(itemId)) count += before->getUnsigned();
    m_equipPreview->set(itemId, eng::Integer::create(int32_t(count)));
}

uint32_t BurnModel::getTreasureExpAdd(const EquipCurInfo* treasure) const {
    if (!treasure) return 0;
    // Experience of 1000 and a base of 50 give 750. The table has bases for grades 2 to 4 only;
    // other grades add 0.
    return saturate(treasure->getExp() * 0.7 + m_treasureBaseExp[treasure->getEquipGrade()]);
}
