#pragma once

#include "components/BaseLayer.h"

/// A screen or a part of one. It takes touches only through the layer around it.
class DLayer : public BaseLayer {
public:
    /// Switched off, neither the layer nor anything in it gets touches.
    bool isDTouchEnabled() const { return m_dTouchEnabled; }
    void setDTouchEnabled(bool enabled) { m_dTouchEnabled = enabled; }

private:
    bool m_dTouchEnabled = true;
};
