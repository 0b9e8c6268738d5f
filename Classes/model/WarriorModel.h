#pragma once

#include "core/Geometry.h"
#include "model/Model.h"
#include "model/ValueObjcet.h"

namespace warrior {

/// A warrior as the tables describe it.
class WarriorBaseInfo : public ValueObjcet {
public:
    void load(const TableRow& row);

    virtual uint32_t getWarriorId() const { return m_warriorId; }
    /// Another figure to show, 0 for none.
    virtual uint32_t getFlipRes() const { return m_flipRes; }
    /// The figure of the warrior's own, 0 when it has none.
    uint32_t getResId() const { return hasResId ? resId : 0; }

    bool hasResId = false;
    uint32_t resId = 0;

private:
    uint32_t m_warriorId = 0;
    uint32_t m_flipRes = 0;
};

/// How a picture of a warrior or pet is placed.
class IconsInfo : public ValueObjcet {
public:
    /// A cell of the form "x,y,scale".
    static IconsInfo* create(const Cell& cell) { return createRecord<IconsInfo>(cell); }
    void load(const Cell& cell);

    /// Where the figure's reference point lies in the picture.
    virtual eng::Point get_Origin() const { return m_origin; }
    virtual float get_Scale() const { return m_scale; }

private:
    eng::Point m_origin;
    float m_scale = 1;
};

}  // namespace warrior

/// The warriors and pets: what the tables say and what the player has.
class WarriorModel : public Model {
public:
    bool init() override;
    /// Null for an unknown warrior.
    warrior::WarriorBaseInfo* getWarriorBaseByWID(uint32_t warriorId) const;
    /// The types are 1, 2 and 3; null when there is no such placement.
    warrior::IconsInfo* getWarriorIconInfoByType(uint32_t warriorId, int type) const;
    warrior::IconsInfo* getPetIconInfoByType(uint32_t petId, int type) const;

private:
    eng::Dictionary m_warriorBaseDic, m_warriorIconDic, m_petIconDic;
};
