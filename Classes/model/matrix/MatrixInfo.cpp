/*
 * Reads battle arrays from table rows and server records, and works out what they cost and what
 * they add to a warrior. The tables hold totals reached by a level, so the price of one step is
 * the difference between two neighbouring rows. MatrixInfo fetches those rows through
 * battleArrays() at each call, so the model's tables have to be loaded first. The grade and the
 * base values come from the base info set on the array; without one the grade is 0, and costs and
 * properties come out as 0 or null.
 */
#include "model/matrix/MatrixInfo.h"

#include <algorithm>
#include <optional>

#include "core/Format.h"
#include "core/Geometry.h"
#include "core/Log.h"
#include "core/Values.h"
#include "managers/AnalyticsManager.h"
#include "model/avatar/AvatarPropertyInfo.h"
#include "model/formation/FormationModel.h"
#include "model/matrix/MatrixModel.h"
#include "utils/Saturate.h"

namespace matrix {

namespace {

/// What one slot has cost by a level; nothing for a level or grade that the table lacks.
std::optional<int64_t> slotCost(uint32_t level, int32_t grade) {
    auto row = battleArrays()->getMatrixEnhance()->get<eng::Array>(int32_t(level));
    // Grades count from 1 and the list from 0. Grade 0, an array without base info, wraps to the
    // largest size_t and so lies outside the list.
    auto cell = row ? row->at<eng::Integer>(size_t(grade) - 1) : nullptr;
    return cell ? std::optional<int64_t>(cell->get()) : std::nullopt;
}

MatrixPromotionInfo* promotionRow(uint32_t upLevel) {
    return battleArrays()->getMatrixPromotion()->get<MatrixPromotionInfo>(int32_t(upLevel));
}

}  // namespace

void MatrixBaseInfo::load(const TableRow& row) {
    m_id = row[0];
    m_grade = row[1];
    m_name = row[2];
    m_hp = row[3];
    m_attack = row[4];
    m_defence = row[5];
    m_grow = row[6];
    m_speed = row[7];
    m_dodgeRate = row[8];
    m_criticalRate = row[9];
    m_blockRate = row[10];
    m_hitRate = row[11];
    m_rateGrow = row[12];
    m_skill5 = row[13];
    m_skill10 = row[14];
    m_fateType = row[15];
    m_rateType = row[16];
    m_fateRate = row[17];
    // Up to twelve warrior ids follow, and a cell of 0 is an unused place. The ids are appended to
    // the list, so an object should load one row only.
    for (size_t column = 18; column <= 29; ++column)
        if (int32_t warriorId = row[column].key()) m_fateWarriors->add(eng::Integer::create(warriorId));
}

// Column 0 is the up-level; after it the two materials alternate by grade. Grade 1 takes columns 1
// and 2, grade 4 takes 7 and 8.
void MatrixPromotionInfo::load(const TableRow& row) {
    for (size_t i = 0; i < m_first.size(); ++i) {
        m_first[i] = row[2 * i + 1];
        m_second[i] = row[2 * i + 2];
    }
}

int32_t MatrixPromotionInfo::getTotal(MatrixPromotionType material, int32_t grade) const {
    size_t index = size_t(grade) - 1;
    // Grade 0 wraps to a huge index, so this one comparison turns away grades that are too low as
    // well as too high.
    if (index >= m_first.size()) return 0;
    return material == kMatrixMaterial1 ? m_first[index] : material == kMatrixMaterial2 ? m_second[index] : 0;
}

void MatrixInfo::load(JsonView record) {
    m_id = record["id"];
    m_level = record["lv"];
    m_upLevel = record["refining"];
    m_mainType = record["m_attr"];
    JsonView slots = record["m_attrelem"];
    // Slots beyond the fifth are ignored. A shorter list leaves the remaining codes as they were,
    // which matters when an array already owned is loaded again.
    for (size_t i = 0; i < std::min(slots.size(), m_attrElem.size()); ++i) m_attrElem[i] = slots[int(i)];
}

uint32_t MatrixInfo::countSlots(uint32_t type) const {
    // Only the last digit of a code counts: with codes 11, 21, 32, 0 and 0, type 0 gives 2 and
    // type 1 gives 1. A code of 0 matches none of the three types.
    return uint32_t(std::count_if(m_attrElem.begin(), m_attrElem.end(),
                                  [&](uint32_t code) { return code % 10 == type + 1; }));
}

uint32_t MatrixInfo::getTotalCost(MatrixType type) const {
    // A level without a row is reported but does not end the method; the cost below then falls
    // back to 0.
    if (!battleArrays()->getMatrixEnhance()->get(int32_t(m_level)))
        analytics()->logErrorWithMsg("matrix::MatrixInfo::getTotalCost", kErrorPointer);
    return saturate(slotCost(m_level, getGrade()).value_or(0) * countSlots(type));
}

uint32_t MatrixInfo::getEnhanceCost(MatrixType type) const {
    auto now = slotCost(m_level, getGrade()), next = slotCost(m_level + 1, getGrade());
    // At the last level of the table there is no next row, so this branch also serves arrays that
    // can't be raised further.
    if (!now || !next) {
        eng::log("error MatrixInfo::getEnhanceCost with id = %d", int(m_id));
        return 0;
    }
    eng::check(*next >= *now, "the next level of a battle array costs less than the present one");
    // If one slot has cost 100 by now and 250 by the next level, three slots of the type cost (250
    // - 100) * 3 = 450.
    return saturate((*next - *now) * countSlots(type));
}

uint32_t MatrixInfo::getPromotionTotalCostByType(MatrixPromotionType material) const {
    auto row = promotionRow(m_upLevel);
    return row ? saturate(row->getTotal(material, getGrade())) : 0;
}

uint32_t MatrixInfo::getPromotionCostByType(MatrixPromotionType material) const {
    auto now = promotionRow(m_upLevel), next = promotionRow(m_upLevel + 1);
    if (!now || !next) return 0;
    int64_t cost = int64_t(next->getTotal(material, getGrade())) - now->getTotal(material, getGrade());
    // Totals should not fall from one up-level to the next. The difference is reported in unsigned
    // form, so -1 appears as 4294967295, and the method still goes on to return.
    if (cost < 0) {
        analytics()->logErrorWithMsg("matrix::MatrixInfo::getPromotionCostByType", kErrorUnknow);
        analytics()->logErrorWithMsg(eng::format("%u", uint32_t(cost)), kErrorUnknow);
        analytics()->logErrorWithMsg(eng::format("%u", m_upLevel), kErrorUnknow);
    }
    return saturate(cost);
}

uint32_t MatrixInfo::getPropertyByType(equip::EquipPropType kind, bool growthOnly) const {
    if (!m_base || kind > equip::kEquipPropHp) return 0;
    // The kind is both the index here and the slot type for countSlots, so EquipPropType and
    // MatrixType must keep the same order: attack, defence, hit points.
    const uint32_t ofSlot[] = {m_base->getAttack(), m_base->getDefence(), m_base->getHp()};
    uint32_t value = saturate(int64_t(ofSlot[kind]) * countSlots(kind));
    float growth = m_base->getGrow() * float(value);
    if (growthOnly) return eng::toUnsigned(growth);
    // Growth starts after level 1, and max keeps level 0 from wrapping. With 100 per slot, three
    // slots, a growth factor of 0.5 and level 5, the value is 300, a level adds 150 and the result
    // is 300 + 4 * 150 = 900.
    return saturate(int64_t(value) + eng::toUnsigned(float(std::max(m_level, 1u) - 1) * growth));
}

avatar::AvatarPropertyInfo* MatrixInfo::getPropertyAndType(bool preview) const {
    if (!m_base) return nullptr;
    // Codes are the property's enum value plus one. The list below must follow the enum's order
    // from speed on, because the code moves up by one for every zero that is passed; the first
    // value that isn't zero wins.
    uint32_t code = equip::kEquipPropSpeed + 1;
    for (uint32_t value : {m_base->getSpeed(), m_base->getDodgeRate(), m_base->getCriticalRate(),
                           m_base->getBlockRate(), m_base->getHitRate()}) {
        if (value == 0) {
            ++code;
            continue;
        }
        // The growth is a fixed amount per up-level, not a share of the value, and preview counts
        // as one more. A value of 50 at up-level 2 with a growth of 5 gives 60, or 65 in preview.
        float growth = float(uint64_t(m_upLevel) + preview) * m_base->getGrowCaculate();
        auto property =
            avatar::AvatarPropertyInfo::create(code, saturate(int64_t(value) + eng::toUnsigned(growth)));
        // The whole number passed to create drops the fraction of the growth, so the exact sum is
        // kept beside it.
        property->setFloatValue(float(value) + growth);
        return property;
    }
    eng::log("error MatrixInfo::getPropertyAndType");
    return nullptr;
}

bool MatrixInfo::getFateState() const {
    return m_base && m_base->getFateArray()->find<eng::Integer>([](auto warriorId) {
        return lineUp()->getPositionInfoByWid(warriorId->getUnsigned());
    });
}

MatrixUserInfo* MatrixUserInfo::create(uint32_t rank, uint32_t level, std::string name, uint32_t avatarId) {
    auto holder = eng::create<MatrixUserInfo>();
    holder->m_rank = rank;
    holder->m_level = level;
    holder->m_name = std::move(name);
    holder->m_avatarId = avatarId;
    return holder;
}

}  // namespace matrix
