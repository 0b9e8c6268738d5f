#pragma once

#include "core/Geometry.h"

namespace eng {

/// How the design size is laid over the frame. Both axes share one scale: the fixed side keeps its design
/// length, the other one becomes as long as the frame allows.
enum class ResolutionPolicy { FixedWidth, FixedHeight };

/// The surface that the game is drawn on: its size in pixels and the design points laid over it.
class View {
public:
    Size getFrameSize() const { return m_frame; }
    void setFrameSize(Size pixels);
    void setDesignResolution(Size design, ResolutionPolicy policy);
    Size getDesignResolution() const { return m_design; }

    /// What is seen, in design points.
    Size getWinSize() const { return m_window; }
    float getScaleX() const { return m_scale; }
    float getScaleY() const { return m_scale; }
    /// Lower-left corner of the drawn part of the frame, in pixels.
    Point getViewportOrigin() const { return {}; }
    Point getVisibleOrigin() const { return {}; }
    Size getVisibleSize() const { return m_window; }
    /// Pixels of text and render textures for one design point.
    float getContentScaleFactor() const;
    void setContentScaleFactor(float factor);

    /// Window coordinates are pixels of the frame from its upper-left corner, world points count upwards.
    Point windowToWorld(Point window) const;
    Point worldToWindow(Point world) const;

private:
    void update();
    Size m_frame{640, 1136}, m_design{640, 1136}, m_window{640, 1136};
    ResolutionPolicy m_policy = ResolutionPolicy::FixedWidth;
    float m_scale = 1;
};

}  // namespace eng
