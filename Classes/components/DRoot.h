#pragma once

#include "components/BaseLayer.h"

/// The root of a scene. It follows one finger at a time; while one is followed, others do nothing.
class DRoot : public BaseLayer {
public:
    bool init() override;
    void onExit() override;
    /// Cancels the finger that is followed, if there is one, so that the next touch counts.
    void dropTouch();

    bool dTouchBegan(eng::Touch* touch, eng::Event* event, bool* claimed) override;
    void dTouchMoved(eng::Touch* touch, eng::Event* event) override;
    void dTouchEnded(eng::Touch* touch, eng::Event* event) override;
    void dTouchCancelled(eng::Touch* touch, eng::Event* event) override;

private:
    bool stopTracking(eng::Touch* touch);

    TouchThreshold m_threshold;
    bool m_tracking = false;
    eng::Ref<eng::Touch> m_touch;
};
