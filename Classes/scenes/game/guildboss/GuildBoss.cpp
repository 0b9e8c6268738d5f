/*
 * Controls the guild boss screen: the hall lies at the bottom, pages open over it in m_page, and
 * popups are handed to the game. Navigation goes through GuildBossNavigateTo, which uses m_target
 * and the weak m_shown to tell whether a target is already open. On entering, the guild is
 * fetched, and updateGuild then decides whether the player may stay, must join the fight or has to
 * leave. The remaining methods carry out what the pages ask for, checking tries and points before
 * a request goes to the server.
 */
#include "scenes/game/guildboss/GuildBoss.h"

#include "model/guild/GuildModel.h"
#include "network/HttpClient.h"
#include "scenes/game/Game.h"
#include "scenes/game/guildboss/GuildBossDragon.h"
#include "scenes/game/guildboss/GuildBossFight.h"
#include "scenes/game/guildboss/GuildBossRank.h"
#include "scenes/game/guildboss/GuildBossRescue.h"
#include "scenes/game/guildboss/GuildBossRule.h"
#include "scenes/game/guildboss/GuildBossSettle.h"
#include "scenes/game/guildboss/GuildBossTarget.h"

using guildboss::GuildBossBasic, guildboss::GuildBossUser, guildboss::GuildBossUserBasic;

namespace {

bool hasCode(const Json::Value& answer, std::string_view code) {
    return JsonView(answer)["code"].text() == code;
}

}  // namespace

bool GuildBoss::init() {
    if (!DLayer::init()) return false;
    m_hall = eng::create<GuildBossView>();
    m_hall->setDelegate(this);
    addChild(m_hall);
    m_page = addDetails(this);
    // Registered in init and not with the scene listeners of onEnter, since a battle can end while
    // this screen is off the stage.
    gameCenter()->addObserver(this, &GuildBoss::afterBattle, "end battle");
    return true;
}

void GuildBoss::onEnter() {
    DLayer::onEnter();
    guildBoss()->listenOnScene(this, &GuildBoss::showNoGuildError, "guildboss_error_no_guild");
    guilds()->listenOnScene(this, &GuildBoss::updateGuild, "guild get");
    // Asked for after the listeners are in place, because the resulting "guild get" is what starts
    // updateGuild.
    guilds()->syncFromServer();
}

void GuildBoss::onExit() {
    DLayer::onExit();
    // Resets the screen so that the next visit begins in the hall.
    GuildBossNavigateTo(kGuildBossHall);
}

void GuildBoss::onBackKey() {
    if (m_page->isOpen()) return GuildBossNavigateTo(kGuildBossHall);
    game()->NavigateTo(navigation::kNavHome);
}

// --- pages ---

bool GuildBoss::isShown(int target) const {
    // No popup counts as open if the last target lies below the rankings, or if what was opened
    // has since been closed.
    if (target == kGuildBossNoPopup) return m_target < kGuildBossGuildRank || !m_shown;
    // Once the player closes a popup, m_shown is empty although m_target still names it, so the
    // same target can be opened again. The hall has no object of its own and counts as shown when
    // no page covers it.
    return target == m_target && (target == kGuildBossHall ? !m_page->isOpen() : bool(m_shown));
}

void GuildBoss::GuildBossNavigateTo(int target) {
    if (target < kGuildBossNoPopup || target > kGuildBossRescue || isShown(target)) return;
    // The rankings and the rescue lie over the page.
    if (target >= kGuildBossHall && target < kGuildBossGuildRank) m_page->close();
    // "No popup" is stored as the hall, though a page may still be open beneath the closed popup.
    // That is why isShown also asks m_page.
    m_target = target == kGuildBossNoPopup ? int(kGuildBossHall) : target;
    // Cleared before show, which may open nothing, as openRanking does before the fight has
    // started. A stale value would make a later attempt look already done.
    m_shown = nullptr;
    show(target);
}

template <class Page>
void GuildBoss::openPage() {
    auto page = eng::create<Page>();
    page->setDelegate(this);
    // This just watches the page; the holder keeps it alive.
    m_shown = page;
    m_page->show(page);
}

template <class Popup>
void GuildBoss::openPopup() {
    auto popup = eng::create<Popup>();
    popup->setDelegate(this);
    m_shown = popup;
    game()->openPopup(popup);
}

template <class Ranking>
void GuildBoss::openRanking() {
    // A boss without a guild id means that the fight has not begun, so there is nothing to rank.
    if (!guildBoss()->getBoss()->getGuildID()) return tip("GuildNotStart");
    openPopup<Ranking>();
}

void GuildBoss::show(int target) {
    switch (target) {
        case kGuildBossDragon:
            return openPage<GuildBossDragon>();
        case kGuildBossFight:
            return openPage<GuildBossFight>();
        case kGuildBossStageResult:
        case kGuildBossRobResult:
            return openPopup<GuildBossFightSettle>();
        case kGuildBossRule:
            return openPopup<GuildBossRule>();
        case kGuildBossSettle:
            return openPopup<GuildBossSettle>();
        case kGuildBossTarget:
            return openPopup<GuildBossTarget>();
        // Two neighbouring targets open the same ranking, yet isShown treats them as different
        // places.
        case kGuildBossGuildRank:
        case kGuildBossGuildRank + 1:
            return openRanking<GuildBossRank>();
        case kGuildBossMemberRank:
        case kGuildBossMemberRank + 1:
            return openRanking<GuildBossRankMember>();
        case kGuildBossRescue:
            return openPopup<GuildBossRescue>();
    }
}

