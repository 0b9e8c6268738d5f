#pragma once

namespace eng {

/// A random whole number from 0 to 2^31 - 1.
int random();
/// A random number from 0 to 1, both included.
float randomUnit();

}  // namespace eng
