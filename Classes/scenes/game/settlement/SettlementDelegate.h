#pragma once

#include <cstdint>

/// The ways out of a battle's settlement.
class SettlementDelegate {
public:
    virtual ~SettlementDelegate() = default;
    virtual void quitBattle() = 0;
    virtual void replayBattle() = 0;
    virtual void showOtherFormation(uint32_t /*userId*/) {}
};
