/*
 * Lists candidates for a line-up slot and compares each with what is worn there. The fate marks
 * set by prepare are read by rankOf and showRow, so they must be up to date before the list is
 * ordered or shown. The value to compare with passes from the view to each row, and the pick goes
 * to the delegate together with the target type.
 */
#include "scenes/game/equip/EquipSelectView.h"

#include <unordered_set>

#include "model/equip/EquipModel.h"
#include "model/warrior/WarriorModel.h"

using namespace equip;

// --- a row ---

void FormationEquipSelectViewCell::showPiece() {
    std::string unit = "%";
    const EquipPropType property = equips()->getEquipPropType(m_piece, unit);
    const int32_t value = int32_t(equips()->computeEquipInfo(m_piece, property));
    fill(m_pContainer, resources()->getEquipIcon40P(int(m_piece->getEquipId())));
    showWearer(m_pEquipedOn, wearerOf(m_piece));
    showOnly(m_pEquipTypes, property);
    setLabel(m_pProperty, "%d%s", value, unit);
    // Both values are signed, so a weaker piece gives a negative number: 80 against 100 worn is
    // -20, shown as 20 beside the reduce mark.
    showDifference(value - int32_t(m_lastProperty));
}

void FormationEquipSelectViewCell::showDifference(int32_t difference) {
    showIf({m_pPropertyAddMark, m_pAddAmount}, difference > 0);
    showIf({m_pPropertyReduceMark, m_pReduceAmount}, difference < 0);
    showIf(m_pPropNoChange, difference == 0);
    setLabel(m_pAddAmount, difference);
    // Widened before the sign is turned, because the lowest 32-bit value has no positive
    // counterpart in 32 bits.
    setLabel(m_pReduceAmount, -int64_t(difference));
    setLabel(m_pPropNoChange, "--");
}

// --- the list ---

void EquipSelectView::prepare(uint32_t warriorId) {
    Ref<eng::Array> fates = eng::Array::create();
    warriors()->getWarriorFatesByWID(warriorId, fates);
    std::unordered_set<uint32_t> kinds;
    for (const auto* fate : fates->each<warrior::FateInfo>()) kinds.insert(fate->equipId);
    // Fates name kinds of equipment, so pieces of the same kind are marked alike. Writing false as
    // well clears marks left from another warrior.
    for (auto* piece : m_pieces->each<EquipCurInfo>()) piece->setInFate(kinds.contains(piece->getEquipId()));
}

EquipSelectView::Rank EquipSelectView::rankOf(const EquipCurInfo* piece) const {
    return {piece->getInFate(), piece->getEquipGrade(), equips()->computeEquipInfo(piece),
            piece->isEquiped()};
}

void EquipSelectView::showRow(FormationEquipSelectViewCell* row, unsigned index) {
    const bool isForPet = m_targetType == kEquipToTypePet;
    // The first row is the best ranked one; for a pet neither this mark nor the fate mark is
    // shown.
    row->setRecommond(index == 0 && !isForPet);
    row->setFate(m_pieces->at<EquipCurInfo>(index)->getInFate() && !isForPet);
    // Has to come before the base call, which shows the piece and works out the difference from
    // this value.
    row->setEquipLastProperty(m_lastProperty);
    PieceSelectView::showRow(row, index);
}

void EquipSelectView::handOver(EquipCurInfo* piece) {
    if (m_delegate) m_delegate->selectedEquip(piece, m_targetType);
}
