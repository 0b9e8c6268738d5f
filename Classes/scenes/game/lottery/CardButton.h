#pragma once

#include "model/lottery/CardInfo.h"
#include "scenes/game/common/Screen.h"

/// What the next draw of one kind costs, and the time until it is free.
class CardButton : public Node, public LayoutOwner {
public:
    /// Null only hides the price.
    void setCard(card::CardInfo* card);

private:
    void updateInfo();
    void showPrice();
    void showWait();

    Ref<card::CardInfo> m_card;

    Member<Node> m_pFree{this, "m_pFree"};
    Member<Node> m_pFee{this, "m_pFee"};
    Member<Node> m_pCDNode{this, "m_pCDNode"};
    Member<BitmapLabel> m_pCD{this, "m_pCD"};
    Member<BitmapLabel> m_pPrice{this, "m_pPrice"};
    Member<Node> m_pPointIcon{this, "m_pPointIcon"};
    Member<Node> m_pItemIcon{this, "m_pItemIcon"};
    Member<Node> m_pNodeItem{this, "m_pNodeItem"};
    Member<BitmapLabel> m_pBMFOwned{this, "m_pBMFOwned"};
    Member<Node> m_pItemCost2{this, "m_pItemCost2"};
    Member<Node> m_pItemCost3{this, "m_pItemCost3"};
    Member<Node> m_pPointCost{this, "m_pPointCost"};
};

inline OwnLoader cardButtonLoader() {
    return loaderOf<CardButton>("CardButton");
}
