/*
 * Runs a boss game on a single layout: start box, countdown, timed tapping, award box, and back to
 * the start. The server opens a game and later takes the report; in between each hit goes to the
 * world boss model, and the labels are redrawn from there. Each step shows its own boxes and hides
 * those of the step before, so the steps depend on their order. The two counters of seconds drive
 * the timers, which take themselves off once their counter has run down.
 */
#include "scenes/game/pvp/WorldBoss.h"

#include "core/Random.h"
#include "managers/GamePosts.h"
#include "model/ConfigModel.h"
#include "model/formation/FormationModel.h"
#include "model/worldboss/WorldBossModel.h"
#include "network/HttpClient.h"
#include "scenes/game/Game.h"
#include "scenes/game/common/UserInfoView.h"
#include "scenes/game/pvp/WorldBossRank.h"

namespace {

/// A whole place from 0 to below the room that is left.
float drawPlace(float room) {
    // The modulo needs a divisor of at least 1, so a smaller room gives 0. A room of 120.7 is cut
    // to 120 and gives places from 0 to 119.
    return room >= 1 ? float(eng::random() % int(room)) : 0;
}

}  // namespace

bool WorldBoss::init() {
    if (!DLayer::init() || !addLayout(this, "SN_ui/ccb/sn_shijieboss/sn_shijieboss")) return false;
    whenTapped(m_pBook, this, &WorldBoss::onShowBook);
    whenTapped(m_pConfirmButton, this, &WorldBoss::onCloseBook);
    whenTapped(m_pRankBtn, this, &WorldBoss::onShowRank);
    whenTapped(m_pStartBtn, this, &WorldBoss::onGameReady);
    whenTapped(m_pAwardBtn, this, &WorldBoss::onGetAward);
    onCloseBook();
    m_pCoinBox->setContentSize(shortened(m_pCoinBox).size);
    return true;
}

void WorldBoss::onEnter() {
    DLayer::onEnter();
    UserInfoView::showIn(this);
    worldBossModel()->observeOnScene(this, &WorldBoss::onGetCallBack, "eventWorldBossChange");
    // This sends the first request itself; the listener below repeats it when the data is to be
    // fetched anew.
    showStartBox();
    gameCenter()->listenOnScene(this, &WorldBoss::fetch, "fetched anew");
}

void WorldBoss::onExit() {
    DLayer::onExit();
    // onGameOver clears the flag only for a game that runs to its end; one that is left earlier is
    // covered here.
    worldBossModel()->setIsFighting(false);
}

void WorldBoss::showStartBox() {
    showEither(m_pStartBox, m_pGameBox, true);
    // The countdown hides this box, so it has to be brought back for the start.
    showIf(m_pNumBox, true);
    fetch();
}

void WorldBoss::fetch() {
    gameServer()->getWorldBoss();
}

void WorldBoss::onGetCallBack() {
    setLabel(m_pTimes, worldBossModel()->getFightNum());
    onRefreshGame();
}

void WorldBoss::onRefreshGame() {
    // The first game tells how strong the line-up is against the boss.
    const uint32_t told = worldBossModel()->getFight();
    setLabel(m_pFightNum, told > 0 ? told : lineUp()->getFormationTotalForce());
    setLabel(m_pAttackNum, worldBossModel()->getRaidNum());
    setLabel(m_pHurtNum, worldBossModel()->getDamages());
}

// --- getting ready ---

void WorldBoss::onGameReady() {
    if (worldBossModel()->getFightNum() == 0) return tip("worldBossNoTimesTip");
    gameServer()->worldBossStart({this, &WorldBoss::onReadyCallBack});
}

