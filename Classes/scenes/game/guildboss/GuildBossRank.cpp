/*
 * Fills the ranking popups for guilds and members, each with two tabs over two lists. The base
 * class handles the tabs and reloads; the subclasses build the lists in init and decide in sync
 * what to ask for. Answers arrive in the model, whose event runs updateView. The guild ranking
 * alone is loaded page by page.
 */
#include "scenes/game/guildboss/GuildBossRank.h"

#include "scenes/game/guildboss/GuildBossRankCell.h"

using namespace guildboss;

namespace {

constexpr unsigned kPageSize = 10;

/// Rows by their place in what `records` gives, which may be null.
template <class Row, class Record, class Table = DTableView>
auto addRanks(Node* host, const char* layout, eng::Array* (GuildBossModel::*records)() const) {
    // The getter is called again for each count and row, so a list that the model has replaced is
    // picked up by the next reload.
    return addList<Row, Table>(
        host, layoutSize(layout),
        [records] {
            const eng::Array* ranked = (guildBoss()->*records)();
            return ranked ? ranked->count() : 0;
        },
        [records](Row* row, unsigned i) {
            // Index 0 becomes place 1. It has to come before setData, because a row may replace it
            // there with a place of its own.
            row->setRank(i + 1);
            row->setData((guildBoss()->*records)()->template at<Record>(i));
        });
}

}  // namespace

// --- both rankings ---

bool GuildBossRanking::init() {
    if (!DPopup::init() || !addLayout(this, "SN_ui/ccb/sn_banghui/sn_bangpaipaihangbang")) return false;
    for (int tab = 0; tab < 2; tab++)
        whenTapped(m_pBtnSwitch[size_t(tab)], this, &GuildBossRanking::callBackSelect, tab);
    whenTapped(m_pCloseButton, this, &GuildBossRanking::callBackClose);
    return true;
}

void GuildBossRanking::onEnter() {
    // updateView is virtual, so GuildBossRank gets its own version called.
    guildBoss()->observeOnScene(this, &GuildBossRanking::updateView, "guildboss_get_rank");
    // Comes before the base class, whose observer can call sync at once, and sync may depend on
    // the chosen tab.
    showType(m_type);
    GuildBossPopup::onEnter();
}

void GuildBossRanking::showType(int tab) {
    m_type = tab;
    selectOnly(m_pBtnSwitch, tab);
    showOnly(m_lists, tab);
}

void GuildBossRanking::updateView() {
    // Both lists are reloaded, the hidden one too, so switching tabs shows current rows.
    for (DTableView* list : m_lists) list->reloadData();
}

void GuildBossRanking::callBackSelect(Object* sender) {
    // A tap on the open tab only makes sure that its button stays selected; nothing is requested
    // again.
    if (tagOf(sender) == m_type) return selectIf(m_pBtnSwitch[size_t(m_type)], true);
    showType(tagOf(sender));
    // After showType, so that sync asks for the new tab.
    sync();
}

// --- guilds ---

bool GuildBossRank::init() {
    // The base class loads the layout, and with it the container that the lists are put into.
    if (!GuildBossRanking::init()) return false;
    showEither(m_pGuildRank, m_pPersonRank, true);
    m_guilds = addRanks<GuildBossRankCellGuild, GuildBossBasic, DLoadingTableView>(
        m_pContainer, GuildBossRankCell::kGuildLayout, &GuildBossModel::getGuildRank);
    m_guilds->setLoadingDelegate(this);
    m_guilds->setPageSize(kPageSize);
    // The order is that of the tabs: 0 is the ranking by damage, 1 the guilds that robbed.
    m_lists = {m_guilds,
               addRanks<GuildBossRankCellHatred, GuildHatred>(m_pContainer, GuildBossRankCell::kGuildLayout,
                                                              &GuildBossModel::getHatredGuilds)};
    return true;
}

void GuildBossRank::sync() {
    if (getType() == 0)
        guildBoss()->syncGuildRank();
    else
        guildBoss()->syncHatred();
}

// Called by the table when it wants more rows; onPage ends the loading when the request is
// answered.
void GuildBossRank::startLoading() {
    guildBoss()->syncGuildRank(true, {this, &GuildBossRank::onPage});
}

void GuildBossRank::updateView() {
    GuildBossRanking::updateView();
    // Ends the loading state here too, since new ranks may arrive by an event and not by onPage.
    m_guilds->endLoading();
}

// --- members ---

bool GuildBossRankMember::init() {
    if (!GuildBossRanking::init()) return false;
    showEither(m_pPersonRank, m_pGuildRank, true);
    m_lists = {
        addRanks<GuildBossRankCellContribution, GuildBossUserBasic>(
            m_pContainer, GuildBossRankCell::kMemberLayout, &GuildBossModel::getMemberRank),
        addRanks<GuildBossRankCellRescue, GuildBossUserBasic>(m_pContainer, GuildBossRankCell::kMemberLayout,
                                                              &GuildBossModel::getRescueRank),
    };
    return true;
}

// Does not look at the tab: both lists are served by the same request.
void GuildBossRankMember::sync() {
    guildBoss()->syncMemberRank();
}
