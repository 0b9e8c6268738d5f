/*
 * Declares the expedition's point shop and its rows. The popup owns the offers and the score
 * display, while a row adapts the general exchange cell by overriding how an offer is bought,
 * drawn and marked.
 */
#pragma once

#include <json/forwards.h>

#include "core/Array.h"
#include "scenes/game/common/ExchangeCell.h"

class ExpeditionAwardViewCell : public ExchangeCell {
public:
    bool init() override;

private:
    // Asks the server only if the points suffice; otherwise it shows a tip.
    void exchange(const drop::ExchangeOffer& offer) override;
    eng::Sprite* iconOf(const RewardLook& look, const drop::ExchangeOffer& offer) const override;
    bool hasItemMark(const drop::ExchangeOffer& offer) const override;
    void callBackExchangeResponse(const Json::Value& request, const Json::Value& answer);
};

/// The shop for the points of the expedition.
class ExpeditionAwardView : public DPopup, public LayoutOwner {
public:
    bool init() override;
    void onEnter() override;

private:
    void NotificationUpdate(Object* = nullptr);

    // Held here because the list's rows read from it for as long as the shop is open.
    Ref<eng::Array> m_offers = eng::Array::create();

    Member<BitmapLabel> m_pScore{this, "m_pScore"};
    Member<Node> m_pContainer{this, "m_pContainer"};
    // The festival's shop has the same layout.
    Member<Node> m_pExpeditionTitle{this, "m_pExpeditionTitle"};
    // Hidden here, as is its score node.
    Member<Node> m_pHuodongTitle{this, "m_pHuodongTitle"};
    Member<Node> m_pExScoreNode{this, "m_pExScoreNode"};
    Member<Node> m_pHuoDongScoreNode{this, "m_pHuoDongScoreNode"};
    Member<DButton> m_pCloseButton{this, "m_pCloseButton"};
    Member<DButton> m_pButton{this, "m_pButton"};
};
