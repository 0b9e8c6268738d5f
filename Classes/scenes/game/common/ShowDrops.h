#pragma once

#include "core/Values.h"
#include "managers/Shortcuts.h"
#include "utils/Json.h"

/// Asks the game scene to show the rewards that came with the answer to this request.
inline void showDropsOf(JsonView request) {
    postToGame("show drops", eng::Integer::create(request["uuid"].key()));
}
