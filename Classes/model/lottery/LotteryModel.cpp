#include "model/lottery/LotteryModel.h"

#include <algorithm>

#include "core/Log.h"
#include "managers/DataManager.h"
#include "managers/Shortcuts.h"
#include "network/HttpClient.h"
#include "utils/TimeUtil.h"

using card::CardInfo;
using card::CardType;

LotteryModel* lottery() {
    return models()->getLotteryModel();
}

bool LotteryModel::init() {
    loadRecords<CardInfo>("data/lottery/lottery", m_cards);
    return Model::init();
}

bool LotteryModel::getCardInfo() {
    if (isSynced) return true;
    gameServer()->getCardInfo();
    return false;
}

uint32_t LotteryModel::getFreeCount() const {
    uint32_t count = 0;
    for (CardInfo* card : m_cards.each<CardInfo>())
        count += card->isFreeAfterWait() && !isSpecial(card->getType()) && card->getWaitTime() == 0;
    return count;
}

uint32_t LotteryModel::getMinCD() const {
    uint32_t seconds = TimeUtil::getTimeDiffToTomorrow(serverTime());
    for (CardInfo* card : m_cards.each<CardInfo>())
        if (card->isFreeAfterWait()) seconds = std::min(seconds, card->getWaitTime());
    return seconds;
}

uint32_t LotteryModel::getSpecialHeroCD() const {
    CardInfo* special = getCardInfoByType(CardType::Special);
    return special ? special->getCD() : 0;
}

void LotteryModel::applyMonthCard() {
    if (CardInfo* premium = getCardInfoByType(CardType::Premium)) premium->setCD(TimeUtil::kDay);
}

void LotteryModel::updateCards(JsonView cards) {
    for (JsonView card : cards) updateCard(card);
    isSynced = true;
    postNotification("card inited");
}

void LotteryModel::updateCard(JsonView card) {
    if (CardInfo* info = getCardInfoByType(card["type"]))
        info->update(card);
    else
        eng::log("error card!");
}

void LotteryModel::onDrawCard(JsonView request, JsonView data) {
    setRequestData(request);
    setResponseData(data);
    postNotification(card::isSpecial(data["card"]["type"]) ? "card draw from lua" : "card draw");
}
