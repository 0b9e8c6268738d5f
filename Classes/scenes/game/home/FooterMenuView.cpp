/*
 * Runs the bottom bar: its buttons lead to the features of the game, and its badges show counts
 * from the models. The buttons end in menuCallBack, which goes by the tag of the sender. Free
 * draws and available equipment are observed while the bar is on the scene, whereas the
 * achievement count is read on entering and afterwards has to be passed in through
 * updateAchievement. A touch listener of its own closes the small menu when something else is
 * touched.
 */
#include "scenes/game/home/FooterMenuView.h"

#include <algorithm>

#include "managers/DataManager.h"
#include "model/achievement/AchievementModel.h"
#include "model/item/ItemModel.h"
#include "model/lottery/LotteryModel.h"
#include "scenes/game/Game.h"

using namespace navigation;

namespace {

// Lower numbers are served earlier, which lets the bar see a touch before the buttons act on it.
constexpr int kTouchPriority = -130;
// For these features the bar is hidden: kNavSetting hides it, while kNavHome, which is not listed,
// shows it.
constexpr NavigationType kWithoutBar[] = {kNavSetting,     kNavActiveness, kNavActivity, kNavPrize,
                                          kNavChargePrize, kNavStrategy,   kNavSignin,   kNavWeeklyAward,
                                          kNavChess,       kNavMirage,     kNavLoulan};

bool isUnder(const Node* node, const eng::Touch* touch) {
    // The touch is converted into the node's own space, where its area starts at the origin, so
    // the node's position and scale need no care here. A missing node counts as not touched.
    return node && eng::Rect{Point{}, node->getContentSize()}.contains(
                       node->convertToNodeSpace(touch->getLocation()));
}

}  // namespace

bool FooterMenuView::init() {
    if (!DLayer::init()) return false;
    addLayout(this, "SN_ui/ccb/sn_home/SN_Home_xia");
    whenTapped(m_pSettingButton, this, &FooterMenuView::menuCallBack, kSetting);
    whenTapped(m_pFriendButton, this, &FooterMenuView::menuCallBack, kFriends);
    whenTapped(m_pRankButton, this, &FooterMenuView::menuCallBack, kRank);
    enableIf(m_pRankButton, true);
    return true;
}

void FooterMenuView::onEnter() {
    DLayer::onEnter();
    // Two events lead to the same update, since the number can change with the equipment or with
    // the items owned.
    models()->getItemModel()->observeOnScene(this, &FooterMenuView::updateAvailable, "available equip",
                                             "update itemNum");
    lottery()->observeOnScene(this, &FooterMenuView::updateMall, "free draws changed");
    updateAchievement(achievements()->getCurrentAchievement());
    setTouchPriority(kTouchPriority);
    setTouchEnabled(true);
}

void FooterMenuView::removeFromParentAndCleanup(bool cleanup) {
    DLayer::removeFromParentAndCleanup(cleanup);
    // Resets the drawing order, so that the bar does not bring the old one to its next parent.
    // This runs after the removal, so someone besides the parent must still hold the bar.
    setZOrder(0);
}

// --- what is shown ---

void FooterMenuView::setNavigateDisplay(NavigationType feature) {
    setVisible(std::ranges::count(kWithoutBar, feature) == 0);
}

void FooterMenuView::updateAchievement(uint32_t count) {
    showBadge(m_pAchievementLogo, m_pAchievementCount, count);
}

void FooterMenuView::updateMall() {
    showBadge(m_pMallLogo, m_pMallCount, lottery()->getFreeCount());
}

void FooterMenuView::updateAvailable() {
    // A layout may place the number beside the badge, where it is seen also at 0.
    const uint32_t count = models()->getItemModel()->getAvailableEquipNum();
    showIf(m_pAvailableBg, count > 0);
    setLabel(m_pAvailableLabel, count);
}

// --- taps ---

bool FooterMenuView::onTouchBegan(eng::Touch* touch, eng::Event*) {
    // Touches on m_pOtherButton are left out, because closing the menu here would let a toggle by
    // the same tap open it again.
    if (isSeen() && !isUnder(m_pPopMenuNode, touch) && !isUnder(m_pOtherButton, touch))
        showIf(m_pPopMenuNode, false);
    // Not claiming the touch lets it go on to whatever lies under the finger.
    return false;
}

void FooterMenuView::menuCallBack(Object* sender) {
    const int button = tagOf(sender);
    // These buttons leave the small menu, so it is closed first; the cases below return at once
    // and would skip a later line.
    if (button == kSetting || button == kFriends || button == kRank) showIf(m_pPopMenuNode, false);
    switch (button) {
        case kHome:
            return game()->NavigateTo(kNavHome);
        case kInventory:
            return game()->NavigateTo(kNavInventory);
        case kEquip:
            return game()->NavigateTo(kNavEquip);
        case kAchievement:
            return game()->NavigateTo(kNavAchievement);
        case kSetting:
            return game()->showSetting();
        case kMall:
            return game()->NavigateTo(kNavMall);
        case kMore:
            // The same button opens and closes the menu.
            return m_pPopMenuNode->setVisible(!m_pPopMenuNode->isVisible());
        case kFriends:
            return game()->NavigateTo(kNavFriends);
        case kRank:
            return game()->NavigateTo(kNavRank);
    }
}
