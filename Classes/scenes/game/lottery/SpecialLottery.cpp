/*
 * Lets a festival draw through if it can be paid for and is either free or allowed to cost. What
 * was drawn reaches showDrawn through the listener set in onEnter, so the layer must be in the
 * scene before it draws.
 */
#include "scenes/game/lottery/SpecialLottery.h"

#include "model/lottery/LotteryModel.h"
#include "network/HttpClient.h"
#include "scenes/game/Game.h"

using card::CardType;

bool SpecialLottery::init() {
    if (!DLayer::init()) return false;
    lottery()->getCardInfo();
    return true;
}

void SpecialLottery::onEnter() {
    DLayer::onEnter();
    lottery()->listenOnScene(this, &SpecialLottery::showDrawn, "card draw from lua");
}

void SpecialLottery::drawCard(CardType type, bool mayCost) {
    const card::CardInfo* card = offered(type);
    if (!card) return;
    if (!canPay(*card)) return lackPoints();
    if (mayCost || !card->isCost()) return showAnimation(type);
    // The draw was expected to be free but costs, so it is refused and the layer leaves.
    tip("SpecialHeroFreeError");
    gameServer()->activityGet();
    gameServer()->getCardInfo();
    onClose();
}

void SpecialLottery::onClose() {
    game()->setNavigatorVisable(false);
    removeFromParent();
}

void SpecialLottery::playHeroSound(uint32_t warriorId) {
    stopHeroSound();
    speak(warriorId);
}
