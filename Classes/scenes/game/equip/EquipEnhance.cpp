#include "scenes/game/equip/EquipEnhance.h"

#include "components/NumberBy.h"
#include "managers/DataManager.h"
#include "model/activity/ActivityModel.h"
#include "model/burn/BurnModel.h"
#include "model/equip/EquipModel.h"
#include "model/item/ItemModel.h"
#include "model/user/UserModel.h"
#include "network/HttpClient.h"
#include "scenes/game/Game.h"
#include "scenes/game/burn/TreasureSelectView.h"
#include "scenes/game/common/TapCatcher.h"
#include "scenes/game/equip/EnhanceEffect.h"

using namespace equip;

namespace {

constexpr int kShineTag = 101, kPickerOrder = 2;

EquipModel* equips() {
    return models()->getEquipModel();
}
BurnModel* refinery() {
    return models()->getBurnModel();
}

}  // namespace

EquipEnhance::EquipEnhance()
    : m_boxes(this, refinery()->getTreasureDict(),
              [](EquipBox* box, EquipCurInfo* treasure) { box->setTreasureInfo(treasure); }) {}

void EquipEnhance::onEnter() {
    EquipPage::onEnter();
    refinery()->listenOnScene(this, &EquipEnhance::onAutoList, "burn_autolist");
    refinery()->listenOnScene(this, &EquipEnhance::updatePreview, "burn_icon_update");
}

void EquipEnhance::onExit() {
    m_picker->close();
    m_boxes.forget();
    updatePreview();
    stopAllActions();
    m_isShowingSteps = false;
    game()->removeEffct();
    EquipPage::onExit();
}

void EquipEnhance::onBackKey() {
    if (!m_picker->close()) closeCallBack();
}

void EquipEnhance::loadLayer() {
    removeAllChildren();
    if (!m_equip) return;
    const bool isTreasure = m_equip->isTreasure();
    addLayout(this, isTreasure ? "SN_ui/ccb/sn_baowutunshi/SN_baowutunshi" : "SN_ui/ccb/sn_zbqh/SN_zbqh",
              {equipTypeMarkLoader()});
    whenTapped(m_pCloseButton, this, &EquipEnhance::closeCallBack);
    if (!isTreasure) {
        whenTapped(m_pEnhanceButton, this, &EquipEnhance::enhanceCallBack);
        whenTapped(m_pAutoEnhanceButton, this, &EquipEnhance::autoEnhanceCallBack);
        return;
    }
    m_boxes.whenTapped(this, &EquipEnhance::touchCallBack);
    whenTapped(m_pButtonLeft, this, &EquipEnhance::closeCallBack);
    whenTapped(m_pButtonMiddle, this, &EquipEnhance::treasureAutoCallBack);
    whenTapped(m_pButtonRight, this, &EquipEnhance::treasureBurnCallBack);
    addChild(m_picker, kPickerOrder);
}

void EquipEnhance::updateEquipInfo() {
    constexpr uint32_t kCheapEnhancingDay = 7;
    const EquipPropType property = equips()->getEquipPropType(m_equip);
    for (EquipTypeMark* mark : {&*m_pTypeLeft, &*m_pTypeRight}) mark->setEquipType(property);
    setLabel(m_pProperty, propertyText());
    showIf(m_pDiscountNode, models()->getActivityModel()->getDailyactivityType() == kCheapEnhancingDay);
    if (m_equip->isTreasure()) {
        m_treasure.show(m_equip);
        m_boxes.showEmpty();
        return showNextLevel(m_equip->getLevel() + 1);
    }
    setLabel(m_pPropertyResult, propertyText(m_equip->getLevel() + 1));
    showIf(m_pTreasureNode, false);
    m_pPositionNode->setPositionY(0);
    setLabel(m_pMyCoin, shortAmount(int64_t(player()->getCoins())));
    setLabel(m_pItemNeed, shortAmount(equips()->getEquipEnhanceCost(m_equip)));
}

// --- for coins ---

void EquipEnhance::enhanceCallBack() {
    if (!equips()->doEnhanceCheck(m_equip, false)) return;
    m_levelBefore = m_equip->getLevel();
    // The numbers change when the effect has been seen, so the answer is not saved at once.
    gameServer()->enhanceEquip(m_equip->getId(), {this, &EquipEnhance::doEnhanceEquipCallBack}, false);
}

void EquipEnhance::autoEnhanceCallBack() {
    if (!equips()->doEnhanceCheck(m_equip, true)) return;
    m_levelBefore = m_equip->getLevel();
    gameServer()->autoEnhanceEquip(m_equip->getId(), {this, &EquipEnhance::doAutoEnhanceCallBack}, false);
}

