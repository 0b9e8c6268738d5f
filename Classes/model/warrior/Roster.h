#pragma once

#include <algorithm>
#include <unordered_map>
#include <unordered_set>
#include <utility>
#include <vector>

#include "model/warrior/PetCurInfo.h"
#include "model/warrior/SoulInfo.h"
#include "model/warrior/WarriorCurInfo.h"

namespace warrior {

/// The player's warriors, pets or stacks of souls: one for each id, by colour grade and then by level, the
/// highest first. A record is placed before the first one that ranks lower and stays there until it is placed
/// again; the list as a whole is never repaired.
template <class Record>
class Roster {
public:
    const eng::Array* list() const { return &m_list; }
    Record* find(uint32_t id) const {
        auto found = m_byId.find(id);
        return found == m_byId.end() ? nullptr : found->second.get();
    }
    /// This very record, not only one with its id.
    bool holds(const Record* record) const { return record && find(idOf(record)) == record; }
    bool holdsIdOf(const Record* record) const { return find(idOf(record)); }

    /// Nothing happens when its id is taken.
    void insert(Record* record) {
        if (m_byId.emplace(idOf(record), record).second) m_list.insertBefore(record, below(record));
    }
    /// True when it has moved.
    bool placeAgain(Record* record) { return holds(record) && m_list.moveBefore(record, below(record)); }
    void remove(const Record* record) {
        if (!holds(record)) return;
        m_list.remove(record);
        m_byId.erase(idOf(record));
    }
    /// The array may be the list itself.
    void removeAll(const eng::Array& records) {
        for (const Record* record : records.each<Record>())
            if (holds(record)) m_byId.erase(idOf(record));
        m_list.refill<Record>(&m_list, [&](Record* record) { return holds(record); });
    }

    /// For many records at once, new ones and those to be placed again: each is found by its id from now on,
    /// and `placeWaiting` puts them where they would have come one by one.
    void placeLater(Record* record) {
        m_byId.emplace(idOf(record), record);
        m_waiting.push_back({rankOf(record), record});
    }
    void placeWaiting() {
        if (m_waiting.empty()) return;
        // Of a record that waits twice, the later turn counts. Walked backwards and sorted upwards, the next
        // one to be placed is always the last.
        std::unordered_set<const Record*> moving(m_waiting.size());
        std::reverse(m_waiting.begin(), m_waiting.end());
        std::erase_if(m_waiting, [&](const Waiting& entry) { return !moving.insert(entry.record).second; });
        std::stable_sort(m_waiting.begin(), m_waiting.end(),
                         [](auto& a, auto& b) { return a.rank < b.rank; });

        eng::Array staying;
        staying.refill<Record>(&m_list, [&](Record* record) { return !moving.contains(record); });
        m_list.clear();
        for (Record* record : staying.each<Record>()) {
            while (!m_waiting.empty() && rankOf(record) < m_waiting.back().rank) appendNextWaiting();
            m_list.add(record);
        }
        while (!m_waiting.empty()) appendNextWaiting();
    }

private:
    using Rank = std::pair<int32_t, uint16_t>;
    struct Waiting {
        Rank rank;
        Record* record;
    };

    static uint32_t idOf(const Record* record) {
        if constexpr (std::is_same_v<Record, PetCurInfo>)
            return record->getNid();
        else
            return record->getWid();
    }
    static Rank rankOf(const Record* record) {
        if constexpr (std::is_same_v<Record, SoulInfo>)
            return {record->getColorGrade(), 0};
        else
            return {record->getColorGrade(), record->getWarriorLv()};
    }
    static auto below(const Record* record) {
        return [rank = rankOf(record)](const Record* other) { return rankOf(other) < rank; };
    }
    void appendNextWaiting() {
        m_list.add(m_waiting.back().record);
        m_waiting.pop_back();
    }

    eng::Array m_list;
    std::unordered_map<uint32_t, eng::Ref<Record>> m_byId;
    std::vector<Waiting> m_waiting;
};

}  // namespace warrior