void WorldBoss::onReadyCallBack(const Json::Value&, const Json::Value& answer) {
    constexpr int kReadySeconds = 3;
    // An answer may come after the player has left. Going on then would set the fighting flag
    // again, with onExit already past.
    if (!succeeded(answer) || !isRunning()) return;
    const JsonView data = JsonView(answer)["data"];
    // The answer may lack the field; the model then keeps the value it has.
    if (data.has("fight")) worldBossModel()->setFight(data["fight"]);
    worldBossModel()->setIsFighting(true);
    // The reset comes before the refresh, so that the labels do not show the last game's numbers.
    worldBossModel()->resetGame();
    onRefreshGame();

    showEither(m_pGameBox, m_pStartBox, true);
    showEither({m_pStartTip, m_pGameDown}, {m_pEndTip, m_pDownBox, m_pAwardBox, m_pNumBox}, true);
    m_readySeconds = kReadySeconds;
    setLabel(m_pGameDownTxt, m_readySeconds);
    timers()->scheduleOnScene(this, &WorldBoss::readyTimeDown, 1);
}

void WorldBoss::readyTimeDown(float) {
    // The label starts at 3, the first two ticks set it to 2 and 1, and the third tick starts the
    // game.
    if (m_readySeconds > 1) return setLabel(m_pGameDownTxt, --m_readySeconds);
    timers()->unschedule(this, &WorldBoss::readyTimeDown);
    onStartGame();
}

// --- the game ---

void WorldBoss::onStartGame() {
    constexpr float kItemSeconds = 0.4f;
    showEither({m_pDownBox, m_pNumBox}, {m_pStartTip, m_pGameDown}, true);
    // Both timers below stop on this counter, so it is set before they are scheduled.
    m_gameSeconds = configInt("WORLD_BOSS_TIME");
    setLabel(m_pDownTxt, m_gameSeconds);
    m_pCoinBox->removeAllChildren();
    timers()->scheduleOnScene(this, &WorldBoss::gameTimeDown, 1);
    timers()->scheduleOnScene(this, &WorldBoss::addItemByTime, kItemSeconds);
    // The first target does not wait for the timer's first tick.
    addItem();
}

void WorldBoss::gameTimeDown(float) {
    // The tick that brings the counter to 0 only draws it; the game ends one tick later. A time of
    // 10 thus ends on the eleventh tick, and addItemByTime adds nothing more in that last second.
    if (m_gameSeconds > 0) return setLabel(m_pDownTxt, --m_gameSeconds);
    timers()->unschedule(this, &WorldBoss::gameTimeDown);
    onGameOver();
}

void WorldBoss::addItemByTime(float) {
    if (m_gameSeconds > 0) return addItem();
    timers()->unschedule(this, &WorldBoss::addItemByTime);
}

void WorldBoss::addItem() {
    auto item = eng::create<WorldBossItem>();
    item->setDelegate(this);
    const Size area = hostSize(m_pCoinBox), size = item->getContentSize();
    // x is drawn in a statement of its own, since C++ does not fix the order in which two
    // arguments are evaluated. The target's size is taken off first: an area 500 wide and a target
    // 80 wide give x from 0 to 419.
    const float x = drawPlace(area.width - size.width);
    item->setPosition(x, drawPlace(area.height - size.height));
    m_pCoinBox->addChild(item);
}

void WorldBoss::onTouchBack() {
    worldBossModel()->touchFresh();
    onRefreshGame();
}

void WorldBoss::onGameOver() {
    showEither({m_pEndTip, m_pAwardBox}, {m_pDownBox}, true);
    // Targets still on show go with the game, so none of them can be hit behind the award box.
    m_pCoinBox->removeAllChildren();
    worldBossModel()->setIsFighting(false);
}

// --- the report ---

void WorldBoss::onGetAward() {
    gameServer()->worldBossPlay({this, &WorldBoss::onAwardCallBack});
}

void WorldBoss::onAwardCallBack(const Json::Value& request, const Json::Value& answer) {
    // The hits are kept, and so the report can be sent again.
    if (!succeeded(answer)) return;
    showDrops(request);
    postToGame("close setting");
    worldBossModel()->resetGame();
    // The drops are shown and the model is reset even if the player has left by now; only the
    // return to the start box needs the screen.
    if (isRunning()) showStartBox();
}

void WorldBoss::onShowRank() {
    game()->openPopup(eng::create<WorldBossRank>());
}
