#pragma once

#include <string>
#include <string_view>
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
    /// What is written on a button.
    std::vector<std::string> captions;

    bool shows(std::string_view captionOrPicture) const;
    bool isOnHub() const { return screen == "HomeView"; }
};

/// The uppermost first, without what lies behind a popup, a modal layer or a larger button.
std::vector<Target> findTargets();
