#pragma once

#include <string>

#include "model/TodayCount.h"
#include "model/ValueObjcet.h"
#include "model/guild/GuildTypes.h"
#include "model/warrior/AvatarId.h"
#include "utils/Json.h"

namespace guild {

/// Whether a member has fought the guild's boss today.
enum JoinBossState : int { kBossNotBegun = 0, kBossMissed = 1, kBossFought = 2 };

/// A member of a guild.
class GuildUserBasics : public ValueObjcet {
public:
    static GuildUserBasics* create() { return eng::create<GuildUserBasics>(); }
    /// Contributions that the answer lacks become 0; everything else stays.
    virtual void parse(JsonView member);

    uint32_t getUserId() const { return m_userId; }
    const std::string& getName() const { return m_name; }
    uint32_t getLevel() const { return m_level; }
    /// The server does not tell it of members.
    uint32_t getFight() const { return 0; }
    /// The head to show: the leading warrior's, or that of its dress.
    uint32_t getAvatarId() const { return warrior::dressedAvatarId(m_warriorId, m_dressId); }
    uint32_t getLastLoginTs() const { return m_lastLoginTs; }
    /// 0 for a login that lies ahead.
    uint32_t getOfflineSeconds() const;

    uint32_t getContribution() const { return m_contribution; }
    void setContribution(uint32_t total) { m_contribution = total; }
    /// What has not been spent in the guild's shop.
    uint32_t getRemainContribution() const { return m_remainContribution; }
    void setRemainContribution(uint32_t amount) { m_remainContribution = amount; }

    GuildPosition getPosition() const { return m_position; }
    void setPosition(GuildPosition position) { m_position = position; }
    /// The rank that contribution brings; the leader has 0.
    uint32_t getKnighthoodLevel() const { return m_knighthoodLevel; }
    void setKnighthoodLevel(uint32_t level) { m_knighthoodLevel = level; }
    /// The title to show.
    const std::string& getKnighthoodName() const { return m_knighthoodName; }
    void setKnighthoodName(std::string title) { m_knighthoodName = std::move(title); }
    /// Gives the leader's position and title.
    void makeLeader();

    /// Picked for the guild war.
    bool getSelected() const { return m_selected; }
    void setSelected(bool selected) { m_selected = selected; }
    JoinBossState getGuildJoinBossState() const;

private:
    std::string m_name, m_knighthoodName;
    uint32_t m_userId = 0, m_level = 0, m_lastLoginTs = 0, m_warriorId = 0, m_dressId = 0;
    uint32_t m_contribution = 0, m_remainContribution = 0, m_knighthoodLevel = 0;
    GuildPosition m_position = GuildPositionMember;
    bool m_selected = false;
};

/// The player as a member.
class GuildUser : public GuildUserBasics {
public:
    static GuildUser* create() { return eng::create<GuildUser>(); }
    void parse(JsonView member) override;

    /// 0 without a guild.
    uint32_t getGuildID() const { return m_guildID; }
    void setGuildID(uint32_t id) { m_guildID = id; }

    uint32_t getLastSign() const { return m_lastSign; }
    void setLastSign(uint32_t time) { m_lastSign = time; }
    bool getIsSigned() const { return m_isSigned; }
    void setIsSigned(bool isSigned) { m_isSigned = isSigned; }

    uint32_t getLastAnswer() const { return m_lastAnswer; }
    void setLastAnswer(uint32_t time) { m_lastAnswer = time; }
    /// 0 while the quiz asks nothing.
    uint32_t getQuestionID() const { return m_questionID; }
    void setQuestionID(uint32_t id) { m_questionID = id; }

    // When the player last gave to each tree, and how often today.
    uint32_t getChivalryTime() const { return m_chivalryTime; }
    uint32_t getOverlordTime() const { return m_overlordTime; }
    uint32_t getChivalry() const { return m_chivalry; }
    void setChivalry(uint32_t times) { m_chivalry = times; }
    uint32_t getOverlord() const { return m_overlord; }
    void setOverlord(uint32_t times) { m_overlord = times; }
    /// The price of the next gift to the overlord tree; 0 after the last.
    uint32_t getCoinsNeeded() const;

    /// The contribution that is missing to the next knighthood.
    uint32_t getNextExp() const { return m_nextExp; }
    void setNextExp(uint32_t amount) { m_nextExp = amount; }
    /// What the last answer has brought.
    uint32_t getContributionAdded() const { return m_contributionAdded; }
    void setContributionAdded(uint32_t amount) { m_contributionAdded = amount; }

private:
    uint32_t m_guildID = 0, m_lastSign = 0, m_lastAnswer = 0, m_questionID = 0;
    uint32_t m_chivalryTime = 0, m_overlordTime = 0;
    TodayCount m_chivalry, m_overlord;
    uint32_t m_nextExp = 0, m_contributionAdded = 0;
    bool m_isSigned = false;
};

/// An application to join a guild. Of the player's own only the guild counts.
class GuildApplication : public ValueObjcet {
public:
    static GuildApplication* create() { return eng::create<GuildApplication>(); }
    void parse(JsonView application);

    uint32_t getApplicationID() const { return m_applicationID; }
    uint32_t getGuildID() const { return m_guildID; }
    void setGuildID(uint32_t id) { m_guildID = id; }
    uint32_t getUserId() const { return m_userId; }
    const std::string& getName() const { return m_name; }
    uint32_t getLevel() const { return m_level; }
    uint32_t getFight() const { return m_fight; }

private:
    std::string m_name;
    uint32_t m_applicationID = 0, m_guildID = 0, m_userId = 0, m_level = 0, m_fight = 0;
};

}  // namespace guild
