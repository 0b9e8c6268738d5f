#pragma once

#include "model/otherformation/FormationInfo.h"
#include "scenes/game/formation/LineUpPage.h"
#include "scenes/game/formation/RiravuFateListView.h"
#include "scenes/game/friend/FriendFormationListView.h"

/// Who shows the page of another player's line-up.
class FriendFormationViewDelegate {
public:
    virtual ~FriendFormationViewDelegate() = default;
    virtual void close() = 0;
};

/// Another player's line-up, to be looked at only.
class FriendFormationView : public LineUpPage {
public:
    /// Begins with the equipment, or else with the pills.
    static FriendFormationView* create(bool showsEquipment);
    void onEnter() override;

    void setDelegate(FriendFormationViewDelegate* delegate) { m_delegate = delegate; }
    /// Of a player or of a robot. The page draws it when it enters the scene.
    void showOtherAndRobotFormation(otherFormation::FormationInfo* formation);
    void updateFormation();

    void setCurrentPage(uint8_t page) override;
    void showSwordView(bool show) override;
    void showMatrixView() override;

private:
    bool initWithSlots(bool showsEquipment);
    void onClose();

    unsigned positionCount() const override;
    formation::PositionInfo* positionAt(unsigned index) const override;
    void showCards(unsigned index, formation::PositionInfo* position) override;

    void updateInfo() override;
    void updateWarriorInfo(formation::PositionInfo* position, otherFormation::WarriorPropInfo* warrior);
    void updatePetInfo(formation::PositionInfo* position);
    void showSkills(const otherFormation::WarriorPropInfo* warrior);
    void showWorn(EquipBox& box, equip::EquipCurInfo* piece);
    void updateFates() override;
    void partnerViewUpdate() override;

    WeakRef<FriendFormationViewDelegate> m_delegate;
    Ref<otherFormation::FormationInfo> m_formation;
    Ref<FriendFormationListView> m_positions;
    Ref<FriendRiravuFateListView> m_fates;

    Member<Node> m_pChangeFormationMenu{this, "m_pChangeFormationMenu"};
    Member<Node> m_pButtonsNode{this, "m_pButtonsNode"};
    Member<Node> m_pJiwuBox{this, "m_pJiwuBox"};
    Members<EquipBox, kEquipSlots> m_pJiwuBoxes{this, "m_pJiwuBox", 1};
};
