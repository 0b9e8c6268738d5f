#pragma once

#include "scenes/game/formation/FormationDelegate.h"
#include "scenes/game/formation/FormationEquipView.h"
#include "scenes/game/formation/LineUpPage.h"
#include "scenes/game/formation/RiravuFateListView.h"

/// The player's own line-up. It leads to all that can be done with a position; the root screen shows the
/// views for that.
class FormationView : public LineUpPage, public FormationEquipDelegate {
public:
    /// Begins with the equipment, or else with the pills.
    static FormationView* create(bool showsEquipment);
    void onEnter() override;
    void onExit() override;

    FormationDelegate* getDelegate() const { return m_delegate; }
    void setDelegate(FormationDelegate* delegate) { m_delegate = delegate; }
    /// Turns to that warrior, or to the first position when he has none.
    void showWarrior(uint32_t warriorId);
    /// 0 when nobody stands at the chosen position.
    uint32_t getShownWarriorId() const { return m_warrior ? m_warrior->getWid() : 0; }

    void setCurrentPage(uint8_t page) override;
    void showSwordView(bool show) override;

    // What the cards ask for.
    void touchWarriorIcon(warrior::WarriorCurInfo* warrior);
    void touchWarriorIcon(warrior::PetCurInfo* pet);
    /// The position tells which place is to be filled, of the kind that the page stands for.
    void chooseWarrior(LastPage page, formation::PositionInfo* position,
                       warrior::WarriorCurInfo* present = nullptr);
    void choosePet(formation::PositionInfo* position, warrior::PetCurInfo* present = nullptr);

    void onClick(Object* sender) override;
    void onClose() override { m_overview->closePopup(); }

private:
    bool initWithSlots(bool showsEquipment);

    unsigned positionCount() const override;
    formation::PositionInfo* positionAt(unsigned index) const override;
    void showCards(unsigned index, formation::PositionInfo* position) override;
    uint8_t getPageIndexForWarriorID(uint32_t warriorId) const;

    void updateInfo() override;
    void updateWarriorInfo(formation::PositionInfo* position);
    void updatePetInfo(formation::PositionInfo* position);
    void updateFates() override { m_fates->updateView(); }
    void partnerViewUpdate() override;

    // Taps. The tag of a slot's sender counts from 0.
    void touchWarrior() { touchWarriorIcon(m_warrior.get()); }
    void callbackFormation(Object* sender);
    void avatarCallback() { showForWarrior(kDressView); }
    void gemStoreCallback() { showForWarrior(kGemStoreView); }
    void showForWarrior(WarriorViewType type, Object* object = nullptr);
    void equipCallback();
    void partnerCallback(Object* sender);
    void touchSkillCallBack(Object* sender);
    void touchEquipCallBack(Object* sender);
    void touchPetEquipCallBack(Object* sender);
    void openEquipSlot(const EquipBox* box, int slot, equip::EquipToType wearer);
    void touchAlchemyCallBack(Object* sender);
    void touchPetHeroCallBack(Object* sender);
    void onPetQuickEquip() { quickEquip(m_pPetEquipBoxes, equip::kEquipToTypePet); }
    void onChangePet() { choosePet(currentPosition(), m_pet); }
    /// Sends the better pieces for all slots at once.
    void quickEquip(const Members<EquipBox, kEquipSlots>& boxes, equip::EquipToType wearer);

    WeakRef<FormationDelegate> m_delegate;
    // At the chosen position; the pet only while pets are shown.
    Ref<warrior::WarriorCurInfo> m_warrior;
    Ref<warrior::PetCurInfo> m_pet;
    Ref<RiravuFateListView> m_fates;
    Ref<FormationEquipView> m_equipment;
    Ref<DPopup> m_overview;

    Callbacks m_callbacks{this,
                          {{"touchWarrior", &FormationView::touchWarrior},
                           {"callbackFormation", &FormationView::callbackFormation},
                           {"avatarCallback", &FormationView::avatarCallback},
                           {"gemStoreCallback", &FormationView::gemStoreCallback},
                           {"equipCallback", &FormationView::equipCallback},
                           {"partnerCallback", &FormationView::partnerCallback}}};
};
