#pragma once

#include <string>

#include "model/ValueObjcet.h"
#include "utils/Json.h"

namespace guildboss {

class GuildBossDamage;

/// A guild in a list of the contest or of the guild war.
class GuildBossBasic : public ValueObjcet {
public:
    virtual void parse(JsonView guild);

    uint32_t getGuildID() const { return m_guildID; }
    const std::string& getGuildName() const { return m_guildName; }
    uint32_t getLevel() const { return m_level; }
    uint32_t getGuildFight() const { return m_guildFight; }
    uint32_t getDamage() const { return m_damage; }
    /// In the contest before.
    uint32_t getLastDamage() const { return m_lastDamage; }
    uint32_t getLastRank() const { return m_lastRank; }

protected:
    uint32_t m_damage = 0;

private:
    std::string m_guildName;
    uint32_t m_guildID = 0, m_level = 0, m_guildFight = 0, m_lastDamage = 0, m_lastRank = 0;
};

/// The player's guild in the contest.
class GuildBoss : public GuildBossBasic {
public:
    static constexpr uint32_t kCycleDays = 7;

    void parse(JsonView guild) override;

    uint32_t getLatestWeekTime() const { return m_latestWeekTime; }
    /// Counts the days of the cycle from 1; the last is 0.
    uint32_t getStep() const { return m_step; }
    void nextStep() { m_step = (m_step + 1) % kCycleDays; }

    /// The guild declared on, or 0.
    uint32_t getTargetID() const { return m_targetID; }
    const std::string& getTargetName() const { return m_targetName; }
    void setTargetName(std::string name) { m_targetName = std::move(name); }
    uint32_t getDeclareTime() const { return m_declareTime; }
    bool getIsDeclaredToday() const { return m_isDeclaredToday; }
    void setIsDeclaredToday(bool isDeclared) { m_isDeclaredToday = isDeclared; }
    void declareOn(uint32_t guildId);

    uint32_t getDamageDaily() const { return m_damageDaily; }
    /// Gives the new damage of the contest.
    uint32_t addDamage(const GuildBossDamage* hit);

private:
    std::string m_targetName;
    uint32_t m_latestWeekTime = 0, m_step = 0, m_targetID = 0, m_declareTime = 0, m_damageDaily = 0;
    bool m_isDeclaredToday = false;
};

/// A guild that has robbed the player's.
class GuildHatred : public ValueObjcet {
public:
    void parse(JsonView guild);

    uint32_t getGuildID() const { return m_guildID; }
    const std::string& getGuildName() const { return m_guildName; }
    uint32_t getDamageForRob() const { return m_damageForRob; }

private:
    std::string m_guildName;
    uint32_t m_guildID = 0, m_damageForRob = 0;
};

}  // namespace guildboss
