#pragma once

namespace eng {

/// A random whole number from 0 to 2^31 - 1.
int random();
/// A random number from 0 to 1, both included.
float randomUnit();
/// The same seed is followed by the same numbers.
void seedRandom(unsigned seed);

}  // namespace eng
