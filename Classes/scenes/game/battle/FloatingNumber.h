#pragma once

#include "scene/Node.h"

namespace battle {
class Result;
}

/// Lets what a result has dealt or healed rise from a unit. On the left side it moves the other way.
void showFloatingNumber(eng::Node* unit, const battle::Result& result, bool isOnLeft);
