#pragma once

#include "scenes/game/common/gui/EquipTypeMark.h"
#include "scenes/game/equip/PieceRow.h"

namespace matrix {
class MatrixInfo;
}

/// What the lists of the player's own equipment show of a piece, or of a battle array, which is kept among
/// the equipment. They share one layout; a list's own row adds its buttons.
class EquipRow : public PieceRow<equip::EquipCurInfo> {
public:
    bool init() override;

protected:
    void showPiece() override;
    /// Those of any other type than a battle array.
    virtual void showEquipment();
    virtual void showArray(const matrix::MatrixInfo& array);
    bool isArray() const { return m_piece->getEquipType() == equip::kEquipTypeMatrix; }

    Member<Node> m_pNotEquiped{this, "m_pNotEquiped"};
    Member<Label> m_pName{this, "m_pName"};
    Member<Node> m_pSellNode{this, "m_pSellNode"};
    Member<Node> m_pFightNode{this, "m_pFightNode"};
    /// Holds the button of a treasure or a battle array, with one of three captions.
    Member<Node> m_pEnhanceNode{this, "m_pEnhanceNode"};
    Member<DButton> m_pEnhanceButton{this, "m_pEnhanceButton"};
    Member<Node> m_pTxtTunshi{this, "m_pTxtTunshi"};
    Member<Node> m_pMatrixFont{this, "m_pMatrixFont"};
    Member<Node> m_pMatrixActiveFont{this, "m_pMatrixActiveFont"};

private:
    void showUpLevel(int level);

    Member<BitmapLabel> m_pProperty{this, "m_pProperty"};
    Member<BitmapLabel> m_pRefineLevel{this, "m_pRefineLevel"};

    Member<Node> m_pQualityNode{this, "m_pQualityNode"};
    Member<BitmapLabel> m_pZizhiNum{this, "m_pZizhiNum"};
    /// What a piece raises; a battle array has a mark of its own for that.
    Member<Node> m_pOldType{this, "m_pOldType"};
    Members<Node, 8> m_pEquipTypes{this, "m_pEquipType", 1};
    Member<EquipTypeMark> m_pEquipTypeMark{this, "m_pEquipTypeMark"};
    /// What most of an array's places raise.
    Member<Node> m_pMatrixMarkNode{this, "m_pMatrixMarkNode"};
    Members<Node, 3> m_pTypes{this, "m_pType", 1};
};
