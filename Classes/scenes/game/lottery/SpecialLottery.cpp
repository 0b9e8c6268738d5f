#include "scenes/game/lottery/SpecialLottery.h"

#include <utility>

#include "managers/DataManager.h"
#include "managers/SoundManager.h"
#include "model/SoundModel.h"
#include "model/lottery/LotteryModel.h"
#include "network/HttpClient.h"
#include "scenes/game/Game.h"

using card::CardType;

bool SpecialLottery::init() {
    if (!DLayer::init()) return false;
    models()->getLotteryModel()->getCardInfo();
    return true;
}

void SpecialLottery::onEnter() {
    DLayer::onEnter();
    models()->getLotteryModel()->listenOnScene(this, &SpecialLottery::showDrawn, "card draw from lua");
}

void SpecialLottery::onExit() {
    stopHeroSound();
    LotteryCourse::onExit();
}

void SpecialLottery::drawCard(CardType type, bool mayCost) {
    const card::CardInfo* card = offered(type);
    if (!card) return;
    if (!canPay(*card)) return lackPoints();
    if (mayCost || !card->isCost()) return showAnimation(type);
    tip("SpecialHeroFreeError");
    gameServer()->activityGet();
    gameServer()->getCardInfo();
    onClose();
}

void SpecialLottery::onClose() {
    game()->setNavigatorVisable(false);
    removeFromParent();
}

// --- the voice ---

void SpecialLottery::playHeroSound(uint32_t warriorId) {
    constexpr int kEndTag = 1;
    stopHeroSound();
    const sound::Sound* voice =
        warriorId == 0 ? nullptr : models()->getSoundModel()->getUnitSound(warriorId, 0, "voice");
    if (!voice) return;
    m_voice = soundManager()->playSFX(voice->getName());
    callAfter(this, voice->getDuration(), &SpecialLottery::stopHeroSound, kEndTag);
}

void SpecialLottery::stopHeroSound() {
    setCurWarriorId(0);
    if (m_voice != 0) soundManager()->stopSFX(std::exchange(m_voice, 0));
}
