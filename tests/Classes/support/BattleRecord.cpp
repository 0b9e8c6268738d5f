/*
 * Builds a battle in the server's binary form from chained calls. Forces and actions are kept as
 * two separate lists of groups, so their calls may be mixed. A unit joins the latest force and a
 * result the latest action, so one of these must have been begun before. The bytes are put
 * together only when asked for, so the public header fields can be changed until then.
 */
#include "BattleRecord.h"

namespace {

/// Each number in the width of its type.
std::string pack(const auto&... numbers) {
    // The argument's type alone decides how many bytes it takes, hence the casts at the callers.
    // The bytes keep the machine's order: on a little-endian one a uint16_t of 300 becomes 2C 01.
    std::string bytes;
    (bytes.append(reinterpret_cast<const char*>(&numbers), sizeof numbers), ...);
    return bytes;
}

// The parameter narrows a literal such as 1 to one byte; given to `pack` directly, it would be a
// whole int.
std::string typed(uint8_t type, const auto&... numbers) {
    return pack(type, numbers...);
}

}  // namespace

BattleRecord& BattleRecord::begin(std::vector<Group>& groups, std::string head) {
    groups.emplace_back().head = std::move(head);
    return *this;
}

BattleRecord& BattleRecord::join(std::vector<Group>& groups, const std::string& member) {
    // The count goes out as one byte, so a group has room for 255 members.
    ++groups.back().count;
    groups.back().members += member;
    return *this;
}

BattleRecord& BattleRecord::force(const Force& force) {
    // The name has its length in front and no zero at its end: "Ash" becomes 3 and three letters.
    return begin(m_forces, pack(force.id, uint8_t(force.name.size())) + force.name +
                               pack(force.speed, force.userId, force.isMob, force.level));
}

BattleRecord& BattleRecord::unit(const Unit& unit) {
    constexpr uint8_t kExtra = 0;
    return join(m_forces, pack(unit.id, unit.sid, unit.level, unit.maxHp, unit.hp, unit.position, kExtra,
                               unit.fightFactor, unit.isBoss, unit.dressId, unit.isShown, unit.isLife));
}

BattleRecord& BattleRecord::attack(uint8_t actor) {
    return begin(m_actions, typed(1, actor));
}
BattleRecord& BattleRecord::skill(uint8_t actor, uint32_t skillId, uint8_t position, uint8_t positionMode,
                                  const std::vector<uint8_t>& coactors) {
    // The position fills the lower six bits and the mode the upper two, so they must stay below 64
    // and 4. Position 11 with mode 1 gives 11 + 64 = 75.
    auto target = uint8_t(position | positionMode << 6);
    return begin(m_actions, typed(2, actor, skillId, target, uint8_t(coactors.size())) +
                                std::string(coactors.begin(), coactors.end()));
}
BattleRecord& BattleRecord::buffTick(uint8_t actor, uint32_t buffId) {
    return begin(m_actions, typed(3, actor, buffId));
}
BattleRecord& BattleRecord::action(uint8_t type) {
    return begin(m_actions, typed(type));
}

BattleRecord& BattleRecord::damage(uint8_t unit, uint32_t amount, uint8_t flags) {
    return join(m_actions, typed(1, unit, amount, flags));
}
BattleRecord& BattleRecord::addBuff(uint8_t unit, uint32_t buffId) {
    return join(m_actions, typed(2, unit, buffId));
}
BattleRecord& BattleRecord::removeBuff(uint8_t unit, uint32_t buffId) {
    return join(m_actions, typed(3, unit, buffId));
}
BattleRecord& BattleRecord::heal(uint8_t unit, uint32_t amount, bool isCritical) {
    return join(m_actions, typed(4, unit, amount, isCritical));
}
BattleRecord& BattleRecord::show(uint8_t unit) {
    return join(m_actions, typed(5, unit));
}
BattleRecord& BattleRecord::hide(uint8_t unit) {
    return join(m_actions, typed(6, unit));
}
BattleRecord& BattleRecord::dialog(uint8_t unit, uint32_t dialogId) {
    return join(m_actions, typed(7, unit, dialogId));
}
BattleRecord& BattleRecord::shrugOff(uint8_t unit) {
    return join(m_actions, typed(8, unit));
}
BattleRecord& BattleRecord::revive(uint8_t unit, uint32_t hp) {
    return join(m_actions, typed(9, unit, hp));
}
BattleRecord& BattleRecord::result(uint8_t type) {
    return join(m_actions, typed(type));
}

std::string BattleRecord::text() const {
    // The number of forces takes one byte, that of the actions two.
    std::string text = pack(scene, map, grade, winner, uint8_t(m_forces.size()));
    for (auto& force : m_forces) text += force.head + pack(force.count) + force.members;
    text += pack(uint16_t(m_actions.size()));
    for (auto& action : m_actions) text += action.head + pack(action.count) + action.members;
    return text;
}

std::vector<uint8_t> BattleRecord::bytes() const {
    std::string record = text();
    return {record.begin(), record.end()};
}
