#pragma once

#include "scenes/game/common/FateHeads.h"
#include "scenes/game/common/gui/SkillBox.h"
#include "scenes/game/matrix/ArrayPage.h"

/// A battle array with its slots, fate and skill, and the ways to strengthen it. It also shows a kind that
/// nobody owns yet, another player's, and that there is none.
class MatrixView : public ArrayPage {
public:
    bool init() override;
    void onEnter() override;
    void onExit() override;

    /// Null shows that there is none.
    void setInfo(matrix::MatrixInfo* array);
    void setInfo(matrix::MatrixBaseInfo* kind);

private:
    void updateView() override;
    void setMatrixNull(bool isNone);
    void showKindAlone();
    /// Leaves nothing that could be done with another player's.
    void setOtherMatrix();
    void showSkill(uint32_t skillId, bool isAwake);
    void updateBaseInfo(const matrix::MatrixBaseInfo& kind);
    bool isOthers() const { return m_delegate && m_delegate->getCreateType() == kMatrixOfOther; }

    void btnCallBack(Object* sender) { navigateTo(MatrixPage(tagOf(sender))); }
    void selectCallBack() { navigateTo(kMatrixPageSelect); }
    void setCallBack();
    void skillCallBack(Object* sender);
    void ruleCallBack();

    /// Set while a kind is shown in place of an array.
    Ref<matrix::MatrixBaseInfo> m_kind;
    std::vector<uint32_t> m_fateWarriors;
    Ref<DList> m_fateHeads;
    WeakRef<Node> m_skillPage;

    Member<eng::ScrollView> m_pScrollView{this, "m_pScrollView"};
    Members<DButton, 3> m_pageButtons{this, {"m_pLeftButton", "m_pMiddleButton", "m_pRightButton"}};
    Member<DButton> m_pBtnSet{this, "m_pBtnSet"};
    Member<DButton> m_pBtnSelect{this, "m_pBtnSelect"};
    Member<Node> m_pMenuBook{this, "m_pMenuBook"};
    Member<Node> m_pMatrixContainer{this, "m_pMatrixContainer"};
    Member<Node> m_pFateContainer{this, "m_pFateContainer"};
    Member<BitmapLabel> m_pAttackLabel{this, "m_pAttackLabel"};
    Member<BitmapLabel> m_pDefenceLabel{this, "m_pDefenceLabel"};
    Member<BitmapLabel> m_pHpLabel{this, "m_pHpLabel"};
    Member<BitmapLabel> m_pSpeedLabel{this, "m_pSpeedLabel"};
    Members<Node, 3> m_pRestrains{this, "m_pRestrain", 1};
    Members<DProgressBar, 4> m_pProgressBars{this, "m_pProgressBar?", 1, {2, "m_pProgressBar?"}};
    Member<Node> m_pActive{this, "m_pActive"};
    Member<Node> m_pDeActive{this, "m_pDeActive"};
    Member<Node> m_pFateless{this, "m_pFateless"};
    Member<Node> m_pMatrixLess{this, "m_pMatrixLess"};
    Member<Node> m_pMarkNull{this, "m_pMarkNull"};
    Member<Node> m_pFateNull{this, "m_pFateNull"};
    Member<Node> m_pRestrainNull{this, "m_pRestrainNull"};
    Member<Node> m_pUnknown{this, "m_pUnknown"};
    Member<Node> m_pSelectNode{this, "m_pSelectNode"};
    Member<SkillBox> m_pSkillBox{this, "m_pSkillBox"};
    Member<Label> m_pFateDesc{this, "m_pFateDesc"};
    Callbacks m_callbacks{this, {{"ruleCallBack", &MatrixView::ruleCallBack}}};
};
