// Members, their positions and titles, and changes of leadership.
#include <algorithm>
#include <tuple>

#include "managers/Shortcuts.h"
#include "model/ConfigModel.h"
#include "model/ParsedRecords.h"
#include "model/guild/GuildModel.h"
#include "model/user/UserModel.h"

using namespace guild;

namespace {

bool isLeader(const GuildUserBasics* member) {
    return member->getPosition() == GuildPositionPresident;
}

/// After so many seconds away a member has no more say in who leads.
double leaveTime() {
    return configFloat("GUILD_LEAVE_TIME");
}

}  // namespace

// The player's record found here is separate from `m_selfInfo`, so a change to the player has to
// reach both.
GuildUserBasics* GuildModel::getGuildUserBasicsByUserId(uint32_t userId) const {
    return m_members->find<GuildUserBasics>([&](auto* member) { return member->getUserId() == userId; });
}

std::string GuildModel::getPositionByType(GuildPosition position) const {
    if (position == GuildPositionPresident) return tr("GuildLeader");
    // Any other value, 0 included, reads as an ordinary member.
    return position == GuildPositionAssistant ? tr("GuildAssistant") : tr("GuildMember");
}

std::string GuildModel::GetKnighthoodNameByLevel(uint32_t level) const {
    auto* knighthood = m_knighthoods.get<GuildKnighthoodLevel>(level);
    return knighthood ? knighthood->name : "";
}

std::string GuildModel::getLastLoginDescByInveter(const GuildUserBasics* member) const {
    if (!member) return {};
    // The player counts as present, whatever the record says.
    const uint32_t away = member->getUserId() == player()->getUserId() ? 0 : member->getOfflineSeconds();
    // Takes the first row that fits, so the rows have to run from the longest absence to the
    // shortest. With rows for 86400, 3600 and 0 seconds, an absence of 7200 gets the words for
    // 3600.
    auto* words = m_lastLoginDescs.find<GuildLastLoginDesc>([&](auto* row) { return row->seconds <= away; });
    return words ? words->desc : "";
}

/// Without the guild, its leader is known by having no knighthood.
void GuildModel::parseMembers(JsonView members, const GuildInfo* guild, eng::Array& records) const {
    parseRecords<GuildUserBasics>(members, records);
    for (auto* member : records.each<GuildUserBasics>()) {
        const uint32_t level = member->getKnighthoodLevel();
        if (level) member->setKnighthoodName(GetKnighthoodNameByLevel(level));
        // The position comes from the guild's record, which therefore has to be up to date before
        // its members are parsed.
        if (guild) member->setPosition(guild->getPositionOf(member->getUserId()));
        if (guild ? isLeader(member) : !level) member->makeLeader();
    }
}

void GuildModel::parseGuildUser(JsonView members) {
    // Keeps the old records alive while `m_members` is refilled, because their selection is
    // carried over to the new ones below. Members who have left find no match and are skipped.
    const eng::Ref<eng::Array> former = eng::Array::create();
    former->addAll(m_members);
    parseMembers(members, m_guildInfo, *m_members);
    m_membersTime.note();
    // Their records do not tell who is picked for the guild war.
    for (auto* member : former->each<GuildUserBasics>())
        if (auto* now = getGuildUserBasicsByUserId(member->getUserId()))
            now->setSelected(member->getSelected());
    sortMembers();
}

void GuildModel::sortMembers() {
    m_members->sort<GuildUserBasics>(
        [](auto* a, auto* b) { return a->getContribution() > b->getContribution(); });
}

void GuildModel::parseOtherGuildUser(JsonView members, uint32_t guildId) {
    auto* records = m_otherMembers.get<eng::Array>(guildId);
    if (!records) m_otherMembers.set(guildId, records = eng::Array::create());
    // The guild may be null here, and the leader is then told by the knighthood alone.
    parseMembers(members, m_otherGuilds.get<GuildInfo>(guildId), *records);
    for (auto* member : records->each<GuildUserBasics>())
        if (!member->getKnighthoodLevel()) member->setKnighthoodName(tr("GuildLeader"));

    auto standing = [](const GuildUserBasics* member) {
        // Tuples compare from the left: the leader first, then the higher knighthood, then the
        // higher level. So a leader of level 30 precedes a knighthood 5 of level 60, and that one
        // a knighthood 6 would precede in turn.
        return std::tuple(!member->getKnighthoodLevel(), member->getKnighthoodLevel(), member->getLevel());
    };
    records->sort<GuildUserBasics>([&](auto* a, auto* b) { return standing(a) > standing(b); });
}

