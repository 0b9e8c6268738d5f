/*
 * Turns taps and holds on an item into experience for the delegate. A tap runs check, addExp,
 * check and itemUseCallBack; a hold repeats countMore through the HoldCounter and reports the
 * total once in endHold. Experience has to be added before the use is reported, since EquipRefine
 * sends only what addExp has noted.
 */
#include "scenes/game/equip/EquipRefineItemCell.h"

#include "managers/SoundManager.h"
#include "model/item/ItemModel.h"

namespace {

constexpr float kScale = 0.74f;

// Steps grow with the count: at 20 the next is 1, making 21, then 3 at a time up to 42, then 5,
// and 10 once past 70.
uint32_t stepAfter(uint32_t count) {
    return count <= 20 ? 1 : count <= 40 ? 3 : count <= 70 ? 5 : 10;
}

}  // namespace

bool EquipRefineItemCell::init() {
    if (!TableCell::init() || !addLayout(this, "SN_ui/ccb/sn_common/sn_qianghuabox")) return false;
    setScale(kScale);
    m_pTouchMenu->addTarget(this, &EquipRefineItemCell::upgradeButtonCallBack, eng::Control::kTouchUpInside);
    m_hold = HoldCounter::create(
        m_pTouchMenu, [this](uint32_t& count) { return countMore(count); },
        [this](uint32_t count) { endHold(count); });
    return true;
}

void EquipRefineItemCell::setInfo(equip::EquipRefineItemInfo* item, uint32_t refineLevel) {
    m_item = item;
    m_refineLevel = refineLevel;
    updateView();
}

void EquipRefineItemCell::updateView() {
    fill(m_pIconContainer, resources()->getItemIcon50P(int(m_item->getItemId())));
    setLabel(m_pCountLabel, itemsHeld(m_item->getItemId()));
    showIf(m_pMark, givesDouble());
}

void EquipRefineItemCell::upgradeButtonCallBack(Object*, unsigned) {
    if (!m_delegate) return;
    if (!itemsHeld(m_item->getItemId())) return tip("EquipRefineNotEnough");
    if (m_delegate->checkLevel(true) == kRefineAtLimit) return;
    m_delegate->addExp(expOfOne());
    // The second check sees the new experience, so the flash plays if this item reached the level.
    m_delegate->checkLevel(true);
    m_delegate->itemUseCallBack(m_item->getItemId());
}

bool EquipRefineItemCell::countMore(uint32_t& count) {
    const uint32_t held = itemsHeld(m_item->getItemId());
    // Items may still come in while the finger is down.
    if (!held) return true;
    // Before the first item the check is silent, as nothing from this hold has earned a flash. A
    // level reached ends the counting just as the limit does.
    if (!m_delegate || m_delegate->checkLevel(count > 0) != kRefineGoesOn || count >= held) return false;

    m_sound = soundManager()->playSFX("skill/hero2");
    // When a full step no longer fits, items go singly: 44 held and 42 counted leaves 2, less than
    // the step of 5, so the count goes 43, 44 and then stops.
    const uint32_t step = stepAfter(count), taken = held - count >= step ? step : 1;
    count += taken;
    // The number held has not been lowered for this hold, so the label takes the count off itself.
    setLabel(m_pCountLabel, held - count);
    m_delegate->addExp(taken * expOfOne());
    return true;
}

void EquipRefineItemCell::endHold(uint32_t count) {
    if (unsigned sound = std::exchange(m_sound, 0)) soundManager()->stopSFX(sound);
    if (m_delegate) m_delegate->itemKeepUseEndCallBack(m_item->getItemId(), count);
}
