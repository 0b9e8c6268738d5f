/*
 * Carries the growth that warriors and pets share. A change to level or promotion goes through
 * `onGrown`, which by default renews the stored properties, and is then posted to observers.
 * Subclasses supply the level table with its grade and the computation of the properties.
 */
#include "model/warrior/UnitCurInfo.h"

#include <utility>

#include "model/ConfigModel.h"
#include "model/warrior/WarriorModel.h"
#include "utils/Saturate.h"

namespace warrior {

bool UnitCurInfo::checkLevelLimit() const {
    return warriors()->checkLevelLimit(m_level);
}

bool UnitCurInfo::checkLevelMax() const {
    // Widened to 64 bits before multiplying, so that the product cannot wrap.
    return m_level >= uint64_t(kLevelsPerUserLevel) * configUnsigned("USER_LEVEL_MAX");
}

uint32_t UnitCurInfo::computeNextUpLevelWarriorProps(WarriorPropType type) {
    // The promotion is raised only for the preview, then put back and the properties computed
    // again; nothing is posted. At 255 it cannot rise, so the preview shows the present level.
    uint8_t upLevel = std::exchange(m_upLevel, saturate<uint8_t>(m_upLevel + 1));
    computeWarriorProps();
    uint32_t preview = computeWarriorFinalProps(type);
    m_upLevel = upLevel;
    computeWarriorProps();
    return preview;
}

void UnitCurInfo::addExp(int32_t exp, float delay, bool* levelledUp) {
    // At the highest level `levelledUp` is left untouched, so the caller's initial value stands.
    if (checkLevelMax()) return;
    if (levelledUp) *levelledUp = false;
    if (exp <= 0) return;

    auto [levels, grade] = levelColumn();
    uint16_t formerLevel = m_level;
    m_exp = saturate(int64_t(m_exp) + exp);
    m_level = saturate<uint16_t>(levels.levelByExp(m_exp, grade, m_level));
    // Surplus experience is dropped at the top: if the highest level starts at 300, a total of 350
    // becomes 300.
    if (checkLevelMax()) m_exp = saturate(levels.startExp(m_level, grade));
    if (m_level > formerLevel) {
        if (levelledUp) *levelledUp = true;
        onGrown();
    }
    postNotification("update warriorInfo", delay);
}

void UnitCurInfo::restoreGrowth(Growth growth) {
    m_exp = growth.exp;
    m_level = growth.level;
    onGrown();
    postNotification("update warriorInfo");
}

void UnitCurInfo::addUpLevel() {
    m_upLevel = saturate<uint8_t>(m_upLevel + 1);
    onGrown();
    postNotification("update warriorInfo");
}

void UnitCurInfo::resetWarriorCurInfo() {
    m_level = 1;
    // The training parts must be cleared before the computation, since `storeProps` adds them in.
    m_exp = m_hp = m_attack = m_defence = m_hpAdd = m_attackAdd = m_defenceAdd = 0;
    computeWarriorProps();
    postNotification("update warriorInfo");
}

void UnitCurInfo::loadTraining(JsonView object) {
    object["uplv"].to(m_upLevel);
    object["hpadd"].to(m_hpAdd);
    object["attadd"].to(m_attackAdd);
    object["defadd"].to(m_defenceAdd);
}

void UnitCurInfo::storeProps(uint32_t hp, uint32_t attack, uint32_t defence) {
    // The sum is formed in 64 bits and capped at the 32-bit maximum instead of wrapping.
    m_hp = saturate(int64_t(m_hpAdd) + hp);
    m_attack = saturate(int64_t(m_attackAdd) + attack);
    m_defence = saturate(int64_t(m_defenceAdd) + defence);
}

uint32_t UnitCurInfo::storedProp(WarriorPropType type, uint32_t speed) const {
    if (type == kPropTypeAttak) return m_attack;
    if (type == kPropTypeDefence) return m_defence;
    if (type == kPropTypeHp) return m_hp;
    return warriors()->computeWarriorForce(float(m_hp), float(m_attack), float(m_defence), float(speed));
}

}  // namespace warrior
