#pragma once

#include <optional>

class ItemBox;
namespace user_zelk {
class FirstPunchInfo;
}

/// Shows a gift for the first recharge that is a known item or piece of equipment, and gives its grade; any
/// other leaves the box as it is.
std::optional<int> showFirstRechargeGift(ItemBox* box, const user_zelk::FirstPunchInfo* gift);
