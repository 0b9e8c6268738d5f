/*
 * Lets the leader pick a member to hand the guild over to, and asks for confirmation before the
 * delegate is told. The candidates are a filtered and sorted copy of the model's members, rebuilt
 * at each "guild get". The choice is kept as a user id and not as a row, so it survives a new
 * order of the list; 0 means nobody.
 */
#include "scenes/game/guild/GuildDemiseView.h"

#include "model/guild/GuildModel.h"
#include "network/HttpClient.h"

using namespace guild;

// --- a candidate ---

bool GuildDemiseCell::init() {
    return TableCell::init() && addLayout(this, "SN_ui/ccb/sn_banghui/sn_banghui_guanli_cw_cell");
}

void GuildDemiseCell::setData(GuildUserBasics* member) {
    setLabel(m_knighthood, member->getKnighthoodName());
    setLabel(m_name, member->getName());
    setLabel(m_level, member->getLevel());
}

void GuildDemiseCell::setSelected(bool selected) {
    selectIf(m_selected, selected);
}

// --- the popup ---

bool GuildDemiseView::init() {
    if (!DPopup::init() || !addLayout(this, "SN_ui/ccb/sn_banghui/sn_banghui_guanli_chuanwei")) return false;
    auto list = addList<GuildDemiseCell>(
        m_pContainer, {581, 100}, [this] { return m_candidates->count(); },
        [this](GuildDemiseCell* cell, unsigned i) {
            auto member = m_candidates->at<GuildUserBasics>(i);
            cell->setData(member);
            cell->setSelected(member->getUserId() == m_selected);
        });
    list->whenRowTapped([this](unsigned row) { select(row); });
    m_list = list;
    whenTapped(m_enter, this, &GuildDemiseView::callBackEnter);
    whenTapped(m_cancel, this, &GuildDemiseView::callBackCancel);
    whenTapped(m_pCloseButton, this, &GuildDemiseView::callBackCancel);
    return true;
}

void GuildDemiseView::onEnter() {
    DPopup::onEnter();
    guilds()->observeOnScene(this, &GuildDemiseView::updateView, "guild get");
    // Members that are already loaded are not requested again.
    if (guilds()->getGuildUser()->empty()) gameServer()->guildGet();
}

/// Whoever is picked stays so while he is a member.
void GuildDemiseView::updateView() {
    const uint32_t own = guilds()->getSelfInfo()->getUserId();
    // The player himself is left out, and the rest are sorted with the highest level first.
    m_candidates->refill<GuildUserBasics>(guilds()->getGuildUser(),
                                          [&](auto* member) { return member->getUserId() != own; });
    m_candidates->sort<GuildUserBasics>([](auto* a, auto* b) { return a->getLevel() > b->getLevel(); });
    // Someone who has left the guild in the meantime can no longer be chosen.
    if (!guilds()->getGuildUserBasicsByUserId(m_selected)) m_selected = 0;
    m_list->reloadData();
}

void GuildDemiseView::select(unsigned row) {
    const uint32_t userId = m_candidates->at<GuildUserBasics>(row)->getUserId();
    // A second tap on the same row takes the choice back: with 12 selected, tapping 12 gives 0 and
    // tapping 15 gives 15.
    m_selected = m_selected == userId ? 0 : userId;
    m_list->reloadData();
}

void GuildDemiseView::callBackEnter() {
    if (m_selected)
        DMessageBox::showMessageBox(tr("GuildDemiseConfirm"), {this, &GuildDemiseView::confirmToDemise});
}

void GuildDemiseView::confirmToDemise(MessageType answer, DMessageBox*) {
    // The choice is tested again because an update may have reset it to 0 while the question was
    // open.
    if (answer == kMessageTypeOk && m_selected && m_delegate) m_delegate->demiseToUser(m_selected);
}

void GuildDemiseView::callBackCancel() {
    // The delegate may let go of this popup while closing it, so a reference is held until
    // closePopup() has run.
    const Ref<GuildDemiseView> held(this);
    if (m_delegate) m_delegate->closeGuildDemiseView();
    closePopup();
}
