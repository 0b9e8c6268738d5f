/*
 * Lists the players who can be robbed, counts down the cooldown on each row and shows the damage
 * won after a battle. A tap goes from the row's callBackRob to the page, which refuses it during
 * the cooldown and otherwise passes it to its own delegate. targets() chooses between two lists of
 * the model, and list events, refreshes and the check button all end in updateTable. The tick
 * updates only the rows in use; the others get their countdown when the table fills them.
 */
#include "scenes/game/guildboss/GuildBossFight.h"

#include "model/formation/FormationModel.h"
#include "network/HttpClient.h"
#include "scenes/game/common/Armatures.h"

using namespace guildboss;

namespace {

constexpr char kRow[] = "SN_ui/ccb/sn_banghui/sn_banghui_jianghu_fz_cell";

/// A second more than the server has said.
uint32_t coolDown() {
    // With next at 100, the wait is 3 at time 98, 1 at time 100 and 0 from 101 on. Comparing first
    // keeps the unsigned subtraction from wrapping round.
    const uint32_t next = guildBoss()->getBossSelf()->getNextTime();
    return serverTime() <= next ? next - serverTime() + 1 : 0;
}

}  // namespace

// --- a target ---

bool GuildBossFightCell::init() {
    if (!TableCell::init() || !addLayout(this, kRow)) return false;
    whenTapped(m_pBtnFight, this, &GuildBossFightCell::callBackRob);
    // The cost is the same for every target, so it is set once here and not in setData.
    setLabel(m_pBMFGold, guildBoss()->getConfig()->getFightCost());
    return true;
}

// Rows may be filled again for another target, so everything that depends on the target is set
// anew.
void GuildBossFightCell::setData(GuildBossUserBasic* target) {
    m_target = target;
    m_pTTFName->setString(target->getUserName());
    m_pTTFGuild->setString(target->getGuildName());
    setLabel(m_pBMFFight, shortAmount(target->getUserFight()));
    setLabel(m_pBMFStar, shortAmount(target->getDamageForRobSuccess()));
    // The price matters only when the player has no free attempt left. This is about the player,
    // not the target.
    showIf(m_pNodeGold, !guildBoss()->getBossSelf()->getAvailTimes());
    // With 3 lives left, buttons 0 to 2 are enabled and 3 and 4 disabled; at 0 all are disabled
    // and the wounded node shows.
    for (uint32_t life = 0; life < m_pBtnBlood.size(); life++)
        enableIf(m_pBtnBlood[life], life < target->getRobBlood());
    showEither(m_pNodeHealthy, m_pNodeWounded, target->getRobBlood());
}

void GuildBossFightCell::setCountDown(unsigned seconds) {
    // The countdown takes the place of the attack node until the seconds reach 0.
    showEither(m_pBMFCountDown, m_pNodeAttack, seconds);
    if (seconds) setLabel(m_pBMFCountDown, seconds);
}

void GuildBossFightCell::callBackRob() {
    if (!m_delegate) return;
    // Held locally because the call below may lead to setData giving this row another target,
    // while the one that was tapped is still needed afterwards.
    const Ref<GuildBossUserBasic> target = m_target;
    m_delegate->GuildBossFightUser(this, target);
    guildBoss()->setRobTarget(target);
}

// --- the page ---

bool GuildBossFight::init() {
    if (!DLayer::init() ||
        !addLayout(this, "SN_ui/ccb/sn_banghui/sn_banghui_jianghu_fenzheng", {guildBossMenuLoader()}))
        return false;
    whenTapped(m_pBtnBack, this, &GuildBossFight::callBackClose);
    whenTapped(m_pDBtnCheck, this, &GuildBossFight::callBackCheck);
    whenTapped(m_pBtnGuildInfo, this, &GuildBossFight::callBackRank);
    whenTapped(m_pBtnPersonInfo, this, &GuildBossFight::callBackContribution);
    whenTapped(m_pBtnRefresh, this, &GuildBossFight::callBackRefresh);
    // Count and rows both ask targets() when called, so switching the list takes no more than a
    // reload.
    m_list = addList<GuildBossFightCell>(
        shortened(m_pContainer), layoutSize(kRow), [this] { return targets()->count(); },
        [this](GuildBossFightCell* row, unsigned i) {
            row->setDelegate(this);
            row->setData(targets()->at<GuildBossUserBasic>(i));
            // Without this a row that has just scrolled in would show an old state until the next
            // tick.
            row->setCountDown(coolDown());
        });

    m_robDamage = BitmapLabel::create("", "fonts/snycs60(tsz).fnt");
    // The label sits in a bone of the star, so it moves along with the animation.
    putInBone(m_pAnimateStar->getArmature(), "shuzi", m_robDamage);
    m_pAnimateStar->setDelegate(this);
    hideRobDamage();
    // Restores the choice that onExit stored, so it outlives the page.
    m_declaredOnly = guildBoss()->getDeclaredShown();
    return true;
}

