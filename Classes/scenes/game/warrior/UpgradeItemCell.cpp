/*
 * Lets the player use an item from its table row, one for a tap or in growing steps while the
 * button is held. HoldCounter drives the hold: countMore adds to its count, and endHold hands the
 * total to the delegate. The delegate also hears of each step on the way. The stock itself is not
 * lowered here, so the label shows what is owned less what has been counted.
 */
#include "scenes/game/warrior/UpgradeItemCell.h"

#include "managers/SoundManager.h"
#include "model/item/ItemModel.h"
#include "model/user/UserModel.h"
#include "model/warrior/WarriorModel.h"

namespace {

constexpr float kScale = 0.74f;

uint32_t stepAfter(uint32_t count) {
    return count <= 200 ? 1 : count <= 400 ? 3 : count <= 700 ? 5 : 10;
}

}  // namespace

bool UpgradeItemCell::init() {
    if (!TableCell::init() || !addLayout(this, "SN_ui/ccb/sn_common/ItemBox99p")) return false;
    setScale(kScale);
    showIf(m_pCountNode, true);
    m_pTouchMenu->addTarget(this, &UpgradeItemCell::upgradeButtonCallBack, eng::Control::kTouchUpInside);
    m_hold = HoldCounter::create(
        m_pTouchMenu, [this](uint32_t& count) { return countMore(count); },
        [this](uint32_t count) { endHold(count); });
    return true;
}

void UpgradeItemCell::setItemId(uint32_t itemId) {
    m_itemId = itemId;
    updateView();
}

void UpgradeItemCell::updateView() {
    fill(m_pIconContainer, resources()->getItemIcon50P(int(m_itemId)));
    setLabel(m_pCountLabel, itemsHeld(m_itemId));
}

void UpgradeItemCell::upgradeButtonCallBack(Object*, unsigned) {
    if (m_delegate) m_delegate->itemUseCallBack(m_itemId);
}

// True without a change to the count lets the hold wait; false says that there is nothing more to
// count.
bool UpgradeItemCell::countMore(uint32_t& count) {
    const uint32_t owned = itemsHeld(m_itemId);
    const warrior::UpgradeItemInfo* item = getItem(m_itemId);
    const uint64_t coins = player()->getCoins();
    // Coins may still come in while the finger is down.
    if (!owned || !item || !m_delegate || coins < item->getCoinConsum()) return true;
    if (m_delegate->isLvlLimit(m_itemId) || count >= owned) return false;

    // The server does not know of the hold yet: its word on the coins must not come in the middle.
    if (!count) player()->postNotification("reset schedule");
    m_sound = soundManager()->playSFX("skill/hero2");
    uint32_t step = stepAfter(count);
    // A step must cost less than all the coins: with 500 coins at 100 each, a step of 5 falls back
    // to 1.
    if (coins <= uint64_t(step) * item->getCoinConsum()) step = 1;
    // With 203 owned and 201 counted, a step of 3 takes 2, so the label gets 0 and not a wrapped
    // number.
    const uint32_t taken = std::min(step, owned - count);
    count += taken;
    setLabel(m_pCountLabel, owned - count);
    m_delegate->itemKeepUseCallBack(m_itemId, shownStep(step, taken));
    return !m_delegate->isLvlLimit(m_itemId);
}

void UpgradeItemCell::endHold(uint32_t count) {
    // The exchange clears the handle, so a second end does not stop the same sound again.
    if (unsigned sound = std::exchange(m_sound, 0)) soundManager()->stopSFX(sound);
    if (m_delegate) m_delegate->itemKeepUseEndCallBack(m_itemId, count);
}

const warrior::UpgradeItemInfo* WarriorUpgradeItemCell::getItem(uint32_t itemId) const {
    return warriors()->getWarriorUpgradeItemInfoById(itemId);
}

const warrior::UpgradeItemInfo* PetUpgradeItemCell::getItem(uint32_t itemId) const {
    return warriors()->getPetUpgradeItemInfoById(itemId);
}
