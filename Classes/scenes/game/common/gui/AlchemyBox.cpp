/*
 * Switches a pill's slot between filled, open for filling and locked by the player's level. A pill
 * is shown by way of its kind, with its level and marks laid over that afterwards. Without a pill
 * or its base data, the slot ends in reset().
 */
#include "scenes/game/common/gui/AlchemyBox.h"

#include "model/alchemy/AlchemyModel.h"
#include "model/user/UserModel.h"

using namespace alchemy;

namespace {

constexpr uint32_t kNeverEnhancedGrade = 5;

bool canEnhanceNow(const AlchemyCurInfo* pill) {
    return pill->isCanEnhance() && pill->getGrade() != kNeverEnhancedGrade &&
           pills()->getAlchemyChiNum()->getChiNum() >= pills()->getAlchemyEnhanceCostChiMu(pill) &&
           player()->getCoins() >= pills()->getAlchemyEnhanceCostCoins(pill);
}

}  // namespace

bool AlchemyBox::isLock() const {
    return player()->getUserLv() < m_lockLevel;
}

void AlchemyBox::reset(unsigned slotType) {
    m_pill = nullptr;
    hideContent();
    showIf(m_pAlchemyGrade, false);
    // With a lock level of 20, a player at 19 sees the lock and one at 20 the button.
    showIf(m_pUnlock, slotType && isLock());
    showIf(m_pEquipOnMenu, slotType && !isLock());
    setLabel(m_pUnlockLevel, m_lockLevel);
}

void AlchemyBox::setAlchemyInfo(AlchemyBaseInfo* kind) {
    fill(m_pContainer, nullptr);
    if (!kind) return reset(0);
    showContent(resources()->getAlchemyIcon50P(int(kind->getResId())), kind->getAlchemyName());
}

void AlchemyBox::setAlchemyInfo(AlchemyCurInfo* pill, unsigned slotType) {
    if (!pill || !pill->getBaseInfo()) return reset(slotType);
    m_pill = pill;
    setAlchemyInfo(pill->getBaseInfo());
    // Has to come after the kind, because showContent() writes level 0.
    showLevel(pill->getLevel());
    hideAll({m_pEquipOnMenu, m_pUnlock});
    showIf(m_pCanEnhance, m_showCanEnhance && canEnhanceNow(pill));
}

void AlchemyBox::setAlchemyType(AlchemyType type) {
    m_type = type;
    if (m_pAlchemyPropType) fill(m_pAlchemyPropType, resources()->getAlchemyType(type - 1));
}
