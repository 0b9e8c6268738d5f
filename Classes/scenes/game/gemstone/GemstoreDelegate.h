#pragma once

#include <cstdint>

/// Asks for a gem and hears which one the player has picked.
class GemstoreDelegate {
public:
    virtual ~GemstoreDelegate() = default;
    virtual void fillGemStore(uint32_t gemId) = 0;
};
