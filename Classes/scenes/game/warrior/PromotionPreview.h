#pragma once

#include "scenes/game/warrior/WarriorCard.h"

/// A warrior as he is and as his next promotion or rebirth would make him, as a part of the layout's owner.
class PromotionPreview {
public:
    explicit PromotionPreview(LayoutOwner* owner);
    void show(warrior::WarriorCurInfo* warrior, Node* picture);

private:
    /// Attack, defence, health and potential.
    static constexpr size_t kValues = 4;

    WarriorCard m_card;
    Member<WarriorGradeBg> m_pWarriorGradeBg;
    Members<Node, 5> m_pColorGrades;
    Member<BitmapLabel> m_pCurUpLevel;
    Member<BitmapLabel> m_pToUpLevel;
    Members<BitmapLabel, kValues> m_values;
    Members<BitmapLabel, kValues> m_nextValues;
    Members<Node, kValues> m_rises;
};
