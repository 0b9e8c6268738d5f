// The contest's lists: guilds to declare on, ranks, the wounded, notices.
#include <algorithm>

#include "managers/Shortcuts.h"
#include "model/ParsedRecords.h"
#include "model/guildboss/GuildBossModel.h"
#include "model/guildwar/GuildWarModel.h"
#include "network/HttpClient.h"

using namespace guildboss;

namespace {

/// The request's "id" is the number of guilds that were listed already.
void takePage(JsonView request, JsonView guilds, eng::Array& records) {
    // An id of 0 asks for the start of the list and so replaces it. After 20 guilds the next
    // request carries 20, and its answer is added behind them.
    if (request["id"].value<uint32_t>() == 0) records.clear();
    appendRecords<GuildBossBasic>(guilds, records);
}

/// Equal counts share a rank: 1, 2, 2, 4.
void rankByRescues(eng::Array& members) {
    members.sort<GuildBossUserBasic>(
        [](auto* a, auto* b) { return a->getRescueCount() > b->getRescueCount(); });
    const GuildBossUserBasic* before = nullptr;
    uint32_t place = 0;
    for (auto* member : members.each<GuildBossUserBasic>()) {
        ++place;
        // The place moves on for tied members too. Counts of 5, 3, 3, 1 get places 1 to 4, but the
        // third member copies rank 2 from the one before, and the fourth takes its own place.
        const bool isTied = before && before->getRescueCount() == member->getRescueCount();
        member->setRescueRank(isTied ? before->getRescueRank() : place);
        before = member;
    }
}

eng::Ref<GuildBossNotice> takeFirst(eng::Array& notices) {
    // The temporary from take() lives until the returned Ref is built, so the notice always has an
    // owner on its way out of the array.
    return eng::as<GuildBossNotice>(notices.take(0).get());
}

}  // namespace

// --- guilds to declare on ---

void GuildBossModel::syncTargets(bool more, const AnswerCallback& answer) {
    // A list at hand is announced with the same notification as a fresh one, so listeners need no
    // second path. The answer callback isn't passed on in that case.
    if (m_targetsTime.isKnown() && !more) return postNotification("guildboss_get_targets");
    gameServer()->guildBossDeclareTargets(m_boss->getGuildID(),
                                          m_targetsTime.isKnown() ? unsigned(m_targets->count()) : 0, answer);
}

void GuildBossModel::parseTargets(JsonView request, JsonView guilds) {
    takePage(request, guilds, *m_targets);
    m_targetsTime.note();
    postNotification("guildboss_get_targets");
}

// --- ranks ---

void GuildBossModel::syncMemberRank() {
    if (isOfThisPhase(m_loaded.memberRank)) return postNotification("guildboss_get_rank");
    gameServer()->guildBossMemberRank(m_boss->getGuildID());
}

void GuildBossModel::parseMemberRank(JsonView members) {
    // The array is null until the first ranking arrives, and findMember relies on that.
    if (!m_memberRank) m_memberRank = eng::Array::create();
    parseRecords<GuildBossUserBasic>(members, *m_memberRank);
    m_rescueRank->clear();
    // Ranking by rescues sorts a second array, which leaves m_memberRank in the order that
    // parseRecords gave it.
    m_rescueRank->addAll(m_memberRank);
    rankByRescues(*m_rescueRank);
    m_loaded.memberRank.note();
    postNotification("guildboss_get_rank");
}

bool GuildBossModel::isMemberRankUpToDate() const {
    // In the boss phase even a ranking noted a moment ago counts as stale. syncMemberRank is less
    // strict and accepts it until outdateRanks is called.
    return getStateOfLivingPoint() != kPhaseBoss && isOfThisPhase(m_loaded.memberRank);
}

GuildBossUserBasic* GuildBossModel::findMember(uint32_t userId) const {
    if (!m_memberRank) return nullptr;
    return m_memberRank->find<GuildBossUserBasic>([&](auto* row) { return row->getUserID() == userId; });
}

void GuildBossModel::syncGuildRank(bool more, const AnswerCallback& answer) {
    // Once the ranks are outdated, a request for more starts from 0 again, and takePage then
    // replaces the old pages instead of mixing them with new ones.
    const bool isLoaded = isOfThisPhase(m_loaded.guildRank);
    if (isLoaded && !more) return postNotification("guildboss_get_rank");
    gameServer()->guildBossGuildRank(m_boss->getGuildID(), isLoaded ? unsigned(m_guildRank->count()) : 0,
                                     answer);
}

void GuildBossModel::parseGuildRank(JsonView request, JsonView guilds) {
    takePage(request, guilds, *m_guildRank);
    m_loaded.guildRank.note();
    postNotification("guildboss_get_rank");
}

// Just the load marks are dropped. The old rows stay readable until the next sync brings new ones.
void GuildBossModel::outdateRanks() {
    m_loaded.memberRank.forget();
    m_loaded.guildRank.forget();
    // Its guilds qualify by the same damage.
    guildWar()->outdateRanks();
}

