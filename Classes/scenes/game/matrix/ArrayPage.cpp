/*
 * Draws what the battle array pages have in common, and the cells for the items a step costs. A
 * derived page loads its layout through initWithLayout; from then on both setInfo and entering the
 * scene call its updateView, which picks from the show methods here. The array is kept in
 * m_matrix, and closing is passed on to the delegate.
 */
#include "scenes/game/matrix/ArrayPage.h"

#include "managers/DataManager.h"
#include "model/ConfigModel.h"
#include "model/item/ItemModel.h"
#include "scenes/game/common/gui/EquipTypeMark.h"

using namespace matrix;

namespace {

/// The codes of types and slots tell what they raise by this.
int lastDigit(uint32_t code) {
    // A code ending in 3 gives 3.
    return int(code % 10);
}

}  // namespace

bool ArrayPage::initWithLayout(const char* layout) {
    if (!DLayer::init() || !addLayout(this, layout, {matrixTypeMarkLoader(), equipTypeMarkLoader()}))
        return false;
    whenTapped(m_pCloseButton, this, &ArrayPage::closeCallBack);
    return true;
}

void ArrayPage::onEnter() {
    DLayer::onEnter();
    updateView();
}

void ArrayPage::setInfo(MatrixInfo* array) {
    if (!array) return;
    m_matrix = array;
    updateView();
}

void ArrayPage::closeCallBack() {
    if (m_delegate) m_delegate->close();
}

void ArrayPage::showArray(const MatrixInfo& array) {
    setLabel(m_pLevel, array.getLevel());
    setLabel(m_pUpLevel, "+%d", array.getUpLevel());
    // Type digits count from 1 and the nodes from 0, so digit 1 shows the first node. Grades below
    // work the same way.
    showOnly(m_pTypes, lastDigit(array.getMainType()) - 1);
    for (size_t slot = 0; slot < array.m_attrElem.size(); ++slot)
        m_pMatrixTypeMarks[slot]->setType(lastDigit(array.m_attrElem[slot]));
    if (array.getBaseInfo()) showKind(*array.getBaseInfo());
}

void ArrayPage::showKind(const MatrixBaseInfo& kind) {
    setLabel(m_pName, kind.getMatrixName());
    fill(m_pIconContainer, resources()->getEquipIcon30P(kind.getId()));
    showOnly(m_pBgGrades, kind.getGrade() - 1);
    showOnly(m_pColorGrades, kind.getGrade() - 1);
}

std::string ArrayPage::rateText(const avatar::AvatarPropertyInfo& rate) {
    // Property types are one above the EquipPropType values, hence the + 1. Speed is a plain
    // number, the others are percentages.
    const bool isSpeed = rate.getPropertyType() == equip::kEquipPropSpeed + 1;
    return eng::format(isSpeed ? "%.2f" : "%.2f%%", rate.getFloatValue());
}

void ArrayPage::showRate(Node* label, const MatrixInfo& array) {
    const avatar::AvatarPropertyInfo* rate = array.getPropertyAndType();
    if (!rate) return;
    setLabel(label, rateText(*rate));
    // Speed lands on index 0 and the types after it on 1 and up. The cast to a signed type comes
    // first so that a smaller type gives a negative index instead of wrapping round.
    showOnly(m_pEquipTypes, int64_t(rate->getPropertyType()) - 1 - equip::kEquipPropSpeed);
}

void ArrayPage::showSkillSteps(uint32_t upLevel) {
    showEither(m_pActive5, m_pDeActive5, upLevel >= configUnsigned("MAGICARRAY_SKILL1"));
    showEither(m_pActive10, m_pDeActive10, upLevel >= configUnsigned("MAGICARRAY_SKILL2"));
}

// --- what a step takes ---

void MatrixItemCell::onEnter() {
    TableCell::onEnter();
    models()->getItemModel()->listenOnScene(this, &MatrixItemCell::showAmounts, "update itemNum");
}

void MatrixItemCell::setInfo(uint32_t itemId, uint32_t needed) {
    m_itemId = itemId;
    m_needed = needed;
    m_pItemBox->updateDropItem(drop::Drop::create(drop::kDropTypeItem, itemId, 1));
    showAmounts();
}

void MatrixItemCell::showAmounts() {
    setLabel(m_pItemBox->getCount(), "%d/%d", itemsHeld(m_itemId), m_needed);
}

void MatrixItemCell::setInfoPromotion(uint32_t itemId, uint32_t needed) {
    setInfo(itemId, needed);
    // Visibility is set both ways, so a cell hidden for a need of 0 shows again when it is given
    // another item.
    setVisible(needed != 0);
}
