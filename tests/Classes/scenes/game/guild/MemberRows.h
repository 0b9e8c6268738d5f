#pragma once

#include <gtest/gtest.h>

#include "common/Stage.h"
#include "scenes/game/guild/GuildManageCell.h"

/// Taps on the button that unfolds the row of the member with that name, or folds it again.
inline void unfold(Stage& stage, std::string_view name) {
    Node* node = stage.find(name);
    while (node && !eng::as<GuildManageCell>(node)) node = node->getParent();
    ASSERT_TRUE(node) << name;
    const Point place = static_cast<GuildManageCell*>(node)->getSelectButton()->convertToWorldSpaceAR({});
    stage.tap(place.x, place.y);
}
