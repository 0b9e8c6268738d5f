/*
 * Builds the page with a tab for members and one for applications, and handles the change of
 * leader. The member table asks for willShowDemiseView, the view opened there calls demiseToUser,
 * and onDemise closes it once the server has agreed. Line-ups and the closing of the page are
 * passed on to m_delegate.
 */
#include "scenes/game/guild/GuildManageView.h"

#include "model/guild/GuildModel.h"
#include "network/HttpClient.h"
#include "scenes/game/Game.h"
#include "scenes/game/guild/GuildApplyTable.h"
#include "scenes/game/guild/GuildTabs.h"

bool GuildManageView::init() {
    if (!DLayer::init()) return false;
    Node* page = addLayout(this, "SN_ui/ccb/sn_banghui/sn_banghui_guanli");
    if (!page) return false;
    whenTapped(m_cancel, this, &GuildManageView::callBackCancel);

    constexpr float kHeadroom = 12, kTabMargin = 9;
    const Point corner = m_pContainer->getPosition();
    const Size size = shortened(m_pContainer).size;
    auto members = GuildManageTable::create(size);
    members->setDelegate(this);
    // The frame is kHeadroom taller than the tables: a table height of 600 gives 612.
    addGuildTabs(page, {corner.x, corner.y - heightShortfall() / 2, size.width, size.height + kHeadroom},
                 kTabMargin, {members, "SN_ui/banghui/banghui_btn_txt_chengyuan.png"},
                 {GuildApplyTable::create(size, m_pEmpty), "SN_ui/banghui/banghui_btn_txt_shenqing.png"});
    return true;
}

void GuildManageView::onEnter() {
    guilds()->syncGuildApplyList();
    DLayer::onEnter();
}

void GuildManageView::callBackCancel() {
    if (m_delegate) m_delegate->willCloseManageView();
}

void GuildManageView::willShowFormation(DLayer* formation) {
    if (m_delegate) m_delegate->openUpperPopup(formation);
}

// --- a new leader ---

void GuildManageView::willShowDemiseView() {
    createOnce(m_demise)->setDelegate(this);
    game()->openPopup(m_demise);
}

void GuildManageView::demiseToUser(uint32_t userId) {
    gameServer()->guildPosition(userId, guild::GuildPositionPresident, {this, &GuildManageView::onDemise});
}

void GuildManageView::onDemise(const Json::Value&, const Json::Value& answer) {
    // m_demise is null here if the player closed the view while the request was under way.
    if (!succeeded(answer) || !isRunning() || !m_demise) return;
    // The popup must close first, as the next call drops the reference to it.
    m_demise->closePopup();
    closeGuildDemiseView();
}
