// What the guild model fetches on demand: other guilds, applications, notices and the log.
#include "core/Format.h"
#include "core/Log.h"
#include "core/Values.h"
#include "model/ParsedRecords.h"
#include "model/guild/GuildModel.h"
#include "network/HttpClient.h"
#include "utils/TimeUtil.h"

using namespace guild;

namespace {

// Only looks in the cache and never asks the server; `syncGuildByID` is the way to have it filled
// first.
template <class T>
T* expectGuild(const eng::Dictionary& cache, uint32_t guildId) {
    T* found = cache.get<T>(guildId);
    if (!found) eng::assertion(eng::format("Guild %d is NULL", guildId));
    return found;
}

}  // namespace

// --- other guilds ---

void GuildModel::parseGuildList(JsonView guilds, uint32_t start) {
    // The first page starts the list afresh and marks it as the ranking from now on.
    if (start == 0) {
        m_guildList->clear();
        m_rankingTime.note();
    }
    // A page that starts within the list has been taken already and is dropped without a
    // notification. With 20 guilds held, a start of 10 is ignored and one of 20 is appended. The
    // first page passes because the list was just cleared.
    if (start >= m_guildList->count()) appendGuilds(guilds);
}

void GuildModel::parseSearchResult(JsonView guilds) {
    m_guildList->clear();
    // Search results share the list with the ranking, so the ranking no longer counts as known.
    m_rankingTime.forget();
    appendGuilds(guilds);
}

void GuildModel::appendGuilds(JsonView guilds) {
    for (JsonView element : guilds) {
        auto* guild = parseRecord<GuildBasics>(element);
        // The mark comes from the player's own applications, so these have to be parsed before the
        // guilds are. The pointer found, or null, serves as the flag.
        guild->setIsApplied(findSelfApplication(guild->getGuildID()));
        m_guildList->add(guild);
    }
    postNotification("guild get list");
}

void GuildModel::outdateRanking() {
    m_rankingTime.forget();
    // The members may stay: `syncGuildByID` needs both entries, so a missing guild is enough to
    // have the two fetched again.
    m_otherGuilds.remove(int32_t(m_guildInfo->getGuildID()));
}

void GuildModel::syncGuildByID(uint32_t guildId) {
    if (m_otherGuilds.get(guildId) && m_otherMembers.get(guildId)) return postNotification("guild details");
    gameServer()->guildDetails(guildId);
}

GuildInfo* GuildModel::getOtherGuild(uint32_t guildId) const {
    return expectGuild<GuildInfo>(m_otherGuilds, guildId);
}

eng::Array* GuildModel::getOtherGuildUsers(uint32_t guildId) const {
    return expectGuild<eng::Array>(m_otherMembers, guildId);
}

void GuildModel::parseOtherGuildInfo(JsonView guild) {
    const uint32_t id = guild["id"];
    // An answer without a guild stores nothing and posts nothing.
    if (!id) return;
    // A known guild is loaded into its existing record, so pointers handed out by `getOtherGuild`
    // show the new values.
    auto* record = m_otherGuilds.get<GuildInfo>(id);
    if (!record) m_otherGuilds.set(id, record = eng::create<GuildInfo>());
    record->load(guild);
    // The guild has to be in the cache by now, because the members' positions are looked up there.
    parseOtherGuildUser(guild["arUser"], id);
    postNotification("guild details");
}

// --- applications ---

void GuildModel::syncGuildApplyList() {
    gameServer()->guildApplyList();
}

void GuildModel::parseGuildApplication(JsonView applications) {
    // Made only when the first answer comes, so null means not known and an empty array means that
    // nobody has applied.
    if (!m_applications) m_applications = eng::Array::create();
    parseRecords<GuildApplication>(applications, *m_applications);
    m_applications->sort<GuildApplication>([](auto* a, auto* b) { return a->getFight() > b->getFight(); });
    postNotification("guild apply list");
}

void GuildModel::dealGuildApplication(uint32_t applicationId, uint32_t act) {
    // Accepting changes the own guild, while refusing leaves its place in the ranking as it was.
    if (act == kActYes) outdateRanking();
    if (m_applications)
        m_applications->remove(m_applications->find<GuildApplication>(
            [&](auto* application) { return application->getApplicationID() == applicationId; }));
    postNotification("guild apply list");
}

