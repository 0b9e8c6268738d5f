// The guild model's tables, its caches, and the own guild as a whole.
#include "model/guild/GuildModel.h"

#include "core/Values.h"
#include "managers/DataManager.h"
#include "managers/Shortcuts.h"
#include "model/ConfigModel.h"
#include "model/guildboss/GuildBossModel.h"
#include "model/guildwar/GuildWarModel.h"
#include "model/kingtomb/KingTombModel.h"
#include "model/user/UserModel.h"
#include "network/HttpClient.h"

using namespace guild;

GuildModel* guilds() {
    return models()->getGuildModel();
}

bool GuildModel::init() {
    loadTables();
    // The same function serves the timer and `reset`, so data older than one interval is dropped
    // even when nobody logs out.
    m_resetTimer.every(float(configUnsigned("GUILD_REFRESH_INTERVAL")), {this, &GuildModel::resetGuild});
    return Model::init();
}

void GuildModel::loadTables() {
    loadRecords<GuildLevel>("data/guild/guild_level", m_guildLevels);
    loadRecords<GuildKnighthoodLevel>("data/guild/guild_knighthood", m_knighthoods);
    loadRecords<GuildLevel>("data/guild/tree_chivalry_level", m_chivalryLevels);
    loadRecords<GuildLevel>("data/guild/tree_overlord_level", m_overlordLevels);
    loadRecords<GuildCoins>("data/guild/guild_coins", m_coins);
    loadRecords<GuildTreeSkill>("data/guild/tree_chivalry_skill", m_chivalrySkills);
    loadRecords<GuildTreeSkill>("data/guild/tree_overlord_skill", m_overlordSkills);
    loadRecords<GuildQuestion>("data/guild/guild_question", m_questions);
    for (auto& row : CSVDecoder::create("data/guild/guild_marquee")->getData())
        m_marquees.set(row[0].key(), eng::String::create(row[1]));
    m_lastLoginDescs.clear();
    loadRecords<GuildLastLoginDesc>("data/guild/guild_lastlogindesc", m_lastLoginDescs);
    loadRecords<GuildMallGoods>("data/guild/guild_mall", m_goods);
}

void GuildModel::reset() {
    Model::reset();
    resetGuild();
}

void GuildModel::dropLists() {
    dropCaches();
    // Emptied before it is let go, since a holder of the same array would otherwise go on showing
    // the old entries.
    if (m_applications) m_applications->clear();
    m_applications = nullptr;
    m_selfApplications->clear();
    m_guildList->clear();
}

void GuildModel::resetGuild(float) {
    // Lets `errorNoGuild` ask the server once more.
    m_askedAfterRefusal = false;
    if (m_listsShown)
        dropCaches();
    else
        dropLists();
}

void GuildModel::dropCaches() {
    // From here on `syncFromServer` asks the server instead of posting at once.
    m_loaded = false;
    m_rankingTime.forget();
    m_notices.clear();
    m_otherGuilds.clear();
    m_otherMembers.clear();
}

void GuildModel::syncFromServer() {
    // Memory answers only for a player in a guild. Without one, each call asks the server again.
    if (m_loaded && m_selfInfo->getGuildID()) return postNotification("guild get");
    gameServer()->guildGet();
}

bool GuildModel::parse(JsonView data) {
    // The guild comes first: a changed id replaces the player's own record, and the position is
    // worked out from the guild's leader and assistants.
    parseGuildInfo(data["guild"]);
    parseGuildSelfInfo(data["guildUser"]);
    refreshContribution(data);
    parseGuildMall(data["guildMall"], -1);
    parseGuildWar(data["guildElite"]);
    // Set only after the parsing, because a change of guild clears it on the way.
    m_loaded = true;
    m_askedAfterRefusal = false;
    postNotification("guild get");
    return true;
}

void GuildModel::parseGuildInfo(JsonView guild) {
    // A missing id means the same guild as before, while an id of 0 means none. With guild 5 at
    // hand, an answer without an id keeps everything, and one with 0 forgets the guild and stops
    // below.
    const uint32_t id = guild["id"].value(m_guildInfo->getGuildID());
    if (id != m_guildInfo->getGuildID()) forgetGuild();
    m_guildInfo->setGuildID(id);
    if (!id) return;

    m_guildInfo->setContributionAdded(0);
    m_guildInfo->load(guild);
    m_guildInfo->setCreateTs(guild["create_ts"].value(m_guildInfo->getCreateTs()));
    parseTree(guild);
    if (guild.has("arUser")) parseGuildUser(guild["arUser"]);
}

void GuildModel::parseGuildSelfInfo(JsonView member) {
    m_selfInfo->parse(member);
    // The position is derived from the guild on each answer, so a change of leader or assistants
    // shows here once the guild has been read.
    m_selfInfo->setPosition(m_guildInfo->getPositionOf(player()->getUserId()));
    if (m_selfInfo->getPosition() == GuildPositionPresident) {
        m_selfInfo->makeLeader();
        m_selfInfo->setNextExp(0);
    }
    const uint32_t question = m_selfInfo->getQuestionID();
    m_question = question ? m_questions.get<GuildQuestion>(question) : nullptr;
}

void GuildModel::setGuildWarTs(uint32_t time) {
    // The new time is stored before the comparison decides, so `onPhase` already finds it, and an
    // unchanged time triggers nothing.
    if (time != std::exchange(m_guildWarTs, time)) guildWar()->onPhase();
}

void GuildModel::parseGuildWar(JsonView elite) {
    setGuildWarTs(elite["openTime"].value(m_guildWarTs));
    if (!elite.has("selList")) return;
    // The list names only the chosen members, so all marks are cleared first. Without a list the
    // former marks stay.
    for (auto* member : m_members->each<GuildUserBasics>()) member->setSelected(false);
    for (uint32_t userId : elite["selList"])
        if (auto* member = getGuildUserBasicsByUserId(userId)) member->setSelected(true);
}

/// What the guild's screens show must not be taken for the next one's.
void GuildModel::forgetGuild() {
    dropLists();
    m_log->clear();
    m_members->clear();
    m_membersTime.forget();
    m_question = nullptr;
    // These are new objects, not emptied ones: fetch them again after this call. The trees below
    // keep their objects and are set back to zero.
    m_selfInfo = eng::create<GuildUser>();
    m_guildInfo = eng::create<GuildInfo>();
    for (GuildTree* tree : {m_treeChivalry.get(), m_treeOverlord.get()}) {
        tree->setLevel(0);
        tree->setItemCount(0);
    }
    m_mall = eng::create<GuildMall>();
    guildBoss()->forgetGuild();
    tombs()->forgetGuild();
}

void GuildModel::quitGuild() {
    forgetGuild();
    postNotification("guild quit");
    // Asked after the state is cleared, so the answer is read as that of a player without a guild.
    gameServer()->guildGet();
}

void GuildModel::errorNoGuild() {
    forgetGuild();
    // Only the first refusal asks again. Otherwise refusal and question could follow each other
    // without end; a parsed answer or the timer allows the next one.
    if (!std::exchange(m_askedAfterRefusal, true)) gameServer()->guildGet();
    postNotification("guildboss_error_no_guild");
}
