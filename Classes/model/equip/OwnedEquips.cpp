/*
 * Keeps the player's equipment in step with the server's records and answers who wears what and
 * which pieces pass a filter. A record either updates the piece already owned or makes a new one,
 * which goes into m_equipList and, if worn, into a map by wearer and type. A piece is found in
 * that map through the wearer and type it carries itself, so it has to leave the map before those
 * change. The filtered lists are drawn from m_equipList, worn pieces included unless the filter
 * drops them.
 */
#include <algorithm>
#include <tuple>
#include <vector>

#include "core/Log.h"
#include "managers/AnalyticsManager.h"
#include "managers/Shortcuts.h"
#include "model/ConfigModel.h"
#include "model/equip/EquipModel.h"
#include "model/matrix/MatrixModel.h"

using namespace equip;

void EquipModel::parseEquips(JsonView records) {
    for (JsonView record : records) parseOneEquip(record, false);
    // The records above are added without a list notice, so that the list is announced once for
    // the whole batch.
    isSynced = true;
    postNotification("update equipList");
}

void EquipModel::parseOneEquip(JsonView record, bool notify, float delay) {
    uint32_t id = 0;
    if (!record["id"].to(id)) return;
    if (eng::Ref owned = getEquipCurInfoByID(id)) return updateEquip(owned, record, notify, delay);

    auto piece = parseEquip(record);
    addEquiped(piece);
    piece->isSynced = true;
    addEquip(piece, notify);
    if (piece->isEquiped()) postNotification("update equipedList", delay);
    if (auto base = piece->getBaseInfo()) analytics()->dropItem(base->getEquipName(), 1);
}

void EquipModel::updateEquip(EquipCurInfo* piece, JsonView record, bool notify, float delay) {
    bool moves = record.has("pid") || record.has("object");
    // The slot is found through the wearer the piece still carries, so it is emptied before the
    // record overwrites that. When two pieces swap places, the second finds its old slot already
    // taken by the first and leaves it alone.
    if (moves) removeEquiped(piece);
    parseEquip(record, piece);
    addEquiped(piece);
    piece->postNotification("update equipInfo", delay);
    checkEquipOrder(piece, notify);
    if (moves) postNotification("update equipedList", delay);
}

EquipCurInfo* EquipModel::parseEquip(JsonView record, EquipCurInfo* piece) const {
    if (!piece) piece = EquipCurInfo::create();
    piece->load(record);
    // This comes first: the kinds of arrays are entered when their model loads.
    if (isMatrixId(piece->getEquipId())) battleArrays()->parseMatrix(record, false);
    piece->setBaseInfo(getEquipBaseInfoByID(piece->getEquipId()));
    return piece;
}

// Makes a piece that stays outside the player's list and slots. Unlike parseEquip, it does not
// hand an array's record to the matrix model.
EquipCurInfo* EquipModel::parseOtherEquip(JsonView record) const {
    auto* piece = EquipCurInfo::create();
    piece->load(record);
    // The kinds of arrays are entered when their model loads.
    if (isMatrixId(piece->getEquipId())) battleArrays();
    piece->setBaseInfo(getEquipBaseInfoByID(piece->getEquipId()));
    return piece;
}

void EquipModel::addEquip(EquipCurInfo* piece, bool notify) {
    if (!piece) return eng::log("%s", kIllegalPiece);
    piece->setBaseInfo(getEquipBaseInfoByID(piece->getEquipId()));
    addEquipInorder(piece);
    if (notify) postNotification("update equipList");
    if (m_checksAmount) checkEquipAountLimit();
}

void EquipModel::removeEquip(uint32_t id, bool notify) {
    eng::Ref piece = getEquipCurInfoByID(id);
    if (!piece) return eng::log("%s:%d", "找不到装备信息", int(id));
    removeEquiped(piece);
    // removeEquiped empties the slot but writes nothing to the piece, so the piece can still tell
    // whether it was worn.
    if (notify && piece->isEquiped()) postNotification("update equipedList");
    m_equipList.remove(piece);
    if (!notify) return;
    postNotification("update equipList");
    postNotification("sell equip");
}

