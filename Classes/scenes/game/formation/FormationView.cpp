/*
 * Runs the page of the player's own line-up: cards for the unlocked positions, and the details of
 * the chosen one with equipment, pills, skills, or its pet. Events from the models lead either to
 * updateFormation, for changes in the line-up or the partners, or to updateInfo, for changes at
 * the chosen position. updateInfo sets m_warrior first and then fills the warrior's or the pet's
 * part, and the tap handlers work with what it left there. The listeners are set on entering, and
 * the records are dropped on leaving. The equipment overview is a popup that is made once and used
 * again.
 */
#include "scenes/game/formation/FormationView.h"

#include "managers/DataManager.h"
#include "model/ConfigModel.h"
#include "model/alchemy/AlchemyModel.h"
#include "model/equip/EquipModel.h"
#include "model/formation/FormationModel.h"
#include "model/gemstone/GemStoreModel.h"
#include "model/riravu/RiravuEngineerFModel.h"
#include "model/user/UserModel.h"
#include "model/warrior/WarriorModel.h"
#include "network/HttpClient.h"
#include "scenes/game/Game.h"

using namespace equip;
using namespace warrior;
using formation::PositionInfo;

namespace {

// Relies on the four equip types being consecutive from the weapon on, in the order of the boxes.
EquipType typeOf(size_t slot) {
    return EquipType(kEquipTypeWeapon + slot);
}

uint32_t pillLockLevel(size_t slot) {
    // Slot 0 opens at level 25, slot 1 at 30, slot 2 at 35.
    return uint32_t(25 + 5 * slot);
}

}  // namespace

FormationView* FormationView::create(bool showsEquipment) {
    return eng::create<FormationView>(&FormationView::initWithSlots, showsEquipment);
}

bool FormationView::initWithSlots(bool showsEquipment) {
    // Must come first: the containers and boxes used below are there only once the page is set up.
    if (!initWithBar(eng::create<FormationListView>(), showsEquipment)) return false;
    m_fates = RiravuFateListView::create(fateListSize());
    m_pRiravuFateListContainer->addChild(m_fates);
    // Only the empty popup; its content is added when it is first asked for.
    m_overview = eng::create<DPopup>();
    hideAll({m_pCloseButton});

    // Both menus of a box lead to the same handler with the slot as tag, so an empty and a filled
    // slot are tapped alike.
    auto whenSlotTapped = [this](const auto& box, size_t slot, void (FormationView::*function)(Object*)) {
        for (MenuItem* item : {box->getTouchMenu(), box->getEquipOnMenu()})
            whenTapped(item, this, function, int(slot));
    };
    // Equipment, the pet's equipment and the pet's helpers have equally many slots and share one
    // loop.
    for (size_t i = 0; i < kEquipSlots; ++i) {
        whenSlotTapped(m_pEquipBoxes[i], i, &FormationView::touchEquipCallBack);
        whenSlotTapped(m_pPetEquipBoxes[i], i, &FormationView::touchPetEquipCallBack);
        whenSlotTapped(m_pPetHeroBoxes[i], i, &FormationView::touchPetHeroCallBack);
    }
    for (size_t i = 0; i < kPillSlots; ++i) {
        m_pAlchemyBoxes[i]->setLockLevel(pillLockLevel(i));
        whenSlotTapped(m_pAlchemyBoxes[i], i, &FormationView::touchAlchemyCallBack);
    }
    // No slot number is passed here, unlike for the other boxes.
    for (auto& box : m_pSkillBoxes) whenTapped(box->getTouchMenu(), this, &FormationView::touchSkillCallBack);
    whenTapped(m_pPetQuickEquip, this, &FormationView::onPetQuickEquip);
    whenTapped(m_pChangePet, this, &FormationView::onChangePet);
    return true;
}

void FormationView::onEnter() {
    LineUpPage::onEnter();
    game()->setNavigatorVisable(true);
    // These two can change who stands where, so they rebuild more than the chosen position; the
    // events below need only updateInfo.
    lineUp()->listenOnScene(this, &FormationView::updateFormation, "update formation");
    models()->getRiravuEFModel()->listenOnScene(this, &FormationView::updateFormation,
                                                "D_EVENT_RIRAVU_E_FORMATION_UPDATE");
    equips()->listenOnScene(this, &FormationView::updateInfo, "update equipedList");
    pills()->listenOnScene(this, &FormationView::updateInfo, "update alchemy equipedList",
                           "update alchemyList", "update alchemyInfo");
    swords()->listenOnScene(this, &FormationView::updateInfo, "SWORD_UPGRADE", "SWORD_INFO");
    showPartnerView(false);
    // Events that came while the page was away were not heard, and onExit dropped the records, so
    // everything is read again.
    updateFormation();
}

