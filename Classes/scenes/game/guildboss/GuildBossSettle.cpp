/*
 * Shows the damage settlement in two popups, one for a phase and one for the whole day, and fills
 * a row with a guild's place. Both popups take their figures from the model's GuildBossAllResult
 * and redraw on "guildboss_all_settle". The phase popup also picks the boss or the rob state at
 * each sync() and works back from a star rate to a total.
 */
#include "scenes/game/guildboss/GuildBossSettle.h"

#include <cstdlib>

#include "model/formation/FormationModel.h"
#include "model/user/UserModel.h"
#include "model/warrior/WarriorCurInfo.h"
#include "model/warrior/WarriorModel.h"

using namespace guildboss;

// --- both popups ---

void GuildBossResultPopup::onEnter() {
    guildBoss()->observeOnScene(this, &GuildBossResultPopup::updateView, "guildboss_all_settle");
    GuildBossPopup::onEnter();
}

// --- a phase ---

bool GuildBossFightSettle::init() {
    if (!DPopup::init() || !addLayout(this, "SN_ui/ccb/sn_banghui/sn_banghui_jianghu_js_che")) return false;
    whenTapped(m_pConfirm, this, &GuildBossFightSettle::closeCallBack);
    whenTapped(m_pCloseButton, this, &GuildBossFightSettle::closeCallBack);
    setLabel(m_pTTFName, player()->getUserName());
    setLabel(m_pBMFLevel, player()->getUserLv());
    // No phase is chosen until sync() calls setState(), so both nodes start hidden.
    hideAll({m_pNodeBoss, m_pNodeRob});
    showLeader();
    return true;
}

void GuildBossFightSettle::showLeader() {
    const auto* leader = warriors()->getWarriorCurInfoByWID(lineUp()->getFormationLeader());
    hideAll(m_pProgressBar);
    if (!leader) return;
    const uint32_t pictured = leader->getAvatarId();
    lodge(m_pNodeHead, resources()->getWarriorIcon50PForDetail(int(pictured)));
    // A dress belongs to no warrior.
    const auto* base = warriors()->getWarriorBaseByWID(pictured);
    // If the pictured id finds no warrior, the grade is the leader's own, while the icon stays
    // that of the avatar.
    const int grade = (base ? base : leader->getBaseInfo())->getColorGrade();
    m_pWarriorGradeBg->setWarriorGrade(grade);
    // Grades 1 to 4 map to bars 0 to 3, so grade 3 gives index 2. Any other grade gives 4, which
    // is no bar's index.
    showOnly(m_pProgressBar, grade >= 1 && grade <= 4 ? grade - 1 : int(m_pProgressBar.size()));
}

void GuildBossFightSettle::onEnter() {
    GuildBossResultPopup::onEnter();
    // updateView() also reads the config and the player's own boss data, so the general refresh
    // must redraw too. The state stays as sync() last set it.
    guildBoss()->listenOnScene(this, &GuildBossFightSettle::updateView, "guildboss_refresh");
}

void GuildBossFightSettle::setState(int state) {
    // Must be set before updateView(), which reads it to choose between the two hurt nodes.
    m_state = state;
    showIf(m_pNodeBoss, state == kBossState);
    showIf(m_pNodeRob, state == kRobState);
    updateView();
}

/// It shows the phase that was the last to end.
void GuildBossFightSettle::sync() {
    // While the robbing is on, the boss phase is the one just over; in every other phase the rob
    // state is shown. setState() draws at once from what the model holds, then the base sync()
    // asks for the settlement.
    setState(guildBoss()->getStateOfLivingPoint() == kPhaseRob ? kBossState : kRobState);
    GuildBossResultPopup::sync();
}

void GuildBossFightSettle::updateView() {
    const GuildBossAllResult* result = guildBoss()->getAllResult();
    const GuildBossConfig* config = guildBoss()->getConfig();
    // Zero blood means wounded and anything else healthy. The flag picks the notes here and the
    // star rate further down.
    const bool isHealthy = result->getYesterdayBlood();
    showEither({m_pNodeHealthy, m_pNodePercent50}, {m_pNodePercent80}, isHealthy);
    showIf(m_pNodeHurtBoss, !isHealthy && m_state == kBossState);
    showIf(m_pNodeHurtRob, !isHealthy && m_state == kRobState);

    const uint64_t base = guildBoss()->getBossSelf()->getDamageForRobBase();
    const uint32_t rate = isHealthy ? config->getStarRateNormal() : config->getStarRateWounded();
    // The sign is dropped here, while the day's popup passes the same figure on unchanged.
    setLabel(m_pBMFDamageAdd, shortAmount(std::abs(int64_t(result->getDamageRobSelf()))));
    setLabel(m_pBMFDamageRob, shortAmount(int64_t(base)));
    // The base counts as rate percent of the whole, so a base of 300 at a rate of 50 gives 600,
    // rounded down where it doesn't divide evenly. A rate of 0 shows 0 instead of dividing by it.
    setLabel(m_pBMFDamageAll, shortAmount(rate ? int64_t(base * 100 / rate) : 0));
}

// --- the day ---

bool GuildBossSettle::init() {
    if (!DPopup::init() ||
        !addLayout(this, "SN_ui/ccb/sn_banghui/sn_jianghufenzheng_jiesuan", {guildBossMenuLoader()}))
        return false;
    whenTapped(m_pDBtnBack, this, &GuildBossSettle::closeCallBack);
    return true;
}

void GuildBossSettle::updateView() {
    const GuildBossAllResult* result = guildBoss()->getAllResult();
    setLabel(m_pBMFDamageAllSelf, shortAmount(result->getDamageAllSelf()));
    setLabel(m_pBMFDamageRobSelf, shortAmount(result->getDamageRobSelf()));
    setLabel(m_pBMFDamageGotSelf, shortAmount(result->getDamageGotSelf()));
    setLabel(m_pBMFDamageAllGuild, shortAmount(result->getDamageAllGuild()));
    setLabel(m_pBMFDamageRobGuild, shortAmount(result->getDamageRobGuild()));
    setLabel(m_pBMFDamageGotGuild, shortAmount(result->getDamageGotGuild()));
    setLabel(m_pBMFDamageAllTarget, shortAmount(result->getDamageAllTarget()));
    setLabel(m_pBMFDamageRobTarget, shortAmount(result->getDamageRobTarget()));
    setLabel(m_pBMFDamageGotTarget, shortAmount(result->getDamageGotTarget()));
}

void GuildBossSettleCell::setData(GuildBossBasic* guild) {
    // A null guild leaves the row as it was, with the earlier m_guild still in place for
    // setRank().
    if (!guild) return;
    m_guild = guild;
    setLabel(m_pBMFFight, shortAmount(guild->getGuildFight()));
    setLabel(m_pBMFStar, shortAmount(guild->getDamage()));
    setLabel(m_pTTFName, guild->getGuildName());
}

void GuildBossSettleCell::setRank(unsigned rank) {
    setLabel(m_pBMFRank, rank);
    const unsigned last = m_guild ? m_guild->getLastRank() : 0;
    // The lower number is the better place: from 5 to 3 gives node 2, from 3 to 5 node 1, and 5
    // again node 0. A last rank of 0, also used when no guild is set, counts as better.
    showOnly(m_pNode, !last || rank < last ? 2 : rank > last ? 1 : 0);
}
