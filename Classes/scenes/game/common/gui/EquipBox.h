#pragma once

#include "layout/NodeLoader.h"

/// A piece of equipment with its grade, name and level.
class EquipBox : public eng::Node {
public:
    static EquipBox* create() { return eng::create<EquipBox>(); }
};

using EquipBoxLoader = eng::LoaderOf<EquipBox>;
