/*
 * Finds points on Bézier curves and circles, and tests whether a point of the world falls on a
 * sprite.
 */
#include "utils/SPGeometryHelp.h"

#include <cmath>

#include "graphics/Sprite.h"

namespace sp {

eng::Point bezierTo(float t, eng::Point p0, eng::Point p1, eng::Point p2) {
    // The weights add up to 1: at t = 0.5 they are 0.25, 0.5 and 0.25.
    double s = 1.0 - t, a = s * s, b = 2 * t * s, c = double(t) * t;
    return {float(a * p0.x + b * p1.x + c * p2.x), float(a * p0.y + b * p1.y + c * p2.y)};
}

eng::Point bezierTo(float t, eng::Point p0, eng::Point p1, eng::Point p2, eng::Point p3) {
    double s = 1.0 - t, a = s * s * s, b = 3 * t * s * s, c = 3.0 * t * t * s, d = double(t) * t * t;
    return {float(a * p0.x + b * p1.x + c * p2.x + d * p3.x),
            float(a * p0.y + b * p1.y + c * p2.y + d * p3.y)};
}

eng::Point circleTo(float t, eng::Point center, float radius, float start, float span) {
    // A negative span runs the other way round.
    float angle = start + t * span;
    return {center.x + radius * std::cos(angle), center.y + radius * std::sin(angle)};
}

bool isSpriteContainPoint(const eng::Sprite* sprite, eng::Point point, eng::Point& local) {
    // Written before the test, so `local` also holds the converted point when the answer is false.
    local = sprite->convertToNodeSpace(point);
    return eng::Rect({}, sprite->getContentSize()).contains(local);
}

bool isSpriteContainPoint(const eng::Sprite* sprite, eng::Point point) {
    eng::Point local;
    return isSpriteContainPoint(sprite, point, local);
}

}  // namespace sp
