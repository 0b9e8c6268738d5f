/*
 * Fills the rows of the four ranking lists. Two lists share each layout, so init shows the part
 * for its own list and hides the other, and setData then writes only the labels of that part. The
 * place comes from the table, except for rescuers, who bring their own.
 */
#include "scenes/game/guildboss/GuildBossRankCell.h"

using namespace guildboss;

// --- guilds ---

bool GuildBossRankCellGuild::init() {
    if (!TableCell::init() || !addLayout(this, kGuildLayout)) return false;
    showEither(m_pRankNode, m_pHateNode, true);
    return true;
}

void GuildBossRankCellGuild::setData(GuildBossBasic* guild) {
    setName(guild->getGuildName());
    setLabel(m_pBMFFight, shortAmount(guild->getGuildFight()));
    setLabel(m_pBMFStar, shortAmount(guild->getDamage()));
    // Set for each fill, because the model may switch between the weeks while rows are being
    // reused.
    showIf(m_pNodeThisWeek, !guildBoss()->isShowingLastWeek());
}

bool GuildBossRankCellHatred::init() {
    if (!TableCell::init() || !addLayout(this, kGuildLayout)) return false;
    // The reverse of GuildBossRankCellGuild: same layout, other part.
    showEither(m_pHateNode, m_pRankNode, true);
    return true;
}

void GuildBossRankCellHatred::setData(GuildHatred* guild) {
    setName(guild->getGuildName());
    setLabel(m_pBMFRobStar, shortAmount(guild->getDamageForRob()));
    showIf(m_pNodeThisWeek, !guildBoss()->isShowingLastWeek());
}

// --- members ---

bool GuildBossRankCellMember::init() {
    return TableCell::init() && addLayout(this, kMemberLayout);
}

// The part that both member lists have in common; each setData adds its own number.
void GuildBossRankCellMember::showMember(const GuildBossUserBasic* member) {
    setName(member->getUserName());
    fill(m_pNodeHead, resources()->getWarriorIcon50PForList(int(member->getAvatarId())));
}

bool GuildBossRankCellContribution::init() {
    // The base class has to load the layout before its nodes can be switched.
    if (!GuildBossRankCellMember::init()) return false;
    showEither(m_pContributeNode, m_pHelpNode, true);
    return true;
}

void GuildBossRankCellContribution::setData(GuildBossUserBasic* member) {
    showMember(member);
    setLabel(m_pBMFStar, shortAmount(member->getTotalDamage()));
}

bool GuildBossRankCellRescue::init() {
    if (!GuildBossRankCellMember::init()) return false;
    showEither(m_pHelpNode, m_pContributeNode, true);
    return true;
}

void GuildBossRankCellRescue::setData(GuildBossUserBasic* member) {
    showMember(member);
    // Replaces the place by row that was set just before. If the first two members both hold rank
    // 1, the second row reads 1 and not 2.
    setRank(member->getRescueRank());
    setLabel(m_pBMFRescue, member->getRescueCount());
}
