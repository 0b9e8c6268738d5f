/*
 * Draws the hall of the guild's boss and opens its other pages through the delegate. Model and
 * guild events lead to updateView(), which deals with the time before the opening itself and
 * otherwise calls updatePhase() and updatePoints(). Some taps must pass a check of phase, rights
 * or data before they reach navigateTo(). A settlement not yet loaded is requested first, with the
 * wanted page kept in m_awaited until the answer comes.
 */
#include "scenes/game/guildboss/GuildBossView.h"

#include "model/guild/GuildModel.h"
#include "network/HttpClient.h"

using namespace guildboss;

bool GuildBossView::init() {
    if (!DLayer::init() ||
        !addLayout(this, "SN_ui/ccb/sn_banghui/sn_banghui_jianghu", {guildBossMenuLoader()}))
        return false;
    whenTapped(m_pBtnCurr, this, &GuildBossView::callBackCurr);
    whenTapped(m_pBtnPrev, this, &GuildBossView::callBackPrev);
    whenTapped(m_pBtnSettle, this, &GuildBossView::callBackSettle);
    whenTapped(m_pBtnDeclare, this, &GuildBossView::callBackTarget);
    whenTapped(m_pBtnGuildInfo, this, &GuildBossView::callBackRank);
    whenTapped(m_pBtnPersonInfo, this, &GuildBossView::callBackContribution);
    whenTapped(m_pBtnRule, this, &GuildBossView::callBackRule);
    // A tap ends the selected look of today's.
    for (MenuItem* point : m_pBtnPoint) whenTapped(point, this, &GuildBossView::updatePoints);
    setLabel(m_pTTFName, "");
    return true;
}

void GuildBossView::onEnter() {
    DLayer::onEnter();
    guildBoss()->observeOnScene(this, &GuildBossView::updateView, "guildboss_refresh");
    guilds()->listenOnScene(this, &GuildBossView::updateView, "guild get");
    guildBoss()->listenOnScene(this, &GuildBossView::onPhase, "guildboss_phase");
}

// --- what is on ---

void GuildBossView::updateView() {
    // Hidden first, because the returns below leave before the time left is known.
    showIf(m_pNodeWaiting, false);
    const guild::GuildInfo* guild = guilds()->getGuildInfo();
    if (!guild->getGuildID() || guild->getIsCreatedToday()) return;
    showIf(m_pBtnPrev->getParent(), guildBoss()->getIsOpen());
    if (!guildBoss()->getIsOpen()) {
        // The label is about to hold a number of days, which a countdown still running would
        // overwrite.
        stopCountdown(m_pBMFTime);
        // Whole days are counted from today's midnight, so an opening at 10:00 three days ahead
        // reads 3 at any hour of today. Once the opening time has passed it reads 0.
        return setLabel(m_pBMFTime, secondsUntil(guildBoss()->getOpenTs())
                                        ? (guildBoss()->getOpenTs() - todayAt(0)) / TimeUtil::kDay
                                        : 0);
    }
    updatePhase();
    updatePoints();

    const uint32_t left = guildBoss()->getCountingDownOfLivingPoint();
    // The model gives the time left, but the countdown wants its end: 100 left at server time 5000
    // ends at 5100.
    showCountdown(m_pBMFTime, serverTime() + left);
    showIf(m_pNodeWaiting, left);
}

