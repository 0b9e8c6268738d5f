#pragma once

#include "core/Geometry.h"

namespace eng {
class Sprite;
}

namespace sp {

/// The point of a curve at t, from 0 at the first to 1 at the last control point.
eng::Point bezierTo(float t, eng::Point p0, eng::Point p1, eng::Point p2);
eng::Point bezierTo(float t, eng::Point p0, eng::Point p1, eng::Point p2, eng::Point p3);
/// The point of a circle at the angle `start` + t · `span`, in radians.
eng::Point circleTo(float t, eng::Point center, float radius, float start, float span);

/// Whether a point of the world lies in the sprite's rectangle; `local` is its place there.
bool isSpriteContainPoint(const eng::Sprite* sprite, eng::Point point, eng::Point& local);
bool isSpriteContainPoint(const eng::Sprite* sprite, eng::Point point);

}  // namespace sp
