/*
 * Runs the page on which the player attacks the boss, and turns the model's events into what is
 * seen. A refresh event redraws everything through updateView. An attack event goes to playHits,
 * which spaces out the pending hits, and from there to showHit, which makes each number fly and
 * hands the hit back to the model. Taps only reach the delegate; the resulting hits come back
 * later through the model's damage list. A tick polls the cooldown, because the passing of time
 * alone changes that part.
 */
#include "scenes/game/guildboss/GuildBossDragon.h"

#include "model/formation/FormationModel.h"
#include "scenes/game/common/Armatures.h"

using namespace guildboss;

namespace {

uint32_t coolDown() {
    return secondsUntil(guildBoss()->getBossSelf()->getNextTime());
}

}  // namespace

bool GuildBossDragon::init() {
    // The bound members are used only below this check, once the layout has loaded.
    if (!DLayer::init() ||
        !addLayout(this, "SN_ui/ccb/sn_banghui/sn_banghui_jianghu_chue", {guildBossMenuLoader()}))
        return false;
    whenTapped(m_pBtnBack, this, &GuildBossDragon::callBackBack);
    whenTapped(m_pBtnRescue, this, &GuildBossDragon::callBackRescue);
    whenTapped(m_pBtnBattle, this, &GuildBossDragon::callBackBattle);
    whenTapped(m_pBtnAutoAttack, this, &GuildBossDragon::callBackAutoAttack);
    whenTapped(m_pBtnGuildInfo, this, &GuildBossDragon::callBackRank);
    whenTapped(m_pBtnPersonInfo, this, &GuildBossDragon::callBackContribution);
    // All three report to animationComplete, which tells the dragon from the two attacks by
    // comparing pointers.
    m_pAnimateAttack->setDelegate(this);
    m_pAnimateAttack10->setDelegate(this);
    m_pAnimateDragon->setDelegate(this);
    // Both halves of the gauge get the same colour steps. The cast drops a fraction, so a step at
    // 33.7 would start at 33.
    for (const auto& [percent, color] : guildBoss()->getAngerColor()) {
        m_pPBLeft->setColorWithPercent(color, int(percent));
        m_pPBRight->setColorWithPercent(color, int(percent));
    }
    return true;
}

void GuildBossDragon::onEnter() {
    DLayer::onEnter();
    guildBoss()->syncWounded();
    guildBoss()->syncSelfInfo();
    guildBoss()->setDragonShowing(true);
    guildBoss()->syncNotices();
    // Has to come before the observers: observing announces at once what is known already, which
    // can run updateView and so read this value. With 2, a first anger of 0.4 is set without
    // motion instead of growing from the last visit's value.
    m_shownAnger = 2;
    guildBoss()->observeOnScene(this, &GuildBossDragon::updateView, "guildboss_refresh");
    guildBoss()->observeOnScene(this, &GuildBossDragon::updateStar, "guildboss_add_damage");
    guildBoss()->listenOnScene(this, &GuildBossDragon::playAutoAttackAnimation, "guildboss_auto_attack");
    guildBoss()->listenOnScene(this, &GuildBossDragon::playAttackAnimation, "guildboss_attack");
    guildBoss()->listenOnScene(this, &GuildBossDragon::onPhase, "guildboss_phase");
    // The cooldown ends without an event that this page listens for, so it is polled five times a
    // second.
    timers()->scheduleOnScene(this, &GuildBossDragon::onTick, 0.2f);
}

/// What has not flown yet counts all the same.
void GuildBossDragon::onExit() {
    DLayer::onExit();
    guildBoss()->setDragonShowing(false);
    guildBoss()->addRemainingDamage();
}

// --- what it shows ---

void GuildBossDragon::updateView() {
    const GuildBossUser* self = guildBoss()->getBossSelf();
    // A count turned into a flag: 0 becomes false, any other number true.
    const bool isFree = self->getAvailTimes();
    // Free attempts come before paid ones. With 2 free the price reads 0; with none left it reads
    // the configured cost.
    setLabel(m_pBMFGold, isFree ? 0 : guildBoss()->getConfig()->getAttackCost());
    setLabel(m_pBMFFight, shortAmount(lineUp()->getFormationTotalForce()));
    setLabel(m_pTTFName, guildBoss()->getBoss()->getTargetName());
    // Appears only when the free attempts are used up and paid ones remain.
    showIf(m_pNodeTen, !isFree && self->getPayedTimes());
    showEither(m_pNodeFree, m_pNodePay, isFree);
    showEither(m_pNodeHealthy, m_pNodeWounded, self->getRobBlood());
    showEither(m_pNodeAutoAttack, m_pNodeNormalAttack, guildBoss()->isSelfAngry());
    showCountdown(m_pBMFTime, guildBoss()->getConfig()->getRobStartTime());
    updateAnger();
    updateStar();
    updateAttack();
}

