/*
 * Computes a property of a warrior as it counts in the end, or its force, from its stored
 * properties and what equipment, gems, pets and other sources add. computeFinalProp walks the
 * table of sources and hands each a fresh Bonus, which the source fills from the game's models.
 * Percentages are taken of the stored properties, so the sources do not multiply one another.
 * Sources that depend on a place in the line-up are skipped when the warrior has none. Supporters
 * lead back into the same computation for another warrior.
 */
#include "model/warrior/FinalProps.h"

#include <array>

#include "core/Log.h"
#include "managers/DataManager.h"
#include "model/alchemy/AlchemyModel.h"
#include "model/avatar/AvatarModel.h"
#include "model/destiny/DestinyModel.h"
#include "model/equip/EquipModel.h"
#include "model/formation/FormationModel.h"
#include "model/gemstone/GemStoreModel.h"
#include "model/matrix/MatrixModel.h"
#include "model/riravu/RiravuEngineerFModel.h"
#include "model/sword/SwordModel.h"
#include "model/warrior/WarriorModel.h"

namespace warrior {

namespace {

/// By `WarriorPropType`, whose order the first four kinds of equipment properties and of gems share.
using Props = std::array<float, kPropTypeAll>;
// A percent code becomes an index into this list and, by the same number, into the stored
// properties, so the order here must stay that of the enum. Speed is not in it and has no percent
// code.
constexpr WarriorPropType kGrowingProps[] = {kPropTypeAttak, kPropTypeDefence, kPropTypeHp};

/// Bonus codes count the properties from these: as an amount, and in percent of the warrior's own.
constexpr uint32_t kFirstFlatCode = 1, kFirstPercentCode = 11;

/// What one source gives to one warrior.
struct Bonus {
    /// What is no property, such as a rate of dodging, adds nothing.
    void add(uint32_t type, float value) {
        // The type is unsigned, so a code of 0, less 1, wraps to a huge number and is dropped here
        // too.
        if (type < sum.size()) sum[type] += value;
    }
    void add(float attack, float defence, float hp) {
        sum[kPropTypeAttak] += attack;
        sum[kPropTypeDefence] += defence;
        sum[kPropTypeHp] += hp;
    }
    // Takes percent codes first and treats the others as amounts. With a stored defence of 200,
    // code 12 and value 10 give index 1 and add 20 to defence; code 2 with the same value also
    // gives index 1, but adds 10.
    void apply(uint32_t code, float value) {
        if (uint32_t type = code - kFirstPercentCode; type < std::size(kGrowingProps))
            add(type, value * 0.01f * own[type]);
        else
            add(code - kFirstFlatCode, value);
    }
    // A null line gives nothing, so callers need not check.
    void apply(const avatar::AvatarPropertyInfo* line) {
        if (line) apply(line->getPropertyType(), line->getPropertyValue());
    }

