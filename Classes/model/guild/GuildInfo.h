#pragma once

#include <array>
#include <string>

#include "model/AnswerTime.h"
#include "model/ValueObjcet.h"
#include "model/guild/GuildTypes.h"
#include "utils/Json.h"

namespace guild {

/// A guild in a list.
class GuildBasics : public ValueObjcet {
public:
    static GuildBasics* create() { return eng::create<GuildBasics>(); }
    void parse(JsonView guild);

    uint32_t getGuildID() const { return m_guildID; }
    void setGuildID(uint32_t id) { m_guildID = id; }
    const std::string& getName() const { return m_name; }
    uint32_t getLevel() const { return m_level; }
    void setLevel(uint32_t level) { m_level = level; }
    uint32_t getUserCount() const { return m_userCount; }
    /// The player's application to this guild is waiting.
    bool getIsApplied() const { return m_isApplied; }
    void setIsApplied(bool isApplied) { m_isApplied = isApplied; }

private:
    std::string m_name;
    uint32_t m_guildID = 0, m_level = 0, m_userCount = 0;
    bool m_isApplied = false;
};

/// A guild in full: the player's own, or one that was looked at.
class GuildInfo : public GuildBasics {
public:
    static GuildInfo* create() { return eng::create<GuildInfo>(); }
    /// Reads what is told of every guild.
    void load(JsonView guild);

    uint32_t getFounderID() const { return m_founderID; }
    uint32_t getLeaderID() const { return m_leaderID; }
    void setLeaderID(uint32_t userId) { m_leaderID = userId; }
    const std::string& getAnnouncement() const { return m_announcement; }
    void setAnnouncement(std::string text) { m_announcement = std::move(text); }

    // The user ids in the assistants' slots; 0 is an empty one.
    uint32_t getAssistant1() const { return m_assistants[0]; }
    uint32_t getAssistant2() const { return m_assistants[1]; }
    uint32_t getAssistant3() const { return m_assistants[2]; }
    bool isAssistant(uint32_t userId) const;
    /// Gives the first slot of one user to another; either may be 0.
    void replaceAssistant(uint32_t former, uint32_t next);
    /// Whoever is neither the leader nor an assistant counts as a member.
    GuildPosition getPositionOf(uint32_t userId) const;

    uint32_t getContribution() const { return m_contribution; }
    void setContribution(uint32_t total) { m_contribution = total; }
    /// What the last answer has brought.
    uint32_t getContributionAdded() const { return m_contributionAdded; }
    void setContributionAdded(uint32_t amount) { m_contributionAdded = amount; }
    /// What was gathered within the present level, and what that level takes. Both are 0 at the highest.
    uint32_t getContributionLevel() const { return m_contributionLevel; }
    void setContributionLevel(uint32_t amount) { m_contributionLevel = amount; }
    uint32_t getContributionNext() const { return m_contributionNext; }
    void setContributionNext(uint32_t amount) { m_contributionNext = amount; }

    uint32_t getCreateTs() const { return m_createTs; }
    void setCreateTs(uint32_t time) { m_createTs = time; }
    bool getIsCreatedToday() const;

private:
    std::string m_announcement;
    std::array<uint32_t, 3> m_assistants{};
    uint32_t m_founderID = 0, m_leaderID = 0, m_createTs = 0;
    uint32_t m_contribution = 0, m_contributionAdded = 0, m_contributionLevel = 0, m_contributionNext = 0;
};

/// One of the two trees that the members raise together.
class GuildTree : public ValueObjcet {
public:
    static GuildTree* create(uint32_t kind = 0);

    /// See GuildTreeKind.
    uint32_t getKind() const { return m_kind; }
    uint32_t getLevel() const { return m_level; }
    void setLevel(uint32_t level) { m_level = level; }
    /// The contribution that it holds.
    uint64_t getItemCount() const { return m_itemCount; }
    void setItemCount(uint64_t amount) { m_itemCount = amount; }
    /// What it lacks to the next level.
    uint64_t getItemCountRest() const { return m_itemCountRest; }
    void setItemCountRest(uint64_t amount) { m_itemCountRest = amount; }

private:
    uint32_t m_kind = 0, m_level = 0;
    uint64_t m_itemCount = 0, m_itemCountRest = 0;
};

/// The guild's shop as the player sees it.
class GuildMall : public ValueObjcet {
public:
    /// Without a shop in the answer everything stays, and is up to date.
    void parse(JsonView mall);

    /// The refreshes that are left.
    int getRefreshCount() const { return m_refreshCount; }
    /// The id of the goods in each cell, as eng::String.
    eng::Array* getGoodIdArr() const { return m_goodIds; }
    /// The cells that the player has emptied, counted from 1, as eng::String.
    eng::Array* getExchangedIdArr() const { return m_exchangedIds; }
    void addExchanged(int cell);
    bool isExchanged(int cell) const;
    /// The server may have other goods in these cells, as it has each day.
    bool isOutdated() const { return !m_answerTime.isOfToday(); }

private:
    eng::Ref<eng::Array> m_goodIds = eng::Array::create(), m_exchangedIds = eng::Array::create();
    int m_refreshCount = 0;
    AnswerTime m_answerTime;
};

}  // namespace guild
