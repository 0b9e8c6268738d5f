/*
 * Prepares a run: it shows the player's warriors and the friend's place, tells whether the chapter
 * is free, costs a reset or is locked for today, and starts the run. The player's own warriors are
 * drawn once in init, whereas the chapter's state and the friend are redrawn on dungeon events and
 * on a new VIP level. Selected chapter and friend live in the shared model, so the page gets them
 * from there and hands nothing over when it navigates. The confirm button checks the conditions
 * again, as the state may have changed since it was drawn.
 */
#include "scenes/game/team/TeamMake.h"

#include <algorithm>

#include "managers/DataManager.h"
#include "model/ConfigModel.h"
#include "model/ErrorTipModel.h"
#include "model/formation/FormationModel.h"
#include "model/friends/FriendsModel.h"
#include "model/user/UserModel.h"
#include "model/warrior/WarriorModel.h"

using namespace friends;

namespace {

/// The first VIP level that allows more resets a day than the player's; 0 for none.
uint32_t levelWithMoreResets() {
    UserModel* user = models()->getUserModel();
    // Level 0 is treated as 1, so the search starts at level 2 for both.
    const uint32_t level = std::max<uint32_t>(player()->getVipLevel(), 1);
    const auto* own = user->getVipInfoByVipLevel(level);
    // Ends at the first level without an entry. If levels 2 and 3 allow 1 reset and level 4 allows
    // 2, a player of level 2 gets 4. Without an entry for his own level there is nothing to
    // compare with, and the result is 0.
    for (uint32_t higher = level + 1; const auto* limits = user->getVipInfoByVipLevel(higher); ++higher)
        if (own && limits->getTeamResetMax() > own->getTeamResetMax()) return higher;
    return 0;
}

}  // namespace

bool TeamMake::init() {
    if (!DLayer::init() || !addLayout(this, "ui/ccb/team/teamMade", {teamFormationItemLoader()}))
        return false;
    // An index beyond the last place means that no friend takes part; m_friendSlot then stays
    // null. The other places get no delegate and thus do not react to taps.
    if (const uint32_t place = friendsDungeon()->getFriendIndex(); place < m_pWarriors.size()) {
        m_friendSlot = m_pWarriors[place].get();
        m_friendSlot->setDelegate(this);
    }
    showOwnWarriors();
    whenTapped(m_pBtnGo, this, &TeamMake::callBackConfirm);
    whenTapped(m_pBtnRule, this, &TeamMake::callBackRule);
    return true;
}

void TeamMake::onEnter() {
    DLayer::onEnter();
    friendsDungeon()->observeOnScene(this, &TeamMake::updateView, "friends_dungeon");
    gameCenter()->listenOnScene(this, &TeamMake::updateView, "user viplevelup");
    friendsDungeon()->syncDungeon();
}

/// The friend takes the place of whoever stands there.
void TeamMake::showOwnWarriors() {
    for (uint8_t i = 0; i < m_pWarriors.size(); ++i) {
        if (i == friendsDungeon()->getFriendIndex()) continue;
        const auto* position = lineUp()->getUnlockedPositionInfoByIndex(i);
        // Null for a place that is closed, empty or held by a warrior without current information.
        // Such a place is drawn by its position id, or by 0 if the line-up does not know the
        // index.
        const auto* warrior =
            position ? warriors()->getWarriorCurInfoByWID(position->getWarriorId()) : nullptr;
        const auto* place = lineUp()->getPositionInfoByIndex(i);
        if (warrior)
            m_pWarriors[i]->updateView(FriendWarrior::create(warrior), warrior->getWarriorLv(), false);
        else
            m_pWarriors[i]->updateViewUnlock(place ? place->getPosId() : 0);
    }
}

void TeamMake::updateView() {
    const ChapterInfo* chapter = friendsDungeon()->getSelectedChapter();
    // A sweep has ended the run at once.
    if (!chapter) return goTo(kTeamNavChapter);
    // These two values give three states: not done is free, done with resets left is paid, and
    // done without resets is locked. The lines below show the nodes of exactly one of them.
    const bool isDone = chapter->getIsDone(), hasResets = friendsDungeon()->getResetRest() > 0;
    setLabel(m_pTTFName, chapter->getName());
    setLabel(m_pBMFNum, "0/%u", chapter->getTurns());
    setLabel(m_pBMFGold, configText("TEAM_RESET_COST"));
    showEither(m_pNodeRush, m_pNodeConfirm, chapter->getCanRush());
    showIf({m_pNodeFree, m_pNodeFreeFont}, !isDone);
    showIf({m_pNodePayed, m_pNodePoint}, isDone && hasResets);
    showIf(m_pNodeLock, isDone && !hasResets);
    showMoreResets(isDone && !hasResets);
    showFriend();
}

void TeamMake::showFriend() {
    if (!m_friendSlot) return;
    FriendWarrior* lent = friendsDungeon()->getDungeon()->getFriendWarrior();
    // The friend's warrior is shown at a level derived from the player's, not at his own: player
    // level 20 with a multiplier of 3 gives 60.
    const int level = lent ? int(player()->getUserLv() * configUnsigned("TEAM_LEVEL_MULTIPLIER")) : 1;
    m_friendSlot->updateView(lent, level, true);
}

void TeamMake::showMoreResets(bool lacksResets) {
    // The VIP levels are searched only when resets have run out. A result of 0 then means that no
    // higher level would help, and the maximum note appears in place of the VIP hint.
    const uint32_t level = lacksResets ? levelWithMoreResets() : 0;
    setLabel(m_pBMFVip, level);
    showIf(m_pNodeVip, level > 0);
    showIf(m_pNodeMax, lacksResets && level == 0);
}

// The argument is not needed, as the friend's place is the one slot that has this page as its
// delegate.
void TeamMake::TeamFormationItemSelected(TeamFormationItem*) {
    goTo(kTeamNavFriends);
}

void TeamMake::goTo(TeamNav target) {
    if (m_delegate) m_delegate->TeamNavigateTo(target);
}

void TeamMake::callBackConfirm() {
    const ChapterInfo* chapter = friendsDungeon()->getSelectedChapter();
    const ErrorTipModel* tips = models()->getErrorTipModel();
    // The checks run from cheap to final: a friend must be chosen, the day must still match, and
    // then the resets are counted. Counting them before the day check would refuse a run on
    // yesterday's numbers.
    if (!friendsDungeon()->getDungeon()->getFriendWarrior()) return tips->showErrorTips("4313");
    // Midnight has made all runs free, which only the server tells.
    if (!friendsDungeon()->isDungeonOfToday()) return friendsDungeon()->syncDungeon();
    if (chapter && chapter->getIsDone() && friendsDungeon()->getResetRest() == 0)
        return tips->showErrorTips("4303");
    friendsDungeon()->friendGoAndResetIfNeeded();
}
