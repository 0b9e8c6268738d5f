/*
 * Binds one product to a node and hands it to the delegate on a tap; the labels are refilled when
 * a different product object comes in.
 */
#include "scenes/game/account/RechargeItem.h"

void RechargeItem::setInfoData(platform::RechargeInfo* product) {
    // Compares pointers, so a product that was changed in place and is passed again is not
    // redrawn. Null goes on to the lines below, which drop the old product and hide the node.
    if (product && product == m_product) return;
    m_product = product;
    setVisible(product != nullptr);
    if (product) updateView();
}

void RechargeItem::updateView() {
    const bool isMonthCard = m_product->isMonthCard();
    const int rate = int(m_product->getExtRate());
    whenTapped(m_pRechageButton, this, &RechargeItem::menuCallback);
    fill(m_pContainer, resources()->getRechargeIcon(m_product->getResId()));
    setLabel(m_pNum, isMonthCard ? m_product->getPrice() : std::to_string(m_product->getPoint()));
    setLabel(m_pInfoTTF, tr("%sYuan", m_product->getPrice()));
    setLabel(m_pYuanbaoTF, m_product->getPoint());
    setLabel(m_pAdditionalTf, "%d%%", rate);
    setLabel(m_pEveryDayYuanbaoTf, rate);
    showEither({m_pInfo, m_pYuanbaoTF, m_pEveryDayYuanbaoTf, m_pMonthCard}, {m_PYuanbao}, isMonthCard);
    showIf({m_pAdditionalIco, m_pAdditionalTf}, !isMonthCard && m_product->getExtRate() > 0);
}

void RechargeItem::menuCallback() {
    if (m_delegate) m_delegate->recharge(m_product);
}
