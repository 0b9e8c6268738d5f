#pragma once

#include "scenes/game/alchemy/AlchemySelecteDelegate.h"
#include "scenes/game/equip/EquipSelectDelegates.h"
#include "scenes/game/warrior/WarriorDelegate.h"

namespace formation {
class PositionInfo;
}

/// What the next choice of a warrior or a pet is for.
enum LastPage : uint32_t {
    /// A place on the board.
    kLastPageChangeFormation,
    kLastPageFormation,
    kLastPagePartner,
    /// A warrior who supports a pet.
    kLastPagePetRiravu,
};

/// What the views of the line-up ask of its root screen.
class FormationDelegate : public WarriorDelegate, public EquipSelecteDelegate, public AlchemySelecteDelegate {
public:
    LastPage getLastPage() const { return m_lastPage; }
    void setLastPage(LastPage page) { m_lastPage = page; }

    virtual void showFormationView() = 0;
    virtual void showChangeFormationView() = 0;
    // Where a position may be null, the one that was shown last is meant.
    /// `lastProperty` is the value of the piece that is worn now.
    virtual void showEquipSelectView(eng::Array* equips, formation::PositionInfo* position,
                                     uint32_t lastProperty, equip::EquipToType wearer) = 0;
    virtual void showEquipInfoView(uint32_t equipId, formation::PositionInfo* position) = 0;
    virtual void showEquipEnhanceView(uint32_t equipId) = 0;
    virtual void showEquipRefineView(uint32_t equipId) = 0;
    /// The slot's id is that of the place that the last page names.
    virtual void joinFormation(uint32_t /*warriorId*/, uint32_t /*slotId*/) {}
    virtual void joinPetFormation(uint32_t /*petId*/, uint32_t /*positionId*/) {}
    virtual void showAlchemySelectView(formation::PositionInfo* position) = 0;
    virtual void showAlchemyInfoView(uint32_t pillId, formation::PositionInfo* position) = 0;
    virtual void showAlchemyEnhanceView(uint32_t pillId) = 0;

private:
    LastPage m_lastPage = kLastPageChangeFormation;
};
