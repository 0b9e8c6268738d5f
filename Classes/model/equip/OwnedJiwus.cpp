/*
 * Parses jiwu records, keeps the owned pieces in m_jiwuList and the worn ones also in a map by wid
 * and type, and answers queries and property values from them. A piece is found in the map through
 * the wid it carries, so it leaves the map before its wid changes and enters it afterwards. Taking
 * a piece off sets its wid to 0.
 */
#include "core/Log.h"
#include "model/equip/EquipModel.h"

using namespace equip;

void EquipModel::parseJiwus(JsonView records) {
    for (JsonView record : records) parseOneJiwu(record, false);
    isSynced = true;
    postNotification("update equipList");
}

void EquipModel::parseOneJiwu(JsonView record, bool notify, float delay) {
    uint32_t id = 0;
    if (!record["id"].to(id)) return;
    if (eng::Ref owned = getJiwuCurInfoByID(id)) return updateJiwu(owned, record, notify, delay);

    auto piece = parseJiwu(record);
    if (piece->isEquiped()) addJiwued(piece);
    piece->isSynced = true;
    addJiwu(piece, notify);
    if (piece->isEquiped()) postNotification("update equipedList", delay);
}

void EquipModel::updateJiwu(JiwuCurInfo* piece, JsonView record, bool notify, float delay) {
    bool moves = record.has("wid");
    // Only a record with a wid can change the wearer. The old slot must be emptied now, while the
    // piece still has the old wid.
    if (moves) removeJiwued(piece);
    parseJiwu(record, piece);
    if (piece->isEquiped()) addJiwued(piece);
    piece->postNotification("update equipInfo", delay);
    checkJiwuEquipOrder(piece, notify);
    if (moves) postNotification("update equipedList", delay);
}

JiwuCurInfo* EquipModel::parseJiwu(JsonView record, JiwuCurInfo* piece) const {
    if (!piece) piece = JiwuCurInfo::create();
    piece->load(record);
    return piece;
}

void EquipModel::addJiwu(JiwuCurInfo* piece, bool notify) {
    if (!piece) return eng::log("%s", kIllegalPiece);
    addJiwuEquipInorder(piece);
    if (notify) postNotification("update equipList");
}

void EquipModel::addJiwuEquipInorder(JiwuCurInfo* piece) {
    if (piece) m_jiwuList.place(piece);
}

void EquipModel::checkJiwuEquipOrder(JiwuCurInfo* piece, bool notify) {
    reorder(m_jiwuList, piece, notify);
}

JiwuCurInfo* EquipModel::getJiwuCurInfoByID(uint32_t id) const {
    return static_cast<JiwuCurInfo*>(m_jiwuList.find(id));
}

void EquipModel::getJiwuNotEquipedListByType(EquipType type, eng::Array* out) const {
    m_jiwuList.select<JiwuCurInfo>(out, [&](auto piece) {
        return !piece->isEquiped() && matches(piece->getEquipType(), type) && piece->getBaseInfo();
    });
}

void EquipModel::getJiwuListByTypeIgnoreID(EquipType type, uint32_t ignoredId, eng::Array* out,
                                           EquipGrade grade) const {
    if (!out) return;
    m_jiwuList.select<JiwuCurInfo>(out, [&](auto piece) {
        auto base = piece->getBaseInfo();
        // Type and grade are read from the base info, so a piece without it is left out.
        return base && matches(base->getEquipType(), type) && matches(base->getEquipGrade(), grade) &&
               !piece->isIgnored(ignoredId);
    });
    sortWornFirst<JiwuCurInfo>(out);
}

// --- what is worn ---

void EquipModel::addJiwued(JiwuCurInfo* piece) {
    if (piece) m_jiwuEquipedMap.set(piece->getWid(), piece->getEquipType(), piece);
}

void EquipModel::removeJiwued(JiwuCurInfo* piece) {
    if (piece) m_jiwuEquipedMap.remove(piece->getWid(), piece->getEquipType(), piece);
}

// Takes a reference of its own, because the map entry through which the caller may have found the
// piece is dropped here.
void EquipModel::takeOffJiwu(eng::Ref<JiwuCurInfo> piece) {
    if (!piece) return;
    removeJiwued(piece);
    piece->setWid(0);
}

void EquipModel::removeJiwuedsByWid(uint32_t warriorId) {
    // The loop clears only the wids. The slots go together afterwards, so no entry is removed
    // while the dictionary is being walked.
    for (auto piece : getJiwuEquipedByWid(warriorId)->each<JiwuCurInfo>())
        if (piece) piece->setWid(0);
    m_jiwuEquipedMap.removeLine(warriorId);
}

eng::Dictionary* EquipModel::getJiwuEquipedByWid(uint32_t warriorId) {
    return m_jiwuEquipedMap.getLine(warriorId);
}

JiwuCurInfo* EquipModel::getJiwuEquipedByWidAndType(uint32_t warriorId, EquipType type) const {
    return m_jiwuEquipedMap.get(warriorId, type);
}

void EquipModel::jiwuEquipChange(uint32_t id, uint32_t warriorId) {
    auto piece = getJiwuCurInfoByID(id);
    if (!piece) return;
    // This also covers a piece the warrior already wears: its slot is then empty, the next line
    // finds nothing to take off, and the piece is put back.
    takeOffJiwu(piece);
    takeOffJiwu(getJiwuEquipedByWidAndType(warriorId, piece->getEquipType()));
    piece->setWid(warriorId);
    addJiwued(piece);
}

// Raising the level also takes the piece off, so it has to be put on again to count as worn.
void EquipModel::jiwuEquipLevelUp(uint32_t id) {
    auto piece = getJiwuCurInfoByID(id);
    if (!piece) return;
    piece->levelUp();
    m_jiwuList.place(piece);
    takeOffJiwu(piece);
    piece->postNotification("update equipInfo");
}

// --- values ---

EquipPropType EquipModel::getJiwuEquipPropType(const JiwuCurInfo* piece) const {
    // No piece counts as kEquipTypeALL and ends in the logged fallback. Weapon, armour and
    // ornament give attack, defence and hp.
    EquipType type = piece ? piece->getEquipType() : kEquipTypeALL;
    if (hasOneProperty(type)) return propertyOf(type);
    if (type == kEquipTypeTreasure) return kEquipPropSpeed;
    eng::log("error type");
    return kEquipPropAttack;
}

float EquipModel::computeJiwuEquipInfo(const JiwuCurInfo* piece, EquipPropType kind, uint32_t level) const {
    // Rows are looked up by id and level, so the value is read and not grown by a formula. Level 0
    // means the piece's own level, any other previews that level, and a missing row gives 0.
    auto base = piece ? getJiwuBaseInfoByID(piece->getEquipId(), level ? level : piece->getLevel()) : nullptr;
    return base ? float(base->getProperty(kind)) : 0;
}

float EquipModel::computeJiwuEquipInfo(const JiwuCurInfo* piece) const {
    return computeJiwuEquipInfo(piece, getJiwuEquipPropType(piece));
}
