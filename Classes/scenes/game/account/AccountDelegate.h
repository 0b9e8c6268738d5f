#pragma once

#include "scenes/game/common/InventoryDelegate.h"

namespace platform {
class RechargeInfo;
}

/// The pages of the recharge screen.
enum AccountType : int { kAccountNone, kAccountRecharge, kAccountVip };

/// What those pages ask of the screen that holds them.
class AccountDelegate : public InventoryDelegate {
public:
    virtual void showInfo(AccountType page) = 0;
    /// Leaves the feature.
    virtual void closeInfo() = 0;
    virtual void recharge(platform::RechargeInfo* product) = 0;
};