    const WarriorCurInfo& warrior;
    /// Its stored properties.
    const Props& own;
    // May be null. Only sources marked kInPosition may follow it unchecked, as the others also run
    // without a position.
    const formation::PositionInfo* position;
    Props sum{};
};

/// A piece wakes one of its three bonuses every so many levels.
void applyLevelRates(Bonus& bonus, const equip::PieceBase& base, uint32_t level, uint32_t levelsEach) {
    // The steps add up and do not replace one another: with 5 levels each, a piece at level 12
    // gives its first and second bonus, and the third from level 15.
    if (level >= levelsEach) bonus.apply(base.levelRate5Type, base.getLevelRate5());
    if (level >= 2 * levelsEach) bonus.apply(base.levelRate10Type, base.getLevelRate10());
    if (level >= 3 * levelsEach) bonus.apply(base.levelRate15Type, base.getLevelRate15());
}

/// By the warrior and the pet of its position.
auto wornPieces(const Bonus& bonus) {
    return equips()->getAllEquipedsById(bonus.position->iId)->each<equip::EquipCurInfo>();
}

// --- the sources ---

void fates(Bonus& bonus) {
    for (FateInfo* fate : bonus.warrior.getBaseInfo()->getFateArray()->each<FateInfo>()) {
        if (!warriors()->checkFateActivated(fate)) continue;
        // The rates are whole percents of the stored values: an attackRate of 15 on an attack of
        // 200 adds 30.
        bonus.add(fate->attackRate * bonus.own[kPropTypeAttak] * 0.01f,
                  fate->defenceRate * bonus.own[kPropTypeDefence] * 0.01f,
                  fate->hpRate * bonus.own[kPropTypeHp] * 0.01f);
    }
}

void equipmentBonuses(Bonus& bonus) {
    for (auto piece : wornPieces(bonus)) {
        auto base = piece->getBaseInfo();
        if (!base) continue;
        // Treasures give by level, at 5, 10 and 15. Other pieces give their rate once for each
        // refinement: level 3 at a rate of 2 applies 6.
        if (base->isTreasure())
            applyLevelRates(bonus, *base, piece->getLevel(), 5);
        else
            bonus.apply(base->refineRate2Type, piece->getRefineLevel() * base->getRefineRate2());
    }
}

/// Worn or not.
void dresses(Bonus& bonus) {
    eng::Array* offered = models()->getAvatarModel()->findAvatarInfoForWarrior(bonus.warrior.getWid());
    for (auto dress : offered->each<avatar::AvatarBaseInfo>())
        if (dress->getIsOwn()) bonus.apply(dress->getDressType(), dress->getDressValue());
}

void equipmentSet(Bonus& bonus) {
    // The set level is found for the whole position, and its lines may be null when that level has
    // no bonus.
    eng::Array* lines = equips()->getEquipSuitProperty(equips()->getEquipSuitLevel(bonus.position->iId));
    if (!lines) return;
    for (auto line : lines->each<avatar::AvatarPropertyInfo>()) bonus.apply(line);
}

void inlaidGems(Bonus& bonus) {
    auto inlay = gems()->getGemStoreFormationInfoByFormationId(bonus.position->iId);
    if (!inlay) return;
    // An id of 0 or one without a description gives nothing. Gem types share the order of the
    // properties and go in as they are, while the codes used elsewhere start at 1.
    for (uint32_t gemId : {inlay->getGemId1(), inlay->getGemId2(), inlay->getGemId3()})
        if (auto gem = gemId ? gems()->getGemBaseInfoByGemId(gemId) : nullptr)
            bonus.add(gem->getGemStorePropType(), float(gem->getBaseValue()) + float(gem->getAddValue()));
}

void gemMaster(Bonus& bonus) {
    eng::Array* masters = gems()->getGemMasterDicByLvl(gems()->getGemMasterLevel(bonus.position->iId));
    for (auto master : masters->each<GemStore::GemMasterInfo>())
        bonus.apply(master->getType(), master->getAddValue());
}

void wornPills(Bonus& bonus) {
    for (auto pill : pills()->getEquipedsById(bonus.position->iId)->each<alchemy::AlchemyCurInfo>()) {
        if (!pill->getBaseInfo()) continue;
        // getAlchemyProp hands its result back through this variable. The pill's type is a code
        // from 1, so it is lowered by one to become an index.
        float value = 0;
        pills()->getAlchemyProp(pill, value);
        bonus.add(pill->getBaseInfo()->getAlchemyPropType() - kFirstFlatCode, eng::toUnsigned(value));
    }
}

void battleArray(Bonus& bonus) {
    auto array = battleArrays()->getCurrentMatrix();
    auto base = array ? array->getBaseInfo() : nullptr;
    if (!base) return;
    for (auto type : kGrowingProps)
        bonus.add(type, array->getPropertyByType(equip::EquipPropType(type), false));
    // Besides the three growing properties, the array's extra line counts only if its code stands
    // for an amount of speed.
    if (auto extra = array->getPropertyAndType(false);
        extra && extra->getPropertyType() == kFirstFlatCode + kPropTypeSpeed)
        bonus.apply(extra);

    // The array's fate must be active, and it then reaches only warriors whose location is the
    // role it names, unless that role is kLocationTypeAny.
    uint32_t role = base->getFateType();
    if (array->getFateState() &&
        (role == kLocationTypeAny || role == bonus.warrior.getBaseInfo()->getLocation()))
        bonus.apply(base->getRateType(), base->getFateRate());
}

void superWeapon(Bonus& bonus) {
    uint32_t level = swords()->getUserInfo()->getLevel();
    // A level without a row gives nothing at all, not even the active properties below.
    auto row = swords()->getLocalInfo(level);
    if (!row) return;
    bonus.add(row->getAttack(), row->getDefense(), row->getHp());
    for (size_t i = 0; i < swords()->getActiveCount(level); ++i) bonus.apply(swords()->m_activeProperty[i]);
}

void destinies(Bonus& bonus) {
    for (auto type : kGrowingProps) bonus.add(type, models()->getDestinyModel()->destinyAddProps(type));
}

void engineers(Bonus& bonus) {
    // Makes its own check by warrior id, which is why it can be listed as kAnywhere.
    if (!lineUp()->isWarriorBattle(bonus.warrior.getWid())) return;
    uint32_t attack = 0, defence = 0, hp = 0;
    models()->getRiravuEFModel()->calcRiravuPropertyAdd(attack, defence, hp);
    bonus.add(attack, defence, hp);
}

// The pieces' own values, speed included; what their levels and refinements wake comes from
// equipmentBonuses.
void equipmentValues(Bonus& bonus) {
    for (auto piece : wornPieces(bonus))
        for (uint32_t type = 0; type < kPropTypeAll; ++type)
            bonus.add(type, equips()->computeEquipInfo(piece, equip::EquipPropType(type)));
}

// Only talents that raise a property count here; the other types and unknown ids add nothing.
void addTalent(Bonus& bonus, uint32_t talentId) {
    TalentInfo* talent = warriors()->getTalentInfoById(talentId);
    if (!talent) return;
    switch (talent->talentType) {
        case kTalentTypeAttack:
            return bonus.add(kPropTypeAttak, talent->talentValue);
        case kTalentTypeDefence:
            return bonus.add(kPropTypeDefence, talent->talentValue);
        case kTalentTypeHP:
            return bonus.add(kPropTypeHp, talent->talentValue);
        case kTalentTypeSpeed:
            return bonus.add(kPropTypeSpeed, talent->talentValue);
        default:
            return;
    }
}

void pet(Bonus& bonus) {
    PetCurInfo* pet = warriors()->getPetCurInfoByNID(bonus.position->getPetId());
    if (!pet) return;
    // The pet passes on its final attack, defence and hp, but no speed; that can come only from a
    // speed talent.
    for (auto type : kGrowingProps) bonus.add(type, pet->computeWarriorFinalProps(type));
    addTalent(bonus, pet->getBaseInfo()->getTalentId());
    if (pet->isPetUp()) addTalent(bonus, pet->getBaseInfo()->getTalentId1());
}

/// A supporter lends a part of one of its final properties; not to those who are part of that property.
void supporters(Bonus& bonus) {
    auto slots = lineUp()->getPetGundomsPosInfoByPosId(bonus.position->iId);
    for (auto slot : slots->each<formation::PetGundomPosInfo>()) {
        // Slot types are codes from 1; a type of 0 wraps round and fails the range check below.
        uint32_t type = slot->iType - kFirstFlatCode;
        WarriorCurInfo* supporter = warriors()->getWarriorCurInfoByWID(slot->iWarriorId);
        // The supporter's own computation may come back here for its supporters. Passing over one
        // that is being computed keeps two who support each other from calling each other without
        // end.
        if (type >= kPropTypeAll || !supporter || supporter->isBeingComputed()) continue;
        eng::Integer* percent = warriors()->getPetHeroFightByLevel(supporter->getWarriorUpLv());
        if (!percent) continue;
        // The percentage follows the supporter's promotion, not the receiver's. At 20, a final
        // attack of 500 lends 100. Dividing by a float matters, as whole numbers would turn
        // anything below 100 percent into 0.
        float lent = percent->get() / 100.f * supporter->computeWarriorFinalProps(WarriorPropType(type));
        bonus.add(type, lent);
        eng::log("wid %d petGundom type %d each added %f---------over", int(bonus.warrior.getWid()),
                 int(slot->iType), lent);
    }
}

void jiwu(Bonus& bonus) {
    // Looked up by warrior and not by position, so these pieces count outside the line-up too.
    // Their level bonuses come at 10, 20 and 30.
    for (auto piece : equips()->getJiwuEquipedByWid(bonus.warrior.getWid())->each<equip::JiwuCurInfo>()) {
        for (auto type : kGrowingProps)
            bonus.add(type, equips()->computeJiwuEquipInfo(piece, equip::EquipPropType(type)));
        if (auto base = piece->getBaseInfo()) applyLevelRates(bonus, *base, piece->getLevel(), 10);
    }
}

// Whether a source needs a position. One that reads bonus.position must be listed as kInPosition.
enum Reach { kAnywhere, kInPosition };
struct Source {
    void (*collect)(Bonus&);
    Reach reach;
};

/// Each source is summed up by itself and then added, in this order: the last digit depends on it.
// clang-format off
constexpr Source kSources[] = {
    {fates, kAnywhere},
    {equipmentBonuses, kInPosition},
    {dresses, kAnywhere},
    {equipmentSet, kInPosition},
    {inlaidGems, kInPosition},
    {gemMaster, kInPosition},
    {wornPills, kInPosition},
    {battleArray, kInPosition},
    {superWeapon, kInPosition},
    {destinies, kAnywhere},
    {engineers, kAnywhere},
    {equipmentValues, kInPosition},
    {pet, kInPosition},
    {supporters, kInPosition},
    {jiwu, kAnywhere},
};
// clang-format on

}  // namespace

uint32_t computeFinalProp(const WarriorCurInfo& warrior, WarriorPropType type,
                          const formation::PositionInfo* position) {
    eng::ReleasePool pool;
    // A caller may name the position; otherwise it is looked up by warrior, and stays null if none
    // is found.
    if (!position) position = lineUp()->getPositionInfoByWid(warrior.getWid());
    // Kept apart from the total, so that percentages do not build on each other: two bonuses of 10
    // percent on 200 give 240, not 242. The order must be that of the enum.
    const Props own{float(warrior.getAttack()), float(warrior.getDefence()), float(warrior.getHp()),
                    float(warrior.getSpeed())};
    Props total = own;
    for (const Source& source : kSources) {
        if (source.reach == kInPosition && !position) continue;
        Bonus bonus{warrior, own, position};
        source.collect(bonus);
        for (size_t i = 0; i < total.size(); ++i) total[i] += bonus.sum[i];
    }
    // Fractions are kept until here, and one property is made whole only after the last source. A
    // type past the properties asks for the force, which needs the four totals together.
    if (size_t(type) < total.size()) return eng::toUnsigned(total[size_t(type)]);
    return warriors()->computeWarriorForce(total[kPropTypeHp], total[kPropTypeAttak], total[kPropTypeDefence],
                                           total[kPropTypeSpeed]);
}

}  // namespace warrior
