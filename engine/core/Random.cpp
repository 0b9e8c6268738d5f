/*
 * Draws its numbers from one process-wide Mersenne Twister, which seeds itself on first use.
 */
#include "core/Random.h"

#include <random>

namespace eng {

namespace {
std::mt19937& generator() {
    static std::mt19937 instance{std::random_device{}()};
    return instance;
}
}  // namespace

void seedRandom(unsigned seed) {
    generator().seed(seed);
}

int random() {
    // Dropping the top bit keeps the result from being negative.
    return int(generator()() & 0x7fffffffu);
}

float randomUnit() {
    return float(random() / 2147483647.0);
}

}  // namespace eng
