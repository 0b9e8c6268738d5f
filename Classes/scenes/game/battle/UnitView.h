#pragma once

#include <functional>

#include "model/battle/BattleInfo.h"
#include "scenes/game/common/Screen.h"

namespace battle {
class Skill;
}
class BuffEffect;

/// One fighter on the battlefield, with all that stands on it. Posts "hp changed" when its bar moves.
///
/// What is timed takes a delay and gives the time at which it ends, both in seconds from now. Hit points and
/// death count at once, so that a whole action can be laid out ahead; the picture follows after the delay.
class UnitView : public Node, public Notification {
public:
    static constexpr const char *STAND = "stand", *ATTACK = "attack", *CONJURE_BEGIN = "begin",
                                *CONJURE = "conjure", *CONJURE_END = "end", *VERTIGO = "vertigo",
                                *DEATH = "death", *DODGE = "dodge", *PARRY = "parry",
                                *HARD_STRAIGHT = "hard straight", *SKILL = "skill";

    static UnitView* create(battle::BattleUnit* unit);
    /// From the middle of the field, for the left side; (0, 0) for a position outside 1 to 18.
    static Point positionToPoint(unsigned position, unsigned column = 1);

    bool initWithUnit(battle::BattleUnit* unit);
    ~UnitView() override;

    const battle::BattleUnit& getBattleUnit() const { return *m_unit; }
    bool isOnLeft() const { return m_unit->force->id == battle::kForceLeft; }
    /// Null when its figure is missing; its movements then take no time.
    sp::Armature* getBody() const { return m_body; }

    // --- life ---
    int64_t getHp() const { return m_hp; }
    /// Between 0 and the hit points that it began with.
    void setHp(int64_t hp, float delay);
    /// Brings it back to life; these hit points count only after the delay.
    void setDelayHp(int64_t hp, float delay);
    /// The dead show nothing more unless they are forced to.
    bool isDead() const { return m_isDead; }
    void setDead(bool dead) { m_isDead = dead; }
    /// Dying drops all that waits, unless a revival is to come.
    bool getReviveFlag() const { return m_willRevive; }
    void setReviveFlag(bool willRevive) { m_willRevive = willRevive; }

    // --- movements ---
    /// `factor` is the part of the movement's length that counts.
    float playAction(const std::string& name, float delay = 0, bool restart = false, float factor = 1,
                     bool force = false);
    float getActionDuration(std::string_view name) const;

    // --- what stands on it ---
    void playNum(battle::Result* result, float delay, bool force = false);
    float playAddBuff(uint32_t buffId, float delay);
    float playBuffAction(uint32_t buffId, float delay);
    float playRemoveBuff(uint32_t buffId, float delay);
    float playFateAddBuff(int level, float delay);
    float playUnitEffect(const battle::ResultDamage& hit, float delay);
    float playUnitEffect(battle::Skill* skill, float delay);
    float playSkillCover(const battle::ActionSkill& action, float delay);
    float playHide(float delay);
    float playShow(float delay);
    float playMortalBlowNoEffect(float delay);
    float playRevive(float delay);

    void showUnit() { setShown(true); }
    void hideUnit() { setShown(false); }
    void showName();
    /// Those of all buffs.
    void removeBuffEffect();

private:
    static bool isActiveAction(std::string_view name) { return name == ATTACK || name == CONJURE_BEGIN; }

    void initMarks();
    void initBody();
    sp::Armature* addHalo(const char* name, int zOrder);
    void makeCaption();

    /// At once without a delay.
    void after(float delay, std::function<void()> step);
    void startMovement(const std::string& name, bool restart);
    /// Without its sound; false when the body has no such movement.
    bool move(const std::string& name, bool restart);
    void onMovementEvent(sp::Armature*, std::string_view event, std::string_view movement);
    void updateBar(int64_t hp);
    void setShown(bool shown);
    float playAppearance(const std::string& effect, bool shown, float delay);
    bool playLasting(const char* path, const char* skeleton, float delay);
    BuffEffect* addBuffEffect(uint32_t buffId, float delay);
    float mirroring() const { return isOnLeft() ? 1 : -1; }

    Ref<battle::BattleUnit> m_unit;
    Ref<sp::Armature> m_body, m_caption, m_bossHalo;
    Ref<DProgressBar> m_hpBar;
    std::vector<WeakRef<BuffEffect>> m_buffs;
    int64_t m_hp = 0, m_mostHp = 0;
    bool m_isDead = false, m_isStunned = false, m_willRevive = false;
};
