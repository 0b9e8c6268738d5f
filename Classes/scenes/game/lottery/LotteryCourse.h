#pragma once

#include <json/value.h>

#include "model/drop/Drop.h"
#include "scenes/game/common/Screen.h"
#include "scenes/game/lottery/LotteryAnimation.h"
#include "scenes/game/lottery/LotteryResult.h"
#include "utils/Json.h"

/// The base of a layer that offers draws. It opens the draw's animation and behind it an empty result, sends
/// the draw when the player touches the cards, and fills the result by the answer. The player sees that once
/// the animation has ended. Whatever goes wrong, no empty result stays and the game takes touches.
class LotteryCourse : public DLayer, public LotteryDelegate, public LotteryAnimationDelegate {
public:
    void onExit() override;

    void doConfirm(card::CardType type) override;
    void doCancel(card::CardType) override;
    void animationEnded(card::CardType) override;

protected:
    virtual bool offers(card::CardType type) const = 0;
    /// Closes what the layer itself has open.
    virtual void makeWay() {}

    /// Null for a kind that is not offered.
    card::CardInfo* offered(card::CardType type) const;
    static bool canPay(const card::CardInfo& card) { return !card.isCost() || card.isAfford(); }
    /// Offers to recharge in place of the draw.
    void lackPoints();
    void showAnimation(card::CardType type);
    /// The model has the answer to the draw.
    void showDrawn();
    /// Lets the warrior speak, for no longer than that; 0 for his whole sentence.
    void speak(uint32_t warriorId, float seconds = 0);
    void stopHeroSound();

private:
    void showOne(JsonView answer);
    void showTenfold(uint32_t key);
    void onAnswer(const Json::Value& request, const Json::Value& answer);
    void closeAnimation();
    void closeResult();
    void onShowed(Object*) { m_result = nullptr; }

    Ref<LotteryAnimation> m_animation;
    Ref<LotteryResult> m_result;
    unsigned m_voice = 0;
};
