#pragma once

#include "core/Dictionary.h"

namespace equip {

/// Records under two numbers: what each wearer has in each slot, or each piece's row for each level.
template <class Record>
class Grid {
public:
    Record* get(uint32_t line, uint32_t place) const {
        auto records = findLine(line);
        return records ? static_cast<Record*>(records->get(int32_t(place))) : nullptr;
    }
    void set(uint32_t line, uint32_t place, Record* record) { getLine(line)->set(int32_t(place), record); }
    /// Empties the place, unless another record has taken it meanwhile.
    void remove(uint32_t line, uint32_t place, const Record* record) {
        if (record && get(line, place) == record) findLine(line)->remove(int32_t(place));
    }

    /// The records of a line by their places; never null.
    eng::Dictionary* getLine(uint32_t line) {
        if (!findLine(line)) m_lines->set(int32_t(line), eng::Dictionary::create());
        return findLine(line);
    }
    void removeLine(uint32_t line) { m_lines->remove(int32_t(line)); }
    eng::Dictionary* getLines() const { return m_lines; }
    void clear() { m_lines->clear(); }

private:
    eng::Dictionary* findLine(uint32_t line) const { return m_lines->get<eng::Dictionary>(int32_t(line)); }

    eng::Ref<eng::Dictionary> m_lines = eng::Dictionary::create();
};

}  // namespace equip
