#pragma once

#include "model/equip/EquipBaseInfo.h"
#include "utils/Json.h"

namespace equip {

/// What owned equipment and owned jiwu pieces have in common.
class Piece : public ValueObjcet {
public:
    /// The id of this very piece.
    uint32_t getId() const { return m_id; }
    /// For filters that leave one piece out, or with 0 none.
    bool isIgnored(uint32_t ignoredId) const { return ignoredId && m_id == ignoredId; }
    /// The id of its kind.
    uint32_t getEquipId() const { return m_equipId; }
    uint16_t getLevel() const { return m_level; }

    virtual bool isEquiped() const = 0;
    virtual bool isCanEnhance() const = 0;
    bool isCanAutoEnhance() const;

    static constexpr uint32_t kAutoEnhanceVipLevel = 2;

protected:
    explicit Piece(uint16_t level) : m_level(level) {}

    uint32_t m_id = 0, m_equipId = 0;
    uint16_t m_level;
};

/// A piece of equipment that somebody owns. It is worn by a position of the line-up.
class EquipCurInfo : public Piece {
public:
    static constexpr uint16_t kMaxTreasureLevel = 15;

    EquipCurInfo() : Piece(1) {}
    static EquipCurInfo* create() { return eng::create<EquipCurInfo>(); }
    // Both give null for an unknown kind.
    static EquipCurInfo* create(EquipBaseInfo* base);
    static EquipCurInfo* create(uint32_t equipId);

    /// Fields that the record lacks stay as they are, but the washed lines are always replaced.
    void load(JsonView record);
    /// Null for a kind that the tables lack.
    EquipBaseInfo* getBaseInfo() const { return m_base; }
    void setBaseInfo(EquipBaseInfo* base) { m_base = base; }
    // Of its kind; without one it is white and has no type.
    EquipType getEquipType() const { return m_base ? m_base->getEquipType() : kEquipTypeALL; }
    EquipGrade getEquipGrade() const { return m_base ? m_base->getEquipGrade() : kEquipGradeWhite; }
    bool isTreasure() const { return getEquipType() == kEquipTypeTreasure; }

    bool isEquiped() const override { return m_target != kEquipToTypeNone; }
    EquipToType getTargetType() const { return m_target; }
    /// The id of the position that wears it.
    uint32_t getPid() const { return m_pid; }

    /// Towards the next star.
    uint32_t getExp() const { return m_exp; }
    uint16_t getStar() const { return m_star; }
    uint16_t getBreach() const { return m_breach; }
    uint8_t getGem() const { return m_gem; }

    uint16_t getRefineLevel() const { return m_refineLevel; }
    uint32_t getRefineExp() const { return m_refineExp; }
    void setRefineExp(uint32_t exp) { m_refineExp = exp; }
    void addRefineExp(uint32_t exp);

    /// What has been spent on washing.
    uint32_t getWashCost() const { return m_washCost; }
    /// The washed lines, as avatar::AvatarPropertyInfo; null for a piece that never had any.
    eng::Array* getWashProperty() const { return m_washLines; }

    /// Whether it completes a fate of the warrior who is being equipped; the choosing screen sets it.
    bool getInFate() const { return m_inFate; }
    void setInFate(bool inFate) { m_inFate = inFate; }

    /// True when the player's level allows no higher one.
    bool checkLevelLimit() const;
    bool isCanEnhance() const override;
    bool isCanRefine() const;

private:
    void loadWashLines(JsonView lines);

    eng::Ref<EquipBaseInfo> m_base;
    eng::Ref<eng::Array> m_washLines;
    EquipToType m_target = kEquipToTypeNone;
    uint32_t m_pid = 0, m_exp = 0, m_refineExp = 0, m_washCost = 0;
    uint16_t m_star = 0, m_breach = 0, m_refineLevel = 0;
    uint8_t m_gem = 0;
    bool m_inFate = false;
};

/// A jiwu piece that somebody owns. It is worn by a warrior.
class JiwuCurInfo : public Piece {
public:
    static constexpr uint16_t kMaxLevel = 40;

    JiwuCurInfo() : Piece(0) {}
    static JiwuCurInfo* create() { return eng::create<JiwuCurInfo>(); }
    // Both give null for an unknown kind or level.
    static JiwuCurInfo* create(JiwuBaseInfo* base);
    static JiwuCurInfo* create(uint32_t jiwuId, uint32_t level);

    /// Fields that the record lacks stay as they are.
    void load(JsonView record);
    /// The row of the present level, or null.
    JiwuBaseInfo* getBaseInfo() const;
    EquipType getEquipType() const { return m_type; }
    EquipGrade getEquipGrade() const;

    bool isEquiped() const override { return m_wid != 0; }
    uint32_t getWid() const { return m_wid; }
    void setWid(uint32_t warriorId) { m_wid = warriorId; }

    void levelUp() { ++m_level; }
    bool checkLevelLimit() const { return true; }
    bool isCanEnhance() const override { return m_level < kMaxLevel; }

private:
    uint32_t m_wid = 0;
    EquipType m_type = kEquipTypeALL;
};

}  // namespace equip
