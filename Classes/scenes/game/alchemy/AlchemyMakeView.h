#pragma once

#include <array>
#include <vector>

#include "scenes/game/BackKeyInterface.h"
#include "scenes/game/alchemy/AlchemyDelegate.h"
#include "scenes/game/common/DetailHolder.h"
#include "scenes/game/common/Screen.h"
#include "scenes/game/common/gui/ItemBox.h"

/// The furnace, in which the player makes pills. It has six stages; the hotter it is, the better the pill and
/// the higher its price. The fire of the stage carries each new pill into the box.
class AlchemyMakeView : public DLayer, public LayoutOwner, public BackKeyInterface {
public:
    bool init() override;
    void onEnter() override;
    /// Closes what lies over the furnace first, one view after another, and shows at once what is still being
    /// made.
    void onBackKey() override;

    void setAlchemyDelegate(AlchemyDelegate* delegate) { m_pAlchemyDelegate = delegate; }

private:
    static constexpr uint32_t kStages = 6, kPremiumStage = 5;
    /// A tab for each.
    enum Mode : uint8_t { kOne, kSeveral, kPremium, kModes };

    // What is shown.
    void updateView();
    void updataAlchemyItem();
    void setStage(uint32_t stage);
    void showDropItem(uint32_t pillId);
    void showBox(const alchemy::AlchemyBaseInfo* kind);
    void select(Mode mode);
    void selectCallBack1() { select(kOne); }
    void selectCallBack2() { select(kSeveral); }
    void selectCallBack3() { select(kPremium); }
    /// In the hottest furnace, a premium pill is an ordinary one.
    bool isPremium() const { return m_mode == kPremium && !m_isHottest; }
    uint32_t premiumLeft() const;
    void followVipLevel();

    // Making pills.
    void wishCallBack();
    void confirmShowDecompose(MessageType answer, DMessageBox*);
    void alchemyCallBack(const Json::Value& request, const Json::Value& answer);
    void alchemyGoldCallBack(const Json::Value& request, const Json::Value& answer);
    void alchemyTimesCallBack(const Json::Value& request, const Json::Value& answer);
    /// The tabs only wait for the server; the buttons also for the fire.
    void enableTabs(bool enabled);
    void enableButtons(bool enabled);
    void waitForFire();

    // The way of a pill.
    void fly(uint32_t stage, uint32_t pillId);
    void endFlyAction(uint32_t pillId);
    void callFires();
    void dropNext();
    void finishDropAni();

    // Ways out.
    void iteminfoCallBack();
    void goAlchemyViewCallBack();
    void equipCallBack();
    void closeViewCallBack();

    WeakRef<AlchemyDelegate> m_pAlchemyDelegate;
    Ref<DetailHolder> m_details;
    Mode m_mode = kOne;
    bool m_isHottest = false;
    uint32_t m_shownPill = 0;
    std::array<Point, kStages> m_homes;
    Point m_blueHome;

    /// Of several that were made at once: the kind, and the stage at which it was made.
    struct Made {
        uint32_t pillId, stage;
    };
    std::vector<Made> m_made;
    size_t m_nextMade = 0;
    bool m_isDropping = false;
    int32_t m_nDropUUID = 0;

    Member<DButton> m_pWishButton{this, "m_pWishButton"};
    Member<DButton> m_pBtnEquip{this, "m_pBtnEquip"};
    Member<DButton> m_pCloseButton{this, "m_pCloseButton"};
    Member<MenuItem> m_pStop{this, "m_pStop"};
    Members<DButton, kModes> m_pSelectButtons{this, "m_pSelectButton", 1};
    Members<MenuItem, kModes> m_pSelectMenus{this, "m_pSelectMenu", 1};

    Member<Label> m_pChiNum{this, "m_pChiNum"};
    Member<Label> m_pNeedChiNum{this, "m_pNeedChiNum"};
    Member<BitmapLabel> m_pNeedYuanbao{this, "m_pNeedYuanbao"};
    Member<BitmapLabel> m_pVipCount{this, "m_pVipCount"};
    /// What the present stage may yield.
    Members<Node, 4> m_grades{this, {"m_pGreen", "m_pBlue", "m_pPurple", "m_pOrange"}};

    Members<UIAnimate, kStages> m_pFires{this, "m_pFire", 1};
    Member<UIAnimate> m_pBlueFire{this, "m_pBlueFire"};
    Member<ItemBox> m_pItemBox{this, "m_pItemBox"};
    Member<Node> m_pItemNone{this, "m_pItemNone"};
    Member<Node> m_pMoZhi{this, "m_pMoZhi"};

    Callbacks m_callbacks{this,
                          {{"stopCallBack", &AlchemyMakeView::finishDropAni},
                           {"iteminfoCallBack", &AlchemyMakeView::iteminfoCallBack},
                           {"selectCallBack1", &AlchemyMakeView::selectCallBack1},
                           {"selectCallBack2", &AlchemyMakeView::selectCallBack2},
                           {"selectCallBack3", &AlchemyMakeView::selectCallBack3},
                           {"goAlchemyViewCallBack", &AlchemyMakeView::goAlchemyViewCallBack}}};
};