void GuildModel::parseSelfApplication(JsonView applications) {
    parseRecords<GuildApplication>(applications, *m_selfApplications);
}

GuildApplication* GuildModel::findSelfApplication(uint32_t guildId) const {
    return m_selfApplications->find<GuildApplication>(
        [&](auto* application) { return application->getGuildID() == guildId; });
}

void GuildModel::changeSelfApplication(uint32_t guildId, uint32_t act) {
    // The guild need not be in the list that is shown; the application is recorded or dropped
    // either way.
    if (auto* guild = m_guildList->find<GuildBasics>([&](auto* it) { return it->getGuildID() == guildId; })) {
        guild->setIsApplied(act == kActYes);
        guild->isSynced = true;
    }
    if (act != kActYes) return m_selfApplications->remove(findSelfApplication(guildId));
    // This record carries only the guild's id, which is all that `findSelfApplication` compares.
    auto* application = eng::create<GuildApplication>();
    application->setGuildID(guildId);
    m_selfApplications->add(application);
}

// --- notices and the log ---

eng::Array* GuildModel::getGuildNoticeByType(GuildNoticeType type) {
    if (!m_selfInfo->getGuildID()) return nullptr;
    auto* notices = m_notices.get<eng::Array>(type);
    // An empty list counts as known and is not asked for again.
    if (!notices) gameServer()->guildGetNotice(type);
    return notices;
}

GuildNotice* GuildModel::parseOneNotice(JsonView source) const {
    auto* notice = parseRecord<GuildNotice>(source);
    // The notice has to be parsed first, since its type selects the template.
    auto* pattern = m_marquees.get<eng::String>(notice->getType());
    if (!pattern) return nullptr;
    notice->fillMarquee(pattern->get());
    return notice;
}

void GuildModel::parseGuildNotice(JsonView notices, GuildNoticeType type) {
    auto* records = m_notices.get<eng::Array>(type);
    if (!records) m_notices.set(type, records = eng::Array::create());
    // The array is refilled in place. Notices without a template are left out, and the order stays
    // that of the answer.
    records->clear();
    for (JsonView element : notices)
        if (auto* notice = parseOneNotice(element)) records->add(notice);
    postNotification("guild get notice");
}

void GuildModel::addGuildNotice(JsonView source) {
    auto* notice = parseOneNotice(source);
    if (!notice) return;
    // Both lists share the one record. The check keeps a notice without a kind from entering the
    // list of all kinds twice.
    if (notice->getType() != GuildNoticeTypeNone) addGuildNotice(notice, notice->getType());
    addGuildNotice(notice, GuildNoticeTypeNone);
    postNotification("guild get notice");
}

void GuildModel::addGuildNotice(GuildNotice* notice, GuildNoticeType type) {
    // If that list is not known yet, this call asks for it and the notice is not added here.
    eng::Array* notices = getGuildNoticeByType(type);
    if (!notices || !notice) return;
    // The oldest drop off the end: a list of one kind holding b and a becomes c, b after c is
    // added.
    const size_t kept = type == GuildNoticeTypeNone ? 3 : 2;
    notices->insert(notice, 0);
    while (notices->count() > kept) notices->removeLast();
}

void GuildModel::parseGuildLog(JsonView source) {
    eng::Array entries;
    parseRecords<GuildLog>(source, entries);
    // Has to come before the grouping, which compares an entry only with the day opened last.
    entries.sort<GuildLog>([](auto* a, auto* b) { return a->getTs() > b->getTs(); });

    m_log->clear();
    eng::Array* day = nullptr;
    for (auto* entry : entries.each<GuildLog>()) {
        // Whole division turns a time into the number of its day. With days of 86400 seconds,
        // 172799 falls on day 1 and 172800 on day 2, so the two go to separate arrays. Reading the
        // first entry is possible because a new array gets one right away.
        if (!day || day->at<GuildLog>(0)->getTs() / TimeUtil::kDay != entry->getTs() / TimeUtil::kDay)
            m_log->add(day = eng::Array::create());
        day->add(entry);
    }
    postNotification("guild get log");
}
