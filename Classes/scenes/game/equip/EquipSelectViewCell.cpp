/*
 * Fills one row of a pick list according to the purpose that the setters store before they pass
 * the piece on: a piece for sale shows its price, a material hides it, and a battle array shows
 * either a tick or a button that puts it into use. Taps on the tick go on to the list.
 */
#include "scenes/game/equip/EquipSelectViewCell.h"

#include "model/equip/EquipModel.h"
#include "model/matrix/MatrixModel.h"
#include "network/HttpClient.h"

bool EquipSelectViewCell::init() {
    if (!EquipRow::init()) return false;
    showIf(m_pSellNode, true);
    hideAll({m_pEnhanceNode, m_pBottom, m_pFightNode});
    whenTapped(m_pEnhanceButton, this, &EquipSelectViewCell::setCallBack);
    return true;
}

void EquipSelectViewCell::showEquipment() {
    EquipRow::showEquipment();
    setLabel(m_pAmount, shortAmount(equips()->getPriceForSell(m_piece)));
    showIf({m_pAmount, m_pCoinSprite}, m_purpose == kForSale);
}

void EquipSelectViewCell::showArray(const matrix::MatrixInfo& array) {
    EquipRow::showArray(array);
    hideAll({m_pAmount, m_pCoinSprite});
    showIf(m_pNotEquiped, m_purpose != kForUse);
    const bool isInUse = m_piece->getId() == battleArrays()->getMatrixId();
    showEither(m_pEnhanceNode, m_pSellNode, m_purpose == kForUse);
    // The index counts from 0, so m_pTxtTunshi stays hidden in both cases.
    showOnly({m_pTxtTunshi, m_pMatrixFont, m_pMatrixActiveFont}, isInUse ? 2 : 1);
    enableIf(m_pEnhanceButton, !isInUse);
}

void EquipSelectViewCell::onSelectClick() {
    if (m_pListDelegate) m_pListDelegate->setSelectedCell(this);
}

void EquipSelectViewCell::setCallBack() {
    gameServer()->matrixSet(m_piece->getId());
}
