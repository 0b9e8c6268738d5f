/*
 * Sets items aside by tap or hold and keeps the cell in step with the numbers. A touch starts a
 * delayed repeat, each repeat calls add on the data, and the data's notification brings the cell
 * back to updateView. The count held and the count set aside are kept apart, and what is shown is
 * the difference. Release, cancel, leaving the scene and reaching the maximum all end the repeat
 * through its action tag.
 */
#include "scenes/game/equip/EquipRefineCell.h"

#include "managers/DataManager.h"
#include "model/item/ItemModel.h"

namespace {

constexpr float kHoldDelay = 0.5f, kInterval = 0.1f;
constexpr int kRepeatTag = 1;

}  // namespace

// --- the item ---

EquipRefineData* EquipRefineData::create(uint32_t itemId) {
    auto data = eng::create<EquipRefineData>();
    data->m_itemId = itemId;
    data->m_itemName = models()->getItemModel()->getItemName(itemId);
    data->m_count = itemsHeld(itemId);
    return data;
}

void EquipRefineData::add() {
    // With five held and five set aside nothing remains, so neither the number changes nor a
    // notification goes out.
    if (!getRemain()) return;
    ++m_added;
    postNotification("equip refine add");
}

void EquipRefineData::setCount(uint32_t count) {
    m_count = count;
    postNotification("equip refine update");
}

// Replaces the number instead of adding to it. It may exceed the count, since getRemain then gives
// 0.
void EquipRefineData::fixAdd(uint32_t added) {
    m_added = added;
    postNotification("equip refine update");
}

// --- its cell ---

void EquipRefineCell::setData(EquipRefineData* data) {
    if (m_data) m_data->removeAllObservers(this);
    m_data = data;
    if (data)
        for (const char* change : {"equip refine add", "equip refine update"})
            data->addObserver(this, &EquipRefineCell::updateView, change);
    updateView();
}

void EquipRefineCell::updateView() {
    setLabel(m_pItemName, m_data ? m_data->getItemName() : "");
    setLabel(m_pItemNeed, m_data ? eng::format("x%i", m_data->getRemain()) : "");
    if (m_pItemBox)
        fill(m_pItemBox->getContainer(),
             m_data ? resources()->getItemIcon50P(int(m_data->getItemId())) : nullptr);
    // Depends on the whole count, so the mark stays when all items are set aside and x0 is shown.
    showIf(m_pMark, m_data && m_data->getCount());
}

void EquipRefineCell::setRefineMax(bool isMax) {
    m_isMax = isMax;
    if (isMax) stopRepeat();
}

bool EquipRefineCell::dTouchBegan(eng::Touch* touch, eng::Event*, bool*) {
    const Size size = getContentSize();
    // The touch is compared in world coordinates, so the cell's own box is transformed to them
    // first.
    const eng::Rect box = nodeToWorldTransform().apply(eng::Rect(0, 0, size.width, size.height));
    if (!isVisible() || !box.contains(touch->getLocation())) return false;
    m_hasRepeated = false;
    // At the maximum no repeat starts, but the touch is still taken so that its release can show
    // the tip.
    if (!m_isMax) callAfter(this, kHoldDelay, &EquipRefineCell::repeat, kRepeatTag);
    return true;
}

void EquipRefineCell::repeat() {
    m_hasRepeated = true;
    // The next step is scheduled before adding, because an observer of the add may call
    // setRefineMax, whose stopRepeat must find that step to cancel it.
    callAfter(this, kInterval, &EquipRefineCell::repeat, kRepeatTag);
    if (m_data) m_data->add();
}

void EquipRefineCell::onTouchEnded(eng::Touch*, eng::Event*) {
    stopRepeat();
    // A hold has added its items already; without this its release would add one more.
    if (m_hasRepeated) return;
    if (m_isMax) return tip("EquipRefineMax");
    if (m_data) m_data->add();
}

void EquipRefineCell::stopRepeat() {
    stopActionByTag(kRepeatTag);
}

// Marking the touch as repeated makes a late release do nothing.
void EquipRefineCell::onExit() {
    stopRepeat();
    // The finger has lost the row, also if that comes back.
    m_hasRepeated = true;
    DLayer::onExit();
}
