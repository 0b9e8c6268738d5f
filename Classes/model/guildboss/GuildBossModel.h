#pragma once

#include <map>
#include <vector>

#include "core/Geometry.h"
#include "model/AnswerTime.h"
#include "model/Model.h"
#include "model/guildboss/GuildBossConfig.h"
#include "model/guildboss/GuildBossGuilds.h"
#include "model/guildboss/GuildBossResults.h"
#include "model/guildboss/GuildBossUser.h"
#include "network/HttpRequest.h"
#include "utils/OwnedTimer.h"

namespace guildboss {
enum Phase : int { kPhaseClosed = -2, kPhaseWaiting = -1, kPhaseBoss = 0, kPhaseRob = 1 };
}

/// The guilds' daily contest: each declares on a rival, attacks its boss, and then robs the others' members
/// of their damage. "guildboss_phase" is posted when a phase begins, and after the last one. A `sync`
/// function posts its name at once when it has the data of the present phase, and else asks for them. Records
/// and lists are never null unless their getter says so.
class GuildBossModel : public Model {
public:
    bool init() override;
    /// All that belongs to a phase is to be asked for again; until then it stays as it is.
    void outdate() { m_loaded = {}; }

    // --- the day ---

    guildboss::GuildBossConfig* getConfig() const { return m_config; }
    bool getIsOpen() const { return m_isOpen; }
    /// When the contest opens on this server.
    uint32_t getOpenTs() const { return m_openTs; }
    guildboss::Phase getStateOfLivingPoint() const;
    /// Today's place in the cycle of seven days, from 0.
    uint32_t getIndexOfLivingPoint() const;
    bool isShowingLastWeek() const;
    bool checkCanDeclare() const;
    /// Whether today's declaration is made or can no longer be; the guild's record notes it.
    bool checkDeclared();
    /// False while the ranks are being counted.
    bool canShowRank() const;

    // Seconds to the end of each phase; 0 after it.
    uint32_t getCountingDownOfBoss() const;
    uint32_t getCountingDownOfRob() const;
    /// Seconds to the next start; 0 from the start to the end.
    uint32_t getCountingDownOfLivingPoint() const;
    /// Seconds to the next start; -1 from the start to the closing time.
    int getCountindDownOfDeadLine() const;

    void parseOpenTs(JsonView data);
    void loadConfig();
    /// Drops what belongs to a phase and gives the player the attempts of the present one.
    void resetStageData();
    /// Waits for the next phase, or for the next day.
    void newDaySchedule();
    void newDayCalculate();
    /// Every "GUILDBOSS_REFRESH_INTERVAL" seconds the guilds to declare on grow stale.
    void resetGuildBoss(float = 0);

    // --- the own guild and the player: "guildboss_refresh" ---

    void syncSelfInfo();
    guildboss::GuildBoss* getBoss() const { return m_boss; }
    guildboss::GuildBossUser* getBossSelf() const { return m_self; }
    /// The server has told of them today.
    bool getJoined() const { return m_joined; }
    /// From 0 to 1.
    float getPercentOfSelfAnger() const;
    bool isSelfAngry() const { return m_self->getAnger() >= m_config->getAngerMax(); }
    /// Gives the player all lives back.
    void rescued() { m_self->setRobBlood(m_config->getRobBloodMax()); }

    void parseInformation(JsonView data);
    void parseDeclaredTarget(JsonView request);
    /// Posts "guildboss_error_no_guild".
    void errorNoGuild();
    /// The player has left the guild: only the contest's settings stay.
    void forgetGuild();

    // --- guilds to declare on, as GuildBossBasic: "guildboss_get_targets" ---

    /// With `more` it asks for the next page, whose answer goes to the caller too, also when it is refused.
    void syncTargets(bool more = false, const AnswerCallback& answer = {});
    eng::Array* getTargets() const { return m_targets; }
    void parseTargets(JsonView request, JsonView guilds);

    // --- ranks: "guildboss_get_rank" ---

    void syncMemberRank();
    /// False also while the members attack the boss: each attack changes them.
    bool isMemberRankUpToDate() const;
    void syncGuildRank(bool more = false, const AnswerCallback& answer = {});
    void syncHatred();
    /// The own guild's GuildBossUserBasic in the server's order; null until they have first come.
    eng::Array* getMemberRank() const { return m_memberRank; }
    /// Null for who is not among them.
    guildboss::GuildBossUserBasic* findMember(uint32_t userId) const;
    /// The same members, most rescues first.
    eng::Array* getRescueRank() const { return m_rescueRank; }
    /// GuildBossBasic.
    eng::Array* getGuildRank() const { return m_guildRank; }
    /// GuildHatred.
    eng::Array* getHatredGuilds() const { return m_hatredGuilds; }

    void parseMemberRank(JsonView members);
    void parseGuildRank(JsonView request, JsonView guilds);
    void parseHatredGuilds(JsonView guilds);

    // --- attacks: "guildboss_attack", "guildboss_auto_attack" ---

    /// The GuildBossDamage of the last attack that do not count yet.
    eng::Array* getDamage() const { return m_hits; }
    /// Counts the first of them for the guild and the player, once it has been shown.
    void addDamageAndRemove();
    /// Counts all of them: for a page that leaves before it has shown them.
    void addRemainingDamage();
    /// Where the numbers of hits may appear.
    const std::vector<eng::Point>& getPositionForDamage() const { return m_damagePositions; }
    eng::Point randomPosition() const;
    /// The colours of the anger gauge, by percent.
    const std::map<uint32_t, eng::Color3>& getAngerColor() const { return m_angerColors; }

