#pragma once

#include "model/Model.h"
#include "model/ValueObjcet.h"

namespace equip {

/// A jiwu piece at one level.
class JiwuBaseInfo : public ValueObjcet {
public:
    void load(const TableRow& row);

    uint32_t getEquipId() const { return m_equipId; }
    uint32_t getLevel() const { return m_level; }
    /// The number of the icon.
    uint32_t getResId() const { return m_resId; }

private:
    uint32_t m_equipId = 0, m_level = 0, m_resId = 0;
};

}  // namespace equip

/// The equipment and the jiwu pieces: what the tables say and what the player has.
class EquipModel : public Model {
public:
    bool init() override;
    /// Null for an unknown piece or level.
    equip::JiwuBaseInfo* getJiwuBaseInfoByID(uint32_t jiwuId, uint32_t level) const;
    /// The number of the piece's icon, 0 for an unknown one.
    uint32_t getResIDByJwIdLvl(uint32_t jiwuId, uint32_t level) const;

private:
    /// By id, then by level.
    eng::Dictionary m_jiwuBaseInfoMap;
};
