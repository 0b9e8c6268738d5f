/*
 * Gives the pages of a line-up their common look and leaves the data to subclasses. They implement
 * the pure virtual functions, which this class calls when it rebuilds or redraws, and answer by
 * calling the protected show functions. The pager asks back for its cards through the data source
 * functions. Taps in the bar arrive through FormationViewDelegate, whose setCurrentPage is left to
 * the subclass; turnTo is there to do its work.
 */
#pragma once

#include <vector>

#include "components/DPageView.h"
#include "model/gemstone/GemStoreInfo.h"
#include "model/warrior/FateInfo.h"
#include "scenes/game/common/gui/AlchemyBox.h"
#include "scenes/game/common/gui/EquipBox.h"
#include "scenes/game/common/gui/GradeFrames.h"
#include "scenes/game/common/gui/SkillBox.h"
#include "scenes/game/common/gui/WarriorHeads.h"
#include "scenes/game/formation/FormationCard.h"
#include "scenes/game/formation/FormationListView.h"
#include "scenes/game/formation/PetHeroBox.h"
#include "scenes/game/formation/SlotSwitch.h"
#include "scenes/game/formation/SwordView.h"
#include "scenes/game/warrior/WarriorLook.h"
#include "scenes/game/warrior/WarriorVoice.h"

