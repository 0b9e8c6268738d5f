/*
 * Lists the applications to join the guild and sends the player's decisions to the server. The
 * rows read straight from the guild model, and a "guild apply list" message reloads them. A tap
 * travels from the cell through its delegate to the table, which checks the member limit and makes
 * the request.
 */
#include "scenes/game/guild/GuildApplyTable.h"

#include "core/Array.h"
#include "model/ConfigModel.h"
#include "model/guild/GuildModel.h"
#include "network/HttpClient.h"
#include "utils/Json.h"

using namespace guild;

namespace {

constexpr int kAccept = 1, kRefuse = 2;

size_t countApplications() {
    // The model may have no list yet, which counts as empty.
    const eng::Array* applications = guilds()->getGuildApplication();
    return applications ? applications->count() : 0;
}

}  // namespace

// --- an application ---

bool GuildApplyCell::init() {
    if (!TableCell::init() || !addLayout(this, "SN_ui/ccb/sn_banghui/sn_banghui_guanli_shenqing"))
        return false;
    whenTapped(m_agree, this, &GuildApplyCell::callBackAgree);
    whenTapped(m_refuse, this, &GuildApplyCell::callBackRefuse);
    return true;
}

void GuildApplyCell::setData(GuildApplication* application) {
    m_application = application;
    setLabel(m_name, application->getName());
    setLabel(m_level, application->getLevel());
    setLabel(m_fight, application->getFight());
    // Relies on the order of the positions: whatever ranks from assistant upwards gets the
    // buttons.
    showIf(m_pAdmin, guilds()->getSelfInfo()->getPosition() >= GuildPositionAssistant);
}

void GuildApplyCell::callBackAgree() {
    if (m_delegate) m_delegate->willDealApply(m_application->getApplicationID(), kAccept);
}

void GuildApplyCell::callBackRefuse() {
    if (m_delegate) m_delegate->willDealApply(m_application->getApplicationID(), kRefuse);
}

// --- all of them ---

bool GuildApplyTable::initWithSize(Size size, Node* placeholder) {
    if (!DLayer::init()) return false;
    m_placeholder = placeholder;
    ListHost host(this);
    host.size = size;
    m_list = addList<GuildApplyCell>(
        host, {640, 131}, countApplications, [this](GuildApplyCell* cell, unsigned i) {
            cell->setDelegate(this);
            cell->setData(guilds()->getGuildApplication()->at<GuildApplication>(i));
        });
    return true;
}

void GuildApplyTable::onEnter() {
    DLayer::onEnter();
    guilds()->observeOnScene(this, &GuildApplyTable::updateView, "guild apply list");
}

void GuildApplyTable::onExit() {
    DLayer::onExit();
    // The placeholder was handed in by the creator and is not a child made here, so it would stay
    // visible if it were not hidden on leaving.
    showIf(m_placeholder, false);
}

void GuildApplyTable::updateView() {
    m_list->reloadData();
    showIf(m_placeholder, countApplications() == 0);
}

void GuildApplyTable::willDealApply(uint32_t applicationId, int act) {
    // Only accepting needs room. With a limit of 50, the tip appears at 50 members, while a
    // refusal is still sent.
    if (act == kAccept && guilds()->getGuildUser()->count() >= configUnsigned("GUILD_MEMBER_MAX"))
        return tip("GuildDealApplyError");
    gameServer()->guildDealApply(applicationId, unsigned(act), {this, &GuildApplyTable::onAnswer});
}

void GuildApplyTable::onAnswer(const Json::Value&, const Json::Value& answer) {
    constexpr const char* kWithdrawn = "3509";
    // This one code means that the application is gone, so the list is fetched again to drop the
    // stale row. Other answers are not handled here.
    if (JsonView(answer)["code"] != kWithdrawn) return;
    tip("GuildApplicationCanceled");
    gameServer()->guildApplyList();
}
