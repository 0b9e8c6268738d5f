#pragma once

#include "components/BaseLayer.h"

/// A screen or a part of one. It takes touches only through the layer around it.
class DLayer : public BaseLayer {
public:
    static DLayer* create() { return eng::create<DLayer>(); }
};
