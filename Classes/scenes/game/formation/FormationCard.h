#pragma once

#include "model/formation/PositionInfo.h"
#include "model/warrior/PetCurInfo.h"
#include "model/warrior/WarriorCurInfo.h"
#include "scenes/game/common/Screen.h"

class FormationView;

/// The full figure of the warrior or the pet at a position of a line-up. On the player's own page a tap opens
/// his details, or asks who is to fill the empty position.
template <class Unit>
class FormationCard : public Node, public LayoutOwner {
public:
    bool init() override;

    /// Null on the page of another player, where a card does nothing.
    void setDelegate(FormationView* page) { m_delegate = page; }
    void setPositionInfo(formation::PositionInfo* position) { m_position = position; }
    /// Null for nobody.
    void setWarriorInfo(Unit* unit);
    /// 0 for nobody.
    uint32_t getWid() const { return m_unit ? m_unit->getWid() : 0; }

private:
    void updateView();
    void touchWarrior();

    FormationView* m_delegate = nullptr;
    Ref<formation::PositionInfo> m_position;
    Ref<Unit> m_unit;

    Member<Node> m_pWarrior{this, "m_pWarrior"};
    Member<Node> m_pContainer{this, "m_pContainer"};
    Member<Sprite> m_pTouchToChange{this, "m_pTouchToChange"};
    Callbacks m_callbacks{this, {{"touchWarrior", &FormationCard::touchWarrior}}};
};

using FormationWarriorInfoView = FormationCard<warrior::WarriorCurInfo>;
using FormationPetInfoView = FormationCard<warrior::PetCurInfo>;
