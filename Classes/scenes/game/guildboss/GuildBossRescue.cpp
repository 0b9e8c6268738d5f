/*
 * Fills a popup with a row for each wounded member and passes rescue requests to the view delegate
 * instead of carrying them out. The rows, the empty note and the total all read the model's
 * wounded list when they are drawn, so a "guildboss_wounded_list" event only has to run
 * updateView() to bring them into line.
 */
#include "scenes/game/guildboss/GuildBossRescue.h"

using namespace guildboss;

namespace {

constexpr char kRow[] = "SN_ui/ccb/sn_banghui/sn_banghui_jianghu_jz_cell";

// The price is flat per head: at a cost of 20 with 3 wounded the total is 60, and an empty list
// costs 0.
uint32_t costOfAll() {
    return guildBoss()->getConfig()->getRescueCost() * uint32_t(guildBoss()->getWoundedUsers()->count());
}

}  // namespace

// --- a wounded member ---

bool GuildBossRescueCell::init() {
    if (!TableCell::init() || !addLayout(this, kRow)) return false;
    whenTapped(m_pBtnRescue, this, &GuildBossRescueCell::callBackRescue);
    setLabel(m_pBMFGold, guildBoss()->getConfig()->getRescueCost());
    return true;
}

/// The member's name comes with the ranking, which may not be known yet.
void GuildBossRescueCell::setData(GuildWoundedUser* wounded) {
    m_wounded = wounded;
    const GuildBossUserBasic* member = wounded->getBasicInfo();
    setLabel(m_pTTFName, member ? member->getUserName() : "");
    // Without the member's info the fight comes from the wounded record itself, so the row can
    // still be shown and tapped.
    setLabel(m_pBMFFight, shortAmount(member ? member->getUserFight() : wounded->getFight()));
}

void GuildBossRescueCell::callBackRescue() {
    if (m_delegate) m_delegate->GuildBossRescueUser(this, m_wounded->getUserID());
}

// --- the list ---

bool GuildBossRescue::init() {
    if (!DPopup::init() || !addLayout(this, "SN_ui/ccb/sn_banghui/sn_banghui_jianghu_jiuzhu")) return false;
    m_list = addList<GuildBossRescueCell>(
        m_pContainer, layoutSize(kRow), [] { return guildBoss()->getWoundedUsers()->count(); },
        [this](GuildBossRescueCell* row, unsigned i) {
            // Read each time a row is filled, so a delegate set on the popup after init() still
            // reaches the rows.
            row->setDelegate(getDelegate());
            row->setData(guildBoss()->getWoundedUsers()->at<GuildWoundedUser>(i));
        });
    whenTapped(m_pDBtnAll, this, &GuildBossRescue::callBackAll);
    whenTapped(m_pDBtnBack, this, &GuildBossRescue::callBackClose);
    whenTapped(m_pCloseButton, this, &GuildBossRescue::callBackClose);
    return true;
}

void GuildBossRescue::onEnter() {
    guildBoss()->observeOnScene(this, &GuildBossRescue::updateView, "guildboss_wounded_list");
    GuildBossPopup::onEnter();
}

void GuildBossRescue::updateView() {
    m_list->reloadData();
    showIf(m_pEmpty, guildBoss()->getWoundedUsers()->empty());
    setLabel(m_pBMFGoldAll, costOfAll());
}

void GuildBossRescue::callBackAll() {
    // Worked out anew at the tap, so the cost fits the list as it stands then, not the total last
    // drawn.
    if (getDelegate()) getDelegate()->GuildBossRescueAll(this, costOfAll());
}
