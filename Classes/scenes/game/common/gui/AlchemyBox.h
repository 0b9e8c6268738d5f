#pragma once

#include "layout/NodeLoader.h"

/// A pill with its grade, name and level.
class AlchemyBox : public eng::Node {
public:
    static AlchemyBox* create() { return eng::create<AlchemyBox>(); }
};

using AlchemyBoxLoader = eng::LoaderOf<AlchemyBox>;
