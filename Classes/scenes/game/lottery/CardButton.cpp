/*
 * Shows what a draw with the current card costs and how long the wait is. setCard moves the
 * observer from the old card to the new one, and each change of the card redraws everything
 * through updateInfo. showPrice and showWait need a card; updateInfo makes sure of that.
 */
#include "scenes/game/lottery/CardButton.h"

#include "model/ConfigModel.h"
#include "model/item/ItemModel.h"

using card::CardType;

void CardButton::setCard(card::CardInfo* card) {
    // Otherwise the old card would go on redrawing this button.
    if (m_card) m_card->removeAllObservers(this);
    m_card = card;
    if (m_card) m_card->addObserver(this, &CardButton::updateInfo, "card info changed");
    updateInfo();
}

void CardButton::updateInfo() {
    if (!m_card) {
        stopCountdown(m_pCD);
        return showIf(m_pFee, false);
    }
    showEither(m_pFee, m_pFree, m_card->isCost());
    showPrice();
    showWait();
}

void CardButton::showPrice() {
    const CardType type = m_card->getType();
    const bool takesToken = type == CardType::Token;
    showEither({m_pItemIcon, m_pNodeItem}, {m_pPointIcon}, takesToken);
    if (takesToken) {
        // Token draws are paid in an item, so the number held is shown and the cost comes from the
        // configuration. Tickets play no part.
        setLabel(m_pBMFOwned, itemsHeld(configUnsigned("ZHAOMULING_ITEM")));
        return setLabel(m_pPrice, configText("ZHAOMULING_COST"));
    }
    setLabel(m_pPrice, m_card->getPrice());
    const bool hasTicket = card::hasTicketFor(type);
    // One of the three marks shows: the second for a ticket on a Fine draw, the third for a ticket
    // on other kinds, the points without a ticket.
    showIf(m_pItemCost2, hasTicket && type == CardType::Fine);
    showIf(m_pItemCost3, hasTicket && type != CardType::Fine);
    showIf(m_pPointCost, !hasTicket);
}

void CardButton::showWait() {
    // There is nothing to wait for once the day's free draws are used up.
    const bool isOfUse = m_card->isFreeAfterWait() || m_card->isBackAfterWait();
    const uint32_t wait = isOfUse ? m_card->getWaitTime() : 0;
    showIf(m_pCDNode, wait > 0);
    // The countdown takes a moment, not a duration: a wait of 90 ends at the server's time plus
    // 90.
    wait > 0 ? showCountdown(m_pCD, serverTime() + wait) : stopCountdown(m_pCD);
}
