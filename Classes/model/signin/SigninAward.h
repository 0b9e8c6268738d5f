/*
 * Holds one row of the sign-in table: the week and day it belongs to, two rewards and a flag. The
 * rewards are stored as two equal groups and handed out through flat getters.
 */
#pragma once

#include "model/ValueObjcet.h"

namespace signin {

/// The two rewards for one day of a round. Their types are drop::DropType.
class SigninAward : public ValueObjcet {
public:
    void load(const TableRow& row) {
        m_week = row[0];
        m_day = row[1];
        m_first = {row[2], row[3], row[4]};
        m_second = {row[5], row[6], row[7]};
        // Any number but 0 sets the flag.
        m_isDouble = row[8].value<int>() != 0;
    }

    uint32_t getWeek() const { return m_week; }
    /// From 1 to 7.
    uint32_t getDay() const { return m_day; }
    bool getIsDouble() const { return m_isDouble; }
    uint32_t getItem0ID() const { return m_first.id; }
    uint32_t getItem0Num() const { return m_first.count; }
    uint32_t getItem0Type() const { return m_first.type; }
    uint32_t getItem1ID() const { return m_second.id; }
    uint32_t getItem1Num() const { return m_second.count; }
    uint32_t getItem1Type() const { return m_second.type; }

private:
    // Filled by position in load, so the order of id, count and type must match the columns 2 to 4
    // and 5 to 7.
    struct Reward {
        uint32_t id = 0, count = 0, type = 0;
    };

    uint32_t m_week = 0, m_day = 0;
    Reward m_first, m_second;
    bool m_isDouble = false;
};

}  // namespace signin
