/*
 * Fills owned pieces from table rows or from JSON records and decides whether they can still be
 * raised. The factories take the kind from a table row, while `load` overwrites single fields and
 * can be repeated on the same piece. Equipment keeps a reference to its row, which `load` leaves
 * untouched even when the kind's id changes; a jiwu piece finds its row anew on each call.
 */
#include "model/equip/EquipCurInfo.h"

#include "model/avatar/AvatarPropertyInfo.h"
#include "model/equip/EquipModel.h"
#include "model/user/UserModel.h"
#include "utils/Saturate.h"

namespace equip {

bool Piece::isCanAutoEnhance() const {
    // `isCanEnhance` is virtual, so each kind brings its own level cap to this test.
    return isCanEnhance() && player()->getVipLevel() >= kAutoEnhanceVipLevel;
}

EquipCurInfo* EquipCurInfo::create(EquipBaseInfo* base) {
    if (!base) return nullptr;
    auto piece = create();
    piece->m_equipId = base->getEquipId();
    piece->m_base = base;
    return piece;
}

EquipCurInfo* EquipCurInfo::create(uint32_t equipId) {
    return create(equips()->getEquipBaseInfoByID(equipId));
}

void EquipCurInfo::load(JsonView record) {
    record["id"].to(m_id);
    record["eid"].to(m_equipId);
    record["exp"].to(m_exp);
    record["star"].to(m_star);
    record["breach"].to(m_breach);
    record["lv"].to(m_level);
    record["gem"].to(m_gem);
    record["pid"].to(m_pid);
    record["refining"].to(m_refineLevel);
    record["refiningExp"].to(m_refineExp);
    record["wash_item"].to(m_washCost);
    m_target = EquipToType(record["object"].value<uint32_t>(m_target));
    loadWashLines(record["ext_attr"]);
}

// The old lines go before the record is checked, so a record without an array leaves none. An
// array that once existed is emptied and kept, not set back to null.
void EquipCurInfo::loadWashLines(JsonView lines) {
    if (m_washLines) m_washLines->clear();
    if (lines.empty() || !lines.json().isArray()) return;
    if (!m_washLines) m_washLines = eng::Array::create();
    for (JsonView line : lines) {
        auto washed = avatar::AvatarPropertyInfo::create(line["type"]);
        washed->setFloatValue(line["value"]);
        m_washLines->add(washed);
    }
}

void EquipCurInfo::addRefineExp(uint32_t exp) {
    // Added in 64 bits: 4294967290 + 10 reaches `saturate` as 4294967300 instead of wrapping round
    // to 4.
    m_refineExp = saturate(int64_t(m_refineExp) + exp);
}

bool EquipCurInfo::checkLevelLimit() const {
    constexpr int kLevelsPerPlayerLevel = 3;
    // At player level 10 the limit is 30: a piece of level 29 may still rise, one of level 30 may
    // not.
    return m_level >= kLevelsPerPlayerLevel * player()->getUserLv();
}

bool EquipCurInfo::isCanEnhance() const {
    // A treasure stops at 15 even where the player's level would allow 30. A piece without a table
    // row does not count as a treasure and has only the player's limit.
    return !checkLevelLimit() && (!isTreasure() || m_level < kMaxTreasureLevel);
}

bool EquipCurInfo::isCanRefine() const {
    return equips()->getEquipRefineIsCanUpLevel(this, false);
}

JiwuCurInfo* JiwuCurInfo::create(JiwuBaseInfo* base) {
    if (!base) return nullptr;
    auto piece = create();
    piece->m_equipId = base->getEquipId();
    piece->m_level = uint16_t(base->getLevel());
    return piece;
}

JiwuCurInfo* JiwuCurInfo::create(uint32_t jiwuId, uint32_t level) {
    return create(equips()->getJiwuBaseInfoByID(jiwuId, level));
}

void JiwuCurInfo::load(JsonView record) {
    record["id"].to(m_id);
    record["jwid"].to(m_equipId);
    record["wid"].to(m_wid);
    record["lv"].to(m_level);
    m_type = EquipType(record["type"].value<uint32_t>(m_type));
}

JiwuBaseInfo* JiwuCurInfo::getBaseInfo() const {
    // Rows differ by level and `levelUp` changes only the number, so a stored row would go stale.
    return equips()->getJiwuBaseInfoByID(m_equipId, m_level);
}

EquipGrade JiwuCurInfo::getEquipGrade() const {
    auto base = getBaseInfo();
    return base ? base->getEquipGrade() : kEquipGradeWhite;
}

}  // namespace equip
