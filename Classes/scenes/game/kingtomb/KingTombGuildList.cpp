/*
 * Lists the guild members who can still be picked as assistants and stores the pick in the tomb
 * model. A tap on a row passes from the cell through its delegate to guildPlaySelete, which saves
 * the member under m_index and then closes the list just as the close button does. Either way the
 * fight popup is opened again, while the back key drops the picks and skips it. The opener has to
 * call setIndex before a pick, because the index starts at 0 and the places are 1 and 2.
 */
#include "scenes/game/kingtomb/KingTombGuildList.h"

#include "model/guild/GuildModel.h"
#include "model/kingtomb/KingTombModel.h"
#include "model/user/UserInfo.h"
#include "model/user/UserModel.h"

using guild::GuildUserBasics;

namespace {

// Leaves out the player himself, users the model already counts as assisting, and members already
// picked, so one member cannot fill both places.
bool canAssist(const GuildUserBasics* member) {
    const uint32_t userId = member->getUserId();
    return userId != player()->getUserId() && !tombs()->isAssistUser(userId) &&
           !tombs()->isSeleteUser(userId);
}

}  // namespace

// --- a member ---

bool KingTombGuildListCell::init() {
    if (!TableCell::init() || !addLayout(this, "SN_ui/ccb/sn_banghui/sn_banghui_tanxian_jl_cy_cell"))
        return false;
    whenTapped(m_pBtnAdd, this, &KingTombGuildListCell::seleteCallBack);
    return true;
}

void KingTombGuildListCell::setData(GuildUserBasics* member) {
    // Kept for the tap, which comes long after this call and must report the member that the row
    // shows now.
    m_member = member;
    setLabel(m_pTTFName, member->getName());
    setLabel(m_pBMFLevel, member->getLevel());
    fill(m_pContainer, resources()->getWarriorIcon50PForList(int(member->getAvatarId())));
}

void KingTombGuildListCell::seleteCallBack() {
    if (m_delegate) m_delegate->guildPlaySelete(m_member);
}

// --- the list ---

bool KingTombGuildList::init() {
    if (!DPopup::init() || !addLayout(this, "SN_ui/ccb/sn_banghui/sn_banghui_tanxian_jl_cy")) return false;
    m_list = addList<KingTombGuildListCell>(m_pTableContainer, {581, 128}, m_candidates,
                                            [this](KingTombGuildListCell* cell, GuildUserBasics* member) {
                                                cell->setDelegate(this);
                                                cell->setData(member);
                                            });
    setLabel(m_pTitleTf, guilds()->getGuildInfo()->getName());
    whenTapped(m_pCloseButton, this, &KingTombGuildList::closeCallBack);
    return true;
}

void KingTombGuildList::onEnter() {
    DPopup::onEnter();
    refresh();
}

void KingTombGuildList::refresh() {
    // The table was built on this same array, so it is refilled in place and the reload has to
    // follow.
    m_candidates->refill<GuildUserBasics>(guilds()->getGuildUser(), canAssist);
    m_list->reloadData();
}

void KingTombGuildList::guildPlaySelete(GuildUserBasics* member) {
    tombs()->addSeleteUse(member, int(m_index));
    closeCallBack();
}

void KingTombGuildList::closeCallBack() {
    // Closing may release the last reference to this popup, and m_delegate is still read
    // afterwards.
    const Ref<KingTombGuildList> held(this);
    closePopup();
    if (m_delegate) m_delegate->openFightPanel();
}

/// Leads back to the tomb, past the fight.
void KingTombGuildList::onBackKey() {
    tombs()->removeSeleteUse();
    DPopup::onBackKey();
}
