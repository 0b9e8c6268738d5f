/*
 * Narrows the renderer's scissor while something is drawn and puts it back afterwards. `begin`
 * notes whether a scissor was on and which one, and `end` works from that note, so one object
 * serves one pair of calls at a time.
 */
#include "graphics/ScissorClip.h"

#include <algorithm>
#include <cmath>

#include "graphics/Renderer.h"

namespace eng {

namespace {

/// Rounded outwards to whole points, so that neighbours leave no gap.
Rect common(const Rect& a, const Rect& b) {
    // Edges at 10.4 and 20.2 become 10 and 21, a width of 11.
    float left = std::floor(std::max(a.minX(), b.minX()));
    float bottom = std::floor(std::max(a.minY(), b.minY()));
    float right = std::ceil(std::min(a.maxX(), b.maxX()));
    float top = std::ceil(std::min(a.maxY(), b.maxY()));
    return {left, bottom, right - left, top - bottom};
}

}  // namespace

bool ScissorClip::begin(const Rect& world) {
    Renderer& renderer = Renderer::shared();
    m_hasOuter = renderer.isScissorEnabled();
    if (!m_hasOuter) {
        renderer.setScissorEnabled(true);
        renderer.setScissor(world);
        return true;
    }
    m_outer = renderer.getScissor();
    // Nothing has been set by now, so the outer scissor stays as it was.
    if (!m_outer.intersects(world)) return false;
    renderer.setScissor(common(m_outer, world));
    return true;
}

void ScissorClip::end() {
    if (m_hasOuter)
        Renderer::shared().setScissor(m_outer);
    else
        Renderer::shared().setScissorEnabled(false);
}

}  // namespace eng
