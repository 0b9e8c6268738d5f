/*
 * Keeps the lottery model in step with card data, draw counters and the answer to a draw. The
 * counters go straight to its setters.
 */
#include "managers/AnalyticsManager.h"
#include "model/lottery/LotteryModel.h"
#include "network/answers/Answers.h"

using namespace answers;
using card::CardType;

namespace {

void cardChanged(JsonView request, JsonView card) {
    // Both conditions come from the request: the flag is set only for a `PremiumTen` draw with a
    // cost, and only if the model has that card.
    if (request["cost"].value<bool>() && request["type"].value<CardType>() == CardType::PremiumTen)
        if (auto* tenfold = lottery()->getCardInfoByType(CardType::PremiumTen)) tenfold->setIsPaid(true);
    lottery()->updateCard(card);
    analytics()->logEventWithMsg("Card", "draw");
}

const Rows rows{
    onData("card", cardChanged),
    onData("cards", &LotteryModel::updateCards),
    onData("HardDrawNum", &LotteryModel::setRestForOrange),
    onData("HardSoulTokenNum", &LotteryModel::setRestForExchangeItem),
    onData("ActiveDrawNum", &LotteryModel::setRestForSpecial),
    onData("ActiveSoulTokenNum", &LotteryModel::setRestForSpecialExchange),
    onRequest("Card_draw", &LotteryModel::onDrawCard),
};

}  // namespace
