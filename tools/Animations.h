#pragma once

#include "Element.h"

/// Writes out an <animation>, whose bones each have their picture and keys, as the <skeleton> that
/// ArmatureWriter takes; sample/README.md describes it.
Element toSkeleton(const Element& animation, Mistakes& mistakes);