/// What the player's own line-up and another player's look like. Under the bar of all positions stands the
/// chosen one, with its warrior or its pet, or else the partners or the sword.
class LineUpPage : public DLayer,
                   public LayoutOwner,
                   public DPageViewDataSource,
                   public FormationViewDelegate {
public:
    void onExit() override;

    // For a line-up that has changed: renews the cards, redraws the chosen position and, if they
    // are visible, the partners.
    void updateFormation();
    // Makes a warrior card and a pet card for every position, whichever kind is shown, so that
    // switching between them needs no new cards.
    void showFormations();
    // Enough when the chosen page or its values changed; the cards are left as they are.
    void updateView();

    uint8_t getCurrentPage() const override { return m_currentPage; }
    void showPartnerView(bool show) override;

    // The width of a page is fixed, while its height follows the container.
    Size cellSizeForTable(DPageView*) override { return {670, hostSize(m_pWarriorInfoContainer).height}; }
    Node* cellAtIndex(DPageView*, unsigned index) override;
    unsigned numberOfCellsInTableView(DPageView*) override { return unsigned(m_warriorCards.size()); }

protected:
    // These sizes drive the loops of the page as well as the arrays of boxes below, so a change
    // must be matched by the layout.
    static constexpr size_t kEquipSlots = 4, kPillSlots = 8, kPartners = 16;

    // To be called from the subclass's own initialisation. It returns false for a null bar or a
    // layout that fails to load, and then the pager and the voice do not exist.
    bool initWithBar(PositionBar* bar, bool showsEquipment);
    /// For the list of fates, which reaches up to the marked height on any screen.
    Size fateListSize() const;

    // May be 0; the chosen page is then 0 and no cards are made.
    virtual unsigned positionCount() const = 0;
    /// Null past the last one.
    virtual formation::PositionInfo* positionAt(unsigned index) const = 0;
    // Called for each position while the cards are rebuilt, after both of its cards have received
    // the position.
    virtual void showCards(unsigned index, formation::PositionInfo* position) = 0;
    /// Draws the chosen position.
    virtual void updateInfo() = 0;
    // Called at the end of each redraw, when the chosen page is already set.
    virtual void updateFates() = 0;
    // Called when the partners are opened, and again when the line-up changes while they are
    // visible.
    virtual void partnerViewUpdate() = 0;

    bool showsPets() const { return m_showsPets; }
    // Tells which group is chosen, which during a slide is already the new one.
    bool showsEquipment() const { return m_shownSlots == SlotSwitch::kEquipment; }
    // Null when the line-up has no positions, so callers have to test it.
    formation::PositionInfo* currentPosition() const { return positionAt(m_currentPage); }
    // Takes the index as it comes: it has to be that of an existing position, as clamping happens
    // just when the cards are rebuilt.
    void turnTo(uint8_t page);
    // Needs the voice that initWithBar creates.
    void stopHeroSound() { m_voice->stop(); }

    /// Null for a position without gems.
    void showGems(const GemStore::GemStoreFormationInfo* gems);
    // A null kind clears the display and disables the buttons that need a warrior; `isActive` may
    // then be empty.
    void showWarriorKind(warrior::WarriorBaseInfo* kind, unsigned level,
                         const std::function<bool(const warrior::FateInfo*)>& isActive);
    void showNoWarrior();
    // The kind must not be null. The second talent is shown just when `hasSecondTalent` is true
    // and the talent is found.
    void showPetKind(const warrior::PetBaseInfo* kind, unsigned level, bool hasSecondTalent);
    void showNoPet();
    /// The slots that the pet lacks are locked; a null pet has none. `fillSlot` gets the index of each other.
    void showPetSlots(const warrior::PetBaseInfo* pet, const std::function<void(size_t)>& fillSlot);
    // The index must be below kPartners.
    void showPartner(size_t index, warrior::WarriorCurInfo* partner, WarriorBoxState state,
                     unsigned unlockLevel = 0);
    void showPartnerBonus(unsigned attack, unsigned defence, unsigned hp);
    /// In place of the positions; null leads back to them.
    void showSword(sword::UserInfo* sword);

    // Both vectors are indexed by position and must keep the same size, because the pager is told
    // the size of this one for either kind.
    std::vector<Ref<FormationWarriorInfoView>> m_warriorCards;
    std::vector<Ref<FormationPetInfoView>> m_petCards;
    Ref<WarriorVoice> m_voice;

private:
    /// The positions, the partners or the sword.
    void showPart(int part);
    void showPills();
    void addPager();
    void setUpSlots();
    void showFates(const warrior::WarriorBaseInfo* kind,
                   const std::function<bool(const warrior::FateInfo*)>& isActive);
    // Fills what warriors and pets have in common; showWarriorKind and showPetKind add the rest.
    void showKind(const warrior::UnitBaseInfo* kind, unsigned level);
    void onPetBtnCall();
    void equipViewShowCallBack() { slideTo(SlotSwitch::kEquipment); }
    void alchemyViewShowCallBack() { slideTo(SlotSwitch::kPills); }
    void slideTo(SlotSwitch::Group slots);
    void enableTabs();
    // Reached by its name through m_callbacks.
    void playVoiceCallback() { m_voice->play(); }

    // Index of the chosen position and of its cards, pulled back into range when the line-up
    // shrinks.
    uint8_t m_currentPage = 0;
    // Changed by onPetBtnCall alone, so the choice survives turning the page.
    bool m_showsPets = false;
    SlotSwitch m_slots;
    // The group that is shown, or that a running slide leads to. onExit settles the slots on it.
    SlotSwitch::Group m_shownSlots = SlotSwitch::kEquipment;
    Ref<PositionBar> m_bar;
    Ref<DPageView> m_pager;
    Ref<SwordView> m_swordView;
    // Filled one by one as showPartner first needs them, and kept for reuse.
    std::array<Ref<FormationListViewCell>, kPartners> m_partnerCells;

protected:
    Member<Node> m_pWarriorListContainer{this, "m_pWarriorListContainer"};
    Member<Node> m_pWarriorInfoContainer{this, "m_pWarriorInfoContainer"};
    // One of this node and the next two is visible at a time, chosen by showPart.
    Member<Node> m_pFormationNode{this, "m_pFormationNode"};
    Member<Node> m_pPartnerNode{this, "m_pPartnerNode"};
    Member<Node> m_pNewNode{this, "m_pNewNode"};
    Member<BitmapLabel> m_pTotalPrice{this, "m_pTotalPrice"};
    Member<DButton> m_pCloseButton{this, "m_pCloseButton"};
    Member<MenuItem> m_pPetBtn{this, "m_pPetBtn"};
    // Shown along with the warriors, and m_pWarBtnTxt along with the pets, so the button names
    // what a tap leads to.
    Member<Node> m_pPetBtnTxt{this, "m_pPetBtnTxt"};
    Member<Node> m_pWarBtnTxt{this, "m_pWarBtnTxt"};

    // Of the warrior and the pet alike
    Member<Label> m_pName{this, "m_pName"};
    Member<BitmapLabel> m_pLevel{this, "m_pLevel"};
    Member<BitmapLabel> m_pPrice{this, "m_pPrice"};
    Member<WarriorGradeBg> m_pWarriorGradeBg{this, "m_pWarriorGradeBg"};
    GradeBars m_bars = gradeBars(this);
    // Container i shows the gem with index i of the position's gem ids.
    Members<Node, 3> m_pGemContainers{this, "m_pGemContainer", 1};

    Member<Node> m_pWarriorBox{this, "m_pWarriorBox"};
    // Hidden for pets and for empty positions.
    Member<Node> m_pUpLevelNode{this, "m_pUpLevelNode"};
    Member<BitmapLabel> m_pUpLevel{this, "m_pUpLevel"};
    Member<BitmapLabel> m_pRebornUpLevel{this, "m_pRebornUpLevel"};
    Member<WarriorTypeMark> m_pWarriorTypeMark{this, "m_pWarriorTypeMark"};
    Member<Node> m_pZizhiBg{this, "m_pZizhiBg?"};
    Member<BitmapLabel> m_pZizhiNum{this, "m_pZizhiNum?"};
    Member<BitmapLabel> m_pAttack{this, "m_pAttack"};
    Member<BitmapLabel> m_pDefence{this, "m_pDefence"};
    Member<BitmapLabel> m_pHp{this, "m_pHp"};
    Member<BitmapLabel> m_pSpeed{this, "m_pSpeed"};
    Member<MenuItem> m_pHorn{this, "m_pHorn"};
    /// His own skill, and the one that he has with his partners.
    Members<SkillBox, 2> m_pSkillBoxes{this, {"m_pSkillBox", "m_pSkillBoxSP"}};
    // The tab of the shown group is disabled and the other enabled; during a slide both are
    // disabled.
    Member<MenuItem> m_pEquipMenu{this, "m_pEquipMenu"};
    Member<MenuItem> m_pAlchemyMenu{this, "m_pAlchemyMenu"};
    // The index is the slot, and also the offset of its type from the weapon type.
    Members<EquipBox, kEquipSlots> m_pEquipBoxes{this, "m_pEquipBox", 1};
    Members<AlchemyBox, kPillSlots> m_pAlchemyBoxes{this, "m_pAlchemyBox", 1};
    Member<MenuItem> m_pQuickEquip{this, "m_pQuickEquip"};
    Member<MenuItem> m_pChangeHero{this, "m_pChangeHero"};
    Member<Node> m_pMenuAvatar{this, "m_pMenuAvatar"};
    Member<Node> m_pDuanZao{this, "m_pDuanZao?"};

    Member<Node> m_pYuanFen{this, "m_pYuanFen"};
    Member<Node> m_pFateEnable{this, "m_pFateEnable"};
    Member<Node> m_pFateDisable{this, "m_pFateDisable"};
    Member<MenuItem> m_pFateMenu{this, "m_pFateMenu"};
    // Label i and highlight i belong to the same fate, so both arrays need the same size.
    Members<Label, 6> m_pFates{this, "m_pFate", 0};
    Members<Sprite, 6> m_pFateHighlights{this, "m_pFateHighlight", 0};

    Member<Node> m_pPetBox{this, "m_pPetBox"};
    Member<BitmapLabel> m_pPetAttack{this, "m_pPetAttack"};
    Member<BitmapLabel> m_pPetDefence{this, "m_pPetDefence"};
    Member<BitmapLabel> m_pPetHp{this, "m_pPetHp"};
    // Box i holds text i: the first talent at 0, the second at 1.
    Members<Node, 2> m_pPetTianfuBoxes{this, {"m_pPetTianfuBox", "m_pPetTianfuBox1"}};
    Members<Label, 2> m_pPetTianfuTxts{this, {"m_pPetTianfuTxt", "m_pPetTianfuTxt1"}};
    // Equipment box i and hero box i are locked and opened together by showPetSlots.
    Members<EquipBox, kEquipSlots> m_pPetEquipBoxes{this, "m_pPetEquipBox", 1};
    Members<PetHeroBox, kEquipSlots> m_pPetHeroBoxes{this, "m_pPetHeroBox", 1};
    Member<Node> m_pPetButtonsNode{this, "m_pPetButtonsNode"};
    Member<MenuItem> m_pPetQuickEquip{this, "m_pPetQuickEquip"};
    Member<MenuItem> m_pChangePet{this, "m_pChangePet"};

    Members<Node, kPartners> m_pPartners{this, "m_pPartner", 0};
    Member<BitmapLabel> m_pPartnerAddAttack{this, "m_pPartnerAddAttack"};
    Member<BitmapLabel> m_pPartnerAddDefence{this, "m_pPartnerAddDefence"};
    Member<BitmapLabel> m_pPartnerAddHp{this, "m_pPartnerAddHp"};
    // The difference in height between this node and the next sets the height of the list in
    // fateListSize.
    Member<Node> m_pRiravuFateListContainer{this, "m_pRiravuFateListContainer"};
    Member<Node> m_pRiravuFateListTopContainer{this, "m_pRiravuFateListTopContainer"};

    Callbacks m_callbacks{this, {{"playVoiceCallback", &LineUpPage::playVoiceCallback}}};
};
