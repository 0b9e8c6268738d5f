/*
 * Shows one guild, looked up by id, with its announcement and its members. showGuild first blanks
 * the view and then asks the model for the guild; when the model reports "guild details",
 * updateView looks up m_guildId and fillWith draws what it finds. The blank state takes the same
 * path through fillWith as real data.
 */
#include "scenes/game/guild/GuildDetailsView.h"

#include "model/ConfigModel.h"
#include "model/guild/GuildModel.h"

using namespace guild;

// --- a member ---

bool GuildDetailsCell::init() {
    return TableCell::init() && addLayout(this, "SN_ui/ccb/sn_banghui/sn_banghui_paihang_xinxi_cell");
}

/// The leader has no knighthood.
void GuildDetailsCell::setData(GuildUserBasics* member) {
    m_name->setString(member->getName());
    m_level->setString(std::to_string(member->getLevel()));
    m_knighthood->setString(member->getKnighthoodName());
    // A knighthood level of 0 marks the leader. The mark has to be set first, because the next
    // line reads its visibility to decide whether the title shows.
    m_pBossMark->setVisible(!member->getKnighthoodLevel());
    m_knighthood->setVisible(!m_pBossMark->isVisible() && !m_pViceMark->isVisible());
}

// --- the guild ---

bool GuildDetailsView::init() {
    if (!DLayer::init() || !addLayout(this, "SN_ui/ccb/sn_banghui/sn_banghui_paihang_xinxi")) return false;
    m_list =
        addList<GuildDetailsCell>(shortened(m_pContainer), {640, 100}, m_members, &GuildDetailsCell::setData);
    m_announcement->setString("");
    m_news = DMarqueeView::create(int(hostSize(m_pMarqueeContainer).width), {0, 0, 0}, "Arial", 11);
    m_pMarqueeContainer->addChild(m_news);
    return true;
}

void GuildDetailsView::onEnter() {
    DLayer::onEnter();
    guilds()->listenOnScene(this, &GuildDetailsView::updateView, "guild details");
}

void GuildDetailsView::showGuild(unsigned guildId, unsigned rank) {
    setGuildID(guildId);
    setRank(rank);
    // Asked for last, so that an answer is looked up under the new id and not the previous one.
    guilds()->syncGuildByID(guildId);
}

/// Until its answer comes, nothing shows of the guild before.
void GuildDetailsView::setGuildID(unsigned guildId) {
    m_guildId = guildId;
    // The default guild still writes numbers into level and count, so the line after it must empty
    // both labels.
    fillWith(eng::create<GuildInfo>(), nullptr);
    for (Node* label : {static_cast<Node*>(m_level), static_cast<Node*>(m_count)}) setLabel(label, "");
}

void GuildDetailsView::updateView() {
    fillWith(guilds()->getOtherGuild(m_guildId), guilds()->getOtherGuildUsers(m_guildId));
}

void GuildDetailsView::fillWith(const GuildInfo* guild, eng::Array* members) {
    // With no guild known for the id, the view stays as setGuildID left it.
    if (!guild) return;
    m_level->setString(std::to_string(guild->getLevel()));
    m_name->setString(guild->getName());
    setLabel(m_count, "%d/%d", guild->getUserCount(), configUnsigned("GUILD_MEMBER_MAX"));
    m_news->setStack(0);
    m_news->setFirst(true);
    if (!guild->getAnnouncement().empty()) m_news->addString(eng::escapeMarkup(guild->getAnnouncement()));
    // Replaced before the reload, which draws the rows anew.
    m_members = members;
    m_list->reloadFromStart();
}
