#pragma once

#include "scene/Layer.h"

/// A layer that the player can drag about the screen. It stays where it is dropped.
class DDraggingView : public eng::Layer {
public:
    static DDraggingView* create(eng::Size size) {
        return eng::create<DDraggingView>(&DDraggingView::initWithContentSize, size);
    }
    bool init() override { return initWithContentSize({200, 200}); }
    bool initWithContentSize(eng::Size size);

    bool onTouchBegan(eng::Touch* touch, eng::Event* event) override;
    void onTouchMoved(eng::Touch* touch, eng::Event* event) override;
    void onTouchEnded(eng::Touch*, eng::Event*) override {}
    void onTouchCancelled(eng::Touch*, eng::Event*) override {}
};
