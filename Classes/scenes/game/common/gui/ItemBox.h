#pragma once

#include "layout/NodeLoader.h"

/// An item's icon with its grade, name and number.
class ItemBox : public eng::Node {
public:
    static ItemBox* create() { return eng::create<ItemBox>(); }
};

using ItemBoxLoader = eng::LoaderOf<ItemBox>;
