/*
 * Files each piece by rank and then by name in a map of lists, and remembers its iterators, so
 * that it can be taken out again without walking the lists. Both kinds of place work out a rank
 * and pass it to file, which removes the piece from its old spot before it inserts it in the new
 * one. A change only marks m_all as stale, and the next call of all() rebuilds it.
 */
#include "model/equip/PieceList.h"

#include <algorithm>
#include <limits>

namespace equip {

void PieceList::place(EquipCurInfo* piece) {
    if (auto base = piece->getBaseInfo()) return file(piece, *base, base->getEquipType());
    file(piece, {std::numeric_limits<int64_t>::max()}, {}, Among::Last);
}

void PieceList::place(JiwuCurInfo* piece) {
    if (auto base = piece->getBaseInfo()) return file(piece, *base, piece->getEquipType());
    file(piece, {std::numeric_limits<int64_t>::min()}, {}, Among::First);
}

void PieceList::file(Piece* piece, const PieceBase& base, EquipType type) {
    // Grades are negated because the map runs upwards: grades 5 and 3 become -5 and -3, and -5
    // comes first.
    file(piece, {-int64_t(base.getEquipGrade()), -piece->getLevel(), type}, base.getEquipName(),
         Among::First);
}

void PieceList::file(Piece* piece, Rank rank, std::string_view name, Among among) {
    if (const Piece* owner = find(piece->getId()); owner && owner != piece) return;
    // Keeps the piece alive while remove drops the list's reference, which may be the last one.
    eng::Ref<Piece> held = piece;
    remove(piece);

    auto equals = m_ranks.try_emplace(rank).first;
    auto& names = equals->second;
    auto namesakes =
        std::find_if(names.begin(), names.end(), [&](auto& group) { return group.name == name; });
    if (namesakes == names.end()) namesakes = names.insert(names.end(), {std::string(name), {}});
    auto& pieces = namesakes->pieces;
    auto at = pieces.insert(among == Among::First ? pieces.begin() : pieces.end(), std::move(held));

    m_places[piece] = {equals, namesakes, at, piece->getId()};
    m_byId[piece->getId()] = piece;
    m_changed = true;
}

void PieceList::remove(const Piece* piece) {
    auto entry = m_places.extract(piece);
    if (!entry) return;
    // The id is the one it was filed under, which may differ from what the piece says now.
    auto [rank, namesakes, at, id] = entry.mapped();
    if (find(id) == piece) m_byId.erase(id);
    namesakes->pieces.erase(at);
    if (namesakes->pieces.empty()) rank->second.erase(namesakes);
    if (rank->second.empty()) m_ranks.erase(rank);
    m_changed = true;
}

void PieceList::clear() {
    m_places.clear();
    m_byId.clear();
    m_ranks.clear();
    m_all.clear();
}

Piece* PieceList::find(uint32_t id) const {
    auto found = m_byId.find(id);
    return found == m_byId.end() ? nullptr : found->second;
}

const eng::Array* PieceList::all() const {
    if (!std::exchange(m_changed, false)) return &m_all;
    m_all.clear();
    for (auto& [rank, names] : m_ranks)
        for (auto& namesakes : names)
            for (auto& piece : namesakes.pieces) m_all.add(piece);
    return &m_all;
}

}  // namespace equip
