/*
 * Lists guilds in pages, searches them by name, and lets the player apply, withdraw or open a
 * guild's details. Rows come straight from the model's guild list; requests go to the server, and
 * updateView redraws when the model reports "guild get list". Whether the list may load more also
 * tells the two modes apart: it is on for the full list and off for search results. Rows pass taps
 * to the view as their delegate, which sends the request or opens the details.
 */
#include "scenes/game/guild/GuildJoinView.h"

#include "model/ConfigModel.h"
#include "model/guild/GuildModel.h"
#include "network/HttpClient.h"
#include "utils/Saturate.h"

using namespace guild;

namespace {

// What a full page adds to the list; a smaller gain means that the end is reached.
constexpr size_t kPageSize = 20;

}  // namespace

// --- a guild ---

bool GuildJoinCell::init() {
    if (!TableCell::init() || !addLayout(this, "SN_ui/ccb/sn_banghui/sn_banghui_liebiao_cell")) return false;
    // Layouts may have it higher, for a row that unfolds.
    m_pContainer->setPositionY(0);
    whenTapped(m_pButtonDetails, this, &GuildJoinCell::callBackDetails);
    // Apply and cancel share one handler, which tells from the row's state which act is meant.
    whenTapped(m_apply, this, &GuildJoinCell::callBackApply);
    whenTapped(m_cancel, this, &GuildJoinCell::callBackApply);
    return true;
}

void GuildJoinCell::setData(GuildBasics* guild) {
    m_guild = guild;
    m_name->setString(guild->getName());
    m_level->setString(std::to_string(guild->getLevel()));
    m_count->setString(std::to_string(guild->getUserCount()));
    setApplied(guild->getIsApplied());
}

void GuildJoinCell::setRank(unsigned rank) {
    m_rank = rank;
    m_place->setString(std::to_string(rank));
}

void GuildJoinCell::setApplied(bool applied) {
    showIf(m_applied, applied);
    showEither(m_cancelCaption, m_applyCaption, applied);
}

// The visible mark is the state: setApplied shows it for a guild already applied to, and a tap
// then withdraws. Changing when m_applied shows therefore changes what is sent.
void GuildJoinCell::callBackApply() {
    if (m_delegate)
        m_delegate->willApplyForTheGuild(m_guild->getGuildID(), m_applied->isVisible()
                                                                    ? GuildJoinCellDelegate::kWithdraw
                                                                    : GuildJoinCellDelegate::kApply);
}

void GuildJoinCell::callBackDetails() {
    if (m_delegate) m_delegate->willShowGuildDetails(m_guild->getGuildID(), m_rank);
}

// --- the list ---

bool GuildJoinView::init() {
    if (!DLayer::init() || !addLayout(this, "SN_ui/ccb/sn_banghui/sn_banghui_liebiao")) return false;
    // Both callbacks fetch the model's list anew on each call, so new pages and search results
    // need no handing over. The rank is the row's place in the current list, counted from 1.
    m_list = addList<GuildJoinCell, DLoadingTableView>(
        shortened(m_pContainer), {640, 100}, [] { return guilds()->getGuildList()->count(); },
        [this](GuildJoinCell* cell, unsigned i) {
            cell->setDelegate(this);
            cell->setData(guilds()->getGuildList()->at<GuildBasics>(i));
            cell->setRank(i + 1);
        });
    m_list->setLoadingDelegate(this);
    m_searchName = addEditBox(m_pBoxContainer, this, {.placeholder = tr("SearchGuild"), .maxLength = 15});
    whenTapped(m_search, this, &GuildJoinView::callBackSearch);
    whenTapped(m_cancel, this, &GuildJoinView::callBackCancel);
    whenTapped(m_pMenuList, this, &GuildJoinView::getGuildList);
    return true;
}

void GuildJoinView::onEnter() {
    DLayer::onEnter();
    guilds()->listenOnScene(this, &GuildJoinView::updateView, "guild get list");
    getGuildList();
}

// Starts over from the first page and ends a search, since it turns loading on again.
void GuildJoinView::getGuildList() {
    m_pageStart = 0;
    m_scrollToTop = true;
    m_list->setLoadingEnabled(true);
    gameServer()->guildGetList(0, {this, &GuildJoinView::onPage});
}

void GuildJoinView::startLoading() {
    // Remembers the count before the request, so that updateView can tell how much the page added.
    // With 20 guilds loaded, the next request starts at 20.
    m_pageStart = guilds()->getGuildList()->count();
    gameServer()->guildGetList(unsigned(m_pageStart), {this, &GuildJoinView::onPage});
}

void GuildJoinView::updateView() {
    // The flag is used up here: only the first update after getGuildList jumps to the top, and
    // later pages leave the player where he has scrolled to.
    if (std::exchange(m_scrollToTop, false))
        m_list->reloadFromStart();
    else
        m_list->reloadData();
    // With m_pageStart at 20, a list of 40 has gained a full page and may go on, while a list of
    // 33 has gained 13 and is at its end.
    m_list->setReachTheEnd(excess(guilds()->getGuildList()->count(), m_pageStart) < kPageSize);
}

// --- searching ---

void GuildJoinView::callBackSearch() {
    // Copied before the box is emptied below.
    const std::string name = m_searchName->getText();
    if (name.empty()) return tip("GuildNameError");
    m_searchName->setText("");
    searchGuildWithName(name);
}

void GuildJoinView::searchGuildWithName(std::string_view name) {
    gameServer()->guildSearch(name, {this, &GuildJoinView::onSearchAnswer});
}

/// What a search has found has no further pages.
void GuildJoinView::onSearchAnswer(const Json::Value&, const Json::Value& answer) {
    if (!succeeded(answer)) return;
    m_list->setLoadingEnabled(false);
    m_list->reloadFromStart();
}

/// Leads from the found guilds back to all.
void GuildJoinView::callBackCancel() {
    // Loading is off only while search results show, so the first tap returns to the full list and
    // the next one closes the view.
    if (!m_list->getLoadingEnabled()) return getGuildList();
    if (m_delegate) m_delegate->closeGuildSearchView();
}

// --- rows ---

void GuildJoinView::willApplyForTheGuild(unsigned guildId, int act) {
    const size_t applications = guilds()->getSelfApplication()->count();
    // The limit holds for new applications only; a withdrawal goes through even when it is
    // reached.
    if (act == kApply && applications >= configUnsigned("GUILD_APPLICATION_MAX"))
        return tip("GuildApplyError");
    gameServer()->guildApply(guildId, unsigned(act), {this, &GuildJoinView::onApplyAnswer});
}

void GuildJoinView::onApplyAnswer(const Json::Value&, const Json::Value& answer) {
    // The answer may come after the view has left the scene, when there is nothing to redraw. The
    // reload makes each row read getIsApplied again.
    if (succeeded(answer) && isRunning()) m_list->reloadData();
}

void GuildJoinView::willShowGuildDetails(unsigned guildId, unsigned rank) {
    createOnce(m_details)->setDelegate(this);
    // The layer is opened before showGuild fills it.
    if (m_delegate) m_delegate->openGuildDetail(m_details);
    m_details->showGuild(guildId, rank);
}
