/*
 * Holds the draws by kind, lays the server's answers over them and keeps one timer for the nearest
 * end of a cool-down. updateCard and applyMonthCard both finish in followWaits, which sets that
 * timer and posts the change. When it fires, onWaitOver tells the cards that are ready and calls
 * followWaits again for the next one.
 */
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
    // False means that the request has just gone out; "card inited" tells when the draws are
    // known.
    if (isSynced) return true;
    gameServer()->getCardInfo();
    return false;
}

uint32_t LotteryModel::getFreeCount() const {
    // Counts kinds, not draws: a card with three free draws and no wait adds 1.
    uint32_t count = 0;
    for (CardInfo* card : m_cards.each<CardInfo>())
        count += card->isFreeAfterWait() && !isSpecial(card->getType()) && card->getWaitTime() == 0;
    return count;
}

uint32_t LotteryModel::getMinCD() const {
    // Midnight is the limit because getTimes starts over on a new day. With 7200 seconds until
    // then and waits of 9000 and 600 the result is 600; a card that is ready makes it 0.
    uint32_t seconds = TimeUtil::getTimeDiffToTomorrow(serverTime());
    for (CardInfo* card : m_cards.each<CardInfo>())
        if (card->isFreeAfterWait()) seconds = std::min(seconds, card->getWaitTime());
    return seconds;
}

uint32_t LotteryModel::getSpecialHeroCD() const {
    CardInfo* special = getCardInfoByType(CardType::Special);
    return special ? special->getCD() : 0;
}

void LotteryModel::applyMonthCard(bool isHeld) {
    CardInfo* premium = getCardInfoByType(CardType::Premium);
    if (!premium) return;
    const uint32_t former = premium->getCD();
    // The wait still runs from the same m_ts, so another cool-down moves its end at once.
    premium->setCD(isHeld ? TimeUtil::kDay : premium->getUsualCD());
    if (premium->getCD() == former) return;
    premium->postNotification("card info changed");
    followWaits();
}

void LotteryModel::followWaits() {
    // Here 0 means that no wait has been found yet; a plain minimum would never leave it. Waits of
    // 3600 and 600 give 600.
    uint32_t wait = 0;
    for (CardInfo* card : m_cards.each<CardInfo>())
        if ((card->isFreeAfterWait() || card->isBackAfterWait()) && card->getWaitTime() > 0)
            wait = wait ? std::min(wait, card->getWaitTime()) : card->getWaitTime();
    m_nextFreeDraw.at(serverTime() + wait, {this, &LotteryModel::onWaitOver});
    postNotification("free draws changed");
}

void LotteryModel::onWaitOver(float) {
    for (CardInfo* card : m_cards.each<CardInfo>())
        if (card->getWaitTime() == 0) card->postNotification("card info changed");
    followWaits();
}

void LotteryModel::updateCards(JsonView cards) {
    for (JsonView card : cards) updateCard(card);
    isSynced = true;
    postNotification("card inited");
}

void LotteryModel::updateCard(JsonView card) {
    CardInfo* info = getCardInfoByType(card["type"]);
    if (!info) return eng::log("error card!");
    info->update(card);
    followWaits();
}

void LotteryModel::onDrawCard(JsonView request, JsonView data) {
    // Stored before the notice, so that listeners can read this draw from the model.
    setRequestData(request);
    setResponseData(data);
    postNotification(card::isSpecial(data["card"]["type"]) ? "card draw from lua" : "card draw");
}
