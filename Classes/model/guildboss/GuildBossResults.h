#pragma once

#include <string>

#include "model/ValueObjcet.h"
#include "utils/Json.h"

namespace guildboss {

/// One hit of an attack on the boss.
class GuildBossDamage : public ValueObjcet {
public:
    void parse(JsonView hit);

    uint32_t getDamage() const { return m_damage; }
    uint32_t getCritical() const { return m_critical; }

private:
    uint32_t m_damage = 0, m_critical = 0;
};

enum NoticeType : uint32_t { kNoticeAttack = 1, kNoticeRescue = 2, kNoticeOwnRescue = 3 };

/// What a member has done in the contest.
class GuildBossNotice : public ValueObjcet {
public:
    void parse(JsonView notice);

    /// See NoticeType.
    uint32_t getType() const { return m_type; }
    void setType(uint32_t type) { m_type = type; }
    const std::string& getUserName() const { return m_userName; }
    /// Who was rescued.
    const std::string& getTargetName() const { return m_targetName; }
    uint32_t getDamage() const { return m_damage; }
    uint32_t getRound() const { return m_round; }
    bool getIsAuto() const { return m_isAuto; }

private:
    std::string m_userName, m_targetName;
    uint32_t m_type = 0, m_damage = 0, m_round = 0;
    bool m_isAuto = false;
};

/// The outcome of the player's last rob.
class GuildBossRobResult : public ValueObjcet {
public:
    static constexpr int kNoRob = -1;

    /// Reads the settlement, after which no rob is pending.
    void parse(JsonView settlement);

    /// What the pending rob has brought, or kNoRob.
    int getRobDamage() const { return m_robDamage; }
    void setRobDamage(int damage) { m_robDamage = damage; }
    /// The player's damage before the rob.
    uint32_t getDamageOld() const { return m_damageOld; }
    int getDamage() const { return m_damage; }
    bool getIsWin() const { return m_damage > 0; }

private:
    int m_robDamage = kNoRob, m_damage = 0;
    uint32_t m_damageOld = 0;
};

/// The settlement of a day for the player, the own guild and the guild declared on: the damage got, the
/// damage lost to robbers, and all that remains, which may be negative.
class GuildBossAllResult : public ValueObjcet {
public:
    void parse(JsonView settlement);

    uint32_t getDamageGotSelf() const { return m_self.got; }
    int getDamageRobSelf() const { return m_self.robbed; }
    int64_t getDamageAllSelf() const { return m_self.all(); }
    uint32_t getDamageGotGuild() const { return m_guild.got; }
    int getDamageRobGuild() const { return m_guild.robbed; }
    int64_t getDamageAllGuild() const { return m_guild.all(); }
    uint32_t getDamageGotTarget() const { return m_target.got; }
    int getDamageRobTarget() const { return m_target.robbed; }
    int64_t getDamageAllTarget() const { return m_target.all(); }

    uint32_t getDate() const { return m_date; }
    /// The player's lives at the end of that day.
    uint32_t getYesterdayBlood() const { return m_yesterdayBlood; }
    void setYesterdayBlood(uint32_t lives) { m_yesterdayBlood = lives; }
    const std::string& getTargetName() const { return m_targetName; }

private:
    struct Balance {
        void parse(JsonView side);
        int64_t all() const { return int64_t(got) - robbed; }

        uint32_t got = 0;
        int robbed = 0;
    };

    Balance m_self, m_guild, m_target;
    uint32_t m_date = 0, m_yesterdayBlood = 0;
    std::string m_targetName;
};

}  // namespace guildboss
