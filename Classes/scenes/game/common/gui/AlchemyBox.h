#pragma once

#include "scene/Node.h"

/// A pill with its grade, name and level.
class AlchemyBox : public eng::Node {
public:
    static AlchemyBox* create() { return eng::create<AlchemyBox>(); }
};
