#pragma once

#include "components/DLayer.h"

/// A layer over everything else: while it can be seen, no touch reaches what lies below, whether it takes
/// touches itself or not, unless it lacks its layout. Subclasses that must stand before others or behind them
/// set another touch priority in their initialiser.
class DLayerModal : public DLayer {
public:
    static constexpr int kTouchPriority = -128;

    bool init() override;
    /// Ignored: nobody switches a modal layer off.
    void setTouchEnabled(bool) override {}

    bool dTouchBegan(eng::Touch* touch, eng::Event* event, bool* claimed) override;
    void dTouchMoved(eng::Touch* touch, eng::Event* event) override;

protected:
    TouchThreshold m_threshold;
};
