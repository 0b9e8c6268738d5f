/*
 * Shows what the next level of a pill brings and costs, and asks the server to raise it. The page
 * redraws when the chi, the player's data or the pill's display is updated. The button checks
 * level and means first, and a successful answer plays an effect without touching the numbers.
 */
#include "scenes/game/alchemy/AlchemyEnhance.h"

#include "model/ConfigModel.h"
#include "model/alchemy/AlchemyModel.h"
#include "model/user/UserModel.h"
#include "network/HttpClient.h"

bool AlchemyEnhance::init() {
    if (!initWithLayout("SN_ui/ccb/sn_neidan/sn_neidan_qianghua")) return false;
    whenTapped(m_pEnhanceButton, this, &AlchemyEnhance::enhanceCallBack);
    for (Node* button : NodeList{m_pCloseButton, m_pCancleButton})
        whenTapped(button, this, &AlchemyEnhance::closeCallBack);
    return true;
}

void AlchemyEnhance::onEnter() {
    PillPage::onEnter();
    pills()->listenOnScene(this, &AlchemyEnhance::updateAlchemyInfo, "update alchemyChiNum");
    player()->listenOnScene(this, &AlchemyEnhance::updateAlchemyInfo, "update useinfo");
}

void AlchemyEnhance::showPill() {
    const bool canRise = m_pill->isCanEnhance();
    setLabel(m_pCurUpLevel, m_pill->getLevel());
    // At the highest level there is no next number, and the node for the maximum takes the place
    // of the one for the next level.
    setLabel(m_pToUpLevel, canRise ? std::to_string(m_pill->getLevel() + 1) : "");
    showEither(m_pNextLv, m_pMaxLv, canRise);

    // Filled by the call below; the zero gives it a value should the call leave it alone.
    float next = 0;
    pills()->getAlchemyNextLevelProp(m_pill, next);
    showPillProperty(m_pCurPropertyType, m_pCurrentFight, m_pill);
    showPillProperty(m_pNextPropertyType, m_pNextFight, m_pill->getBaseInfo()->getAlchemyPropType(), next);

    showCost(kChi, "ITEM_CHINUM", pills()->getAlchemyChiNum()->getChiNum(),
             pills()->getAlchemyEnhanceCostChiMu(m_pill));
    showCost(kCoins, "ITEM_COIN", player()->getCoins(), pills()->getAlchemyEnhanceCostCoins(m_pill));
}

// With 120 held and 50 needed the labels read "120" and "- 50". The box is used for its icon
// alone, so its frame, amount and name are hidden.
void AlchemyEnhance::showCost(Cost cost, const char* item, uint64_t held, uint32_t needed) {
    const auto& box = m_pItemBoxes[cost];
    fill(box->getContainer(), resources()->getItemIcon40P(int(configUnsigned(item))));
    hideAll({box->getGradeBg(), box->getAmountNode(), box->getName()});
    setLabel(m_pItemCounts[cost], std::to_string(held));
    setLabel(m_pItemNeeds[cost], "- %d", needed);
}

void AlchemyEnhance::enhanceCallBack() {
    if (!m_pill) return;
    if (!m_pill->isCanEnhance()) return tip("AlchemyMaxLevel");
    // Chi and coins are checked together and share one message, whichever is short.
    if (pills()->getAlchemyChiNum()->getChiNum() < pills()->getAlchemyEnhanceCostChiMu(m_pill) ||
        player()->getCoins() < pills()->getAlchemyEnhanceCostCoins(m_pill))
        return tip("AlchemyChiNumNotEnough");
    gameServer()->alchemyStrengthen(m_pill->getId(), {this, &AlchemyEnhance::doEnhanceAlchemyCallBack});
}

/// The numbers change by themselves, a moment later.
void AlchemyEnhance::doEnhanceAlchemyCallBack(const Json::Value&, const Json::Value& answer) {
    // The answer may come after the page has left the scene, where an effect has no place.
    if (!succeeded(answer) || !isRunning() || !m_pill->isCanEnhance()) return;
    if (!m_effect) m_effect = resources()->getUIAnimate("skillupgrade");
    stopWaiting(m_pEffectNode);
    // The armature is made once and reused. A node can have only one parent, so it is taken off
    // before it is played again.
    if (m_effect) m_effect->removeFromParent();
    playAndRemove(m_pEffectNode, m_effect);
}
