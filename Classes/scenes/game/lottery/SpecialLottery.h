#pragma once

#include "scenes/game/lottery/LotteryCourse.h"

/// The festival draws, which scripts start by `Game::onLotteryFromLua`. It is not seen itself, and leaves
/// when the player closes what he has drawn.
class SpecialLottery : public LotteryCourse {
public:
    bool init() override;
    void onEnter() override;

    /// Only a free one, unless he may be asked to pay.
    void drawCard(card::CardType type, bool mayCost);
    void onceMore(DPopup*, card::CardType type) override { drawCard(type, true); }
    void onClose() override;
    void playHeroSound(uint32_t warriorId) override;

private:
    bool offers(card::CardType type) const override { return card::isSpecial(type); }
};
