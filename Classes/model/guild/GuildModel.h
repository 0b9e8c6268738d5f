#pragma once

#include <string>

#include "model/AnswerTime.h"
#include "model/Model.h"
#include "model/guild/GuildInfo.h"
#include "model/guild/GuildLog.h"
#include "model/guild/GuildNotice.h"
#include "model/guild/GuildTables.h"
#include "model/guild/GuildUser.h"
#include "utils/OwnedTimer.h"

/// The player's guild and the guilds to join. Records and lists are never null unless their getter says so;
/// they are empty until the server has told of them.
class GuildModel : public Model {
public:
    bool init() override;
    /// Drops what is fetched on demand. The own guild stays, but the next `syncFromServer` asks anew.
    void reset() override;
    /// The same every "GUILD_REFRESH_INTERVAL" seconds.
    void resetGuild(float = 0);
    /// While the guild's screens are on the scene, both spare the lists that their tables show.
    void setListsShown(bool shown) { m_listsShown = shown; }

    // --- the own guild; its changes post "guild get" ---

    /// Posts at once when the guild is known, and else asks for it.
    void syncFromServer();
    guild::GuildUser* getSelfInfo() const { return m_selfInfo; }
    /// Its id is 0 without a guild; the rest may then be that of a former one.
    guild::GuildInfo* getGuildInfo() const { return m_guildInfo; }
    /// Null when the quiz had no question at the last "guild get" of the server.
    guild::GuildQuestion* getGuildQuestion() const { return m_question; }
    /// When the guild war opens.
    uint32_t getGuildWarTs() const { return m_guildWarTs; }
    void setGuildWarTs(uint32_t time);

    bool parse(JsonView data);
    void parseGuildInfo(JsonView guild);
    void parseGuildSelfInfo(JsonView member);
    void parseGuildWar(JsonView elite);
    /// Posts "guild quit".
    void quitGuild();
    /// The server knows of no guild of the player. Posts "guildboss_error_no_guild".
    void errorNoGuild();

    // --- members and leadership ---

    /// The guild::GuildUserBasics of the own guild, highest contribution first.
    eng::Array* getGuildUser() const { return m_members; }
    /// They were told then or later.
    bool areMembersKnownSince(uint32_t moment) const { return m_membersTime.isSince(moment); }
    /// Null for a stranger.
    guild::GuildUserBasics* getGuildUserBasicsByUserId(uint32_t userId) const;
    std::string getPositionByType(guild::GuildPosition position) const;
    /// Empty for a level that the table lacks.
    std::string GetKnighthoodNameByLevel(uint32_t level) const;
    /// How long the member has been away, in words.
    std::string getLastLoginDescByInveter(const guild::GuildUserBasics* member) const;

    /// The leader has been away for so long that another may take over.
    bool canReplaceBoss() const;
    enum Succession : int { kMayReplace = 1, kAssistantComesFirst = 2, kContributionTooLow = 3 };
    /// Whether that other is the player.
    Succession guildUserCanReplace() const;

    void parseGuildUser(JsonView members);
    void changePosition(JsonView request, JsonView data);
    /// The player has taken over; the former leader gets that knighthood.
    void selfReplaceBoss(uint32_t knighthoodLevel);

    // --- contribution, the trees ("guild tree") and the shop ("guild mall refresh") ---

    guild::GuildTree* getTreeChivalry() const { return m_treeChivalry; }
    guild::GuildTree* getTreeOverlord() const { return m_treeOverlord; }
    uint32_t getMaxLevelChivalry() const { return uint32_t(m_chivalryLevels.count()); }
    uint32_t getMaxLevelOverlord() const { return uint32_t(m_overlordLevels.count()); }
    /// Null for a level without one. See guild::GuildTreeKind.
    guild::GuildTreeSkill* getTreeSkillByLevelAndType(uint32_t level, uint32_t kind) const;
    guild::GuildMall* getGuildMall() const { return m_mall; }
    /// Null for an unknown id.
    guild::GuildMallGoods* getMallGoodsById(uint32_t id) const;

    /// Takes the contributions of an answer and notes what was gained.
    void refreshContribution(JsonView data);
    /// Works out the player's knighthood and the guild's way to its next level.
    void refreshContribution();
    /// The price of that gift of a day to the overlord tree; 0 when there is none.
    uint32_t getCoinsOfGift(uint32_t number) const;
    void setOverlordTimes(uint32_t times) { m_selfInfo->setOverlord(times); }
    void parseTree(JsonView guild);
    /// A negative `remainContribution` leaves the player's as it is.
    void parseGuildMall(JsonView mall, int remainContribution);

    // --- other guilds: "guild get list", "guild details" ---

