#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "core/Geometry.h"
#include "graphics/Sprite.h"

/// A reward as the tables describe it, for the rows of prizes and achievements. Empty for a kind that is
/// never given there, and for an id that the tables lack.
struct ListedReward {
    static ListedReward of(uint32_t type, uint32_t id, uint32_t count);

    std::string name = {};
    eng::Sprite* icon = nullptr;
    /// Amounts, dresses, pets and VIP levels have none.
    std::optional<eng::Color3> gradeColor = {};
};
