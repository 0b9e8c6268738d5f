#pragma once

#include <string>

#include "model/ValueObjcet.h"
#include "model/warrior/AvatarId.h"
#include "utils/Json.h"

namespace guildboss {

class GuildBossDamage;

/// A member of any guild in the contest.
class GuildBossUserBasic : public ValueObjcet {
public:
    virtual void parse(JsonView member);

    uint32_t getUserID() const { return m_userID; }
    const std::string& getUserName() const { return m_userName; }
    uint32_t getLevel() const { return m_level; }
    uint32_t getUserFight() const { return m_userFight; }
    uint32_t getGuildID() const { return m_guildID; }
    const std::string& getGuildName() const { return m_guildName; }
    /// The leading warrior.
    uint32_t getLeaderID() const { return m_leaderID; }
    /// The head to show: that warrior's, or that of its dress.
    uint32_t getAvatarId() const { return warrior::dressedAvatarId(m_leaderID, m_dressId); }

    uint32_t getTotalDamage() const { return m_totalDamage; }
    uint32_t getDamageDaily() const { return m_damageDaily; }
    /// What can still be robbed from the member.
    uint32_t getDamageForRob() const { return m_damageForRob; }
    void setDamageForRob(uint32_t damage) { m_damageForRob = damage; }
    /// The damage of which a rob takes its share.
    uint32_t getDamageForRobBase() const { return m_damageForRobBase; }
    void setDamageForRobBase(uint32_t damage) { m_damageForRobBase = damage; }
    /// What a won rob brings; known of the targets only.
    uint32_t getDamageForRobSuccess() const { return m_damageForRobSuccess; }
    void setDamageForRobSuccess(uint32_t damage) { m_damageForRobSuccess = damage; }
    /// The lives that are left.
    uint32_t getRobBlood() const { return m_robBlood; }
    void setRobBlood(uint32_t lives) { m_robBlood = lives; }

    uint32_t getRescueCount() const { return m_rescueCount; }
    /// Known of the own guild's members only.
    uint32_t getRescueRank() const { return m_rescueRank; }
    void setRescueRank(uint32_t rank) { m_rescueRank = rank; }

protected:
    uint32_t m_damageDaily = 0;

private:
    std::string m_userName, m_guildName;
    uint32_t m_userID = 0, m_level = 0, m_userFight = 0, m_guildID = 0, m_leaderID = 0, m_dressId = 0;
    uint32_t m_totalDamage = 0, m_damageForRob = 0, m_damageForRobBase = 0, m_damageForRobSuccess = 0;
    uint32_t m_robBlood = 0, m_rescueCount = 0, m_rescueRank = 0;
};

enum Round : uint32_t { kRoundNone = 0, kRoundBoss = 1, kRoundRob = 2 };

/// The player in the contest.
class GuildBossUser : public GuildBossUserBasic {
public:
    /// Also ends the cool-down.
    void parse(JsonView member) override;

    uint32_t getLatestWeekTime() const { return m_latestWeekTime; }
    uint32_t getLatestDateTime() const { return m_latestDateTime; }
    uint32_t getCurrentFight() const { return m_currentFight; }
    /// The phase for which the server has told all this, see Round.
    uint32_t getRound() const { return m_round; }
    uint32_t getAttackTs() const { return m_attackTs; }
    /// When the cool-down ends.
    uint32_t getNextTime() const { return m_nextTime; }
    void setNextTime(uint32_t time) { m_nextTime = time; }
    uint32_t getAnger() const { return m_anger; }
    void setAnger(uint32_t anger) { m_anger = anger; }

    // The free and the paid attempts that are left in this phase.
    uint32_t getAvailTimes() const { return m_availTimes; }
    uint32_t getPayedTimes() const { return m_payedTimes; }
    void setAttempts(uint32_t free, uint32_t paid);
    /// The free ones go first.
    void useAttempt();

    /// Gives the new damage of the day.
    uint32_t addDamage(const GuildBossDamage* hit);

private:
    uint32_t m_latestWeekTime = 0, m_latestDateTime = 0, m_currentFight = 0, m_round = kRoundBoss;
    uint32_t m_attackTs = 0, m_nextTime = 0, m_anger = 0, m_availTimes = 0, m_payedTimes = 0;
};

/// A member who waits to be rescued.
class GuildWoundedUser : public ValueObjcet {
public:
    void parse(JsonView member);

    uint32_t getUserID() const { return m_userID; }
    uint32_t getFight() const { return m_fight; }
    /// The member's row of the ranking; null when there was none.
    GuildBossUserBasic* getBasicInfo() const { return m_basicInfo; }
    void setBasicInfo(GuildBossUserBasic* row) { m_basicInfo = row; }

private:
    eng::Ref<GuildBossUserBasic> m_basicInfo;
    uint32_t m_userID = 0, m_fight = 0;
};

}  // namespace guildboss
