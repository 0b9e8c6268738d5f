#pragma once

#include "model/sword/SwordModel.h"
#include "scenes/game/common/Screen.h"

/// The sword of the player or of another, as a part of the page of a line-up. Ten levels make a tier: a ball
/// lights for each of them.
class SwordView : public DLayer, public LayoutOwner {
public:
    bool init() override;
    void onEnter() override;
    void setInfo(sword::UserInfo* sword);

private:
    static constexpr int kLevelsPerTier = 10, kHighestTier = 3;

    bool isOwn() const;
    void updateView();
    /// All that stands beside the sword itself.
    void showFigures();
    void showBonuses();
    void showValues(const sword::LocalInfo* now, const sword::LocalInfo* next);
    void showProgress(const sword::LocalInfo* now);
    void showCosts(const sword::LocalInfo* next);

    void onUpgrade();
    void openPopup();
    void upCallBack();
    void confirmCallBack(MessageType answer, DMessageBox* box);
    void ruleCallBack();

    Ref<sword::UserInfo> m_sword;

    Member<UIAnimate> m_pSword{this, "m_pSword"};
    Members<UIAnimate, kLevelsPerTier> m_pBalls{this, "m_pBall", 1};
    Member<Node> m_pBook{this, "m_pBook"};
    Member<BitmapLabel> m_pAttack{this, "m_pAttack"};
    Member<BitmapLabel> m_pDefence{this, "m_pDefence"};
    Member<BitmapLabel> m_pHp{this, "m_pHp"};
    // What the next level adds.
    Member<BitmapLabel> m_pAddAttack{this, "m_pAddAttack"};
    Member<BitmapLabel> m_pAddDefence{this, "m_pAddDefence"};
    Member<BitmapLabel> m_pAddHp{this, "m_pAddHp"};
    // The extra bonuses
    Members<Node, SwordModel::kBonusCount> m_pActives{this, "m_pActive", 1};
    Members<Node, SwordModel::kBonusCount> m_pDeActives{this, "m_pDeActive", 1};
    Members<Label, SwordModel::kBonusCount> m_pDescs{this, "m_pDesc", 1};
    // Only for the owner
    Member<Node> m_pOwner{this, "m_pOwner"};
    Member<DProgressBar> m_pProgressBar{this, "m_pProgressBar"};
    Member<Label> m_pProgressLabel{this, "m_pProgressLabel"};
    Member<Node> m_pIconCoin{this, "m_pIconCoin"};
    Member<Node> m_pIconPoint{this, "m_pIconPoint"};
    Member<BitmapLabel> m_pCost1{this, "m_pCost1"};
    Member<BitmapLabel> m_pCost2{this, "m_pCost2"};
    Member<DButton> m_pButton{this, "m_pButton"};
};

/// The rules of the sword.
class SwordRuleView : public DPopup, public LayoutOwner {
public:
    using DPopup::init;
    bool init() override;

private:
    Member<DButton> m_pConfirmButton{this, "m_pConfirmButton"};
};
