#pragma once

#include <string>
#include <vector>

#include "scene/Node.h"

/// Something in sight that takes touches.
struct Target {
    enum Kind { kButton, kScrollView, kSurface };
    Kind kind;
    eng::WeakRef<eng::Node> node;
    /// The part of it that is in sight.
    eng::Rect box;
    /// The class of the screen or row that it belongs to.
    std::string screen;
    /// The screen and its place in there; the same on each visit.
    std::string name;

    bool isOnHub() const { return screen == "HomeView"; }
};

/// The uppermost first, without what lies behind a popup or a modal layer.
std::vector<Target> findTargets();
