#pragma once

#include "model/avatar/AvatarPropertyInfo.h"
#include "model/drop/Drop.h"
#include "scenes/game/common/gui/ItemBox.h"
#include "scenes/game/matrix/MatrixDelegate.h"
#include "scenes/game/matrix/MatrixTypeMark.h"

/// What every page about a battle array shows of it. The page is drawn each time that it enters the scene.
class ArrayPage : public DLayer, public LayoutOwner {
public:
    void onEnter() override;

    MatrixDelegate* getDelegate() const { return m_delegate; }
    void setDelegate(MatrixDelegate* delegate) { m_delegate = delegate; }
    /// Null leaves the one that is shown.
    void setInfo(matrix::MatrixInfo* array);

protected:
    bool initWithLayout(const char* layout);
    /// Also without an array.
    virtual void updateView() = 0;

    void navigateTo(MatrixPage page) {
        if (m_delegate) m_delegate->navigateTo(page);
    }
    void showArray(const matrix::MatrixInfo& array);
    void showKind(const matrix::MatrixBaseInfo& kind);
    /// Which of its two skills that up-level has woken.
    void showSkillSteps(uint32_t upLevel);
    /// The speed or the rate that it brings, with its name.
    void showRate(Node* label, const matrix::MatrixInfo& array);
    /// "12.00" for speed, "3.25%" for any other.
    static std::string rateText(const avatar::AvatarPropertyInfo& rate);

    Ref<matrix::MatrixInfo> m_matrix;
    WeakRef<MatrixDelegate> m_delegate;

    Member<BitmapLabel> m_pLevel{this, "m_pLevel"};
    Member<BitmapLabel> m_pUpLevel{this, "m_pUpLevel"};
    Members<Node, 3> m_pTypes{this, "m_pType", 1};
    Members<MatrixTypeMark, 5> m_pMatrixTypeMarks{this, "m_pMatrixTypeMark", 1};
    // Not where it is strengthened
    Member<Node> m_pActive5{this, "m_pActive5?"};
    Member<Node> m_pDeActive5{this, "m_pDeActive5?"};
    Member<Node> m_pActive10{this, "m_pActive10?"};
    Member<Node> m_pDeActive10{this, "m_pDeActive10?"};

private:
    void closeCallBack();

    Member<DButton> m_pCloseButton{this, "m_pCloseButton"};
    Member<Node> m_pIconContainer{this, "m_pIconContainer"};
    Member<Label> m_pName{this, "m_pName"};
    Members<Node, 4> m_pBgGrades{this, "m_pBgGrade", 1};
    Members<Node, 4> m_pColorGrades{this, "m_pColorGrade?", 1};
    /// Speed, dodge, critical, block and hit.
    Members<Node, 5> m_pEquipTypes{this, "m_pEquipType?", 1};
};

/// One of the items that a step takes: how many the player has of how many.
class MatrixItemCell : public TableCell, public LayoutOwner {
public:
    bool init() override {
        return TableCell::init() && addLayout(this, "SN_ui/ccb/sn_jinjie/SN_jinjie_cell");
    }
    void onEnter() override;
    void setInfo(uint32_t itemId, uint32_t needed);
    /// Not seen when none is needed.
    void setInfoPromotion(uint32_t itemId, uint32_t needed);

private:
    void showAmounts();

    uint32_t m_itemId = 0, m_needed = 0;
    Member<ItemBox> m_pItemBox{this, "m_pItemBox"};
};
