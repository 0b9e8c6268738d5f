#pragma once

#include "scenes/game/common/Screen.h"

class LoadingLayer;

class LoadingLayerDelegate {
public:
    virtual ~LoadingLayerDelegate() = default;
    /// The player has tapped to fight, or has let the time for that pass.
    virtual void loadingLayerTouched(LoadingLayer* layer) = 0;
};

/// Covers the screen while a battle loads: a warrior of each side, the progress and a tip. The same layer
/// serves every battle.
class LoadingLayer : public DLayerModal, public LayoutOwner, public UIAnimateDelegate {
public:
    static constexpr int kTouchPriority = -999;

    static LoadingLayer* sharedLoadingLayer();
    static void purgeLoadingLayer();

    bool init() override;
    void onEnter() override;
    void onExit() override;

    LoadingLayerDelegate* getDelegate() const { return m_delegate; }
    void setDelegate(LoadingLayerDelegate* delegate) { m_delegate = delegate; }

    /// The numbers of the two figures, for the next battle only. Without them the layer chooses by itself.
    void setWarriorIds(uint32_t left, uint32_t right);
    /// Chooses the player's foremost warrior, and the foe's boss or else foremost one.
    void setBattleWarriors();
    /// From 0 to 1. It moves only forward, in whole tenths.
    void setLoadingPercent(float fraction);
    /// Switched on, the layer waits a moment for a tap and then tells its delegate.
    void setMenuEnabled(bool enabled);
    void callBackTouch();

private:
    void animationComplete(UIAnimate* animate) override;
    void showPercentAni(float tenths);
    void tapByItself(float) { callBackTouch(); }

    WeakRef<LoadingLayerDelegate> m_delegate;
    uint32_t m_leftId = 0, m_rightId = 0;
    float m_fraction = 0;
    bool m_waitsForTap = false;

    Member<Node> m_pTips{this, "m_pTips"};
    Member<UIAnimate> m_pAnimateLeft{this, "m_pAnimateLeft"};
    Member<UIAnimate> m_pAnimateRight{this, "m_pAnimateRight"};
    /// Its movement n shows n tenths.
    Member<UIAnimate> m_pAnimateCenter{this, "m_pAnimateCenter"};
    Member<UIAnimate> m_pAnimateCenterBegin{this, "m_pAnimateCenterBegin"};
    Callbacks m_callbacks{this, {{"callBackTouch", &LoadingLayer::callBackTouch}}};
};
