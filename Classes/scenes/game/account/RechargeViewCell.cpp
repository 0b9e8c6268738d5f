/*
 * Lays out one product in a list cell and sends that same product to the delegate when the button
 * is tapped.
 */
#include "scenes/game/account/RechargeViewCell.h"

#include "model/user/UserModel.h"

bool RechargeViewCell::init() {
    if (!TableCell::init() || !addLayout(this, kLayout)) return false;
    whenTapped(m_pDBtnCharge, this, &RechargeViewCell::callBackCharge);
    return true;
}

void RechargeViewCell::setRechargeInfo(platform::RechargeInfo* product) {
    m_product = product;
    // Chooses between the ordinary and the first-purchase figures below. After a first payment the
    // cell must therefore be filled again, which RechargeView does by reloading.
    const bool isPayed = player()->isPayed();
    fill(m_pIconContainer, resources()->getRechargeIcon(product->getResId()));
    showEither(m_pMonthCard, m_pNoMonthCard, product->isMonthCard());
    // Both forms get the price; showEither has settled which one is seen.
    setLabel(m_pBMFPrice, product->getPrice());
    setLabel(m_pMonthCardPrice, product->getPrice());
    setLabel(m_pMCFirst, isPayed ? product->getMCPoint() : product->getMCPointFirst());
    setLabel(m_pMCTimes, product->getMCTimes());
    setLabel(m_pMCDay, product->getMCDay());
    setLabel(m_pBMFPoint, product->getShowPoint());
    setLabel(m_pBMFAddition, isPayed ? product->getShowExt() : product->getShowExtFirst());
}

void RechargeViewCell::callBackCharge() {
    if (m_delegate) m_delegate->recharge(m_product);
}
