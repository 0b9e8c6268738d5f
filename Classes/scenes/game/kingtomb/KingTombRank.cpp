/*
 * Shows a ranking of guilds and one of members in the same container, together with today's find
 * if there is one. The tables copy nothing: they ask the model for its rank lists whenever they
 * count or fill rows. On entering, the popup subscribes and requests both rankings, and each
 * announcement runs updateView, which fits the container, fills in the find and reloads both
 * tables.
 */
#include "scenes/game/kingtomb/KingTombRank.h"

#include "model/equip/EquipCurInfo.h"
#include "model/kingtomb/KingTombModel.h"

using namespace kingTomb;

// --- a row ---

bool KingTombRankCell::init() {
    return TableCell::init() && addLayout(this, "SN_ui/ccb/sn_banghui/sn_banghui_tanxian_baokuph_cell");
}

// The index counts from 0 and serves twice: row 0 shows rank 1 and the first badge.
void KingTombRankCell::setData(const kingTombRankInfo* entry, unsigned index, bool isUser) {
    setLabel(m_rank, index + 1);
    setLabel(m_name, entry->getName());
    setLabel(m_level, entry->getLevel());
    setLabel(m_fight, entry->getFight());
    setLabel(m_count, entry->getCount());
    showOnly(m_badges, index);
    showEither(m_pUserNode, m_pGuildNode, isUser);
}

// --- the rankings ---

bool KingTombRank::init() {
    if (!DPopup::init() || !addLayout(this, "SN_ui/ccb/sn_banghui/sn_banghui_tanxian_baokuph")) return false;
    whenTapped(m_pMenuClick, this, &KingTombRank::viewCallBack);
    whenTapped(m_pBtnReward, this, &KingTombRank::rewardCallBack);
    whenTapped(m_pBtnLog, this, &KingTombRank::logCallBack);
    closes(m_pBtnCancel, this);
    closes(m_pCloseButton, this);
    // Measured before anything resizes the container, since updateView needs the layout's own size
    // to return to.
    m_sizeBelowFind = hostSize(m_pContainer);
    addLists();
    m_details = addDetails(this);
    // Until the answer names one.
    showIf(m_pSpecialNode, false);
    // The guild's popups stand on the screen's lower edge already.
    standWithParent();
    return true;
}

// The tables are rebuilt for the new size. Removing the children takes the old ones out of the
// container, so addLists must follow at once to point both members at new ones.
void KingTombRank::resizeLists(Size size) {
    m_pContainer->setContentSize(size);
    m_pContainer->removeAllChildren();
    addLists();
}

void KingTombRank::addLists() {
    m_userList = addRanks(true);
    m_guildList = addRanks(false);
    rewardCallBack();
}

DTableView* KingTombRank::addRanks(bool isUser) {
    // Captured by value, because the table calls these functions long after addRanks has returned.
    // The list is looked up on each call, so a list replaced in the model is picked up by the next
    // reload.
    auto ranks = [=] { return isUser ? tombs()->getUserRankList() : tombs()->getGuildRankList(); };
    return addList<KingTombRankCell>(
        m_pContainer, {575, 100}, [=] { return ranks()->count(); },
        [=](KingTombRankCell* cell, unsigned index) {
            cell->setData(ranks()->at<kingTombRankInfo>(index), index, isUser);
        });
}

void KingTombRank::onEnter() {
    DPopup::onEnter();
    tombs()->listenOnScene(this, &KingTombRank::updateView, "kingtomb get rank");
    tombs()->syncRankList(true);
    tombs()->syncRankList(false);
}

void KingTombRank::updateView() {
    // Without a find the lists get its room, and begin with the guilds again.
    constexpr Size kWholeSize{575, 630};
    const bool isFound = tombs()->getTodayFound();
    // With a find, the tables are rebuilt only if the container has another size, so a second
    // answer keeps the chosen tab. After an answer without a find has set 575 by 630, a later one
    // with a find shrinks it back.
    if (!isFound || hostSize(m_pContainer) != m_sizeBelowFind)
        resizeLists(isFound ? m_sizeBelowFind : kWholeSize);
    showIf(m_pSpecialNode, isFound);
    setLabel(m_pTodayUserName, tombs()->getTodayUserName());
    setLabel(m_pTodayGuildName, tombs()->getTodayGuildName());
    // An id of 0 means that there is no piece to show, and the icon's container is then emptied.
    const int equipId = rareEquipId();
    fill(m_pIconContainer, equipId ? resources()->getEquipIcon30P(equipId) : nullptr);
    m_guildList->reloadData();
    m_userList->reloadData();
}

void KingTombRank::showTab(bool ofMembers) {
    selectOnly(NodeList{m_pBtnReward, m_pBtnLog}, ofMembers ? 1 : 0);
    showEither(m_userList, m_guildList, ofMembers);
}

/// It lies in tombs of the last type.
int KingTombRank::rareEquipId() const {
    const auto* find = tombs()->getTodayFound() ? tombs()->getTombItemInfo(tombs()->getTodayType()) : nullptr;
    // For the last type the item number is used as the id of a piece of equipment, not as an
    // amount. No find today, or no item row for its type, gives 0.
    return find ? int(find->getItemNum(kTombTypeCount)) : 0;
}

// A tap does nothing if the id leads to no piece or to one without base data.
void KingTombRank::viewCallBack() {
    auto piece = equip::EquipCurInfo::create(uint32_t(rareEquipId()));
    if (piece && piece->getBaseInfo()) showDetails(m_details, nullptr, piece);
}
