#pragma once

#include "model/warrior/BaseInfo.h"
#include "model/warrior/UnitCurInfo.h"

namespace warrior {

/// A pet of the player's, or one that is only made to be shown. It has no speed and gets no bonuses.
class PetCurInfo : public UnitCurInfo {
public:
    static PetCurInfo* create() { return eng::create<PetCurInfo>(); }
    /// Null without a row. The stored properties are those of no promotion until they are renewed.
    static PetCurInfo* create(PetBaseInfo* base, uint32_t upLevel = 0);
    static PetCurInfo* create(uint32_t petId);
    /// Takes the members that the object has, and finds its row. The stored properties stay as they are.
    void load(JsonView pet);

    /// Null for a pet that the tables do not know; the player's own always have one.
    PetBaseInfo* getBaseInfo() const { return m_base; }
    void setBaseInfo(PetBaseInfo* base) { m_base = base; }
    /// 0 without a row.
    WarriorGrade getColorGrade() const { return m_base ? m_base->getColorGrade() : WarriorGrade(); }
    /// The id of this very pet: the player may have several of a kind.
    uint32_t getNid() const { return m_nid; }
    /// Its progress towards the upgrade, which wakes its second talent.
    uint32_t getPetUpExp() const { return m_petUpExp; }
    bool isPetUp() const;

    void computeWarriorProps() override;
    uint32_t computeWarriorFinalProps(WarriorPropType type,
                                      formation::PositionInfo* = nullptr) const override;

private:
    LevelColumn levelColumn() const override;

    eng::Ref<PetBaseInfo> m_base;
    uint32_t m_nid = 0, m_petUpExp = 0;
};

}  // namespace warrior