void FormationView::onExit() {
    // The popup is opened through the game and not as a child of this page, so it has to be closed
    // here.
    if (m_overview->isOpening()) m_overview->closePopup();
    m_warrior = nullptr;
    m_pet = nullptr;
    LineUpPage::onExit();
}

// --- positions ---

unsigned FormationView::positionCount() const {
    // Pages are counted over the unlocked positions only; positionAt uses the same counting, and
    // the two must stay in step.
    return lineUp()->getUnlockedPositionsCount();
}

PositionInfo* FormationView::positionAt(unsigned index) const {
    return lineUp()->getUnlockedPositionInfoByIndex(uint8_t(index));
}

void FormationView::showCards(unsigned index, PositionInfo* position) {
    FormationWarriorInfoView* warriorCard = m_warriorCards[index];
    // Set on each pass, before the record, as the cards send their taps back to this page.
    warriorCard->setDelegate(this);
    warriorCard->setWarriorInfo(
        position->iWarriorId ? warriors()->getWarriorCurInfoByWID(position->iWarriorId) : nullptr);
    FormationPetInfoView* petCard = m_petCards[index];
    petCard->setDelegate(this);
    petCard->setWarriorInfo(warriors()->getPetCurInfoByNID(position->iPetId));
}

void FormationView::setCurrentPage(uint8_t page) {
    // Comes before the early returns, so choosing any position leaves the partners' view.
    showPartnerView(false);
    PositionInfo* position = positionAt(page);
    if (!position) return;
    // An empty position is not turned to: tapping it asks at once for a warrior to fill it.
    if (!position->iWarriorId) return chooseWarrior(kLastPageFormation, position);
    // Turning to the page already shown would bring no change, so its details are refreshed
    // directly.
    page == getCurrentPage() ? updateInfo() : turnTo(page);
}

uint8_t FormationView::getPageIndexForWarriorID(uint32_t warriorId) const {
    // Id 0 stands for nobody and is not searched for, so it cannot match an empty card.
    for (size_t i = 0; warriorId && i < m_warriorCards.size(); ++i)
        if (m_warriorCards[i]->getWid() == warriorId) return uint8_t(i);
    // Also the answer for a warrior not found, so a caller cannot tell him from the one at the
    // first position.
    return 0;
}

void FormationView::showWarrior(uint32_t warriorId) {
    turnTo(getPageIndexForWarriorID(warriorId));
}

// --- the chosen position ---

void FormationView::updateInfo() {
    PositionInfo* position = currentPosition();
    // There may be no chosen position; the former contents then stay as they are.
    if (!position) return;
    showGems(gems()->getGemStoreFormationInfoByFormationId(position->iId));
    // The force of the whole line-up, whereas m_pPrice below shows that of the chosen warrior
    // alone.
    setLabel(m_pTotalPrice, lineUp()->getFormationTotalForce());
    // Set before any part is drawn, since the methods below take the warrior from the member.
    m_warrior = position->iWarriorId ? warriors()->getWarriorCurInfoByWID(position->iWarriorId) : nullptr;
    m_voice->setWarrior(m_warrior ? m_warrior->getWid() : 0);
    // Pets are tested first: their part is shown even when no warrior stands at the position.
    if (showsPets())
        updatePetInfo(position);
    else if (m_warrior)
        updateWarriorInfo(position);
    else
        showNoWarrior();
    setLabel(m_pPrice, m_warrior ? m_warrior->computeWarriorForce() : 0);
}

void FormationView::updateWarriorInfo(PositionInfo* position) {
    // Needs m_warrior, which updateInfo has checked. The function passed in decides for each fate
    // whether it counts as activated.
    showWarriorKind(m_warrior->getBaseInfo(), m_warrior->getWarriorLv(),
                    [](const FateInfo* fate) { return warriors()->checkFateActivated(fate); });
    showUpLevel(m_pUpLevel, m_pRebornUpLevel, m_warrior);
    setLabel(m_pZizhiNum, aptitude(m_warrior));
    showLevelProgress(m_bars, m_warrior);
    showFinalValues({m_pAttack, m_pDefence, m_pHp, m_pSpeed}, m_warrior);
    showSkills(m_pSkillBoxes, m_warrior);
    // Pieces are looked up by the position's id and not by the warrior's, so they stay with the
    // place when he is exchanged.
    for (size_t i = 0; i < kEquipSlots; ++i)
        m_pEquipBoxes[i]->setEquipInfo(
            equips()->getEquipedEquipByIdAndType(position->iId, typeOf(i), kEquipToTypeHero),
            m_warrior->getWid(), typeOf(i));
    // Pill types count from 1 and boxes from 0: box 0 shows type 1.
    for (size_t i = 0; i < kPillSlots; ++i)
        m_pAlchemyBoxes[i]->setAlchemyInfo(
            pills()->getEquipedAlchemyByIdAndType(position->iId, uint32_t(i + 1)), position->iId);
}

