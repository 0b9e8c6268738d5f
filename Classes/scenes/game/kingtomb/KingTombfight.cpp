/*
 * Shows who attacks and who defends the tomb at one place, and sends the player off to fight for
 * it. setData stores the place, and updateView reads the tomb from the model, then and whenever
 * "kingtomblist_get" arrives; it either refills both sides or closes through finish. The chosen
 * assistants live in the tomb model under positions 1 and 2, not in this popup, so the left button
 * and the back key have to clear them there.
 */
#include "scenes/game/kingtomb/KingTombfight.h"

#include "model/guild/GuildModel.h"
#include "model/kingtomb/KingTombModel.h"
#include "utils/Json.h"

using namespace kingTomb;

namespace {

/// The first who can still fight; the size of the list when nobody can.
size_t nextOf(const eng::Array* fighters) {
    // With three fighters of whom the first two are dead this gives 2. With all three dead it
    // gives 3, an index that no fighter has, so callers must check it against the count before
    // they use it.
    size_t next = 0;
    while (next < fighters->count() && fighters->at<userData>(next)->getDie()) ++next;
    return next;
}

}  // namespace

bool KingTombfight::init() {
    if (!DPopup::init() ||
        !addLayout(this, "SN_ui/ccb/sn_banghui/sn_banghui_tanxian_liebiao", {fightCellLoader()}))
        return false;
    // The index comes back through addAttack as the position for which an assistant is wanted.
    // Cell 0 is the player's own.
    for (unsigned index = 0; auto& cell : m_pfightCell) {
        cell->setIndex(index++);
        cell->setDelegate(this);
    }
    whenTapped(m_pLeft, this, &KingTombfight::backBtnCallBack);
    whenTapped(m_pRight, this, &KingTombfight::fightCallBack);
    return true;
}

void KingTombfight::onEnter() {
    DPopup::onEnter();
    tombs()->listenOnScene(this, &KingTombfight::updateView, "kingtomblist_get");
}

void KingTombfight::setData(unsigned place) {
    m_place = place;
    updateView();
}

void KingTombfight::updateView() {
    const kingTombInfo* tomb = tombs()->getKingTombInfoByPos(m_place);
    if (!tomb) tombs()->removeSeleteUse();
    // The null test has to come first, since the later ones read the tomb.
    if (!tomb || tombs()->getDragonEnd() || tomb->getState() == kTombWorking || tomb->isTimeLimit())
        return finish();
    const auto* type = tombs()->getTombTypeInfo(tomb->getMyInfo()->getType());
    setLabel(m_pNameTf, type ? type->getName() : "");
    // Without a type record one fighter is assumed, which closes both places for assistants.
    showOwnSide(tomb, type ? type->getFightNum() : 1);
    showDefenders(tomb->getdefendUserData());
}

/// A lost tomb is gone, and who has helped there may do so elsewhere.
void KingTombfight::finish() {
    // Read before the flag is reset on the next line, which would make every end look like no
    // loss.
    const bool isLost = tombs()->getDragonEnd() && !tombs()->getDragonWin();
    tombs()->setDragonEnd(false);
    // Closing may release the popup, and m_place is still needed afterwards.
    const Ref<KingTombfight> held(this);
    closePopup();
    if (isLost) tombs()->removeKingTombInfoByPos(m_place, true);
}

// --- the own side ---

void KingTombfight::showOwnSide(const kingTombInfo* tomb, uint32_t fightNum) {
    if (tomb->getIsFight()) return showAttackers(tomb->getattackUserData());
    m_pfightCell[0]->setMyData();
    for (unsigned index = 0; auto& cell : m_pfightCell) {
        // Before the fight the player is the next to go. With a fightNum of 2, place 1 takes an
        // assistant and place 2 is closed.
        cell->attackIsFight(index == 0);
        if (index >= fightNum)
            cell->isActivate(false);
        else if (index > 0)
            showAssistant(index);
        ++index;
    }
}

/// Whoever has begun the fight ends it.
void KingTombfight::showAttackers(const eng::Array* attackers) {
    for (size_t i = 0; i < kSideSize; i++) {
        // The bound matters: with a single attacker who is dead, nextOf gives 1, and the empty
        // place 1 would be marked.
        m_pfightCell[i]->attackIsFight(i < attackers->count() && i == nextOf(attackers));
        // Empties the place first; after setAttackData it would wipe the fighter again.
        m_pfightCell[i]->isActivate(false);
        if (i < attackers->count()) m_pfightCell[i]->setAttackData(attackers->at<userData>(i));
    }
}

void KingTombfight::showAssistant(unsigned index) {
    const auto* member = tombs()->getSeleteUseByPos(int(index));
    if (!member) return m_pfightCell[index]->setAttackData(nullptr);
    const Ref<userData> fighter = eng::make<userData>();
    fighter->setName(member->getName());
    fighter->setLv(member->getLevel());
    fighter->setSid(member->getAvatarId());
    m_pfightCell[index]->setAttackData(fighter, true);
}

/// The game shows no more defenders than there are places.
void KingTombfight::showDefenders(const eng::Array* defenders) {
    for (size_t i = 0; i < kSideSize; i++) {
        const bool isThere = i < defenders->count();
        showIf(m_pIndex[i], isThere);
        m_pfightCell[i]->setEnemyData(isThere ? defenders->at<userData>(i) : nullptr);
        m_pfightCell[i]->enemyIsFight(isThere && i == nextOf(defenders));
    }
}

// --- buttons ---

/// Ends at once when the answer tells how it went.
void KingTombfight::fightCallBack() {
    // Position 0 is the player and is not sent. Free places are skipped, so a player alone sends
    // an empty array.
    Json::Value assistants(Json::arrayValue);
    for (int position = 1; position < int(kSideSize); position++)
        if (const auto* member = tombs()->getSeleteUseByPos(position)) assistants.append(member->getUserId());
    tombs()->battleStartDragonValley(m_place, assistants);
}

void KingTombfight::backBtnCallBack() {
    closePopup();
    tombs()->removeSeleteUse();
}

void KingTombfight::onBackKey() {
    tombs()->removeSeleteUse();
    DPopup::onBackKey();
}

/// The list takes this popup's place and then opens a new one.
void KingTombfight::addAttack(unsigned index) {
    if (!guilds()->getSelfInfo()->getGuildID()) return tip("GuildErrorNoGuild");
    // Opening the list may already let go of this popup, which still has to close itself.
    const Ref<KingTombfight> held(this);
    if (m_delegate) m_delegate->openGuildListPanel(index);
    closePopup();
}
