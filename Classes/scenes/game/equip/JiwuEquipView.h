#pragma once

#include "scenes/game/equip/BagList.h"
#include "scenes/game/equip/JiwuEquipDelegate.h"

/// A jiwu piece, which opens for the button that raises its level.
class JiwuViewCell : public BagRow<PieceRow<equip::JiwuCurInfo>, JiwuEquipDelegate> {
public:
    bool init() override;

private:
    void showPiece() override;
    void enhanceCallBack();

    Member<Node> m_pNotEquiped{this, "m_pNotEquiped"};
    Member<Label> m_pEquipedOn{this, "m_pEquipedOn"};
    Member<DButton> m_pEnhanceButton{this, "m_pEnhanceButton"};
    /// Holds the button by which a warrior takes the piece.
    Member<Node> m_pEnhanceNode{this, "m_pEnhanceNode"};
    Callbacks m_callbacks{
        this,
        {{"viewCallBack", &JiwuViewCell::viewCallBack}, {"onSelectClick", &JiwuViewCell::bottomCallBack}}};
};

/// A list of the jiwu bag.
class JiwuEquipView : public BagList<JiwuViewCell, JiwuEquipDelegate> {
public:
    static JiwuEquipView* create(JiwuEquipDelegate* host, equip::EquipType type, Size size) {
        return eng::create<JiwuEquipView>(&JiwuEquipView::initWithHost, host, type, size);
    }

private:
    void updateEquipList() override;
};
