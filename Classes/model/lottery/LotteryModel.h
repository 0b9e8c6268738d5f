#pragma once

#include "model/Model.h"
#include "model/lottery/CardInfo.h"
#include "utils/OwnedTimer.h"

/// The card draws, by which warriors are recruited. Posts "card inited", for each draw "card draw" or "card
/// draw from lua", and "free draws changed" also when the end of a wait brings one.
class LotteryModel : public Model {
public:
    bool init() override;
    /// Whether the server's side of the draws is known; asks for it when it is not.
    bool getCardInfo();

    /// Null for a kind that the table lacks.
    card::CardInfo* getCardInfoByType(card::CardType type) const {
        return m_cards.get<card::CardInfo>(int(type));
    }
    /// The free draws that are ready, without the special ones.
    uint32_t getFreeCount() const;
    /// The seconds until the next free draw, or until midnight when that is sooner.
    uint32_t getMinCD() const;
    uint32_t getSpecialHeroCD() const;
    /// To a player who holds a month card the premium draw is free once a day.
    void applyMonthCard(bool isHeld);

    // The premium and the special draws that are left until an orange warrior, or an item for the exchange.
    uint32_t getRestForOrange() const { return m_restForOrange; }
    void setRestForOrange(uint32_t draws) { m_restForOrange = draws; }
    uint32_t getRestForExchangeItem() const { return m_restForExchangeItem; }
    void setRestForExchangeItem(uint32_t draws) { m_restForExchangeItem = draws; }
    uint32_t getRestForSpecial() const { return m_restForSpecial; }
    void setRestForSpecial(uint32_t draws) { m_restForSpecial = draws; }
    uint32_t getRestForSpecialExchange() const { return m_restForSpecialExchange; }
    void setRestForSpecialExchange(uint32_t draws) { m_restForSpecialExchange = draws; }

    // The last draw.
    Json::Value getRequestData() const { return m_request; }
    void setRequestData(JsonView request) { m_request = request.json(); }
    Json::Value getResponseData() const { return m_response; }
    void setResponseData(JsonView data) { m_response = data.json(); }

    void updateCards(JsonView cards);
    void updateCard(JsonView card);
    void onDrawCard(JsonView request, JsonView data);

private:
    void followWaits();
    void onWaitOver(float);

    eng::Dictionary m_cards;
    OwnedTimer m_nextFreeDraw;
    uint32_t m_restForOrange = 0, m_restForExchangeItem = 0, m_restForSpecial = 0,
             m_restForSpecialExchange = 0;
    Json::Value m_request, m_response;
};

LotteryModel* lottery();
