/*
 * Shows two rankings as tabs, one of guilds and one of the own guild's members, with a single
 * table class steered by GuildRankType. The type selects the model's list, the event to observe,
 * the request to send and the layout of the rows. Rows read the model's list directly, so its
 * order is the ranking. A tap on a guild travels from the table to GuildRankView, which fills the
 * details view and has its delegate open it.
 */
#include "scenes/game/guild/GuildRankView.h"

#include "model/guild/GuildModel.h"
#include "network/HttpClient.h"
#include "scenes/game/guild/GuildTabs.h"

using namespace guild;

// --- a row ---

bool GuildRankCell::initWithType(GuildRankType type) {
    // The layout is fixed when the cell is created, so a cell can serve only rows of its own type.
    // Each table keeps to one type, which makes reuse within it possible.
    return TableCell::init() &&
           addLayout(this, type == kRankGuilds ? "SN_ui/ccb/sn_banghui/sn_banghui_paihang_bh"
                                               : "SN_ui/ccb/sn_banghui/sn_banghui_paihang_gx");
}

void GuildRankCell::setData(Object* record) {
    // The record's class decides which labels are set, and each class uses only labels found in
    // its own layout. A record of neither class changes nothing.
    if (auto guild = eng::as<GuildBasics>(record)) {
        m_name->setString(guild->getName());
        setLabel(m_level, guild->getLevel());
        setLabel(m_count, guild->getUserCount());
    } else if (auto member = eng::as<GuildUserBasics>(record)) {
        m_name->setString(member->getName());
        setLabel(m_contribution, member->getContribution());
    }
}

// --- a tab ---

bool GuildRankTable::initWithSize(Size size, GuildRankType type) {
    if (!DLayer::init()) return false;
    // The type must be set before the list is built, because the list's callbacks use it through
    // records() and when they create cells.
    m_type = type;
    ListHost host(this);
    host.size = size;
    auto list = addMixedList(
        host, {640, 110}, [this] { return records()->count(); },
        [this](TableView* table, unsigned i) {
            auto cell = table->reuseOrCreate<GuildRankCell>(m_type);
            cell->setData(records()->at<Object>(i));
            // Rows count from 0 and places from 1, so the first row shows 1.
            cell->setRank(i + 1);
            return cell;
        });
    list->whenRowTapped([this](unsigned i) { touchRow(i); });
    m_list = list;
    return true;
}

eng::Array* GuildRankTable::records() const {
    return m_type == kRankGuilds ? guilds()->getGuildList() : guilds()->getGuildUser();
}

void GuildRankTable::onEnter() {
    DLayer::onEnter();
    guilds()->observeOnScene(this, &GuildRankTable::updateView,
                             m_type == kRankGuilds ? "guild get list" : "guild get");
    // Members are requested only when there are none. Guilds are requested also when a list exists
    // but the ranking is not yet known.
    if (m_type == kRankMembers) {
        if (!records()->count()) gameServer()->guildGet();
    } else if (!records()->count() || !guilds()->getIsRankingKnown()) {
        gameServer()->guildGetList(0);
    }
}

void GuildRankTable::touchRow(unsigned index) {
    // Only rows of guilds react to a tap. The row with index 4 passes on 5 as its rank.
    if (m_type == kRankGuilds && m_delegate)
        m_delegate->willShowGuildDetails(records()->at<GuildBasics>(index)->getGuildID(), index + 1);
}

// --- the ranking ---

bool GuildRankView::init() {
    if (!DLayer::init() || !addLayout(this, "SN_ui/ccb/sn_banghui/sn_banghui_paihang")) return false;
    constexpr float kHeadroom = 9, kTabMargin = 50;
    const Point corner = m_pContainer->getPosition();
    const Size size = shortened(m_pContainer).size;
    auto best = GuildRankTable::create(size, kRankGuilds);
    // The table of members gets no delegate, since touchRow ignores its taps.
    best->setDelegate(this);
    addGuildTabs(m_pTableNode, {corner.x, corner.y, size.width, size.height + kHeadroom}, kTabMargin,
                 {best, "SN_ui/banghui/banghui_btn_txt_banghui.png"},
                 {GuildRankTable::create(size, kRankMembers), "SN_ui/banghui/banghui_btn_txt_gongxian.png"});
    return true;
}

void GuildRankView::setDelegate(GuildRankViewDelegate* delegate) {
    m_delegate = delegate;
    // The button comes from the layout, so init must have run before this.
    whenTapped(m_cancel, delegate, &GuildRankViewDelegate::willCloseRankView);
}

void GuildRankView::onEnter() {
    DLayer::onEnter();
    guilds()->observeOnScene(this, &GuildRankView::updateView, "guild get list");
}

/// The own guild's place, if it is among the best.
void GuildRankView::updateView() {
    const uint32_t own = guilds()->getSelfInfo()->getGuildID();
    // The place starts at 1 and grows with each guild that is not the own one: if two stand before
    // it, the label shows 3.
    for (unsigned place = 1; auto* guild : guilds()->getGuildList()->each<GuildBasics>()) {
        if (guild->getGuildID() == own) return setLabel(m_pGuildRank, place);
        ++place;
    }
}

void GuildRankView::willShowGuildDetails(unsigned guildId, unsigned rank) {
    // One details view serves all guilds: it is kept in m_details, and showGuild gives it the id
    // and rank of each new choice.
    createOnce(m_details)->setDelegate(this);
    if (m_delegate) m_delegate->openGuildDetail(m_details);
    m_details->showGuild(guildId, rank);
}