/// Growing anger is seen to grow.
void GuildBossDragon::updateAnger() {
    const float anger = guildBoss()->getPercentOfSelfAnger();
    // From 0.4 to 0.6 the bars move for half a second; from 1 back to 0 they jump.
    const float duration = m_shownAnger <= anger ? 0.5f : 0;
    m_pPBLeft->setPercent(anger, duration);
    m_pPBRight->setPercent(anger, duration);
    m_shownAnger = anger;
}

// Separate from updateView, so that added damage and finished effects can refresh these numbers
// without touching the gauge or the buttons.
void GuildBossDragon::updateStar() {
    const GuildBossUser* self = guildBoss()->getBossSelf();
    setLabel(m_pBMFSelfStar, shortAmount(self->getDamageDaily()));
    setLabel(m_pBMFCountFree, self->getAvailTimes());
    setLabel(m_pBMFCountPayed, self->getPayedTimes());
}

/// The page closes with its phase.
void GuildBossDragon::onPhase() {
    // A phase event that leaves the boss phase in place changes nothing here.
    if (guildBoss()->getStateOfLivingPoint() != kPhaseBoss) callBackBack();
}

void GuildBossDragon::updateAttack() {
    // Read once, so that the label, the button and the nodes agree within one pass.
    const uint32_t wait = coolDown();
    const GuildBossUser* self = guildBoss()->getBossSelf();
    // With no wait, 0 free and 3 paid attempts this is true; with 5 seconds to wait it is false
    // whatever the counts are.
    const bool canAttack = !wait && (self->getAvailTimes() || self->getPayedTimes());
    // At 0 the label keeps its last number, which showEither hides below.
    if (wait) setLabel(m_pBMFCountDown, wait);
    // This runs on every tick, so the button is touched only when its state really changes.
    if (m_pBtnBattle->isEnabled() != canAttack) enableIf(m_pBtnBattle, canAttack);
    showEither(m_pBMFCountDown, m_pTxtZhan, wait);
    showIf(m_pNodeAttack, canAttack);
}

// --- attacks ---

void GuildBossDragon::callBackBattle() {
    // Tested again on the tap, because the button's state is only as fresh as the last tick or
    // redraw.
    if (coolDown()) return tip("GuildBossErrorColdDelay");
    if (m_delegate) m_delegate->GuildBossBattleShow(this);
    playTouchAnimation();
}

void GuildBossDragon::callBackAutoAttack() {
    if (m_delegate) m_delegate->GuildBossAutoAttack(this);
    playTouchAnimation();
}

void GuildBossDragon::playTouchAnimation() {
    playAndRemove(m_pTouchFlash, resources()->getUIAnimate("guildwars_touch"));
}

void GuildBossDragon::playHits(UIAnimate* attack) {
    const eng::Array* hits = guildBoss()->getDamage();
    // An event without pending hits starts no animation and no redraw.
    if (hits->empty()) return;
    updateView();
    if (attack) attack->playAtIndex(0);
    m_pAnimateDragon->playAtIndex(1);
    // All hits are scheduled in one go, 0.1 seconds apart: three start at 0, 0.1 and 0.2 seconds,
    // and the last of ten at about 0.9.
    for (float delay = 0; auto* hit : hits->each<GuildBossDamage>()) {
        // The Ref keeps the hit alive until its turn, even if the model's list drops it earlier.
        callAfter(this, delay, [this, held = Ref(hit)] { showHit(held); });
        delay += 0.1f;
    }
}

void GuildBossDragon::showHit(const GuildBossDamage* hit) {
    auto number = BitmapLabel::create(shortAmount(hit->getDamage()), "fonts/battle_dmg.fnt");
    // Anchored at the middle of its left edge, so a longer number grows to the right of the bone.
    number->setAnchorPoint({0, 0.5});
    sp::Armature* flight = resources()->getUIAnimateOnly("guildwars_number", sp::ZORDER);
    // Placed in the bone, the number follows the movement of the animation.
    putInBone(flight, "shuzi_1", number);
    playEffect(flight);
    // 0 and 1 are plain hits, 2 plays "critical2", and 3 or more plays "critical3".
    if (const uint32_t critical = hit->getCritical(); critical > 1)
        playEffect(resources()->getUIAnimateOnly(critical == 2 ? "critical2" : "critical3", sp::ZORDER));
    // Called once per hit, as its number starts to fly. Hits whose turn has not come when the page
    // closes are left to onExit.
    guildBoss()->addDamageAndRemove();
}

void GuildBossDragon::playEffect(sp::Armature* effect) {
    playAndRemove(m_pCriticalNode, effect, [this] { updateStar(); });
}

/// The boss calms down again.
void GuildBossDragon::animationComplete(UIAnimate* animate) {
    // Index 1, started by playHits, is followed by index 0. When index 0 itself completes it
    // starts again, so the dragon keeps moving between attacks.
    if (animate == m_pAnimateDragon)
        animate->playAtIndex(0);
    else
        updateStar();
}

void GuildBossDragon::navigateTo(int target) {
    if (m_delegate) m_delegate->GuildBossNavigateTo(target);
}
