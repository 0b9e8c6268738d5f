/*
 * Lists the guilds that war can be declared on and passes the chosen one to the view delegate.
 * When the list wants more rows, startLoading() asks the model; onPage() ends the loading state,
 * while the "guildboss_get_targets" event redraws the rows.
 */
#include "scenes/game/guildboss/GuildBossTarget.h"

using namespace guildboss;

namespace {

constexpr char kRow[] = "SN_ui/ccb/sn_banghui/sn_banghui_jianghu_xz_cell";
constexpr unsigned kPageSize = 10;

}  // namespace

// --- a guild ---

bool GuildBossTargetCell::init() {
    if (!TableCell::init() || !addLayout(this, kRow)) return false;
    whenTapped(m_pMenuWar, this, &GuildBossTargetCell::callBackCheck);
    return true;
}

void GuildBossTargetCell::setData(GuildBossBasic* guild) {
    m_guild = guild;
    setLabel(m_pTTFName, guild->getGuildName());
    setLabel(m_pBMFFight, shortAmount(guild->getGuildFight()));
    setLabel(m_pBMFStar, shortAmount(guild->getDamage()));
    showIf(m_pNodeTarget, true);
    // The flag is the model's and not the guild's, so the mark tells which week the whole list is
    // from.
    showEither(m_pNodeLastWeek, m_pNodeThisWeek, guildBoss()->isShowingLastWeek());
}

void GuildBossTargetCell::callBackCheck() {
    if (m_delegate) m_delegate->GuildBossTargetSubmit(this, m_guild);
}

// --- the list ---

bool GuildBossTarget::init() {
    if (!DPopup::init() || !addLayout(this, "SN_ui/ccb/sn_banghui/sn_banghui_jianghu_xuanzhan")) return false;
    m_list = addList<GuildBossTargetCell, DLoadingTableView>(
        m_pContainer, layoutSize(kRow), [] { return guildBoss()->getTargets()->count(); },
        [this](GuildBossTargetCell* row, unsigned i) {
            row->setDelegate(getDelegate());
            row->setData(guildBoss()->getTargets()->at<GuildBossBasic>(i));
            // Rows count from 0 and places from 1. The place is the position in the list, so the
            // model's order decides it.
            row->setRank(i + 1);
        });
    m_list->setLoadingDelegate(this);
    m_list->setPageSize(kPageSize);
    whenTapped(m_pCloseButton, this, &GuildBossTarget::callBackClose);
    return true;
}

void GuildBossTarget::onEnter() {
    guildBoss()->listenOnScene(this, &GuildBossTarget::updateView, "guildboss_get_targets");
    GuildBossPopup::onEnter();
}

void GuildBossTarget::startLoading() {
    guildBoss()->syncTargets(true, {this, &GuildBossTarget::onPage});
}

void GuildBossTarget::updateView() {
    m_list->reloadData();
    // onPage() ends the loading as well, so one request may reach endLoading() twice, and a plain
    // refresh may reach it with no load under way.
    m_list->endLoading();
}