void GuildModel::changePosition(JsonView request, JsonView data) {
    const auto position = request["pid"].value<GuildPosition>();
    const uint32_t userId = request["user"];
    // A 0 stands for an empty place: any other position clears the place that the member may hold
    // as assistant, and a new assistant is entered only if not already there.
    if (position != GuildPositionAssistant)
        m_guildInfo->replaceAssistant(userId, 0);
    else if (!m_guildInfo->isAssistant(userId))
        m_guildInfo->replaceAssistant(0, userId);

    if (auto* member = getGuildUserBasicsByUserId(userId)) {
        member->setPosition(position);
        member->isSynced = true;
        // Only the present leader's handover leads here, so the player steps down. Without a level
        // in the answer the player's knighthood starts at 1.
        if (position == GuildPositionPresident) handOverTo(member, data["guildUser"]["con_lv"].value(1u));
        // Comes last, as the list may hold the last reference to the member.
        if (position == GuildPositionRemoved) m_members->remove(member);
    }
    outdateRanking();
    postNotification("guild get");
}

void GuildModel::handOverTo(GuildUserBasics* member, uint32_t ownKnighthood) {
    member->makeLeader();
    m_guildInfo->setLeaderID(member->getUserId());
    // The position has to change before `refreshContribution`, which works out no knighthood for a
    // leader. That call may raise the level given here and also sets the name that is copied to
    // the player's record below.
    m_selfInfo->setPosition(GuildPositionMember);
    m_selfInfo->setKnighthoodLevel(ownKnighthood);
    refreshContribution();
    if (auto* own = getGuildUserBasicsByUserId(player()->getUserId())) {
        own->isSynced = true;
        own->setPosition(GuildPositionMember);
        own->setKnighthoodName(m_selfInfo->getKnighthoodName());
    }
}

void GuildModel::selfReplaceBoss(uint32_t knighthoodLevel) {
    const uint32_t ownId = player()->getUserId();
    GuildUserBasics *own = nullptr, *leader = nullptr;
    // The player is tested first and so is never taken for the former leader. Either record may be
    // missing from the list.
    for (auto* member : m_members->each<GuildUserBasics>()) {
        if (member->getUserId() == ownId)
            own = member;
        else if (isLeader(member))
            leader = member;
    }

    // The two change places.
    m_guildInfo->replaceAssistant(ownId, leader ? leader->getUserId() : 0);
    m_guildInfo->setLeaderID(ownId);
    if (leader) {
        leader->isSynced = true;
        // Reads the player's position before the loop below makes the player leader. If the player
        // was an assistant, the former leader becomes one.
        leader->setPosition(own ? own->getPosition() : m_selfInfo->getPosition());
        leader->setKnighthoodLevel(knighthoodLevel);
        leader->setKnighthoodName(GetKnighthoodNameByLevel(knighthoodLevel));
    }
    if (own) own->isSynced = true;
    // The player's record in the list and `m_selfInfo` change alike; the former is null when the
    // list lacks the player.
    for (auto* record : std::initializer_list<GuildUserBasics*>{own, m_selfInfo}) {
        if (!record) continue;
        record->makeLeader();
        // Level 0 is the mark of a leader, who has no next knighthood to reach either.
        record->setKnighthoodLevel(0);
    }
    m_selfInfo->setNextExp(0);
    outdateRanking();
    postNotification("guild get");
}

bool GuildModel::canReplaceBoss() const {
    // Without a known leader in the list the answer is no. An absence of exactly the limit is not
    // yet enough.
    return m_members->find<GuildUserBasics>(
        [](auto* member) { return isLeader(member) && member->getOfflineSeconds() > leaveTime(); });
}

GuildModel::Succession GuildModel::guildUserCanReplace() const {
    const uint32_t ownId = player()->getUserId();
    // An assistant needs no comparison of contributions, so below this line any assistant is
    // someone else.
    if (m_guildInfo->isAssistant(ownId)) return kMayReplace;

    uint32_t own = 0, highest = 0;
    for (auto* member : m_members->each<GuildUserBasics>()) {
        const bool isActive = member->getOfflineSeconds() < leaveTime();
        if (m_guildInfo->isAssistant(member->getUserId())) {
            // One assistant who is still active is enough to bar the player; those who are away
            // are passed over.
            if (isActive) return kAssistantComesFirst;
        } else if (!isLeader(member)) {
            if (member->getUserId() == ownId) own = member->getContribution();
            if (isActive) highest = std::max(highest, member->getContribution());
        }
    }
    // The player has to match the highest active member, and a tie is enough. With 500 for an
    // active player, 300 for another active member and 900 for one long away, the highest is 500
    // and the player may take over. An active member with 700 would prevent it.
    return own == highest ? kMayReplace : kContributionTooLow;
}
