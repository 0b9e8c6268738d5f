#pragma once

#include "model/ValueObjcet.h"
#include "utils/Json.h"

namespace soulhunter {

/// How an attack ended: with a soul, won without one, or lost.
enum SoulHunterType : uint8_t { kHuntNone, kHuntSuccess, kHuntFail, kHuntDefeat };

/// The player as a hunter.
class SoulHunterInfo : public ValueObjcet {
public:
    void load(JsonView hunt) {
        hunt["power"].to(m_power);
        hunt["maxPower"].to(m_maxPower);
        hunt["protectTs"].to(m_protectTs);
    }
    void spendPower() { m_power -= m_power > 0; }

    /// An attack takes one.
    uint32_t getPower() const { return m_power; }
    uint32_t getMaxPower() const { return m_maxPower; }
    /// Until then nobody can hunt the player's souls.
    uint32_t getProtectTs() const { return m_protectTs; }

private:
    uint32_t m_power = 0, m_maxPower = 0, m_protectTs = 0;
};

/// Somebody who holds souls of the hunted warrior.
class SoulHunterRivalInfo : public ValueObjcet {
public:
    void loadData(JsonView rival) {
        rival["uid"].to(m_uid);
        rival["name"].to(m_name);
        rival["lv"].to(m_level);
        rival["lid"].to(m_leaderId);
        rival["ldid"].to(m_leaderDressId);
        rival["isNpc"].to(m_isNpc);
    }

    uint32_t getUid() const { return m_uid; }
    const std::string& getName() const { return m_name; }
    uint32_t getLv() const { return m_level; }
    /// The leading warrior, and its dress or 0.
    uint32_t getLid() const { return m_leaderId; }
    uint32_t getLdId() const { return m_leaderDressId; }
    uint8_t getIsNpc() const { return m_isNpc; }

private:
    std::string m_name;
    uint32_t m_uid = 0, m_level = 0, m_leaderId = 0, m_leaderDressId = 0;
    uint8_t m_isNpc = 0;
};

/// Whom the last attack was on, and for whose souls.
class SoulHunterLastBattleInfo : public ValueObjcet {
public:
    uint32_t getLastTid() const { return lastTid; }
    uint32_t getLastWid() const { return lastWid; }
    uint8_t getLastIsNpc() const { return lastIsNpc; }

    uint32_t lastTid = 0, lastWid = 0;
    uint8_t lastIsNpc = 0;
};

}  // namespace soulhunter
