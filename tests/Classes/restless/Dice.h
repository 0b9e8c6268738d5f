#pragma once

#include <iterator>
#include <random>

/// Chance that takes the same course for a seed with every standard library.
class Dice {
public:
    explicit Dice(unsigned seed) : m_engine(seed) {}

    unsigned below(size_t count) { return unsigned(m_engine() % count); }
    bool oneIn(unsigned count) { return below(count) == 0; }
    float between(float least, float most) { return least + (most - least) * float(below(1001)) / 1000; }
    const auto& pick(const auto& choices) { return std::data(choices)[below(std::size(choices))]; }

private:
    std::mt19937 m_engine;
};
