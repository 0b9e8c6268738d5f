#pragma once

#include "core/Array.h"
#include "scenes/game/common/Screen.h"
#include "scenes/game/common/gui/ItemBox.h"

/// Shows the rewards in the first boxes, as many as there are, and moves the row so that they stand in the
/// middle.
template <size_t count>
void showGains(const Member<Node>& row, const Members<ItemBox, count>& boxes, const eng::Array* gains) {
    constexpr size_t kHalfBox = 42;
    for (size_t i = 0; auto& box : boxes) box->updateDropItem(gains->at<drop::Drop>(i++));
    row->setPositionX(float((count - std::min(count, gains->count())) * kHalfBox));
}
