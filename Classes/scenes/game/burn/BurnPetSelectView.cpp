/*
 * Lists the pets that may be refined or fed and lets the player tick several. The view owns the
 * ticks and the rows merely show them, since a row can be given another pet. A tap goes from the
 * row to setSelectedCell, which changes the ticks within the limit, and confirming hands the
 * ticked array to the delegate.
 */
#include "scenes/game/burn/BurnPetSelectView.h"

#include "model/burn/BurnModel.h"
#include "model/formation/FormationModel.h"
#include "model/warrior/WarriorModel.h"

using warrior::PetCurInfo;

// --- a row ---

bool BurnPetSelectCell::init() {
    if (!TableCell::init() || !addLayout(this, "SN_ui/ccb/sn_zhuanhun/SN_zhuanhun_liebiao_cell"))
        return false;
    hideAll({m_pWarriorTypeMark, m_pAptitude});
    return true;
}

void BurnPetSelectCell::setWarrior(PetCurInfo* pet) {
    // The same pet needs its labels refreshed, not a new record to follow.
    if (pet == m_pet) return updateCellView();
    showRecord(m_pet, pet, this, &BurnPetSelectCell::updateCellView, "update warriorInfo");
}

void BurnPetSelectCell::updateCellView() {
    if (!m_pet || !m_pet->getBaseInfo()) return;
    setLabel(m_pName, m_pet->getBaseInfo()->getWarriorName());
    fill(m_pPetContainer ? m_pPetContainer : m_pAvatorContainer,
         resources()->getPetIcon50PForList(int(m_pet->getWid())));
    setLabel(m_pLevel, m_pet->getWarriorLv());
    setLabel(m_pFight, m_pet->computeWarriorForce());
    // Grades count from 1 and the marks from 0: grade 1 shows gradeGreen, grade 5 gradeRed. The
    // signed cast turns grade 0 into -1 rather than a huge index.
    showOnly(m_grades, int64_t(m_pet->getBaseInfo()->getColorGrade()) - 1);
}

void BurnPetSelectCell::onSelectClick() {
    if (m_picker) m_picker->setSelectedCell(this);
}

// --- the list ---

bool BurnPetSelectView::init() {
    if (!PickerScreen::init()) return false;
    m_list = addList<BurnPetSelectCell>(
        shortened(m_pContainer), {614, 132}, m_pets,
        [this](BurnPetSelectCell* row, PetCurInfo* pet) { showRow(row, pet); }, eng::FlyInStyle::OnEnter);
    return true;
}

void BurnPetSelectView::onEnter() {
    PickerScreen::onEnter();
    updateWarriorList();
}

void BurnPetSelectView::onExit() {
    m_ticked->clear();
    PickerScreen::onExit();
}

void BurnPetSelectView::updateWarriorList() {
    // Leaves out the pet being fed, those already in the refinery and those in the battle line-up.
    m_pets->refill<PetCurInfo>(warriors()->getPets(), [this](const PetCurInfo* pet) {
        return pet->getNid() != m_fedPet && !refinery()->isSelected(pet->getNid(), BurnModel::kBurnTypePet) &&
               !lineUp()->isPetBattle(pet->getNid());
    });
    m_pets->reverse();
    m_list->reloadFromStart();
}

void BurnPetSelectView::showRow(BurnPetSelectCell* row, PetCurInfo* pet) {
    row->setDelegate(this);
    row->setWarrior(pet);
    // Set each time a row is shown, or a reused row would keep the tick of its former pet.
    row->setSelected(m_ticked->contains(pet));
}

void BurnPetSelectView::setSelectedCell(BurnPetSelectCell* cell) {
    PetCurInfo* pet = cell->getWarrior();
    // Unticking works even at the limit. With limit 5, 2 pets in the refinery and 3 ticked, 5 < 5
    // fails and the tip appears. The limit starts at 0, so nothing can be ticked before
    // setSelectLimit.
    if (m_ticked->contains(pet))
        m_ticked->remove(pet);
    else if (refinery()->getPetDict()->count() + m_ticked->count() < m_nSelectLimit)
        m_ticked->add(pet);
    else
        tip("$LianhuaPetEnough");
    // The tap has ended the look of the tick.
    cell->setSelected(m_ticked->contains(pet));
}
