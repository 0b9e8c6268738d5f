#pragma once

#include "model/ValueObjcet.h"

namespace wish {

/// A slot that names a warrior whose souls the player wishes for.
class WishItem : public ValueObjcet {
public:
    /// The VIP level that opens the slot.
    uint8_t getVipLevel() const { return m_vipLevel; }
    void setVipLevel(uint8_t level) { m_vipLevel = level; }
    /// 0 for an empty slot.
    uint32_t getWarriorId() const { return m_warriorId; }
    void setWarriorId(uint32_t warriorId) { m_warriorId = warriorId; }
    uint32_t getIndex() const { return m_index; }
    void setIndex(uint32_t index) { m_index = index; }
    bool isUnlocked() const;

private:
    uint8_t m_vipLevel = 0;
    uint32_t m_warriorId = 0, m_index = 0;
};

}  // namespace wish
