/*
 * Derives one scale and the seen size from the frame and the design, and converts points between
 * pixels counted downwards and design points counted upwards.
 */
#include "app/View.h"

#include "graphics/Renderer.h"

namespace eng {

void View::setFrameSize(Size pixels) {
    m_frame = pixels;
    update();
}

void View::setDesignResolution(Size design, ResolutionPolicy policy) {
    m_design = design;
    m_policy = policy;
    update();
}

void View::update() {
    bool byWidth = m_policy == ResolutionPolicy::FixedWidth;
    // A frame of 1280 x 2272 over a design 640 wide gives scale 2 and a seen height of 1136.
    double scale =
        byWidth ? double(m_frame.width) / m_design.width : double(m_frame.height) / m_design.height;
    // The negated test also catches the NaN of 0 / 0. An empty frame gives 0, by which the lines
    // below would divide.
    if (!(scale > 0)) scale = 1;
    m_scale = float(scale);
    // Whole lengths must come out whole: they are cut to integers.
    m_window = byWidth ? Size{m_design.width, float(m_frame.height / scale)}
                       : Size{float(m_frame.width / scale), m_design.height};
}

float View::getContentScaleFactor() const {
    return Renderer::shared().getContentScaleFactor();
}

void View::setContentScaleFactor(float factor) {
    Renderer::shared().setContentScaleFactor(factor);
}

Point View::windowToWorld(Point window) const {
    // With a frame height of 1136 and scale 2, window y 136 becomes 500.
    return {window.x / m_scale, (m_frame.height - window.y) / m_scale};
}
Point View::worldToWindow(Point world) const {
    return {world.x * m_scale, m_frame.height - world.y * m_scale};
}

}  // namespace eng
