#pragma once

#include "scenes/game/common/Screen.h"

/// Hears of each hit.
class WorldBossDelegate {
public:
    virtual ~WorldBossDelegate() = default;
    virtual void onTouchBack() = 0;
};

/// A target that can be hit once and goes by itself.
class WorldBossItem : public eng::Layer {
public:
    bool init() override;
    void onEnter() override;
    bool onTouchBegan(eng::Touch* touch, eng::Event* event) override;
    void setDelegate(WorldBossDelegate* delegate) { m_delegate = delegate; }

private:
    void onRemoveItem(float) { removeFromParent(); }

    eng::Rect m_hitBox;
    bool m_isHit = false;
    WeakRef<WorldBossDelegate> m_delegate;
    Ref<Sprite> m_whole, m_broken;
};
