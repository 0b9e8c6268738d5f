#pragma once

#include "Element.h"

/// Turns every <Row> and <Column> of a layout into a plain node whose children stand side by side, or one
/// under the other, and takes out the `room` attributes that say how much space a node needs.
void arrange(Element& layout, Mistakes& mistakes);
