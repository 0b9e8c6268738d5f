#pragma once

#include "graphics/ScissorClip.h"
#include "scene/Node.h"

/// Shows of its children only what lies in its own rectangle.
class DClippingNode : public eng::Node {
public:
    /// As large as the design.
    bool init() override;

    /// Its rectangle on the screen, in points; turning the node does not turn it.
    eng::Rect getViewRect() const;
    void visit() override;

private:
    void beforeDraw() { m_clip.begin(getViewRect()); }
    void afterDraw() { m_clip.end(); }

    eng::ScissorClip m_clip;
};
