#pragma once

#include "core/Geometry.h"

namespace eng {

/// Limits drawing to a rectangle of the screen between `begin` and `end`. Inside another one only what both
/// share is drawn; a rectangle wholly outside the other one changes nothing.
class ScissorClip {
public:
    /// World points. False when nothing of the rectangle can be seen.
    bool begin(const Rect& world);
    void end();

private:
    Rect m_outer;
    bool m_hasOuter = false;
};

}  // namespace eng
