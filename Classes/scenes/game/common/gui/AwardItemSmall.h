#pragma once

#include "layout/NodeLoader.h"

/// The icon of a reward with its name and number.
class AwardItemSmall : public eng::Node {
public:
    static AwardItemSmall* create() { return eng::create<AwardItemSmall>(); }
};

using AwardItemSmallLoader = eng::LoaderOf<AwardItemSmall>;
