#pragma once

#include "model/formation/PositionInfo.h"
#include "scenes/game/BackKeyInterface.h"
#include "scenes/game/common/DetailHolder.h"
#include "scenes/game/common/Screen.h"
#include "scenes/game/formation/ChangeFormationView.h"
#include "scenes/game/formation/FormationDelegate.h"
#include "scenes/game/formation/FormationView.h"

/// The player's line-up: the page of one position after another, or the board on which they change places.
/// What either of them opens lies over it, one view at a time. The user object may be an `Integer`, the
/// warrior to begin with.
class Formation : public DLayer, public FormationDelegate, public BackKeyInterface {
public:
    bool init() override;
    void onEnter() override;
    void onBackKey() override;
    /// The page gets no touches while anything lies over it.
    bool dTouchBegan(eng::Touch* touch, eng::Event* event, bool* claimed) override;

    /// Whether the page begins with the equipment of a position; otherwise with its pills.
    void setShowEqu(bool shown) { m_showEqu = shown; }
    /// Begins with the warrior that the former one shows.
    void goOnFrom(const Formation& former);

    void showFormationView() override;
    void showChangeFormationView() override;

    void showInfoView(WarriorViewType type, warrior::WarriorCurInfo* warrior, Object* object) override;
    void showPetInfoView(WarriorViewType type, warrior::PetCurInfo* pet, Object* object) override;
    void closeInfoView(WarriorViewType type) override;
    void joinFormation(uint32_t warriorId, uint32_t slotId) override;
    void joinPetFormation(uint32_t petId, uint32_t positionId) override;

    void showEquipSelectView(eng::Array* equips, formation::PositionInfo* position, uint32_t lastProperty,
                             equip::EquipToType wearer) override;
    void showEquipInfoView(uint32_t equipId, formation::PositionInfo* position) override;
    void showEquipEnhanceView(uint32_t equipId) override;
    void showEquipRefineView(uint32_t equipId) override;
    void selectedEquip(equip::EquipCurInfo* equip, equip::EquipToType wearer) override;

    void showAlchemySelectView(formation::PositionInfo* position) override;
    void showAlchemyInfoView(uint32_t pillId, formation::PositionInfo* position) override;
    void showAlchemyEnhanceView(uint32_t pillId) override;
    void selectedAlchemy(alchemy::AlchemyCurInfo* pill) override;

private:
    /// In place of the other page and all that lies over it.
    void showPage(Node* page);
    /// Over the page, which a list to pick from hides.
    void showPicker(Node* view);
    Node* pageFor(WarriorViewType type, warrior::WarriorCurInfo* warrior, Object* object);
    Node* pageFor(WarriorViewType type, warrior::PetCurInfo* pet, Object* object);
    Node* gemPage(warrior::WarriorCurInfo* warrior);
    template <class Picker>
    Picker* picker(Object* position);
    /// Null, as a fault, when there was none before either.
    formation::PositionInfo* select(formation::PositionInfo* position);
    /// The line-up opens at the warrior of the selected position.
    void returnToSelected();
    void forgetChoice();

    Ref<DLayer> m_pages = eng::create<DLayer>();
    Ref<DetailHolder> m_details;
    Ref<FormationView> m_lineUp;
    Ref<ChangeFormationView> m_board;
    Ref<formation::PositionInfo> m_selected;
    bool m_showEqu = true, m_showsPage = false;
};