void EquipModel::addEquipInorder(EquipCurInfo* piece) {
    if (piece) m_equipList.place(piece);
}

void EquipModel::checkEquipOrder(EquipCurInfo* piece, bool notify) {
    reorder(m_equipList, piece, notify);
}

bool EquipModel::checkEquipAountLimit() {
    // While this flag is set the tip is not posted again, so true comes only from the call that
    // posts it. With a limit of 200 that happens at 200 pieces; a limit of 0 or less turns the
    // check off.
    if (m_amountTipShown) return false;
    int limit = configInt("Equip_count_limit");
    if (limit <= 0 || m_equipList.count() < size_t(limit)) return false;
    m_amountTipShown = true;
    postToGame("equip amount tip");
    return true;
}

EquipCurInfo* EquipModel::getEquipCurInfoByID(uint32_t id) const {
    return static_cast<EquipCurInfo*>(m_equipList.find(id));
}

// --- what is worn ---

void EquipModel::addEquiped(EquipCurInfo* piece) {
    if (!piece || !piece->getBaseInfo()) return;
    EquipToType target = piece->getTargetType();
    if (target == kEquipToTypeHero || target == kEquipToTypePet)
        wornBy(target).set(piece->getPid(), piece->getEquipType(), piece);
}

void EquipModel::removeEquiped(EquipCurInfo* piece) {
    if (piece) wornBy(piece->getTargetType()).remove(piece->getPid(), piece->getEquipType(), piece);
}

eng::Dictionary* EquipModel::getEquipedsById(uint32_t positionId, EquipToType target) {
    // This is the model's own dictionary, created empty if the wearer has none yet, so writing to
    // it changes what is worn.
    return wornBy(target).getLine(positionId);
}

EquipCurInfo* EquipModel::getEquipedEquipByIdAndType(uint32_t positionId, EquipType type,
                                                     EquipToType target) const {
    return (target == kEquipToTypePet ? m_petEquipedMap : m_heroEquipedMap).get(positionId, type);
}

eng::Dictionary* EquipModel::getAllEquipedsById(uint32_t positionId) {
    // Keys count up from 0 because hero and pet slots share the type numbers and would overwrite
    // each other. A hero's weapon and armour and a pet's weapon get 0, 1 and 2.
    auto all = eng::Dictionary::create();
    for (auto target : {kEquipToTypeHero, kEquipToTypePet})
        for (auto& entry : *getEquipedsById(positionId, target)) all->set(int32_t(all->count()), entry.value);
    return all;
}

// --- lists ---

namespace {

bool isSpare(const EquipCurInfo* piece, EquipType type) {
    return !piece->isEquiped() && piece->getBaseInfo() && matches(piece->getEquipType(), type);
}

bool isOf(const EquipCurInfo* piece, EquipType type, EquipGrade grade) {
    // A piece without base info never passes, and sortByStrength relies on that when it reads the
    // quality.
    return piece->getBaseInfo() && matches(piece->getEquipType(), type) &&
           matches(piece->getEquipGrade(), grade);
}

}  // namespace

eng::Array* EquipModel::getEquipCurInfosByEquipID(uint32_t equipId) const {
    auto pieces = eng::Array::create();
    // Worn pieces are included here, unlike in getEquipListByEquipId.
    m_equipList.select<EquipCurInfo>(pieces, [&](auto piece) { return piece->getEquipId() == equipId; });
    return pieces;
}

bool EquipModel::hasUnequipedByType(EquipType type) const {
    return m_equipList.all()->find<EquipCurInfo>([&](auto piece) { return isSpare(piece, type); });
}

