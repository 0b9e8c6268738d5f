// What the player does on the page of his line-up.
#include "managers/DataManager.h"
#include "model/equip/EquipModel.h"
#include "model/formation/FormationModel.h"
#include "model/riravu/RiravuEngineerFModel.h"
#include "network/HttpClient.h"
#include "scenes/game/formation/FormationView.h"

using namespace equip;
using formation::PositionInfo;

namespace {

/// The pickers take a position for every kind of place.
PositionInfo* placeFor(uint32_t id, uint32_t warriorId, uint8_t number = 0) {
    // The place is a fresh object, so the pickers get the ids without touching the record they
    // came from. The number stays 0 where the caller gives none, as touchPetHeroCallBack does.
    auto place = PositionInfo::create();
    place->iId = id;
    place->iWarriorId = warriorId;
    place->iPosId = number;
    return place;
}

// An empty slot counts as 0, which lets betterPieceFor compare it with a real piece.
uint32_t valueOf(const EquipCurInfo* piece) {
    return piece ? uint32_t(equips()->computeEquipInfo(piece)) : 0;
}

/// The strongest piece that nobody wears, when it is better than the worn one; 0 for none. Where no
/// piece has a value, the first one will do.
uint32_t betterPieceFor(const EquipCurInfo* worn, EquipType type) {
    eng::Array spares;
    equips()->getEquipNotEquipedListByType(type, &spares);
    const EquipCurInfo* best = spares.at<EquipCurInfo>(0);
    // A piece must be strictly better to replace the best so far, so the earlier of two equals
    // stays: values 5, 9, 9 give the second piece.
    for (const auto* piece : spares.each<EquipCurInfo>())
        if (valueOf(piece) > valueOf(best)) best = piece;
    const uint32_t wornValue = valueOf(worn);
    // A worn value of 0 means an empty slot or a worthless piece, and then the best one is taken
    // even at value 0. Otherwise it has to be strictly better: against a worn 40, a best of 40
    // gives 0 and a best of 41 gives its id. With no spares the null best gives 0 as well.
    return best && (wornValue == 0 || valueOf(best) > wornValue) ? best->getId() : 0;
}

}  // namespace

// --- who stands where ---

void FormationView::touchWarriorIcon(warrior::WarriorCurInfo* warrior) {
    stopHeroSound();
    if (m_delegate && warrior) m_delegate->showInfoView(kWarriorInfo, warrior, nullptr);
}

void FormationView::touchWarriorIcon(warrior::PetCurInfo* pet) {
    stopHeroSound();
    if (m_delegate && pet) m_delegate->showPetInfoView(kPetUpgradeView, pet, nullptr);
}

// The last page is set before the picker opens, and the position tells the picker which place is
// to be filled.
void FormationView::chooseWarrior(LastPage page, PositionInfo* position, warrior::WarriorCurInfo* present) {
    if (!m_delegate || !position) return;
    stopHeroSound();
    m_delegate->setLastPage(page);
    m_delegate->showInfoView(kFormationSelectView, present, position);
}

// The last page is fixed here, whereas chooseWarrior gets it from its caller, since warriors are
// also picked for partners' places and for a pet's hero slots.
void FormationView::choosePet(PositionInfo* position, warrior::PetCurInfo* present) {
    if (!m_delegate || !position) return;
    m_delegate->setLastPage(kLastPageFormation);
    m_delegate->showPetInfoView(kPetSelectView, present, position);
}

// The sender's tag is the index of the partner's place. A tap on a missing or locked place does
// nothing.
void FormationView::partnerCallback(Object* sender) {
    const auto* place = models()->getRiravuEFModel()->getPosInfoByIndex(uint8_t(tagOf(sender)));
    if (place && place->isUnlocked)
        chooseWarrior(kLastPagePartner, placeFor(place->iId, place->iWarriorId, place->iPosId));
}

void FormationView::touchPetHeroCallBack(Object* sender) {
    const int slot = tagOf(sender);
    const PositionInfo* position = currentPosition();
    if (!m_pet || !position || m_pPetHeroBoxes[size_t(slot)]->getIsLock()) return;
    // Slots count from 0 but these places count from 1, so slot 0 looks up place 1.
    if (const auto* place = lineUp()->getPetGundomPosInfoByPosType(position->iId, uint32_t(slot + 1)))
        chooseWarrior(kLastPagePetRiravu, placeFor(place->iId, place->iWarriorId));
}

// --- buttons ---

