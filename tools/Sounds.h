#pragma once

#include "Element.h"

/// The WAV file of a <sound>: notes played one after the other; sample/README.md describes it.
std::string synthesise(const Element& sound, Mistakes& mistakes);
