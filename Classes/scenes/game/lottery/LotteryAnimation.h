#pragma once

#include "model/lottery/CardInfo.h"
#include "scenes/game/common/Screen.h"
#include "scenes/game/lottery/LotteryDelegate.h"

/// Waits for the player to touch the cards, asks him if the draw costs points, and then plays it. Meanwhile
/// the game takes no touches.
class LotteryAnimation : public DPopup, public LayoutOwner, public UIAnimateDelegate {
public:
    static LotteryAnimation* create(card::CardType type) {
        return eng::create<LotteryAnimation>(&LotteryAnimation::initWithType, type);
    }
    bool initWithType(card::CardType type);
    void onExit() override;
    void onBackKey() override { callBackCancel(); }
    bool onTouchBegan(eng::Touch* touch, eng::Event* event) override;
    void animationComplete(UIAnimate*) override { animationEnd(); }

    void setDelegate(LotteryAnimationDelegate* delegate) { m_delegate = delegate; }

private:
    uint32_t price() const;
    void askOrPlay();
    bool needsConfirmation(const card::CardInfo& card) const;
    void startPlay();
    void animationEnd();
    void callBackCancel();

    enum State { kWaiting, kPlaying, kEnded } m_state = kWaiting;
    card::CardType m_type = card::CardType::None;
    WeakRef<LotteryAnimationDelegate> m_delegate;

    // These play until the player touches the cards.
    Member<UIAnimate> m_pAnimateBack{this, "m_pAnimateBack"};
    Member<UIAnimate> m_pAnimateShine{this, "m_pAnimateShine"};
    /// And then this one.
    Member<UIAnimate> m_pAnimateLottery{this, "m_pAnimateLottery"};
    Member<ImageMenuItem> m_pBack{this, "m_pBack"};
    Member<Node> m_pTouchNode{this, "m_pTouchNode"};
};