unsigned EquipEnhance::levelsGained(JsonView data) const {
    const uint32_t level = data["equip"]["lv"];
    return level > m_levelBefore ? level - m_levelBefore : 0;
}

void EquipEnhance::doEnhanceEquipCallBack(const Json::Value&, const Json::Value& answer) {
    if (!succeeded(answer) || !isRunning()) return;
    JsonView data = JsonView(answer)["data"];
    if (data["item"]) models()->getItemModel()->parseOneItem(data["item"]);
    game()->playEffect(EnhanceEffect::create(levelsGained(data), effectPlace(), false));
    playSfx("equip_enhance");
}

void EquipEnhance::doAutoEnhanceCallBack(const Json::Value&, const Json::Value& answer) {
    constexpr float kStepSeconds = 0.5f;
    if (!succeeded(answer) || !isRunning()) return;
    JsonView data = JsonView(answer)["data"];
    if (data["item"]) models()->getItemModel()->parseOneItem(data["item"]);
    float delay = 0;
    for (JsonView step : data["process"]) {
        const unsigned levels = step["lv"];
        callAfter(this, delay, [this, levels] { playEffect(levels); });
        m_lastStep = levels;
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
    if (!std::exchange(m_isShowingSteps, false)) return;
    stopAllActions();
    game()->playEffect(EnhanceEffect::create(m_lastStep, effectPlace(), false), true);
}

// --- by feeding ---

bool EquipEnhance::isFullyGrown() const {
    if (m_equip->getLevel() < EquipCurInfo::kMaxTreasureLevel) return false;
    tip("TreasureTips3");
    return true;
}

void EquipEnhance::touchCallBack(Object* box) {
    if (isFullyGrown()) return;
    if (m_boxes.takeOut(box)) return updatePreview();
    auto picker = m_picker->kept<TreasureSelectView>();
    picker->setDelegate(this);
    picker->setCurrentID(m_equip->getId());
    m_picker->show(picker);
}

void EquipEnhance::setSelectedTreasureList(eng::Array* treasures) {
    if (!treasures) return;
    m_boxes.add(treasures);
    updatePreview();
}

void EquipEnhance::treasureAutoCallBack() {
    if (!isFullyGrown()) refinery()->makeTreasureAutoList(m_equip->getId());
}

void EquipEnhance::treasureBurnCallBack() {
    refinery()->doTreasureBurn(m_equip->getId());
}

void EquipEnhance::onAutoList() {
    m_boxes.showChosen();
    updatePreview();
}

void EquipEnhance::updatePreview() {
    if (!m_equip || !m_equip->isTreasure()) return;
    uint32_t gain = 0;
    for (auto* treasure : m_boxes.chosen()->each<EquipCurInfo>())
        gain += refinery()->getTreasureExpAdd(treasure);

    stopActionByTag(kShineTag);
    showIf(m_pLevelShine, false);
    m_pLevel->setOpacity(255);
    for (DProgressBar* bar : m_treasure.bars)
        if (bar) bar->setShining(gain > 0);
    const uint32_t level = m_equip->getLevel();
    if (gain == 0) return showNextLevel(level + 1);

    const uint32_t exp = m_equip->getExp() + gain;
    const uint32_t reached = treasureLevelFor(m_equip, exp);
    for (DProgressBar* bar : m_treasure.bars)
        if (bar) bar->setPercentWithShine(reached > level ? 1 : treasureProgress(m_equip, exp));
    if (reached > level) doShine(reached);
    showNextLevel(reached > level ? reached : level + 1);
}

void EquipEnhance::showNextLevel(uint32_t level) {
    level = std::min<uint32_t>(level, EquipCurInfo::kMaxTreasureLevel);
    setLabel(m_pResistResult, treasureResist(m_equip, level));
    setLabel(m_pPropertyResult, propertyText(level));
}

void EquipEnhance::doShine(uint32_t level) {
    constexpr float kSeconds = 1.6f;
    setLabel(m_pLevelShine, level);
    showIf(m_pLevelShine, true);
    auto shine = eng::RepeatForever::create(
        eng::Sequence::create({NumberTo::create(kSeconds, 0, 255, &EquipEnhance::shining),
                               NumberTo::create(kSeconds, 255, 0, &EquipEnhance::shining)}));
    shine->setTag(kShineTag);
    runAction(shine);
}

void EquipEnhance::shining(float opacity) {
    m_pLevelShine->setOpacity(uint8_t(opacity));
    m_pLevel->setOpacity(uint8_t(255 - opacity));
}
