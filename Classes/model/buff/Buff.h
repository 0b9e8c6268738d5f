/*
 * Describes one buff of the table: `load` takes the id and duration from a row, and the skeleton
 * name is derived from the id at its first use.
 */
#pragma once

#include <string>

#include "model/ValueObjcet.h"

namespace buff {

enum BuffType : uint32_t { KBuffTypeVertigo = 1025 };

/// A lasting effect on a fighter.
class Buff : public ValueObjcet {
public:
    static Buff* create() { return eng::create<Buff>(); }
    void load(const TableRow& row);

    uint32_t getSid() const { return m_sid; }
    /// In seconds.
    float getDuration() const { return m_duration; }
    void setDuration(float seconds) { m_duration = seconds; }
    const std::string& getSkeletonName() const;

private:
    uint32_t m_sid = 0;
    float m_duration = 0;
    // Filled by the const getter, hence mutable; empty means not built yet.
    mutable std::string m_skeletonName;
};

}  // namespace buff