    /// The guild::GuildBasics of the pages so far.
    eng::Array* getGuildList() const { return m_guildList; }
    /// The list is the ranking, and the own guild has done nothing since that could change it.
    bool getIsRankingKnown() const { return m_rankingTime.isKnown(); }
    /// The own guild has changed: the ranking and its details there are to be asked for anew.
    void outdateRanking();
    /// Posts at once when the guild's details are known, and else asks for them.
    void syncGuildByID(uint32_t guildId);
    // Null, with an assertion, before they are.
    guild::GuildInfo* getOtherGuild(uint32_t guildId) const;
    eng::Array* getOtherGuildUsers(uint32_t guildId) const;

    /// `start` is the place of the page's first guild.
    void parseGuildList(JsonView guilds, uint32_t start);
    void parseSearchResult(JsonView guilds);
    void parseOtherGuildInfo(JsonView guild);
    void parseOtherGuildUser(JsonView members, uint32_t guildId);

    // --- applications, as guild::GuildApplication: "guild apply list" ---

    void syncGuildApplyList();
    /// Those to the own guild, strongest first. Null while they are not known.
    eng::Array* getGuildApplication() const { return m_applications; }
    /// Those of the player.
    eng::Array* getSelfApplication() const { return m_selfApplications; }

    void parseGuildApplication(JsonView applications);
    void parseSelfApplication(JsonView applications);
    void changeSelfApplication(uint32_t guildId, uint32_t act);
    /// Accepted or refused, the application is gone.
    void dealGuildApplication(uint32_t applicationId, uint32_t act);

    // --- notices ("guild get notice") and the log ("guild get log") ---

    /// The guild::GuildNotice of a kind, newest first. Null without a guild, and while they are not known:
    /// then it asks for them.
    eng::Array* getGuildNoticeByType(guild::GuildNoticeType type);
    /// An array of guild::GuildLog for each day of UTC; the newest day and entry come first.
    eng::Array* getGuildLog() const { return m_log; }

    /// Null for a kind that has no text.
    guild::GuildNotice* parseOneNotice(JsonView notice) const;
    void parseGuildNotice(JsonView notices, guild::GuildNoticeType type);
    /// Puts it first among those of its kind and among those of all kinds.
    void addGuildNotice(JsonView notice);
    void addGuildNotice(guild::GuildNotice* notice, guild::GuildNoticeType type);
    void parseGuildLog(JsonView entries);

private:
    void loadTables();
    void dropCaches();
    void dropLists();
    void forgetGuild();
    void appendGuilds(JsonView guilds);
    guild::GuildApplication* findSelfApplication(uint32_t guildId) const;
    void parseMembers(JsonView members, const guild::GuildInfo* guild, eng::Array& records) const;
    void handOverTo(guild::GuildUserBasics* member, uint32_t ownKnighthood);
    void refreshKnighthood();
    void refreshRankings();
    void sortMembers();
    void raiseOverlordCount(JsonView count);

    // The tables, by their first column.
    eng::Dictionary m_guildLevels, m_knighthoods, m_chivalryLevels, m_overlordLevels, m_coins;
    eng::Dictionary m_chivalrySkills, m_overlordSkills, m_questions, m_marquees, m_goods;
    eng::Array m_lastLoginDescs;

    eng::Ref<guild::GuildUser> m_selfInfo = eng::create<guild::GuildUser>();
    eng::Ref<guild::GuildInfo> m_guildInfo = eng::create<guild::GuildInfo>();
    eng::Ref<guild::GuildQuestion> m_question;
    eng::Ref<guild::GuildTree> m_treeChivalry = guild::GuildTree::create(guild::kTreeChivalry);
    eng::Ref<guild::GuildTree> m_treeOverlord = guild::GuildTree::create(guild::kTreeOverlord);
    eng::Ref<guild::GuildMall> m_mall = eng::create<guild::GuildMall>();
    eng::Ref<eng::Array> m_members = eng::Array::create(), m_log = eng::Array::create();
    eng::Ref<eng::Array> m_guildList = eng::Array::create(), m_selfApplications = eng::Array::create();
    eng::Ref<eng::Array> m_applications;
    /// By guild id, and by the kind of notice.
    eng::Dictionary m_otherGuilds, m_otherMembers, m_notices;
    uint32_t m_guildWarTs = 0;

    OwnedTimer m_resetTimer;
    AnswerTime m_rankingTime, m_membersTime;
    bool m_loaded = false, m_listsShown = false;
    /// The guild was asked for after a refusal and has not come: another refusal does not ask again.
    bool m_askedAfterRefusal = false;
};

GuildModel* guilds();
