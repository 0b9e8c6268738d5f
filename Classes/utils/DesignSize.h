#pragma once

#include "core/Geometry.h"

/// What layouts are drawn for, in points. Taller screens show more, wider ones are as wide.
constexpr eng::Size kDesignSize{640, 1136};

/// How much of that height this screen shows, in points; 960 on the shortest one.
float visibleHeight();
