/*
 * Shows the owned gems two to a row and, if somebody asked for a gem, passes the chosen id to him.
 * The gems are read once as the view opens, and the rows index into that array. Picking doesn't
 * close the view; only the close button does so from here.
 */
#include "scenes/game/gemstone/GemStoreSelectView.h"

#include "managers/DataManager.h"
#include "model/gemstone/GemStoreModel.h"
#include "model/item/ItemModel.h"
#include "scenes/game/gemstone/GemLook.h"

// --- a row ---

bool GemStoreSelectViewCell::init() {
    if (!TableCell::init() ||
        !addLayout(this, "SN_ui/ccb/sn_baoshixitong/SN_baoshixitong_beibao_cell", {equipTypeMarkLoader()}))
        return false;
    for (size_t half = 0; half < m_pFillBtns.size(); ++half)
        whenTapped(m_pFillBtns[half], this, &GemStoreSelectViewCell::fillGemCallback, int(half));
    return true;
}

void GemStoreSelectViewCell::setGems(const eng::Array* gems, unsigned row, GemstoreDelegate* delegate) {
    m_delegate = delegate;
    for (Node* node : m_pCanFills) showIf(node, delegate);
    for (size_t half = 0; half < m_cells.size(); ++half) {
        // With five gems, row 2 covers the indices 4 and 5: the first half gets the last gem, the
        // second gets null and is hidden.
        const size_t index = m_cells.size() * row + half;
        updateCell(half, index < gems->count() ? gems->at<item::ItemInfo>(index) : nullptr);
    }
}

void GemStoreSelectViewCell::updateCell(size_t half, item::ItemInfo* gem) {
    // Set before the early return, so a hidden half holds 0 and its tap is ignored.
    m_gemIds[half] = gem ? gem->getItemId() : 0;
    showIf(m_cells[half], gem);
    if (!gem) return;
    setLabel(m_pNames[half], gem->getBaseInfo()->getItemName());
    m_pIcons[half]->updateView(drop::Drop::create(gem));
    showGemValue(m_pTypes[half], m_pValues[half], m_pAddValues[half],
                 gems()->getGemBaseInfoByGemId(gem->getItemId()));
}

void GemStoreSelectViewCell::fillGemCallback(Object* button) {
    const uint32_t gemId = m_gemIds[size_t(tagOf(button))];
    if (m_delegate && gemId) m_delegate->fillGemStore(gemId);
}

// --- the list ---

GemStoreSelectView* GemStoreSelectView::create(GemstoreDelegate* delegate) {
    // `init` is private, so its address is taken here, inside the class, and handed to the
    // factory.
    return eng::create<GemStoreSelectView>(
        static_cast<bool (GemStoreSelectView::*)(GemstoreDelegate*)>(&GemStoreSelectView::init), delegate);
}

bool GemStoreSelectView::init(GemstoreDelegate* delegate) {
    if (!DLayer::init()) return false;
    addShade(this, 190);
    if (!addLayout(this, "SN_ui/ccb/sn_baoshixitong/SN_baoshixitong_beibao")) return false;
    whenTapped(m_pCloseButton, this, &GemStoreSelectView::closeCallback);
    models()->getItemModel()->getGemStoreItems(m_gems);
    const Size size = m_pContainer->getContentSize();
    // The container gives up three fifths of the missing height: a shortfall of 100 makes it 60
    // lower.
    m_pContainer->setContentSize({size.width, size.height - heightShortfall() * 3 / 5});
    // The row callback outlives this call, so it captures a weak reference instead of the bare
    // pointer.
    WeakRef<GemstoreDelegate> asker(delegate);
    addList<GemStoreSelectViewCell>(
        m_pContainer, {640, 125}, [this] { return (m_gems->count() + 1) / 2; },
        [this, asker](GemStoreSelectViewCell* row, unsigned index) { row->setGems(m_gems, index, asker); });
    return true;
}
