/*
 * Shows a bag row for a piece of equipment, a treasure or a battle array, and decides what its
 * buttons do. An array is put into use by a request to the server, while other pieces open a page
 * once the check for that page has passed. The list itself only fetches the pieces of its type.
 */
#include "scenes/game/equip/EquipView.h"

#include "network/HttpClient.h"

using namespace equip;

bool EquipViewCell::init() {
    if (!EquipRow::init()) return false;
    whenTapped(m_pEnhanceButton, this, &EquipViewCell::enhanceCallBack);
    // Both buttons share one callback, which tells arrays, treasures and other pieces apart
    // itself.
    whenTapped(m_pButtonLeft, this, &EquipViewCell::enhanceCallBack);
    whenTapped(m_pButtonMiddle, this, &EquipViewCell::refineCallBack);
    whenTapped(m_pButtonRight, this, &EquipViewCell::washCallBack);
    showIf(m_pSellNode, false);
    return true;
}

// --- what is shown ---

void EquipViewCell::showEquipment() {
    EquipRow::showEquipment();
    const bool isTreasure = m_piece->isTreasure();
    showEither({m_pEnhanceNode, m_pTxtTunshi}, {m_pFightNode}, isTreasure);
    setLabel(m_pFight, equips()->computeEquipFight(m_piece));
}

void EquipViewCell::showArray(const matrix::MatrixInfo& array) {
    EquipRow::showArray(array);
    // This compares addresses, so the array must be the very object that the model holds as
    // current.
    const bool isInUse = battleArrays()->getCurrentMatrix() == &array;
    showEither(m_pEnhanceNode, m_pFightNode, true);
    showOnly({m_pTxtTunshi, m_pMatrixFont, m_pMatrixActiveFont}, isInUse ? 2 : 1);
    enableIf(m_pEnhanceButton, !isInUse);
}

// --- what the buttons do ---

void EquipViewCell::toggle() {
    if (!m_piece->isTreasure() && !isArray()) bottomCallBack();
}

void EquipViewCell::enhanceCallBack() {
    if (isArray()) return gameServer()->matrixSet(m_piece->getId(), {this, &EquipViewCell::onMatrixSet});
    // The treasure limit comes first so that a full treasure gets its own tip.
    if (m_piece->isTreasure() && m_piece->getLevel() >= EquipCurInfo::kMaxTreasureLevel)
        return tip("TreasureTips3");
    if (!m_piece->isCanEnhance()) return tip("EquipMaxLevel");
    open(kEquipEnhance);
}

void EquipViewCell::refineCallBack() {
    if (equips()->getEquipRefineIsCanUpLevel(m_piece, true)) open(kEquipRefine);
}

void EquipViewCell::washCallBack() {
    if (m_piece->getEquipGrade() < kEquipGradeBlue) return tip("EquipCantWash");
    open(kEquipWash);
}

void EquipViewCell::onMatrixSet(const Json::Value&, const Json::Value& answer) {
    // The row may have left the scene before the answer arrives.
    if (succeeded(answer) && isRunning()) tip("MatrixEquipSuccess");
}

// --- the list ---

void EquipView::updateEquipList() {
    equips()->getEquipListByTypeIgnoreID(m_type, 0, m_pieces);
}
