#pragma once

#include "model/navigation/NavigationType.h"
#include "scenes/game/common/Screen.h"

/// The bar at the bottom of the game scene, with a small menu behind its "more" button.
class FooterMenuView : public DLayer, public LayoutOwner {
public:
    bool init() override;
    void onEnter() override;
    void removeFromParentAndCleanup(bool cleanup) override;
    /// Hears every touch before the others do, and claims none: one beside the small menu closes it.
    bool onTouchBegan(eng::Touch* touch, eng::Event*) override;

    /// Shows the bar, unless the feature needs the whole screen.
    void setNavigateDisplay(navigation::NavigationType feature);
    void updateAchievement(uint32_t count);

private:
    /// The tags of the buttons.
    enum Button { kHome, kInventory, kEquip, kAchievement, kSetting, kMall, kMore, kFriends, kRank };

    void updateMall();
    void updateAvailable();
    void menuCallBack(Object* sender);

    Member<Node> m_pPopMenuNode{this, "m_pPopMenuNode"};
    Member<ImageMenuItem> m_pOtherButton{this, "m_pOtherButton"};
    Member<DButton> m_pSettingButton{this, "m_pSettingButton"};
    Member<DButton> m_pFriendButton{this, "m_pFriendButton"};
    Member<DButton> m_pRankButton{this, "m_pRankButton"};
    Member<Node> m_pAchievementLogo{this, "m_pAchievementLogo"};
    Member<BitmapLabel> m_pAchievementCount{this, "m_pAchievementCount"};
    Member<Node> m_pMallLogo{this, "m_pMallLogo"};
    Member<BitmapLabel> m_pMallCount{this, "m_pMallCount"};
    Member<Node> m_pAvailableBg{this, "m_pAvailableBg"};
    Member<BitmapLabel> m_pAvailableLabel{this, "m_pAvailableLabel"};
    Callbacks m_callbacks{this, {{"callBackFooter", &FooterMenuView::menuCallBack}}};
};
