/*
 * Lists the item stacks of one sheet, with a button on each row that suits the item. A change of
 * the items refills the stacks, moves boxes and keys to the front and reloads the list, whose rows
 * are then bound to their stacks. Rows change nothing themselves: a tap on the picture or the
 * button goes to the delegate.
 */
#include "scenes/game/inventory/SelectItemView.h"

#include "managers/DataManager.h"

using namespace item;

// --- a row ---

bool SelectItemViewCell::init() {
    if (!TableCell::init() || !addLayout(this, "SN_ui/ccb/sn_beibao/SN_beibao_daoju_cell")) return false;
    whenTapped(m_pButton, this, &SelectItemViewCell::useCallBack);
    return true;
}

void SelectItemViewCell::setItemInfo(ItemInfo* stack) {
    if (!stack || !stack->getBaseInfo()) return;
    // A row that already has this stack is just redrawn; showRecord is needed when the stack
    // changes, to follow its updates.
    if (stack == m_stack) return updateCellView();
    showRecord(m_stack, stack, this, &SelectItemViewCell::updateCellView, "update itemInfo");
}

void SelectItemViewCell::updateCellView() {
    const ItemBase& item = *m_stack->getBaseInfo();
    const bool isFragment = item.getItemType() == kItemTypeFragment, isUsable = item.getCanBeUsed();
    // Only a usable fragment is drawn as the equipment it belongs to; one that cannot be used
    // keeps its item icon.
    fill(m_pAvatorContainer, isFragment && isUsable
                                 ? resources()->getEquipIcon50PForList(int(item.getResID()))
                                 : resources()->getItemIcon50PForList(int(item.getItemId())));
    setLabel(m_pAmount, m_stack->getNum());
    setLabel(m_pItemName, item.getItemName());
    setLabel(m_pItemInfo, item.getItemDesc());
    // Grades count from 1 and the nodes from 0, so grade 2 shows the second node.
    showOnly(m_grades, int64_t(item.getItemGrade()) - 1);

    showIf(m_pButton, isUsable);
    showIf(m_pDaojuNode, isUsable && !isFragment);
    showIf(m_pSuipianNode, isUsable && isFragment);
    // The cell may have shown a fragment with too few pieces, which disabled the button, so it is
    // enabled again before the type is looked at.
    enableIf(m_pButton, true);
    hideAll({m_pSpriteUse, m_pOpen, m_pSpriteTen, m_pSpriteBuild, m_pSpriteNotEnough});
    if (isFragment)
        showFragment(item);
    else if (item.getItemType() == kItemTypeBox)
        showBox(item);
    else
        showIf(m_pSpriteUse, true);
}

void SelectItemViewCell::showBox(const ItemBase& box) {
    constexpr uint32_t kTen = 10;
    // Ten at once needs ten boxes and ten of the item that opens them: 12 boxes with 9 keys still
    // show the single caption.
    showEither(m_pSpriteTen, m_pOpen, m_stack->getNum() >= kTen && itemsHeld(box.getUseItemId()) >= kTen);
}

void SelectItemViewCell::showFragment(const ItemBase& fragment) {
    // With 7 pieces of a needed 10 the label reads 7/10 and the button is disabled; from 10 on it
    // can be tapped.
    const bool isEnough = m_stack->getNum() >= fragment.getUseItemNum();
    if (fragment.getCanBeUsed()) setLabel(m_pAmount, "%d/%d", m_stack->getNum(), fragment.getUseItemNum());
    enableIf(m_pButton, isEnough);
    showEither(m_pSpriteBuild, m_pSpriteNotEnough, isEnough);
}

void SelectItemViewCell::viewCallBack() {
    if (m_delegate) m_delegate->showInfoView(kItemInfo, m_stack, nullptr);
}

void SelectItemViewCell::useCallBack() {
    if (m_delegate) m_delegate->useItem(m_stack);
}

// --- the list ---

bool SelectItemView::initWithSheet(uint32_t sheet, Size size) {
    constexpr Size kRow{640, 135}, kLastRow{640, 185};
    if (!DLayer::init()) return false;
    m_sheet = sheet;
    ListHost place(this);
    place.size = size;
    // The last row is 50 higher, the same 50 by which adjust lifts its content.
    m_list = addList<SelectItemViewCell>(
        place, [=, this](unsigned i) { return i + 1 == m_stacks->count() ? kLastRow : kRow; },
        [this] { return m_stacks->count(); },
        [this](SelectItemViewCell* cell, unsigned i) { showRow(cell, i); }, eng::FlyInStyle::OnEnter);
    return true;
}

void SelectItemView::onEnter() {
    models()->getItemModel()->observeOnScene(this, &SelectItemView::updateItemList, "update itemList");
    DLayer::onEnter();
}

void SelectItemView::updateItemList() {
    // Boxes and their keys come first, each box before its key.
    constexpr uint32_t kFirstItems[] = {10007, 10010, 10006, 10009, 10005, 10008};
    const ItemModel* items = models()->getItemModel();
    if (!items->isSynced) return;
    items->getItemsBySheet(m_sheet, m_stacks);
    // Each find goes to the very front, so the array is in reverse: its last id, 10008, ends up
    // first and 10007 last of the six. The Ref keeps the stack alive between its removal and its
    // insertion.
    for (uint32_t id : kFirstItems) {
        const Ref<ItemInfo> stack =
            m_stacks->find<ItemInfo>([id](const ItemInfo* other) { return other->getItemId() == id; });
        if (!stack) continue;
        m_stacks->remove(stack);
        m_stacks->insert(stack, 0);
    }
    m_list->reloadData();
}

void SelectItemView::showRow(SelectItemViewCell* cell, unsigned index) {
    cell->setDelegate(m_delegate);
    cell->setItemInfo(m_stacks->at<ItemInfo>(index));
    cell->adjust(index + 1 == m_stacks->count());
}
