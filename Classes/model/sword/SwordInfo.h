#pragma once

#include "model/TodayCount.h"
#include "model/ValueObjcet.h"
#include "utils/Json.h"

namespace sword {

/// One level of the sword: what it takes to reach it, and what it gives to the whole line-up.
class LocalInfo : public ValueObjcet {
public:
    void load(const TableRow& row);

    int getLevel() const { return m_level; }
    int getPowerMax() const { return m_powerMax; }
    int getPowerCost() const { return m_powerCost; }
    /// The reward kind of coins or points; any other costs nothing.
    int getMoneyType() const { return m_moneyType; }
    int getMoneyCost() const { return m_moneyCost; }
    int getHp() const { return m_hp; }
    int getAttack() const { return m_attack; }
    int getDefense() const { return m_defense; }
    /// The level brings an extra bonus.
    bool getIsActiveLevel() const { return m_isActiveLevel; }

private:
    int m_level = 0, m_powerMax = 0, m_powerCost = 0, m_moneyType = 0, m_moneyCost = 0;
    int m_hp = 0, m_attack = 0, m_defense = 0;
    bool m_isActiveLevel = false;
};

/// A player's sword.
class UserInfo : public ValueObjcet {
public:
    void load(JsonView sword);

    uint32_t getLevel() const { return m_level; }
    uint32_t getPower() const { return m_power; }
    /// How often power was bought today.
    uint32_t getBuyNum() const { return m_buyNum; }

private:
    uint32_t m_level = 0, m_power = 0;
    TodayCount m_buyNum;
};

}  // namespace sword
