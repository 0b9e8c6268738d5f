#pragma once

#include "core/Array.h"
#include "scenes/game/common/Screen.h"
#include "scenes/game/user/UserDetailDelegate.h"

namespace user_zelk {
class UserInfo;
class UserInfoDiff;

enum UserInfoDisplayType : int { kUserInfoFull, kUserInfoSimple };
}  // namespace user_zelk

/// The bar at the top of the screen that shows the player. There is one for a login, and it travels: a screen
/// that wants it takes it from whoever had it before.
///
///     UserInfoView::showIn(this);
class UserInfoView : public DLayer, public LayoutOwner, public UserDetailDelegate, public DPopupDelegate {
public:
    static UserInfoView* sharedUserInfoView();
    /// Also takes it off its screen.
    static void purgeUserInfoView();
    static void showIn(Node* screen, user_zelk::UserInfoDisplayType type = user_zelk::kUserInfoFull,
                       int zOrder = 0);

    bool init() override;
    void onEnter() override;
    void onExit() override;
    /// The bar goes back to its full layout.
    void removeFromParentAndCleanup(bool cleanup) override;
    void setDisplayType(user_zelk::UserInfoDisplayType type);

    /// Keeps a gain that the player already has out of the numbers, until its animation has ended.
    void addDiff(user_zelk::UserInfoDiff* diff);
    void removeDiff(user_zelk::UserInfoDiff* diff);
    void updateUserInfo();

    void userDetailsCallBack();
    /// Leads to the feature whose id is the sender's tag.
    void menuCallBack(Object* sender);

    void willShowVipView(UserDetail*) override {}
    void onPopupClose(DPopup*) override {}

private:
    struct Amounts {
        int64_t exp, points, coins, power;
    };
    /// What the player has, without what is held back.
    Amounts diffValue() const;
    void updateFullInfo();
    void updateSimpleInfo();
    void showTime(float = 0);
    void addPow();
    void addEndu();

    Ref<user_zelk::UserInfo> m_user;
    eng::Array m_diffs;
    user_zelk::UserInfoDisplayType m_eDisplayType = user_zelk::kUserInfoFull;
    Ref<Node> m_fullRoot, m_simpleRoot;

    Member<Label> m_name{this, "username"};
    Member<BitmapLabel> m_level{this, "level"};
    Member<BitmapLabel> m_vipLevel{this, "vipLevel"};
    Member<BitmapLabel> m_power{this, "power"};
    Member<BitmapLabel> m_pBMFEndu{this, "m_pBMFEndu"};
    Member<BitmapLabel> m_points{this, "points"};
    Member<BitmapLabel> m_coins{this, "coins"};
    Member<BitmapLabel> m_pBMFTime{this, "m_pBMFTime"};
    Member<DProgressBar> m_expLine{this, "expline"};
    Member<DProgressBar> m_pPBPower{this, "m_pPBPower"};
    Member<DProgressBar> m_pPBEndu{this, "m_pPBEndu"};
    Member<Node> m_pPowerNode{this, "m_pPowerNode"};
    Member<Node> m_pEnduranceNode{this, "m_pEnduranceNode"};
    Member<Label> m_simpleName{this, "username_simple"};
    Member<BitmapLabel> m_simpleCoins{this, "coins_simple"};
    Member<BitmapLabel> m_simplePoints{this, "points_simple"};
    Callbacks m_callbacks{this, {{"userDetailsCallBack", &UserInfoView::userDetailsCallBack}}};
};
