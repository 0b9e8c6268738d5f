#pragma once

#include "model/lottery/LotteryModel.h"
#include "scenes/game/common/Screen.h"

/// The draws that are left until an orange warrior or until an item for the exchange, whichever comes sooner.
class DrawCounters {
public:
    explicit DrawCounters(LayoutOwner* owner) : m_owner(owner) {}

    void show(bool ofSpecialDraws) {
        const uint32_t rest = ofSpecialDraws ? lottery()->getRestForSpecial() : lottery()->getRestForOrange();
        const uint32_t exchange =
            ofSpecialDraws ? lottery()->getRestForSpecialExchange() : lottery()->getRestForExchangeItem();
        showIf(m_pNodeNext, rest == 0);
        showIf(m_pNodeRest, rest != 0 && (exchange == 0 || rest < exchange));
        showIf(m_pNodeExchange, exchange != 0 && (rest == 0 || exchange < rest));
        setLabel(m_pBMFRest, rest);
        setLabel(m_pBMFExchange, exchange);
    }

private:
    LayoutOwner* m_owner;
    Member<Node> m_pNodeRest{m_owner, "m_pNodeRest"};
    /// The next draw brings an orange warrior.
    Member<Node> m_pNodeNext{m_owner, "m_pNodeNext"};
    Member<Node> m_pNodeExchange{m_owner, "m_pNodeExchange"};
    Member<BitmapLabel> m_pBMFRest{m_owner, "m_pBMFRest"};
    Member<BitmapLabel> m_pBMFExchange{m_owner, "m_pBMFExchange"};
};
