/*
 * Keeps the partner positions, works out which are open at the player's level and sums up the
 * bonus of the partners in them. parseFomations creates the positions, and updateLockStatus then
 * collects the open ones in a second list of the same objects. Until that data has arrived there
 * are no positions and the bonus is 0.
 */
#include "model/riravu/RiravuEngineerFModel.h"

#include "core/Log.h"
#include "model/user/UserModel.h"
#include "model/warrior/WarriorModel.h"
#include "network/HttpClient.h"

namespace {

constexpr std::string_view kUpdated = "D_EVENT_RIRAVU_E_FORMATION_UPDATE";

}  // namespace

bool RiravuEngineerFModel::init() {
    loadRecords<UnlockConfig>("data/guys/guys", m_unlockConfigs);
    return Model::init();
}

bool RiravuEngineerFModel::requestRiravuData() {
    // The first call returns false even though it sends the request, and each further call before
    // the answer sends another.
    if (!isSynced) gameServer()->getRiravu();
    return isSynced;
}

RiravuEngineerFModel::Position* RiravuEngineerFModel::getPosInfoById(uint32_t id) const {
    return m_positions->find<Position>([=](auto* position) { return position->iId == id; });
}

RiravuEngineerFModel::Position* RiravuEngineerFModel::getPosInfoByWid(uint32_t warriorId) const {
    // An id of 0 finds the first empty place, if there is one, so callers should pass a real
    // warrior.
    return m_positions->find<Position>([=](auto* position) { return position->iWarriorId == warriorId; });
}

double RiravuEngineerFModel::calcRiravuPropertyAdd(uint32_t& attack, uint32_t& defence, uint32_t& hp) {
    using riravu_engineer_formation::kBonusDivisor;
    // Refreshes the open positions first, as the player may have risen a level since the last
    // look.
    updateLockStatusByLv(player()->getUserLv());
    uint32_t attackSum = 0, defenceSum = 0, hpSum = 0;
    for (auto* position : m_unlocked.each<Position>()) {
        auto* partner = warriors()->getWarriorCurInfoByWID(position->iWarriorId);
        if (!partner) continue;
        attackSum += partner->getAttack();
        defenceSum += partner->getDefence();
        hpSum += partner->getHp();
    }
    // Dividing the sum, not each share, loses less to rounding: three partners with 15 attack each
    // give 45 / 10 = 4, where single shares would give 3. The returned value is 4.5.
    attack = attackSum / kBonusDivisor;
    defence = defenceSum / kBonusDivisor;
    hp = hpSum / kBonusDivisor;
    return double(attackSum) / kBonusDivisor;
}

int RiravuEngineerFModel::getUnlockLevel(uint8_t posId) const {
    auto* config = getUnlockConfig(posId);
    return config ? config->iLevel : 0;
}

void RiravuEngineerFModel::updateLockStatusByLv(uint16_t level) {
    m_level = level;
    updateLockStatus(false);
}

void RiravuEngineerFModel::updateLockStatus(bool notify) {
    // Without positions or a known level the old result stays.
    if (!isSynced || m_level == 0) return;
    m_unlocked.clear();
    for (auto* position : m_positions->each<Position>()) {
        position->isUnlocked = isPosUnlock(position->iPosId, m_level);
        if (position->isUnlocked) m_unlocked.add(position);
    }
    if (notify && !m_unlocked.empty()) postNotification(kUpdated);
}

void RiravuEngineerFModel::parseFomations(JsonView data) {
    m_positions->clear();
    m_unlocked.clear();
    for (uint32_t number = 1; number <= kPositionCount; ++number)
        m_positions->add(Position::create(number, data["masters"][std::to_string(number)]));
    // Must be set before the lock update, which returns early while the model is not synced and
    // would leave the list of open positions empty.
    isSynced = true;
    updateLockStatusByLv(player()->getUserLv());
    postNotification(kUpdated);
}

void RiravuEngineerFModel::joinFormation(JsonView request) {
    auto* position = getPosInfoById(request["pos"]);
    if (!position) return;
    // The list of open positions holds the same object, so it needs no rebuilding.
    position->iWarriorId = request["wid"];
    postNotification(kUpdated);
}

void RiravuEngineerFModel::changeFormation(JsonView) {
    eng::log("already give riravuFormation");
}