void GuildBossView::updatePhase() {
    const GuildBoss* boss = guildBoss()->getBoss();
    const GuildBossConfig* config = guildBoss()->getConfig();
    const Phase phase = guildBoss()->getStateOfLivingPoint();
    const bool isRobbing = phase == kPhaseRob, isOn = isRobbing || phase == kPhaseBoss;
    // In the closed phase a rival is named only if war was declared today; in any other phase the
    // name is shown regardless.
    const bool hasRival = phase != kPhaseClosed || boss->getIsDeclaredToday();
    setLabel(m_pTTFName, hasRival ? boss->getTargetName() : "");
    showIf(m_pDeclare, !boss->getIsDeclaredToday());
    showEither({m_pNodeFight, m_pNodeFightBg}, {m_pNodeDragon, m_pNodeDragonBg}, isRobbing);
    enableIf(m_pBtnCurr, isOn);
    showEither(m_pOpen, m_pClose, isOn);
    // The boss period counts as the current one in every phase but the robbing, the closed one
    // included.
    setLabel(m_pBMFCurrTime, isRobbing ? config->getRobPeriod() : config->getBossPeriod());
    setLabel(m_pBMFNextTime, isRobbing ? config->getBossPeriod() : config->getRobPeriod());
}

void GuildBossView::updatePoints() {
    const uint32_t today = guildBoss()->getIndexOfLivingPoint();
    for (uint32_t day = 0; day < m_pBtnPoint.size(); day++) {
        enableIf(m_pBtnPoint[day], day >= today);
        // Past days are only disabled and their selection is left alone. With today at 2, points 0
        // and 1 are disabled, 2 is selected, and 3 to 6 are enabled but not selected.
        if (day >= today) selectIf(m_pBtnPoint[day], day == today);
    }
}

void GuildBossView::onPhase() {
    updateView();
    // The server finds a rival for whoever has declared on none, and later gets all ready for the fight. The
    // phone may have slept over either.
    callAfter(this, 1, [] { gameServer()->guildBossGet(); });
}

// --- ways to the rest ---

void GuildBossView::navigateTo(int target) {
    // Any move drops the awaited settlement, so a late answer can't pull the player off the page
    // he chose. onSettlement() passes m_awaited by value, so clearing it here doesn't lose the
    // target.
    m_awaited = kGuildBossNoPopup;
    if (m_delegate) m_delegate->GuildBossNavigateTo(target);
}

void GuildBossView::callBackCurr() {
    const Phase phase = guildBoss()->getStateOfLivingPoint();
    if (phase == kPhaseBoss) navigateTo(kGuildBossDragon);
    if (phase == kPhaseRob) navigateTo(kGuildBossFight);
}

void GuildBossView::callBackPrev() {
    // During the robbing the phase before is today's boss fight, which has its own page. Otherwise
    // it is the last robbing, which needs the settlement.
    if (guildBoss()->getStateOfLivingPoint() == kPhaseRob) return navigateTo(kGuildBossStageResult);
    showSettlement(kGuildBossRobResult);
}

void GuildBossView::showSettlement(int target) {
    if (!guildBoss()->getHasSettleData()) return tip("GuildBossNoData");
    if (guildBoss()->isSettleLoaded()) return navigateTo(target);
    // Set before the request so that the answer finds it. A second tap before then replaces the
    // page, the first good answer opens the newer one, and the next answer finds nothing awaited.
    m_awaited = target;
    gameServer()->guildBossDailySettle({this, &GuildBossView::onSettlement});
}

void GuildBossView::onSettlement(const Json::Value&, const Json::Value& answer) {
    if (!isRunning() || m_awaited == kGuildBossNoPopup) return;
    // Has a message of its own, so it is tested before the general check.
    if (JsonView(answer)["code"].text() == "3536") return tip("GuildBossNoData");
    if (succeeded(answer)) navigateTo(m_awaited);
}

void GuildBossView::callBackTarget() {
    if (!guildBoss()->checkCanDeclare()) return tipText(guildBoss()->getConfig()->getDeclareError());
    // Positions are compared by value, so an assistant and all positions numbered above may
    // declare.
    const bool mayDeclare = guilds()->getSelfInfo()->getPosition() >= guild::GuildPositionAssistant;
    if (!mayDeclare) return tip("GuildErrorPermissionDenied");
    navigateTo(kGuildBossTarget);
}

void GuildBossView::showRank(int target) {
    if (!guildBoss()->canShowRank()) return tipText(guildBoss()->getConfig()->getRankError());
    navigateTo(target);
}
