#pragma once

#include "model/ValueObjcet.h"

namespace drop {

/// A row of a shop that gives a reward for a feature's own points.
class ExchangeOffer : public ValueObjcet {
public:
    void load(const TableRow& row) {
        m_id = row[0];
        m_needPoint = row[1];
        m_type = row[2];
        m_itemId = row[3];
        m_num = row[4];
    }

    uint32_t getID() const { return m_id; }
    uint32_t getNeedPoint() const { return m_needPoint; }
    /// A DropType.
    uint32_t getType() const { return m_type; }
    uint32_t getItemID() const { return m_itemId; }
    uint32_t getNum() const { return m_num; }

private:
    uint32_t m_id = 0, m_needPoint = 0, m_type = 0, m_itemId = 0, m_num = 0;
};

}  // namespace drop
