/*
 * Builds the popups that pick members, show prizes and show last week's placings. Each starts with
 * initWithTitle, which loads the shared layout and provides the container, so the tables are added
 * after it. Rows are filled on demand from the model's arrays. The picking and report popups
 * reload their table when the model tells of new data, while the prize popup makes two tables once
 * and switches between them.
 */
#include "scenes/game/guildwar/GuildWarLists.h"

#include "model/guild/GuildModel.h"
#include "model/guildwar/GuildWarModel.h"
#include "scenes/game/guildwar/GuildWarCell.h"

namespace {

constexpr Size kRowSize{581, 96}, kPrizeSize{560, 140};

}  // namespace

bool GuildWarList::initWithTitle(Title title) {
    if (!DPopup::init(kAnimated) ||
        !addLayout(this, "SN_ui/ccb/sn_banghui/sn_banghuijingyingzhan/sn_banghuijingyingzhan_liebiao"))
        return false;
    // The title's value is its index in m_pTitles, so the enum and the names there must keep the
    // same order.
    showOnly(m_pTitles, title);
    for (DButton* closer : m_closers) closes(closer, this);
    return true;
}

// --- picking ---

bool GuildWarPick::init() {
    if (!initWithTitle(kPick)) return false;
    // The array is fetched anew at each call instead of being captured, so a reload sees the
    // model's current members.
    auto members = [] { return guilds()->getGuildUser(); };
    m_table = addMixedList(
        m_pTableContainer, kRowSize, [members] { return members()->count(); },
        [members](TableView* table, unsigned i) {
            auto cell = table->reuseOrCreate<GuildWarCell>(kGuildWarPickRow);
            cell->setUserData(members()->at<guild::GuildUserBasics>(i));
            return cell;
        });
    return true;
}

void GuildWarPick::onEnter() {
    DPopup::onEnter();
    guilds()->observeOnScene(m_table.get(), &DTableView::reloadData, "guild get");
}

// --- rewards ---

bool GuildWarPrize::init() {
    if (!initWithTitle(kPrize)) return false;
    // Table and tab share an index: 0 is for soldiers, 1 for members. callBackTab relies on this
    // order.
    m_tables[0] = addPrizes(guildWar()->getSoldierPrizeArray());
    m_tables[1] = addPrizes(guildWar()->getMemberPrizeArray());
    for (int i = 0; i < 2; ++i) whenTapped(m_pTabs[size_t(i)], this, &GuildWarPrize::callBackTab, i);
    // Called by hand once, so that one table is hidden before the popup is seen.
    callBackTab(m_pTabs[0]);
    return true;
}

DTableView* GuildWarPrize::addPrizes(const eng::Array* prizes) {
    // The rows read through this bare pointer later, so the array must live as long as the table.
    return addList<GuildWarPrizeCell>(
        m_pTableContainer, kPrizeSize, [prizes] { return prizes->count(); },
        [prizes](GuildWarPrizeCell* cell, unsigned i) { cell->setData(prizes->at<guildwar::PrizeInfo>(i)); });
}

/// The chosen tab is the one with the unselected picture.
void GuildWarPrize::callBackTab(Object* tab) {
    const int chosen = tagOf(tab);
    for (int i = 0; i < 2; ++i) {
        showIf(m_tables[i], i == chosen);
        selectIf(m_pTabs[size_t(i)], i != chosen);
    }
}

// --- last week ---

bool GuildWarReport::init() {
    if (!initWithTitle(kReport)) return false;
    m_table = addMixedList(
        m_pTableContainer, kRowSize, [] { return guildWar()->getReportArray()->count(); },
        [](TableView* table, unsigned i) {
            auto cell = table->reuseOrCreate<GuildWarCell>(kGuildWarReportRow);
            cell->setReportData(guildWar()->getReportArray()->at<guildboss::GuildBossBasic>(i), i + 1);
            return cell;
        });
    return true;
}

void GuildWarReport::onEnter() {
    DPopup::onEnter();
    // Listening comes before asking, so that the answer cannot be missed.
    guildWar()->listenOnScene(m_table.get(), &DTableView::reloadData, "GUILDWAR_GET_REPORT");
    guildWar()->getReport();
}
