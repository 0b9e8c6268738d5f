#pragma once

#include "core/Values.h"
#include "model/ValueObjcet.h"

namespace otherFormation {

/// A robot of the arena as the table describes it.
class RobotFormationInfo : public ValueObjcet {
public:
    void load(const TableRow& row) {
        constexpr size_t kLastColumn = 16;
        m_id = row[0];
        m_name = row[kLastColumn].text();
        for (size_t column = 2; column <= kLastColumn; column += 2)
            if (int warriorId = row[column]) m_warriorIds.add(eng::Integer::create(warriorId));
    }

    uint32_t getId() const { return m_id; }
    const std::string& getName() const { return m_name; }
    /// As eng::Integer, the leader first.
    const eng::Array& getWarriorIds() const { return m_warriorIds; }

private:
    uint32_t m_id = 0;
    std::string m_name;
    eng::Array m_warriorIds;
};

}  // namespace otherFormation