void FormationView::callbackFormation(Object* sender) {
    // These values must match the tags of the buttons, 0 to 2 in this order; another tag does
    // nothing.
    enum { kRearrange, kQuickEquip, kChangeWarrior };
    PositionInfo* position = currentPosition();
    if (!m_delegate || !position) return;
    switch (tagOf(sender)) {
        case kRearrange:
            return m_delegate->showChangeFormationView();
        case kQuickEquip:
            // The button serves whichever slots are shown. Equipment is picked piece by piece in
            // quickEquip, while for pills the server gets just the id of the position.
            if (showsEquipment()) return quickEquip(m_pEquipBoxes, kEquipToTypeHero);
            return gameServer()->alchemyQuickEquipAlchemyPill(position->iId);
        case kChangeWarrior:
            return chooseWarrior(kLastPageFormation, position, m_warrior);
    }
}

// Sends the server the ids of the better pieces alone, so the array may be shorter than the row of
// boxes and its indices are not slots.
void FormationView::quickEquip(const Members<EquipBox, kEquipSlots>& boxes, EquipToType wearer) {
    const PositionInfo* position = currentPosition();
    if (!position) return;
    Json::Value ids(Json::arrayValue);
    // The type has to advance for locked boxes too. If it stood still after a locked first box,
    // the second box would be filled from the weapons.
    for (uint32_t type = kEquipTypeWeapon; auto& box : boxes) {
        const uint32_t id = box->getIsLock() ? 0 : betterPieceFor(box->getEquipInfo(), EquipType(type));
        if (id) ids.append(id);
        ++type;
    }
    // With nothing to improve, the player gets a tip and no request goes out.
    if (ids.empty()) return tip("$yijianzhuangbTips");
    gameServer()->quickEquipWarrior(position->iId, ids, wearer);
}

void FormationView::showForWarrior(WarriorViewType type, Object* object) {
    if (!m_delegate || !m_warrior) return;
    stopHeroSound();
    m_delegate->showInfoView(type, m_warrior, object);
}

// --- slots ---

void FormationView::touchSkillCallBack(Object* sender) {
    // The tag carries the number that the skill view gets, and 0 or less opens nothing. It is
    // wrapped in an Integer because showForWarrior passes on an Object.
    if (tagOf(sender) > 0) showForWarrior(kSkillInfoView, eng::Integer::create(tagOf(sender)));
}

void FormationView::touchEquipCallBack(Object* sender) {
    if (m_warrior) openEquipSlot(m_pEquipBoxes[size_t(tagOf(sender))], tagOf(sender), kEquipToTypeHero);
}

void FormationView::touchPetEquipCallBack(Object* sender) {
    auto& box = m_pPetEquipBoxes[size_t(tagOf(sender))];
    if (m_pet && !box->getIsLock()) openEquipSlot(box, tagOf(sender), kEquipToTypePet);
}

// A filled box opens its piece, while an empty or null one opens the choice of pieces for that
// slot. The wearer matters just for the choice.
void FormationView::openEquipSlot(const EquipBox* box, int slot, EquipToType wearer) {
    PositionInfo* position = currentPosition();
    if (!m_delegate || !position) return;
    stopHeroSound();
    if (const EquipCurInfo* piece = box ? box->getEquipInfo() : nullptr)
        return m_delegate->showEquipInfoView(piece->getId(), position);
    Ref<eng::Array> pieces = eng::Array::create();
    // The slot is the offset from the weapon type, so slot 2 lists the type kEquipTypeWeapon + 2.
    // The id to leave out is 0, as the slot is empty.
    equips()->getEquipListByTypeIgnoreID(EquipType(kEquipTypeWeapon + uint32_t(slot)), 0, pieces);
    m_delegate->showEquipSelectView(pieces, position, 0, wearer);
}

void FormationView::touchAlchemyCallBack(Object* sender) {
    PositionInfo* position = currentPosition();
    if (!m_delegate || !m_warrior || !position) return;
    auto& box = m_pAlchemyBoxes[size_t(tagOf(sender))];
    // Pill places count from 1, so tag 0 becomes 1. The number is written into the shared position
    // before either view opens, since both get the place through that position.
    position->iEquipPos = uint32_t(tagOf(sender) + 1);
    if (box->isLock()) return;
    if (const alchemy::AlchemyCurInfo* pill = box->getAlchemyInfo())
        return m_delegate->showAlchemyInfoView(pill->getId(), position);
    m_delegate->showAlchemySelectView(position);
}
