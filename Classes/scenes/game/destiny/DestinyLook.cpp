/*
 * Puts the data of a destiny into the widgets that its icon and its page share. A full show ends
 * with showLevel, which also serves alone for a copy that differs in its level.
 */
#include "scenes/game/destiny/DestinyLook.h"

#include "managers/DataManager.h"
#include "model/destiny/DestinyModel.h"

void DestinyLook::show(const destiny::DestinyInfo* destiny) const {
    showEffect(m_pHighLight, destiny->isCanReward(), "destinycomplete");
    tint(m_pGrade, models()->getDestinyModel()->getDestinyColorByGrade(destiny->getDestinyGrade()));
    fill(m_pContainer, resources()->getDestinyIcon(int(destiny->getID())));
    setLabel(m_pName, destiny->getName());
    showLevel(destiny);
}

void DestinyLook::showLevel(const destiny::DestinyInfo* destiny) const {
    setLabel(m_pLevel, destiny->getLvDisplay());
    const destiny::DestinyUpgradeInfo* level = destiny->getCurrentDestinyUpgradeInfo();
    // Covers the missing level too, so the record is read below only if there is one.
    const bool hasBonus = level && destiny->getRewardType() == destiny::kDestinyRewardProperty;
    showIf(m_pProperty, hasBonus);
    if (hasBonus) setLabel(m_pProperty, "+%d", level->getWholeRewardItemNum());
}

void showEffect(Node* holder, bool shown, const std::string& animation, float scale) {
    showIf(holder, shown);
    // Updates come often, and filling the holder again would start the animation from its
    // beginning.
    if (shown && guestOf(holder)) return;
    fill(holder, nullptr);
    auto* effect = shown ? resources()->getUIAnimate(animation) : nullptr;
    if (effect) effect->setScale(scale);
    lodge(holder, effect);
}
