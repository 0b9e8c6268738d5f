/*
 * Raises the level of a piece for coins, once or in an automatic run. A button first asks the
 * equipment model whether enhancing is possible, then sends a request, and the answer is turned
 * into effects. A single enhancement plays one effect. An automatic run schedules one effect per
 * step, and a tap on a step's effect skips to the last one.
 */
#include "scenes/game/equip/EquipEnhance.h"

#include "model/equip/EquipModel.h"
#include "model/user/UserModel.h"
#include "network/HttpClient.h"
#include "scenes/game/Game.h"
#include "scenes/game/common/TapCatcher.h"
#include "scenes/game/equip/EnhanceEffect.h"

bool EquipEnhance::init() {
    if (!initWithLayout("SN_ui/ccb/sn_zbqh/SN_zbqh")) return false;
    whenTapped(m_pEnhanceButton, this, &EquipEnhance::enhanceCallBack);
    whenTapped(m_pAutoEnhanceButton, this, &EquipEnhance::autoEnhanceCallBack);
    showIf(m_pTreasureNode, false);
    m_pPositionNode->setPositionY(0);
    return true;
}

void EquipEnhance::onEnter() {
    EnhancePage::onEnter();
    player()->listenOnScene(this, &EquipEnhance::showCoins, "update useinfo");
}

void EquipEnhance::onExit() {
    // Steps still waiting to be played must not outlive the visit to the page, so they are dropped
    // before the current effect is removed.
    stopAllActions();
    m_isShowingSteps = false;
    game()->removeEffct();
    EnhancePage::onExit();
}

void EquipEnhance::updateEquipInfo() {
    EnhancePage::updateEquipInfo();
    // Shows the property as it would be one level higher, next to the price of getting there.
    setLabel(m_pPropertyResult, propertyText(m_equip->getLevel() + 1));
    setLabel(m_pItemNeed, shortAmount(equips()->getEquipEnhanceCost(m_equip)));
    showCoins();
}

void EquipEnhance::showCoins() {
    setLabel(m_pMyCoin, shortAmount(int64_t(player()->getCoins())));
}

void EquipEnhance::enhanceCallBack() {
    if (!equips()->doEnhanceCheck(m_equip, false)) return;
    // The answer carries just the new level, so the old one is kept to work out the gain.
    m_levelBefore = m_equip->getLevel();
    // The numbers change when the effect has been seen, so the answer is not saved at once.
    gameServer()->enhanceEquip(m_equip->getId(), {this, &EquipEnhance::doEnhanceEquipCallBack}, false);
}

void EquipEnhance::autoEnhanceCallBack() {
    if (equips()->doEnhanceCheck(m_equip, true))
        gameServer()->autoEnhanceEquip(m_equip->getId(), {this, &EquipEnhance::doAutoEnhanceCallBack}, false);
}

void EquipEnhance::doEnhanceEquipCallBack(const Json::Value&, const Json::Value& answer) {
    // The page may have left the screen while the request was under way; then no effect is played.
    if (!succeeded(answer) || !isRunning()) return;
    const uint32_t level = JsonView(answer)["data"]["equip"]["lv"];
    // From level 20 to 23 the gain is 3. The min keeps the unsigned subtraction from wrapping: an
    // answer of 0 gives 0 - 0, not a huge number.
    const uint32_t gained = level - std::min<uint32_t>(level, m_levelBefore);
    game()->playEffect(EnhanceEffect::create(gained, effectPlace(), false));
    playSfx("equip_enhance");
}

void EquipEnhance::doAutoEnhanceCallBack(const Json::Value&, const Json::Value& answer) {
    constexpr float kStepSeconds = 0.5f;
    if (!succeeded(answer) || !isRunning()) return;
    float delay = 0;
    for (JsonView step : JsonView(answer)["data"]["process"]) {
        const unsigned levels = step["lv"];
        callAfter(this, delay, [this, levels] { playEffect(levels); });
        m_lastStep = levels;
        // Three steps play at 0, 0.5 and 1 second and leave the delay at 1.5. Without steps it
        // stays 0, so neither the flag nor the sound is set off.
        delay += kStepSeconds;
    }
    m_isShowingSteps = delay > 0;
    if (m_isShowingSteps) playSfx("equip_enhance");
}

void EquipEnhance::playEffect(unsigned levels) {
    auto effect = EnhanceEffect::create(levels, effectPlace(), true);
    if (!effect) return;
    effect->addChild(tapCatcher({this, &EquipEnhance::pauseCallBack}));
    game()->playEffect(effect, true);
}

void EquipEnhance::pauseCallBack() {
    // The exchange reads and clears the flag at once, so a second tap does nothing.
    if (!std::exchange(m_isShowingSteps, false)) return;
    stopAllActions();
    game()->playEffect(EnhanceEffect::create(m_lastStep, effectPlace(), false), true);
}
