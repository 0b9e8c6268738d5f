#include "core/Random.h"

#include <random>

namespace eng {

int random() {
    static std::mt19937 generator{std::random_device{}()};
    return int(generator() & 0x7fffffffu);
}

float randomUnit() {
    return float(random() / 2147483647.0);
}

}  // namespace eng