void EquipModel::getEquipNotEquipedListByType(EquipType type, eng::Array* out) const {
    m_equipList.select<EquipCurInfo>(out, [&](auto piece) { return isSpare(piece, type); });
}

void EquipModel::getEquipListByEquipId(uint32_t equipId, eng::Array* out, uint32_t ignoredId) const {
    m_equipList.select<EquipCurInfo>(out, [&](auto piece) {
        return !piece->isEquiped() && piece->getEquipId() == equipId && piece->getId() != ignoredId;
    });
}

void EquipModel::getEquipListByGradeIgnoreID(EquipGrade grade, uint32_t ignoredId, eng::Array* out) const {
    m_equipList.select<EquipCurInfo>(
        out, [&](auto piece) { return isOf(piece, kEquipTypeALL, grade) && !piece->isIgnored(ignoredId); });
}

void EquipModel::getEquipRefineListByType(EquipType type, eng::Array* out) const {
    m_equipList.select<EquipCurInfo>(out, [&](auto piece) {
        return isOf(piece, type, kEquipGradeAny) && getEquipRefineIsCanUpLevel(piece, false);
    });
}

void EquipModel::getEquiped(eng::Array* out) const {
    m_equipList.select<EquipCurInfo>(out, &EquipCurInfo::isEquiped);
}

void EquipModel::getEquipListByTypeLimitLv(EquipType type, uint32_t, eng::Array* out, uint32_t bound,
                                           bool above, EquipGrade grade) const {
    if (!out) return;
    // The bound itself is left out either way: with 10, above takes levels from 11 and the other
    // case takes levels up to 9.
    m_equipList.select<EquipCurInfo>(out, [&](auto piece) {
        return isOf(piece, type, grade) && (above ? piece->getLevel() > bound : piece->getLevel() < bound);
    });
    sortWornFirst<EquipCurInfo>(out);
}

void EquipModel::getEquipListByTypeIgnoreID(EquipType type, uint32_t ignoredId, eng::Array* out,
                                            EquipGrade grade, bool byStrength) const {
    if (!out) return;
    // Arrays are listed only when asked for by their type. kEquipTypeALL would match them too, so
    // the last test of the filter drops them.
    bool wantsArrays = type == kEquipTypeMatrix;
    m_equipList.select<EquipCurInfo>(out, [&](auto piece) {
        return isOf(piece, type, grade) && !piece->isIgnored(ignoredId) &&
               (piece->getEquipType() == kEquipTypeMatrix) == wantsArrays;
    });
    if (byStrength)
        sortByStrength(out);
    else
        sortWornFirst<EquipCurInfo>(out);

    // The array in use is moved to the front after the sorting, which could otherwise move it away
    // again.
    uint32_t inUse = wantsArrays ? battleArrays()->getMatrixId() : 0;
    if (inUse) out->moveBefore(getEquipCurInfoByID(inUse), [](auto) { return true; });
}

void EquipModel::sortByStrength(eng::Array* pieces) const {
    // The fight value takes a while to compute: once for each piece is enough.
    struct Weighed {
        // Compared from left to right, larger first: a worn piece of quality 16 goes before a
        // spare one of 18, and the fight value decides only when the first two are equal.
        std::tuple<bool, uint32_t, uint32_t> strength;
        // Holds the piece while the array is cleared and filled again.
        eng::Ref<EquipCurInfo> piece;
    };
    std::vector<Weighed> weighed;
    weighed.reserve(pieces->count());
    for (auto piece : pieces->each<EquipCurInfo>())
        weighed.push_back(
            {{piece->isEquiped(), piece->getBaseInfo()->getQuality(), computeEquipFight(piece)}, piece});
    // A stable sort leaves pieces of equal strength in the order they came in.
    std::stable_sort(weighed.begin(), weighed.end(),
                     [](auto& a, auto& b) { return a.strength > b.strength; });
    pieces->clear();
    for (auto& entry : weighed) pieces->add(entry.piece);
}