void GuildBossFight::onEnter() {
    DLayer::onEnter();
    guildBoss()->listenOnScene(this, &GuildBossFight::updateTable, "guildboss_fight_list");
    guildBoss()->observeOnScene(this, &GuildBossFight::updateView, "guildboss_refresh");
    guildBoss()->listenOnScene(this, &GuildBossFight::onPhase, "guildboss_phase");
    guildBoss()->syncAttackTargets();
    guildBoss()->syncSelfInfo();
    // 0 counts as a result too: a robbery that brought nothing is still shown. Only a negative
    // value means there is none.
    if (guildBoss()->getRobResult()->getRobDamage() >= 0) showRobDamage();
    timers()->scheduleOnScene(this, &GuildBossFight::onTick, 0.5f);
}

void GuildBossFight::onExit() {
    DLayer::onExit();
    guildBoss()->setDeclaredShown(m_declaredOnly);
}

// Every user of the list goes through here, so the count, the rows and the empty text cannot
// disagree about which one is shown.
eng::Array* GuildBossFight::targets() const {
    return m_declaredOnly ? guildBoss()->getDeclaredUsers() : guildBoss()->getAttackTargets();
}

void GuildBossFight::updateView() {
    const GuildBossUser* self = guildBoss()->getBossSelf();
    const uint32_t free = self->getAvailTimes();
    showEither(m_pNodeFreeCount, m_pNodePayedCount, free);
    // With 2 free and 5 paid attempts this reads 2; once the free ones are gone it reads 5. The
    // node chosen above tells which kind it is.
    setLabel(m_pBMFCount, free ? free : self->getPayedTimes());
    setLabel(m_pBMFUserFight, shortAmount(lineUp()->getFormationTotalForce()));
    setLabel(m_pTTFGuildName, guildBoss()->getBoss()->getTargetName());
    showCountdown(m_pBMFTime, guildBoss()->getConfig()->getEndTime());
    updateTable();
}

void GuildBossFight::updateTable() {
    selectIf(m_pDBtnCheck, m_declaredOnly);
    showIf(m_pTxtEmpty, targets()->empty());
    m_list->reloadData();
}

/// The page closes with its phase.
void GuildBossFight::onPhase() {
    if (guildBoss()->getStateOfLivingPoint() != kPhaseRob) callBackClose();
}

void GuildBossFight::onTick(float) {
    // The cast holds because the table is built with rows of this class only.
    for (const Ref<TableCell>& row : m_list->getCellsUsed())
        static_cast<GuildBossFightCell*>(row.get())->setCountDown(coolDown());
}

void GuildBossFight::callBackCheck() {
    m_declaredOnly = !m_declaredOnly;
    updateTable();
}

void GuildBossFight::callBackRefresh() {
    gameServer()->guildBossGetTargetList(guildBoss()->getBoss()->getGuildID(),
                                         {this, &GuildBossFight::onRefreshed});
}

// The pause starts with the answer, not with the tap, and lasts as long as the configuration says.
void GuildBossFight::onRefreshed() {
    enableIf(m_pBtnRefresh, false);
    callAfter(this, guildBoss()->getConfig()->getRefreshCD(), [this] { enableIf(m_pBtnRefresh, true); });
}

// --- robbing ---

void GuildBossFight::GuildBossFightUser(GuildBossFightCell* row, GuildBossUserBasic* target) {
    // Rows are refreshed only twice a second, so a tap is tested against the current time again.
    if (coolDown()) return tip("GuildBossErrorColdDelay");
    if (m_delegate) m_delegate->GuildBossFightUser(row, target);
}

/// Once, after the battle.
void GuildBossFight::showRobDamage() {
    GuildBossRobResult* result = guildBoss()->getRobResult();
    m_robDamage->setString(shortAmount(result->getRobDamage()));
    // Marks the result as shown, so that entering the page again does not replay it. The text has
    // to be taken before this.
    result->setRobDamage(GuildBossRobResult::kNoRob);
    m_pAnimateStar->setVisible(true);
    m_pAnimateStar->playAtIndex(0);
}

void GuildBossFight::hideRobDamage() {
    m_pAnimateStar->setVisible(false);
}

void GuildBossFight::navigateTo(int target) {
    if (m_delegate) m_delegate->GuildBossNavigateTo(target);
}
