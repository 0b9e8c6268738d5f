/*
 * Gives nine points of the visible area as fractions of its width and height, measured afresh on
 * each call, so a stored point does not follow later changes.
 */
#pragma once

#include "core/Geometry.h"

/// The corners and edges of what the screen shows.
class VisibleRect {
public:
    static eng::Rect getVisibleRect();

    static eng::Point left() { return at(0, 0.5f); }
    static eng::Point right() { return at(1, 0.5f); }
    static eng::Point top() { return at(0.5f, 1); }
    static eng::Point bottom() { return at(0.5f, 0); }
    static eng::Point center() { return at(0.5f, 0.5f); }
    static eng::Point leftTop() { return at(0, 1); }
    static eng::Point rightTop() { return at(1, 1); }
    static eng::Point leftBottom() { return at(0, 0); }
    static eng::Point rightBottom() { return at(1, 0); }

private:
    // With origin (0, 40) and size 640 by 960, (1, 1) gives (640, 1000).
    static eng::Point at(float x, float y) {
        eng::Rect rect = getVisibleRect();
        return rect.origin + eng::Point{rect.size.width * x, rect.size.height * y};
    }
};
