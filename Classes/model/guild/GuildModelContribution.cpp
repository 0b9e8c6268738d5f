// Contribution and what it raises or buys: knighthoods, the guild's level, the trees, the shop's goods.
#include <algorithm>

#include "core/Format.h"
#include "managers/AnalyticsManager.h"
#include "model/guild/GuildModel.h"
#include "model/user/UserModel.h"
#include "network/HttpClient.h"
#include "utils/Saturate.h"

using namespace guild;

namespace {

// What is left to the next level is the total at which that level begins less what the tree holds.
// A level that begins at 1000 and needs 500 more leaves 300 for a tree that holds 1200. A level
// that the table lacks leaves 0.
void refreshRest(GuildTree* tree, const eng::Dictionary& levels) {
    auto* level = levels.get<GuildLevel>(tree->getLevel());
    tree->setItemCountRest(level ? excess(level->totalExp + level->nextExp, tree->getItemCount()) : 0);
}

void reportTreeFault(const std::string& fault, const std::string& value) {
    analytics()->logErrorWithMsg(fault, kErrorUnknow);
    analytics()->logErrorWithMsg(value, kErrorUnknow);
}

}  // namespace

// A field that the answer lacks keeps its held value. The former contributions are read before the
// setters run, since the gains are the difference: 500 held and 620 told notes 120 as added.
void GuildModel::refreshContribution(JsonView data) {
    const uint32_t level = m_guildInfo->getLevel();
    const uint32_t ofGuild = m_guildInfo->getContribution(), ofPlayer = m_selfInfo->getContribution();

    JsonView guild = data["guild"], member = data["guildUser"];
    m_guildInfo->setLevel(guild["lv"].value(level));
    m_guildInfo->setContribution(guild["con_value"].value(ofGuild));
    m_selfInfo->setKnighthoodLevel(member["con_lv"].value(m_selfInfo->getKnighthoodLevel()));
    m_selfInfo->setContribution(member["con_value"].value(ofPlayer));
    m_selfInfo->setRemainContribution(member["remain_con_value"].value(m_selfInfo->getRemainContribution()));
    m_guildInfo->setContributionAdded(excess(m_guildInfo->getContribution(), ofGuild));
    m_selfInfo->setContributionAdded(excess(m_selfInfo->getContribution(), ofPlayer));

    // Needs the two gains that were just set.
    refreshRankings();

    if (!m_guildInfo->getLevel()) return;
    // `level` is still the one from before the answer, so this asks for the guild anew only when
    // it has risen.
    if (m_guildInfo->getLevel() > level) gameServer()->guildGet();
    refreshContribution();
}

/// They show what the player's deeds have brought.
void GuildModel::refreshRankings() {
    if (m_guildInfo->getContributionAdded()) outdateRanking();
    auto* own = getGuildUserBasicsByUserId(player()->getUserId());
    if (!own || !m_selfInfo->getContributionAdded()) return;
    // The player's record among the members is not `m_selfInfo`, so the new value has to be copied
    // there and the list sorted again.
    own->setContribution(m_selfInfo->getContribution());
    sortMembers();
}

void GuildModel::refreshContribution() {
    // A leader has no knighthood, and working one out from the contribution would give them one.
    if (m_selfInfo->getPosition() != GuildPositionPresident) refreshKnighthood();

    auto* level = m_guildLevels.get<GuildLevel>(m_guildInfo->getLevel());
    // At the highest level, or at one that the table lacks, both values below become 0.
    const bool canRise = level && m_guildLevels.get<GuildLevel>(level->level + 1);
    m_guildInfo->setContributionNext(canRise ? uint32_t(level->nextExp) : 0);
    // The part gained within this level: one that begins at 1000 shows 200 for a contribution of
    // 1200.
    m_guildInfo->setContributionLevel(
        canRise ? uint32_t(excess<uint64_t>(m_guildInfo->getContribution(), level->totalExp)) : 0);
}

void GuildModel::refreshKnighthood() {
    const uint32_t contribution = m_selfInfo->getContribution();
    uint32_t level = m_selfInfo->getKnighthoodLevel();
    // `next` reads `level` by reference, so each step of the loop looks at the following row. The
    // level can only rise from the one held. If level 2 begins at 100 and level 3 at 300, a
    // contribution of 150 lifts level 1 to 2 and leaves 150 to go.
    auto next = [&] { return m_knighthoods.get<GuildKnighthoodLevel>(level + 1); };
    while (next() && contribution >= next()->totalExp) ++level;

    m_selfInfo->setKnighthoodLevel(level);
    m_selfInfo->setKnighthoodName(GetKnighthoodNameByLevel(level));
    // Cannot wrap below zero: the loop ends only when the next total is above the contribution, or
    // when there is no next level.
    m_selfInfo->setNextExp(next() ? uint32_t(next()->totalExp - contribution) : 0);
}

uint32_t GuildModel::getCoinsOfGift(uint32_t number) const {
    auto* gift = m_coins.get<GuildCoins>(number);
    return gift ? gift->coins : 0;
}

GuildTreeSkill* GuildModel::getTreeSkillByLevelAndType(uint32_t level, uint32_t kind) const {
    // Any kind other than the overlord tree is looked up among the chivalry skills.
    return (kind == kTreeOverlord ? m_overlordSkills : m_chivalrySkills).get<GuildTreeSkill>(level);
}

void GuildModel::parseTree(JsonView guild) {
    // Level and count have to be set before `refreshRest`, which works from both.
    m_treeOverlord->setLevel(guild["king_lv"].value(m_treeOverlord->getLevel()));
    raiseOverlordCount(guild["king_con_value"]);
    refreshRest(m_treeOverlord, m_overlordLevels);

    m_treeChivalry->setLevel(guild["knight_lv"].value(m_treeChivalry->getLevel()));
    m_treeChivalry->setItemCount(guild["knight_con_value"].value(m_treeChivalry->getItemCount()));
    refreshRest(m_treeChivalry, m_chivalryLevels);
    postNotification("guild tree");
}

/// The count outgrows 32 bits and may come as a decimal number. It never falls.
void GuildModel::raiseOverlordCount(JsonView count) {
    // The cap keeps the cast to 64 bits in range; converting a larger double would be undefined.
    constexpr double kLargest = 0x1p63;
    const double told = count;
    const uint64_t held = m_treeOverlord->getItemCount();
    if (told >= double(held)) return m_treeOverlord->setItemCount(uint64_t(std::min(told, kLargest)));

    // The number read as a double is below the held count, so its reading as a 32-bit integer gets
    // a try. If that is lower too, the held count stays; otherwise it is taken. Both cases are
    // logged.
    const uint32_t whole = count;
    if (whole < held) return reportTreeFault("GuildModel::parseTree wrong data", eng::format("%f", told));
    m_treeOverlord->setItemCount(whole);
    reportTreeFault("GuildModel::parseTree unexpected data", eng::format("%u", whole));
}

GuildMallGoods* GuildModel::getMallGoodsById(uint32_t id) const {
    return m_goods.get<GuildMallGoods>(id);
}

void GuildModel::parseGuildMall(JsonView mall, int remainContribution) {
    // Set before the notification goes out, so that whoever answers it reads the new value.
    if (remainContribution >= 0) m_selfInfo->setRemainContribution(uint32_t(remainContribution));
    m_mall->parse(mall);
    postNotification("guild mall refresh");
}
