#pragma once

#include "model/warrior/BaseInfo.h"
#include "model/warrior/UnitCurInfo.h"

namespace warrior {

class SoulExchangeInfo;

/// A warrior of the player's, or one that is only made to be shown.
class WarriorCurInfo : public UnitCurInfo {
public:
    static WarriorCurInfo* create() { return eng::create<WarriorCurInfo>(); }
    /// Null without a row. The stored properties are those of no promotion until they are renewed.
    static WarriorCurInfo* create(WarriorBaseInfo* base, uint32_t upLevel = 0);
    static WarriorCurInfo* create(uint32_t warriorId);
    /// Takes the members that the object has, and finds its row. The stored properties stay as they are.
    void load(JsonView warrior);

    /// Null for a warrior that the tables do not know; the player's own always have one.
    WarriorBaseInfo* getBaseInfo() const { return m_base; }
    void setBaseInfo(WarriorBaseInfo* base) { m_base = base; }
    /// 0 without a row.
    WarriorGrade getColorGrade() const { return m_base ? m_base->getColorGrade() : WarriorGrade(); }
    /// Experience and level of its skill.
    uint32_t getSexp() const { return m_skillExp; }
    uint8_t getSlv() const { return m_skillLevel; }
    bool checkSkillLimit() const { return m_skillLevel >= kMaxSkillLevel; }

    // Properties
    uint32_t getSpeed() const { return m_speed; }
    void computeWarriorProps() override;
    uint32_t computeWarriorFinalProps(WarriorPropType type,
                                      formation::PositionInfo* position = nullptr) const override;
    uint32_t computeNextUpLevelWarriorProps(WarriorPropType type) override;
    /// Always 0; the fight to come is `computeNextUpLevelWarriorProps(kPropTypeAll)`.
    uint32_t computeNextUpLevelWarriorForce() const { return 0; }
    /// Its final properties are being worked out right now.
    bool isBeingComputed() const { return m_isBeingComputed; }
    void resetWarriorCurInfo() override;

    /// For show: the value of the last unlocked talent of each kind. The properties hold the sum of all.
    uint32_t getHpTalentAdd() const { return m_hpTalent; }
    uint32_t getAttackTalentAdd() const { return m_attackTalent; }
    uint32_t getDefenceTalentAdd() const { return m_defenceTalent; }
    uint32_t getspeedTalentAdd() const { return m_speedTalent; }
    void computeTalentProps();

    // Promotion and reincarnation
    bool isPromoteable() const { return getColorGrade() > kWarGradeGreen; }
    bool checkPromoteLimit() const { return m_upLevel >= kMaxUpLevel; }
    uint32_t getWarriorLevelForPromotion() const;
    bool checkWarriorLevelForPromotion() const { return m_level >= getWarriorLevelForPromotion(); }
    /// Not 0 once it is reincarnated.
    uint32_t getReborn() const { return m_reborn; }
    void setReborn(uint32_t reborn) { m_reborn = reborn; }
    /// Its next step is the reincarnation, not a promotion.
    bool willReborn() const { return m_upLevel == kRebornUpLevel && !m_reborn; }

    // Potential, which training spends
    bool checkDevelopLevel() const { return m_level >= kDevelopLevel; }
    uint32_t getPotential() const { return m_potential; }
    uint32_t getCostedPotential() const { return m_costedPotential; }
    uint32_t getDevelopItemNum() const { return m_developItemNum; }
    void computePotential();
    /// Takes what is not free of its whole potential as spent.
    void computeCostedPotential();
    uint32_t getWarriorNextUpLevelPotential() const;
    /// Changes the trained parts of the properties, which stop at 0.
    void train(int32_t hp, int32_t attack, int32_t defence);

    // Looks
    /// 0 for none.
    uint32_t getDressId() const { return m_dressId; }
    void setDressId(uint32_t dressId) { m_dressId = dressId; }
    /// The number of its pictures and figure, dressed as it is.
    uint32_t getAvatarId() const;
    std::string getSkeletonName() const;
    /// Asks the server to take the dress off.
    void unDress() const;

    // Its souls
    uint32_t getSoulCount() const;
    bool isShowSoulExchange() const;
    /// The exchange is allowed right now.
    bool checkSoulExchange() const;
    bool isShowSoulExchangeTip() const;
    bool isProhibitToExchangeWithItem() const;

    static constexpr unsigned kMaxUpLevel = 20, kRebornUpLevel = 10, kMaxSkillLevel = 20, kDevelopLevel = 20;

private:
    LevelColumn levelColumn() const override;
    void onGrown() override;
    uint32_t previewReborn(WarriorPropType type);
    uint32_t totalPotential(int upLevel) const;
    const SoulExchangeInfo* soulExchange() const;

    eng::Ref<WarriorBaseInfo> m_base;
    uint32_t m_skillExp = 0;
    uint8_t m_skillLevel = 1;
    uint32_t m_speed = 0;
    uint32_t m_hpTalent = 0, m_attackTalent = 0, m_defenceTalent = 0, m_speedTalent = 0;
    uint32_t m_potential = 0, m_costedPotential = 0, m_developItemNum = 0;
    uint32_t m_dressId = 0, m_reborn = 0;
    mutable bool m_isBeingComputed = false;
};

/// The number of the pictures and figure of a warrior in that dress; 0 with neither row nor dress.
uint32_t avatarIdOf(const WarriorBaseInfo* base, uint32_t dressId);

}  // namespace warrior
