#pragma once

#include "scenes/game/equip/EquipSelectDelegates.h"
#include "scenes/game/equip/PieceSelectView.h"

/// A candidate: what it raises, and how that compares with the piece it would replace.
class FormationEquipSelectViewCell : public PickRow<equip::EquipCurInfo> {
public:
    bool init() override { return initWithLayout("SN_ui/ccb/sn_zhenrong/SN_zhenrong_zb_cell"); }
    void setFate(bool isInFate) { showIf(m_pFateMark, isInFate); }
    void setRecommond(bool isBest) { showIf(m_pRecommondMark, isBest); }
    /// Counts from the next piece on.
    void setEquipLastProperty(uint32_t value) { m_lastProperty = value; }

private:
    void showPiece() override;
    void showDifference(int32_t difference);

    uint32_t m_lastProperty = 0;

    Member<Label> m_pEquipedOn{this, "m_pEquipedOn"};
    Member<BitmapLabel> m_pProperty{this, "m_pProperty"};
    Members<Node, 8> m_pEquipTypes{this, "m_pEquipType", 1};
    Member<Node> m_pPropertyAddMark{this, "m_pPropertyAddMark"};
    Member<BitmapLabel> m_pAddAmount{this, "m_pAddAmount"};
    Member<Node> m_pPropertyReduceMark{this, "m_pPropertyReduceMark"};
    Member<BitmapLabel> m_pReduceAmount{this, "m_pReduceAmount"};
    Member<BitmapLabel> m_pPropNoChange{this, "m_pPropNoChange"};
    Member<Node> m_pRecommondMark{this, "m_pRecommondMark"};
    Member<Node> m_pFateMark{this, "m_pFateMark"};
};

/// The equipment for a slot of the line-up:
///
///     view->setEquipLastProperty(value of what is worn there);
///     view->setEquipTargetType(equip::kEquipToTypeHero);
///     view->setEquipList(candidates, warriorId);
///
/// Those in a fate with the warrior come first.
class EquipSelectView : public PieceSelectView<FormationEquipSelectViewCell> {
public:
    void setEquipSelecteDelegate(EquipSelecteDelegate* delegate) { m_delegate = delegate; }
    void setEquipTargetType(equip::EquipToType type) { m_targetType = type; }
    void setEquipLastProperty(uint32_t value) { m_lastProperty = value; }

private:
    /// Marks those in a fate.
    void prepare(uint32_t warriorId) override;
    Rank rankOf(const equip::EquipCurInfo* piece) const override;
    void showRow(FormationEquipSelectViewCell* row, unsigned index) override;
    void handOver(equip::EquipCurInfo* piece) override;

    WeakRef<EquipSelecteDelegate> m_delegate;
    equip::EquipToType m_targetType = equip::kEquipToTypeHero;
    uint32_t m_lastProperty = 0;
};
