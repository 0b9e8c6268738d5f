/*
 * Feeds treasures to another treasure and previews what they would bring. The chosen ones lie in
 * the refinery's dictionary, which the boxes, the automatic choice and the picker's result share;
 * after each change updatePreview adds up their experience and sets bars, level and next values.
 * The burning itself is left to the refinery.
 */
#include "scenes/game/equip/TreasureEnhance.h"

#include "components/NumberBy.h"
#include "model/burn/BurnModel.h"
#include "scenes/game/burn/TreasureSelectView.h"

using equip::EquipCurInfo;

namespace {

constexpr int kShineTag = 101, kPickerOrder = 2;

}  // namespace

TreasureEnhance::TreasureEnhance()
    : m_boxes(this, refinery()->getTreasureDict(),
              [](EquipBox* box, EquipCurInfo* treasure) { box->setTreasureInfo(treasure); }) {}

bool TreasureEnhance::init() {
    if (!initWithLayout("SN_ui/ccb/sn_baowutunshi/SN_baowutunshi")) return false;
    m_boxes.whenTapped(this, &TreasureEnhance::touchCallBack);
    whenTapped(m_pButtonLeft, this, &TreasureEnhance::closeCallBack);
    whenTapped(m_pButtonMiddle, this, &TreasureEnhance::treasureAutoCallBack);
    whenTapped(m_pButtonRight, this, &TreasureEnhance::treasureBurnCallBack);
    m_picker = addDetails(this, kPickerOrder);
    return true;
}

void TreasureEnhance::onEnter() {
    EnhancePage::onEnter();
    refinery()->listenOnScene(this, &TreasureEnhance::onAutoList, "burn_autolist");
    refinery()->listenOnScene(this, &TreasureEnhance::updatePreview, "burn_icon_update");
}

void TreasureEnhance::onExit() {
    m_picker->close();
    // The boxes are emptied before the preview, so that it finds no gain and ends the shine.
    m_boxes.forget();
    updatePreview();
    EnhancePage::onExit();
}

void TreasureEnhance::onBackKey() {
    if (!m_picker->close()) closeCallBack();
}

void TreasureEnhance::updateEquipInfo() {
    EnhancePage::updateEquipInfo();
    m_treasure.show(m_equip);
    m_boxes.showEmpty();
    showNextLevel(m_equip->getLevel() + 1);
}

// Also tells the player with a tip, so callers only need to return.
bool TreasureEnhance::isFullyGrown() const {
    if (m_equip->getLevel() < EquipCurInfo::kMaxTreasureLevel) return false;
    tip("TreasureTips3");
    return true;
}

// --- what is fed ---

void TreasureEnhance::touchCallBack(Object* box) {
    if (isFullyGrown()) return;
    // A tap on a full box only empties it; the picker opens for an empty one.
    if (m_boxes.takeOut(box)) return updatePreview();
    auto picker = m_picker->kept<TreasureSelectView>();
    picker->setDelegate(this);
    picker->setCurrentID(m_equip->getId());
    m_picker->show(picker);
}

void TreasureEnhance::setSelectedTreasureList(eng::Array* treasures) {
    // Null means that nothing was picked, and what lies in the boxes stays.
    if (!treasures) return;
    m_boxes.add(treasures);
    updatePreview();
}

void TreasureEnhance::treasureAutoCallBack() {
    if (!isFullyGrown()) refinery()->makeTreasureAutoList(m_equip->getId());
}

void TreasureEnhance::treasureBurnCallBack() {
    refinery()->doTreasureBurn(m_equip->getId());
}

void TreasureEnhance::onAutoList() {
    m_boxes.showChosen();
    updatePreview();
}

// --- what it would bring ---

void TreasureEnhance::updatePreview() {
    if (!m_equip) return;
    uint32_t gain = 0;
    for (auto* treasure : m_boxes.chosen()->each<EquipCurInfo>())
        gain += refinery()->getTreasureExpAdd(treasure);

    // Undoes the former preview first, since the shine may be stopped with the level half faded.
    stopActionByTag(kShineTag);
    showIf(m_pLevelShine, false);
    m_pLevel->setOpacity(255);
    for (DProgressBar* bar : m_treasure.bars)
        if (bar) bar->setShining(gain > 0);
    const uint32_t level = m_equip->getLevel();
    if (gain == 0) return showNextLevel(level + 1);

    const uint32_t exp = m_equip->getExp() + gain;
    const uint32_t reached = treasureLevelFor(m_equip, exp);
    // If the gain leads from level 4 to 6, the bar is full; if it stays within level 4, the bar
    // shows the progress that the summed experience gives.
    for (DProgressBar* bar : m_treasure.bars)
        if (bar) bar->setPercentWithShine(reached > level ? 1 : treasureProgress(m_equip, exp));
    if (reached > level) doShine(reached);
    showNextLevel(reached > level ? reached : level + 1);
}

void TreasureEnhance::showNextLevel(uint32_t level) {
    // At the greatest level the next one would lie beyond it, so the values of the greatest are
    // shown.
    level = std::min<uint32_t>(level, EquipCurInfo::kMaxTreasureLevel);
    setLabel(m_pResistResult, treasureResist(m_equip, level));
    setLabel(m_pPropertyResult, propertyText(level));
}

void TreasureEnhance::doShine(uint32_t level) {
    constexpr float kSeconds = 1.6f;
    setLabel(m_pLevelShine, level);
    showIf(m_pLevelShine, true);
    auto shine = eng::RepeatForever::create(
        eng::Sequence::create({NumberTo::create(kSeconds, 0, 255, &TreasureEnhance::shining),
                               NumberTo::create(kSeconds, 255, 0, &TreasureEnhance::shining)}));
    // The fade has no end of its own, so the tag is what updatePreview stops it by.
    shine->setTag(kShineTag);
    runAction(shine);
}

// The two labels fade against each other: at 200 the new level has 200 and the present one 55.
void TreasureEnhance::shining(float opacity) {
    m_pLevelShine->setOpacity(uint8_t(opacity));
    m_pLevel->setOpacity(uint8_t(255 - opacity));
}