void GuildBossModel::syncHatred() {
    if (isOfThisPhase(m_loaded.hatred)) return postNotification("guildboss_get_rank");
    gameServer()->guildBossGetHatredList(m_boss->getGuildID());
}

void GuildBossModel::parseHatredGuilds(JsonView guilds) {
    parseRecords<GuildHatred>(guilds, *m_hatredGuilds);
    m_loaded.hatred.note();
    postNotification("guildboss_get_rank");
}

// --- the wounded ---

void GuildBossModel::syncWounded(bool force) {
    if (!force && isOfThisPhase(m_loaded.wounded)) return postNotification("guildboss_wounded_list");
    gameServer()->guildBossGetWoundedList(m_boss->getGuildID());
}

void GuildBossModel::parseWoundedUsers(JsonView members) {
    m_woundedUsers->clear();
    for (JsonView element : members) {
        auto* wounded = parseRecord<GuildWoundedUser>(element);
        // The player is left out of the list of those to rescue.
        if (wounded->getUserID() == m_self->getUserID()) continue;
        // The row is looked up once, here. It is null if no ranking has been parsed yet, and a
        // ranking that arrives later doesn't fill it in.
        wounded->setBasicInfo(findMember(wounded->getUserID()));
        m_woundedUsers->add(wounded);
    }
    m_loaded.wounded.note();
    postNotification("guildboss_wounded_list");
}

void GuildBossModel::removeWounded(JsonView request) {
    // A rescue changes the rescue counts by which members are ranked.
    outdateRanks();
    if (request["all"].value<bool>()) return rescueAll();
    const uint32_t userId = request["wounded"];
    m_woundedUsers->remove(
        m_woundedUsers->find<GuildWoundedUser>([&](auto* it) { return it->getUserID() == userId; }));
    postNotification("guildboss_wounded_list");
}

void GuildBossModel::rescueAll() {
    m_woundedUsers->clear();
    postNotification("guildboss_wounded_list");
}

// --- notices ---

void GuildBossModel::setDragonShowing(bool showing) {
    // Hiding the dragon stops the polling. Showing it starts no timer here; that takes a call of
    // syncNotices or resetNoticeSchedule after the flag is set.
    m_dragonShowing = showing;
    if (!showing) m_noticeTimer.cancel();
}

void GuildBossModel::syncNotices(float) {
    // A call before the interval has passed sends nothing and waits for the rest: with an interval
    // of 30 and 10 seconds gone, the timer is set to 20.
    if (const uint32_t early = secondsUntil(m_noticeTime + m_config->getNoticeInterval()))
        return scheduleNotices(early);
    gameServer()->guildBossGetNotice(m_boss->getGuildID(), m_noticeTime);
    // The answer may be a refusal, or never come.
    resetNoticeSchedule();
}

// The longest of three delays wins: 90 notices and an interval of 30 give 45 seconds, 20 notices
// give 30. The floor of 1 keeps an interval of zero from polling without pause.
void GuildBossModel::resetNoticeSchedule() {
    // Each notice takes half a second to show.
    scheduleNotices(std::max({uint32_t(m_notices->count() / 2), m_config->getNoticeInterval(), 1u}));
}

void GuildBossModel::scheduleNotices(uint32_t delay) {
    if (m_dragonShowing) m_noticeTimer.once(float(delay), {this, &GuildBossModel::syncNotices});
}

// Rescues go to a queue of their own, and the player's own are retyped so that they can be told
// apart. The player's own attacks are dropped, while other notices are kept whoever caused them.
// Both queues start empty, so notices not yet taken are discarded.
void GuildBossModel::parseNotices(JsonView notices) {
    m_notices->clear();
    m_rescueNotices->clear();
    for (JsonView element : notices) {
        auto* notice = parseRecord<GuildBossNotice>(element);
        const bool isOwn = notice->getUserName() == m_self->getUserName();
        if (notice->getType() == kNoticeRescue) {
            if (isOwn) notice->setType(kNoticeOwnRescue);
            m_rescueNotices->add(notice);
        } else if (!isOwn || notice->getType() != kNoticeAttack) {
            m_notices->add(notice);
        }
    }
    // The next request sends this time, and syncNotices measures the interval from it.
    m_noticeTime = serverTime();
    // Must follow the loop, since the delay depends on how many notices were kept.
    resetNoticeSchedule();
    if (!m_notices->empty() || !m_rescueNotices->empty()) postNotification("guildboss_notice");
}

eng::Ref<GuildBossNotice> GuildBossModel::topNoticeRetained() {
    return takeFirst(*m_notices);
}

eng::Ref<GuildBossNotice> GuildBossModel::topRescueNoticeRetained() {
    return takeFirst(*m_rescueNotices);
}
