#pragma once

#include "core/Geometry.h"

/// What layouts are drawn for, in points. Taller screens show more, wider ones are as wide.
constexpr eng::Size kDesignSize{640, 1136};

/// How much of that height this screen shows, in points; 960 on the shortest one.
float visibleHeight();
/// What the screen lacks of the design's height; negative on taller ones.
float heightShortfall();
/// Where a layer of the design's size stands when it is in the middle of the screen.
eng::Point centeredOrigin();
/// A font size that is given for a screen 320 points wide, in whole points of this one.
int scaledFontSize(float size);