void FormationView::updatePetInfo(PositionInfo* position) {
    // Looked up only while pets are shown, so m_pet may be out of date on the other part of the
    // page.
    m_pet = warriors()->getPetCurInfoByNID(position->iPetId);
    showIf(m_pPetButtonsNode, m_pet);
    // Follows the pet both ways, so the buttons work again once a pet has been placed.
    for (Node* button : NodeList{m_pPetQuickEquip, m_pChangePet}) enableIf(button, m_pet);
    // Everything below reads the pet unchecked.
    if (!m_pet) return showNoPet();
    const PetBaseInfo* kind = m_pet->getBaseInfo();
    showPetKind(kind, m_pet->getWarriorLv(), m_pet->isPetUp());
    showLevelProgress(m_bars, m_pet);
    setLabel(m_pPetAttack, m_pet->computeWarriorFinalProps(kPropTypeAttak));
    setLabel(m_pPetDefence, m_pet->computeWarriorFinalProps(kPropTypeDefence));
    setLabel(m_pPetHp, m_pet->computeWarriorFinalProps(kPropTypeHp));
    // The function captures locals by reference, so it may be used only during this call.
    showPetSlots(kind, [&](size_t i) {
        m_pPetEquipBoxes[i]->setEquipInfo(
            equips()->getEquipedEquipByIdAndType(position->iId, typeOf(i), kEquipToTypePet),
            position->iWarriorId, typeOf(i));
        // Places count from 1: box 0 asks for type 1. A missing place and one with id 0 both give
        // an empty box.
        const auto* place = lineUp()->getPetGundomPosInfoByPosType(position->iId, uint32_t(i + 1));
        const uint32_t helper = place ? place->iWarriorId : 0;
        m_pPetHeroBoxes[i]->setWarriorInfo(helper ? warriors()->getWarriorCurInfoByWID(helper) : nullptr,
                                           WarriorPropType(i));
    });
}

// --- the other parts of the page ---

void FormationView::partnerViewUpdate() {
    RiravuEngineerFModel* partners = models()->getRiravuEFModel();
    // Must precede the loop, which reads isUnlocked; otherwise a level just gained would not open
    // its place.
    partners->updateLockStatusByLv(player()->getUserLv());
    for (uint8_t i = 0; i < kPartners; ++i) {
        const auto* position = partners->getPosInfoByIndex(i);
        // A place without a record is shown as locked too.
        if (!position || !position->isUnlocked) {
            // Unlock levels are asked for by a number from 1, the records by an index from 0:
            // index 2 asks for level entry 3.
            showPartner(i, nullptr, kWarriorBoxLocked, unsigned(partners->getUnlockLevel(uint8_t(i + 1))));
            continue;
        }
        auto partner =
            position->iWarriorId ? warriors()->getWarriorCurInfoByWID(position->iWarriorId) : nullptr;
        showPartner(i, partner, partner ? kWarriorBoxOccupied : kWarriorBoxEmpty);
    }
    uint32_t attack = 0, defence = 0, hp = 0;
    // Fills the three sums through its reference parameters.
    partners->calcRiravuPropertyAdd(attack, defence, hp);
    showPartnerBonus(attack, defence, hp);
    updateFates();
}

void FormationView::showSwordView(bool show) {
    // Hiding is not subject to the level limit below.
    if (!show) return showSword(nullptr);
    if (player()->getUserLv() < configUnsigned("super_weapon_open")) return tip("SuperWeaponLevelLimit");
    // Shows what the model has now, so the view need not wait for the refresh asked for next.
    showSword(swords()->getUserInfo());
    swords()->refresh();
}

void FormationView::equipCallback() {
    PositionInfo* position = currentPosition();
    // The overview closes itself for a position without a warrior, so it is not opened for one.
    if (!position || !m_warrior) return;
    // Made at the first use and kept in the popup; later calls only give it another position.
    if (!m_equipment) {
        m_equipment = eng::create<FormationEquipView>();
        m_equipment->setDelegate(this);
        m_overview->addChild(m_equipment);
    }
    // The contents are set before the popup opens, so it never appears with the former warrior.
    m_equipment->setPositionInfo(position);
    game()->openPopup(m_overview);
}

void FormationView::onClick(Object* sender) {
    // Closes the overview first, then treats the tap like one on the page's own slot: the sender's
    // tag has the same numbering in both.
    onClose();
    touchEquipCallBack(sender);
}
