#pragma once

#include "graphics/Quad.h"

namespace eng {

/// What every node has that is drawn with a blend function; ask for it with `as<Blended>(node)`.
class Blended {
public:
    virtual ~Blended() = default;
    BlendFunction getBlendFunction() const { return m_blend; }
    virtual void setBlendFunction(BlendFunction blend) { m_blend = blend; }

private:
    BlendFunction m_blend;
};

}  // namespace eng
