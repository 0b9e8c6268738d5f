#pragma once

#include <cstdint>
#include <string>
#include <vector>

/// Writes a battle as the server sends it. Units join the latest force, and results the latest action.
///
///     BattleRecord record;
///     record.force({.id = 1, .name = "Ash"}).unit({.id = 1, .sid = 101, .position = 2});
///     record.force({.id = 2, .isMob = true}).unit({.id = 2, .sid = 201, .position = 11, .maxHp = 80});
///     record.attack(1).damage(2, 80, BattleRecord::kCritical);
///     battles()->parseInfo(record.bytes());
class BattleRecord {
public:
    enum DamageFlag : uint8_t { kCritical = 1, kDodge = 2, kBlock = 4 };
    struct Force {
        uint8_t id = 1;
        std::string name = "Nobody";
        uint32_t speed = 100, userId = 0;
        bool isMob = false;
        uint16_t level = 1;
    };
    struct Unit {
        uint8_t id = 1;
        uint32_t sid = 101;
        uint8_t position = 1;
        uint16_t level = 1;
        uint32_t maxHp = 1000, hp = maxHp;
        /// In ten thousandths.
        uint32_t fightFactor = 10'000;
        bool isBoss = false;
        uint32_t dressId = 0;
        bool isShown = true, isLife = false;
    };

    BattleRecord& force(const Force& force);
    BattleRecord& unit(const Unit& unit);

    BattleRecord& attack(uint8_t actor);
    BattleRecord& skill(uint8_t actor, uint32_t skillId, uint8_t position = 0, uint8_t positionMode = 0,
                        const std::vector<uint8_t>& coactors = {});
    BattleRecord& buffTick(uint8_t actor, uint32_t buffId);
    /// The type alone, as for one that the game does not know.
    BattleRecord& action(uint8_t type);

    BattleRecord& damage(uint8_t unit, uint32_t amount, uint8_t flags = 0);
    BattleRecord& addBuff(uint8_t unit, uint32_t buffId);
    BattleRecord& removeBuff(uint8_t unit, uint32_t buffId);
    BattleRecord& heal(uint8_t unit, uint32_t amount, bool isCritical = false);
    BattleRecord& show(uint8_t unit);
    BattleRecord& hide(uint8_t unit);
    BattleRecord& dialog(uint8_t unit, uint32_t dialogId);
    BattleRecord& shrugOff(uint8_t unit);
    BattleRecord& revive(uint8_t unit, uint32_t hp);
    BattleRecord& result(uint8_t type);

    std::vector<uint8_t> bytes() const;
    /// The same for `FeatureTest::answerBattle`.
    std::string text() const;

    uint32_t scene = 1, map = 0;
    uint8_t grade = 3, winner = 1;

private:
    /// A force or an action, and the count and bytes of its units or results.
    struct Group {
        std::string head;
        uint8_t count = 0;
        std::string members;
    };
    BattleRecord& begin(std::vector<Group>& groups, std::string head);
    BattleRecord& join(std::vector<Group>& groups, const std::string& member);

    std::vector<Group> m_forces, m_actions;
};
