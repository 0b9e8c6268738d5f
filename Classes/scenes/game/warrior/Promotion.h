#pragma once

#include "components/gui/UIAnimate.h"
#include "model/drop/Drop.h"
#include "scenes/game/common/gui/ItemBox.h"
#include "scenes/game/warrior/PromotionPreview.h"
#include "scenes/game/warrior/UnitPage.h"
#include "scenes/game/warrior/WarriorDelegate.h"

/// Celebrates a promotion or a rebirth with the values before and after it. It is filled before the step is
/// made, and any tap closes it.
class PromotionSettleView : public DPopup, public LayoutOwner {
public:
    bool init() override;
    void setWarriorInfo(warrior::WarriorCurInfo* warrior);
    void onTouchEnded(eng::Touch*, eng::Event*) override { closePopup(); }

private:
    PromotionPreview m_preview{this};
    Member<BitmapLabel> m_pUpLevel{this, "m_pUpLevel"};
    Member<UIAnimate> m_pAnimateUpgrade{this, "m_pAnimateUpgrade"};
    Member<UIAnimate> m_pAnimateReborn{this, "m_pAnimateReborn"};
};

/// One of the things that a promotion takes.
class PromotionListItemCell : public TableCell, public LayoutOwner {
public:
    bool init() override {
        return TableCell::init() && addLayout(this, "SN_ui/ccb/sn_jinjie/SN_jinjie_cell");
    }
    /// Souls, an item or coins.
    void setCost(drop::Drop* cost);

private:
    void showContent(std::string_view name, Node* icon, std::string_view amount);
    /// What the player has of it, and whether that is enough.
    void showStock(std::string_view name, Node* icon, uint32_t owned, uint32_t needed);

    Member<ItemBox> m_pItemBox{this, "m_pItemBox"};
};

/// What the next promotion or the rebirth of one warrior gives and takes, and the way to it.
class PromotionView : public WarriorPage {
public:
    bool init() override;
    void onEnter() override;
    void onExit() override;

private:
    void updateWarriorInfo() override;
    void updateCosts();
    void updateButtons();
    bool canStep() const;

    void confirmButtonCallBack();
    void closeCallBack() { closeAs(kPromotionView); }
    void confirmReborn(MessageType answer, DMessageBox*);
    void promotionCallBack(const Json::Value& request, const Json::Value& answer);
    void animatePlay();
    void animateEnd();
    void updateNextTalentName();

    Ref<eng::Array> m_costs = eng::Array::create();
    Ref<DList> m_costList;
    Ref<PromotionSettleView> m_settleView;
    /// Unlocked by the step that is being made.
    std::string m_nextTalentName;
    bool m_isCelebrating = false;

    PromotionPreview m_preview{this};
    Member<BitmapLabel> m_pCurUpLevel{this, "m_pCurUpLevel"};
    Member<BitmapLabel> m_pToUpLevel{this, "m_pToUpLevel"};
    Member<BitmapLabel> m_pCurUpLevelReborn{this, "m_pCurUpLevelReborn"};
    Member<BitmapLabel> m_pToUpLevelReborn{this, "m_pToUpLevelReborn"};
    Member<BitmapLabel> m_pCurrentFight{this, "m_pCurrentFight"};
    Member<BitmapLabel> m_pNextFight{this, "m_pNextFight"};
    Member<Node> m_pTableNode{this, "m_pTableNode"};
    Member<Node> m_pEffectNode{this, "m_pEffectNode"};
    Member<DButton> m_pConfirmButton{this, "m_pConfirmButton"};
    Member<DButton> m_pCancelButton{this, "m_pCancelButton"};
    Member<Node> m_pTitle{this, "m_pTitle"};
    Member<Node> m_pDesc{this, "m_pDesc"};
    Member<Node> m_pTitleReborn{this, "m_pTitleReborn"};
    Member<Node> m_pDescReborn{this, "m_pDescReborn"};
};
