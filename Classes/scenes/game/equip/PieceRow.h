#pragma once

#include "managers/TipsManager.h"
#include "model/equip/EquipCurInfo.h"
#include "scenes/game/common/Screen.h"

/// Who wears the piece, a warrior or a pet; empty for nobody, and when he is not found.
std::string wearerOf(const equip::EquipCurInfo* piece);
std::string wearerOf(const equip::JiwuCurInfo* piece);
/// The warrior of the place that wears the piece, also when it is the pet's.
std::string warriorAtPlaceOf(const equip::EquipCurInfo* piece);
/// Whether somebody wears the piece, at a place of the line-up that is known.
bool isWorn(const equip::EquipCurInfo* piece);
inline bool isWorn(const equip::JiwuCurInfo* piece) {
    return piece->isEquiped();
}

/// What every list of equipment and of jiwu shows of a piece. A list's own row adds the rest:
///
///     class JiwuSelectViewCell : public PieceRow<equip::JiwuCurInfo> {
///         void showPiece() override { fill(m_pContainer, ...); showWearer(m_pEquipedOn, wearerOf(m_piece));
///         }
template <class Piece>
class PieceRow : public TableCell, public LayoutOwner {
public:
    using Record = Piece;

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
    /// Shows the name with the mark of a worn piece; any other may have a mark of its own.
    void showWearer(Node* label, std::string_view name, Node* notWorn = nullptr) {
        const bool worn = isWorn(m_piece);
        setLabel(label, name);
        showIf({m_pIsEquiped, label}, worn);
        showIf(notWorn, !worn);
    }

    Ref<Piece> m_piece;
    Member<Node> m_pContainer{this, "m_pContainer"};
    Member<Node> m_pIsEquiped{this, "m_pIsEquiped"};

private:
    Member<Label> m_pEquipName{this, "m_pEquipName"};
    Member<BitmapLabel> m_pLevel{this, "m_pLevel"};
    Members<Node, 4> m_grades{this, {"m_pGradeGreen", "m_pGradeBlue", "m_pGradePurple", "m_pGradeOrange"}};
};
