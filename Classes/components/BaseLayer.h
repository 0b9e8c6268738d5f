#pragma once

#include "components/DTouchDelegate.h"

/// The base of every screen: as wide as the window and as high as the design, with touches routed down its
/// own tree. The layers in it therefore never register for touches themselves.
class BaseLayer : public eng::Layer, public DTouchDelegate {
public:
    bool init() override;
    void onEnter() override;
    void onExit() override;

    bool onTouchBegan(eng::Touch* touch, eng::Event* event) override;
    void onTouchMoved(eng::Touch* touch, eng::Event* event) override;
    void onTouchEnded(eng::Touch* touch, eng::Event* event) override;
    void onTouchCancelled(eng::Touch* touch, eng::Event* event) override;

    /// Switches touch off on every layer below the node.
    static void setChildrenTouchDisable(eng::Node* node);
};

/// Tells a drag from a tap that trembles: moves count only once the finger has left a small box around its
/// start, and from then on all of them.
class TouchThreshold {
public:
    void start(eng::Point start) {
        m_start = start;
        m_passed = false;
    }
    bool passes(eng::Point place);

private:
    eng::Point m_start;
    bool m_passed = false;
};