/// Back from a rob, the player finds the others to rob. Other battles end while the screen is not shown.
void GuildBoss::afterBattle(Object*) {
    // The observer also hears of battles while the screen is detached; without a parent there is
    // nowhere to show a page.
    if (getParent())
        GuildBossNavigateTo(guildBoss()->getStateOfLivingPoint() == guildboss::kPhaseRob ? kGuildBossFight
                                                                                         : kGuildBossHall);
}

// --- taking part ---

void GuildBoss::updateGuild() {
    // The order matters: without a guild the other questions are pointless, and a new member must
    // not reach the start request. One who has joined just refreshes his own data.
    if (!guilds()->getSelfInfo()->getGuildID()) return showNoGuildError();
    if (guildBoss()->getIsNewJoin()) return leaveAfter("GuildBossNewJoin");
    if (guildBoss()->getJoined()) return guildBoss()->syncSelfInfo();
    gameServer()->guildBossStart({this, &GuildBoss::onStart});
}

void GuildBoss::onStart(const Json::Value&, const Json::Value& answer) {
    const bool isNew = hasCode(answer, "3527");
    // This belongs to the model, so it is recorded even if the screen has gone. An answer other
    // than 3527, failures included, clears the flag.
    if (!isNew) guildBoss()->setIsNewJoin(false);
    if (!isRunning()) return;
    if (isNew) return leaveAfter("GuildBossNewJoin");
    // Leads to "guild get" and so to updateGuild once more, which ends in syncSelfInfo if the
    // model now says that the player has joined.
    if (succeeded(answer)) guilds()->syncFromServer();
}

void GuildBoss::showNoGuildError() {
    m_page->close();
    leaveAfter("GuildErrorNoGuild");
}

void GuildBoss::leaveAfter(const char* message) {
    // Several events can report a reason to leave in quick succession. While one box is open the
    // later messages are dropped, and the weak reference allows a new box after it has closed.
    if (!m_box) m_box = DMessageBox::showMessageBox(tr(message), {this, &GuildBoss::onBoxAnswer});
}

void GuildBoss::onBoxAnswer(MessageType type, DMessageBox*) {
    if (type == kMessageTypeCancel) game()->NavigateTo(navigation::kNavHome);
}

// --- actions ---

void GuildBoss::GuildBossBattleShow(Node*) {
    const GuildBossUser* self = guildBoss()->getBossSelf();
    // Free tries are used up first; with 2 left the attack costs nothing, and at 0 it needs both a
    // paid try and the points.
    const bool isPaid = !self->getAvailTimes();
    // Tested before the points, so a player without paid tries is not asked to get points he could
    // not use here.
    if (isPaid && !self->getPayedTimes()) return tip("GuildBossNotEnoughTimes");
    if (isPaid && lacksPoints(guildBoss()->getConfig()->getAttackCost())) return;
    gameServer()->guildBossAttackBoss(isPaid);
}

void GuildBoss::GuildBossAutoAttack(Node*) {
    gameServer()->guildBossAutoAttackBoss();
}

void GuildBoss::GuildBossFightUser(Node*, GuildBossUserBasic* target) {
    const GuildBossUser* self = guildBoss()->getBossSelf();
    const bool isPaid = !self->getAvailTimes();
    // Here the points come before the tries, so a player who lacks both does not see the message
    // about tries.
    if (isPaid && lacksPoints(guildBoss()->getConfig()->getFightCost())) return;
    if (isPaid && !self->getPayedTimes()) return tip("GuildRobNotEnoughTimes");
    gameServer()->guildBossRob(isPaid, target->getUserID(), target->getDamageForRob(),
                               {this, &GuildBoss::onRobbed});
}

/// The target can no longer be robbed: the list was an old one.
void GuildBoss::onRobbed(const Json::Value&, const Json::Value& answer) {
    if (hasCode(answer, "3535")) gameServer()->guildBossGetTargetList(guildBoss()->getBoss()->getGuildID());
}

/// The offer of points waits until the list of the wounded has closed.
bool GuildBoss::canRescueFor(uint32_t cost) {
    if (!lacksPoints(cost)) return true;
    game()->closePopup();
    return false;
}

void GuildBoss::GuildBossRescueUser(Node*, uint32_t userId) {
    if (canRescueFor(guildBoss()->getConfig()->getRescueCost())) gameServer()->guildBossRescue(userId, false);
}

void GuildBoss::GuildBossRescueAll(Node*, uint32_t cost) {
    // A cost of 0 sends nothing. The flag asks for all the wounded, so the user id is left at 0.
    if (cost && canRescueFor(cost)) gameServer()->guildBossRescue(0, true);
}

void GuildBoss::GuildBossTargetSubmit(Node*, GuildBossBasic* guild) {
    if (guild->getGuildID() == guildBoss()->getBoss()->getGuildID()) return tip("CannotDeclare");
    gameServer()->guildBossDeclareWar(guild->getGuildID(), {this, &GuildBoss::onDeclared});
}

void GuildBoss::onDeclared(const Json::Value&, const Json::Value& answer) {
    // These two codes mean that the state of the fight held here is old. It is fetched again even
    // if the player has left the screen.
    const bool isOutdated = hasCode(answer, "3520") || hasCode(answer, "3521");
    if (isOutdated) gameServer()->guildBossGet();
    if (succeeded(answer) && isRunning()) tip("$GuildXuanzhan");
    // Success leads to the hall if the screen is still running, while 3510 and the outdated codes
    // lead there in either case. Other failures leave the target list open for another choice.
    if (isOutdated || hasCode(answer, "3510") || (succeeded(answer) && isRunning()))
        GuildBossNavigateTo(kGuildBossHall);
}
