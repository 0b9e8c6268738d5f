/*
 * Shows the award for the player's present level and offers either a plain confirmation or a way
 * to the formation. The first onEnter builds the layout, fills it, plays the sound and reports the
 * level-up; later entries skip all that. Removal from the parent posts the notice that the popup
 * has gone.
 */
#include "scenes/game/user/UserLevelup.h"

#include <utility>

#include "managers/DataManager.h"
#include "managers/PlatformManager.h"
#include "managers/TipsManager.h"
#include "model/ConfigModel.h"
#include "model/user/UserModel.h"
#include "scenes/game/Game.h"

void UserLevelup::onEnter() {
    // It enters again after a battle.
    if (!std::exchange(m_presented, true)) present();
    DPopup::onEnter();
}

void UserLevelup::present() {
    constexpr int kSceneLevelUp = 2;
    addLayout(this, "SN_ui/ccb/sn_jssj/SN_jssj");
    updateInfo();
    closes(m_pConfirmButton, this);
    whenTapped(m_pFormationButton, this, &UserLevelup::onNavBut);
    playSfx(configText("user_lvup_sfx"));
    publisher()->collectUserInfo(kSceneLevelUp);
}

void UserLevelup::updateInfo() {
    const UserModel* users = models()->getUserModel();
    // The award is looked up by level. If the tables have none, an error is shown and the labels
    // and buttons stay as the layout has them.
    const user_zelk::UserUpAward* award = users->getUserUpAwardByLv(player()->getUserLv());
    if (!award) return BaseTips::error("升级奖励信息配置错误");
    setLabel(m_pLevel, award->getUserLv());
    setLabel(m_awardPoints, award->getPoints());
    setLabel(m_awardCoins, award->getCoins());
    setLabel(m_maxPower, player()->getMaxPower());
    setLabel(m_pEndurance, player()->getMaxEndu());
    setLabel(m_unlockWarriorNum, award->getUnlockPosNum());

    const user_zelk::UserUpAward* below = users->getUserUpAwardByLv(award->getUserLv() - 1);
    // Compares with the level below: 4 positions after 3 offers the formation button, 4 after 4
    // the confirm button. So does a level with no entry below it.
    const bool opensPosition = below && award->getUnlockPosNum() > below->getUnlockPosNum();
    showEither(m_pFormationNode, m_pConfirmNode, opensPosition);
}

/// A new day may take it away as well as the player.
void UserLevelup::removeFromParentAndCleanup(bool cleanup) {
    // Removal may drop the last reference, so the popup is held until the notice is posted.
    const Ref<UserLevelup> hold(this);
    DPopup::removeFromParentAndCleanup(cleanup);
    postToGame("hide levelup");
}

void UserLevelup::onNavBut() {
    game()->NavigateTo(navigation::kNavChangeFormation);
    if (isOpening()) closePopup();
}
