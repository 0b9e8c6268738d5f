#pragma once

#include "layout/NodeLoader.h"

/// A skill's icon with its grade, name and level.
class SkillBox : public eng::Node {
public:
    static SkillBox* create() { return eng::create<SkillBox>(); }
};

using SkillBoxLoader = eng::LoaderOf<SkillBox>;
