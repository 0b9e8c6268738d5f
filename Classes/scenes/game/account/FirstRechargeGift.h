#pragma once

class ItemBox;
namespace user_zelk {
class FirstPunchInfo;
}

/// Shows a gift for the first recharge that is a known item or piece of equipment; any other leaves the box
/// as it is.
void showFirstRechargeGift(ItemBox* box, const user_zelk::FirstPunchInfo* gift);
