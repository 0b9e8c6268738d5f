// For records that read answers by `parse`, as scripts know them.
#pragma once

#include "core/Array.h"
#include "utils/Json.h"

template <class Record>
Record* parseRecord(JsonView source) {
    auto* record = eng::create<Record>();
    record->parse(source);
    return record;
}

/// Appends a record for each element.
template <class Record>
void appendRecords(JsonView list, eng::Array& records) {
    for (JsonView element : list) records.add(parseRecord<Record>(element));
}

/// The same in place of what the list held.
template <class Record>
void parseRecords(JsonView list, eng::Array& records) {
    records.clear();
    appendRecords<Record>(list, records);
}
