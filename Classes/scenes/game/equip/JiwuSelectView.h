/*
 * Adapts the common list for picking a piece to jiwu, adding only the row, the order and the
 * listener.
 */
#pragma once

#include "scenes/game/equip/EquipSelectDelegates.h"
#include "scenes/game/equip/PieceSelectView.h"

class JiwuSelectViewCell : public PickRow<equip::JiwuCurInfo> {
public:
    bool init() override;

private:
    void showPiece() override;

    Member<Label> m_pEquipedOn{this, "m_pEquipedOn"};
    Member<Node> m_pBottom{this, "m_pBottom"};
};

/// The jiwu for a slot of a warrior.
class JiwuSelectView : public PieceSelectView<JiwuSelectViewCell> {
public:
    void setJiwuSelecteDelegate(JiwuSelecteDelegate* delegate) { m_delegate = delegate; }

private:
    Rank rankOf(const equip::JiwuCurInfo* piece) const override;
    void handOver(equip::JiwuCurInfo* piece) override;

    // Weak, so the list does not keep its listener alive; handOver does nothing without one.
    WeakRef<JiwuSelecteDelegate> m_delegate;
};
