#pragma once

#include "managers/TipsManager.h"
#include "model/equip/EquipCurInfo.h"
#include "scenes/game/common/Screen.h"

/// Who wears the piece, a warrior or a pet; empty for nobody, and when he is not found.
std::string wearerOf(const equip::EquipCurInfo* piece);
std::string wearerOf(const equip::JiwuCurInfo* piece);
/// The warrior of the place that wears the piece, also when it is the pet's.
std::string warriorAtPlaceOf(const equip::EquipCurInfo* piece);

/// What every list of equipment and of jiwu shows of a piece. A list's own row adds the rest:
///
///     class JiwuSelectViewCell : public PieceRow<equip::JiwuCurInfo> {
///         void showPiece() override { fill(m_pContainer, ...); showWearer(m_pEquipedOn, ...); }
template <class Piece>
class PieceRow : public TableCell, public LayoutOwner {
public:
    Piece* getEquipInfo() const { return m_piece; }
    /// Shown anew each time, since what it is compared with may have changed.
    void setEquipInfo(Piece* piece) {
        if (m_piece == piece) return updateCellView();
        showRecord(m_piece, piece, this, &PieceRow::updateCellView, "update equipInfo");
    }

    void updateCellView() {
        if (!m_piece || !m_piece->getBaseInfo()) return BaseTips::error(tr("EquipInfoError"));
        setLabel(m_pEquipName, m_piece->getBaseInfo()->getEquipName());
        setLabel(m_pLevel, m_piece->getLevel());
        showOnly(m_grades, int64_t(m_piece->getBaseInfo()->getEquipGrade()) - 1);
        showPiece();
    }

protected:
    virtual void showPiece() = 0;

    Ref<Piece> m_piece;
    Member<Node> m_pContainer{this, "m_pContainer"};

private:
    Member<Label> m_pEquipName{this, "m_pEquipName"};
    Member<BitmapLabel> m_pLevel{this, "m_pLevel"};
    Members<Node, 4> m_grades{this, {"m_pGradeGreen", "m_pGradeBlue", "m_pGradePurple", "m_pGradeOrange"}};
};
