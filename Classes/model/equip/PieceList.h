#pragma once

#include <list>
#include <map>
#include <string>
#include <unordered_map>
#include <utility>

#include "model/equip/EquipCurInfo.h"

namespace equip {

/// The player's pieces in the order in which lists show them: higher grades first, then higher levels, then
/// by type. Among equals, those of one name stand together, the latest first; a new name comes last. Each id
/// is there once: a second record with it is passed over.
///
/// The pieces are filed in that order, so that placing one does not depend on how many there are.
class PieceList {
public:
    /// Adds a piece, or moves it to where it belongs now. One of an unknown kind goes to the end.
    void place(EquipCurInfo* piece);
    /// The same; one of an unknown kind goes to the front.
    void place(JiwuCurInfo* piece);
    /// Places a piece and tells whether it stands elsewhere than before.
    template <class Kind>
    bool move(Kind* piece) {
        int former = all()->indexOf(piece);
        place(piece);
        return all()->indexOf(piece) != former;
    }
    void remove(const Piece* piece);
    void clear();

    Piece* find(uint32_t id) const;
    size_t count() const { return m_places.size(); }
    /// Up to date at the time of the call.
    const eng::Array* all() const;
    /// Fills `out`, if there is one, with the pieces that pass the test.
    template <class Kind, class Test>
    void select(eng::Array* out, Test test) const {
        if (out) out->refill<Kind>(all(), test);
    }

private:
    /// Lower ranks come first.
    struct Rank {
        int64_t grade = 0, level = 0, type = 0;
        auto operator<=>(const Rank&) const = default;
    };
    using Pieces = std::list<eng::Ref<Piece>>;
    struct Namesakes {
        std::string name;
        Pieces pieces;
    };
    using Ranks = std::map<Rank, std::list<Namesakes>>;
    struct Place {
        Ranks::iterator rank;
        std::list<Namesakes>::iterator namesakes;
        Pieces::iterator piece;
        uint32_t id;
    };
    enum class Among { First, Last };

    void file(Piece* piece, const PieceBase& base, EquipType type);
    void file(Piece* piece, Rank rank, std::string_view name, Among among);

    Ranks m_ranks;
    std::unordered_map<const Piece*, Place> m_places;
    std::unordered_map<uint32_t, Piece*> m_byId;
    mutable eng::Array m_all;
    mutable bool m_changed = false;
};

/// Worn pieces first, then higher grades.
template <class Kind>
void sortWornFirst(eng::Array* pieces) {
    pieces->sort<Kind>([](const Kind* a, const Kind* b) {
        return std::pair(a->isEquiped(), a->getEquipGrade()) > std::pair(b->isEquiped(), b->getEquipGrade());
    });
}

}  // namespace equip