    void parseDamage(JsonView data);
    void parseAutoDamage(JsonView data);
    void loadPositions(const std::vector<TableRow>& rows);
    void loadColor(const std::vector<TableRow>& rows);

    // --- robbing: "guildboss_fight_list", "guildboss_rob_settle" ---

    void syncAttackTargets();
    /// GuildBossUserBasic, the richest first.
    eng::Array* getAttackTargets() const { return m_attackTargets; }
    /// Those of them in the guild declared on.
    eng::Array* getDeclaredUsers() const { return m_declaredUsers; }
    /// Whom the rob under way is for, or null.
    guildboss::GuildBossUserBasic* getRobTarget() const { return m_robTarget; }
    void setRobTarget(guildboss::GuildBossUserBasic* target) { m_robTarget = target; }
    guildboss::GuildBossRobResult* getRobResult() const { return m_robResult; }

    void parseAttackTargets(JsonView members);
    void parseRobDamage(JsonView data);
    void parseRobResult(JsonView data);

    // --- the other wounded members, as GuildWoundedUser: "guildboss_wounded_list" ---

    void syncWounded(bool force = false);
    eng::Array* getWoundedUsers() const { return m_woundedUsers; }
    void parseWoundedUsers(JsonView members);
    void removeWounded(JsonView request);
    void rescueAll();

    // --- the day's settlement: "guildboss_all_settle" ---

    void syncSettle();
    guildboss::GuildBossAllResult* getAllResult() const { return m_allResult; }
    bool isSettleLoaded() const { return isOfThisPhase(m_loaded.settlement); }
    /// False once the server has said that it has none, until the next phase may bring one.
    bool getHasSettleData() const { return !isOfThisPhase(m_loaded.noSettlement); }
    void setHasSettleData(bool hasData);
    void parseAllResult(JsonView data);

    // --- GuildBossNotice, polled while the attack page shows: "guildboss_notice" ---

    /// Asks for them, or later when it is too early.
    void syncNotices(float = 0);
    void resetNoticeSchedule();
    eng::Array* getNotices() const { return m_notices; }
    eng::Array* getRescueNotices() const { return m_rescueNotices; }
    // They take the first out of its list; null when there is none.
    eng::Ref<guildboss::GuildBossNotice> topNoticeRetained();
    eng::Ref<guildboss::GuildBossNotice> topRescueNoticeRetained();
    void parseNotices(JsonView notices);

    // --- what the pages keep here ---

    bool getDragonShowing() const { return m_dragonShowing; }
    void setDragonShowing(bool showing);
    /// The rob page lists the guild declared on only.
    bool getDeclaredShown() const { return m_declaredShown; }
    void setDeclaredShown(bool shown) { m_declaredShown = shown; }
    /// The player is too new in the guild to take part today.
    bool getIsNewJoin() const { return m_isNewJoin; }
    void setIsNewJoin(bool isNew) { m_isNewJoin = isNew; }

private:
    bool isOfThisPhase(const AnswerTime& answer) const;
    uint32_t secondsToStart(uint32_t lastSecond) const;
    void onChange(float);
    void takeHits(JsonView hits);
    /// The player has done something that counts there.
    void outdateRanks();
    void scheduleNotices(uint32_t delay);

    eng::Ref<guildboss::GuildBossConfig> m_config = eng::create<guildboss::GuildBossConfig>();
    eng::Ref<guildboss::GuildBoss> m_boss = eng::create<guildboss::GuildBoss>();
    eng::Ref<guildboss::GuildBossUser> m_self = eng::create<guildboss::GuildBossUser>();
    eng::Ref<guildboss::GuildBossRobResult> m_robResult = eng::create<guildboss::GuildBossRobResult>();
    eng::Ref<guildboss::GuildBossAllResult> m_allResult = eng::create<guildboss::GuildBossAllResult>();
    eng::WeakRef<guildboss::GuildBossUserBasic> m_robTarget;

    eng::Ref<eng::Array> m_memberRank, m_rescueRank = eng::Array::create();
    eng::Ref<eng::Array> m_targets = eng::Array::create(), m_guildRank = eng::Array::create();
    eng::Ref<eng::Array> m_hatredGuilds = eng::Array::create(), m_woundedUsers = eng::Array::create();
    eng::Ref<eng::Array> m_attackTargets = eng::Array::create(), m_declaredUsers = eng::Array::create();
    eng::Ref<eng::Array> m_notices = eng::Array::create(), m_rescueNotices = eng::Array::create();
    eng::Ref<eng::Array> m_hits = eng::Array::create();
    std::vector<eng::Point> m_damagePositions;
    std::map<uint32_t, eng::Color3> m_angerColors;

    /// When the answers came that hold for one phase.
    struct LoadTimes {
        AnswerTime self, wounded, memberRank, guildRank, hatred, attackTargets, settlement, noSettlement;
    } m_loaded;
    AnswerTime m_targetsTime;

    OwnedTimer m_refreshTimer, m_dayTimer, m_noticeTimer;
    uint32_t m_openTs = 0, m_noticeTime = 0;
    bool m_isOpen = false, m_joined = false;
    bool m_dragonShowing = false, m_declaredShown = false, m_isNewJoin = false;
};

GuildBossModel* guildBoss();
