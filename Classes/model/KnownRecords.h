#pragma once

#include <functional>
#include <map>
#include <type_traits>

#include "core/Array.h"

/// A list's records by a key of theirs, for answers that bring many at once: a search through the list for
/// each would freeze the game. A new one reads null until it is stored.
///
///     auto known = knownRecords<BetInfo>(m_bets, &BetInfo::id);
///     for (JsonView data : bets) parseBet(data, known[data["id"].value<uint32_t>()]);
template <class Record, class KeyOf>
auto knownRecords(const eng::Array* records, KeyOf keyOf) {
    std::map<std::decay_t<std::invoke_result_t<KeyOf, Record*>>, Record*> known;
    for (Record* record : records->each<Record>()) known.try_emplace(std::invoke(keyOf, record), record);
    return known;
}
