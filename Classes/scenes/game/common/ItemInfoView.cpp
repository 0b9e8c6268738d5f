/*
 * Shows an item, a package or a dress in one reusable view made of two parts, one visible at a
 * time. A stack is observed, so a change to it runs updateView, which redraws it or closes the
 * view once a usable stack is used up. A dress has no stack and is drawn directly. The observer is
 * removed on exit and set again on entering.
 */
#include "scenes/game/common/ItemInfoView.h"

#include "managers/DataManager.h"
#include "model/avatar/AvatarModel.h"
#include "model/warrior/WarriorModel.h"

namespace {

constexpr uint32_t kFirstPercentMark = 5, kLastPercentMark = 14;

// Changed basic data wins over a skill, and a skill over the plain type. Types count from 1 and
// marks from 0, so type 3 gives mark 2.
uint32_t markOf(const avatar::AvatarBaseInfo& dress) {
    if (dress.getIsChangeBasicData()) return EquipTypeMark::kDressQuality;
    return dress.getDressSkillId() ? EquipTypeMark::kDressSkill : dress.getDressType() - 1;
}

/// Empty when there is no number to the mark.
std::string bonusOf(const avatar::AvatarBaseInfo& dress, uint32_t mark) {
    if (mark == EquipTypeMark::kDressSkill) return {};
    if (mark == EquipTypeMark::kDressQuality) {
        auto* wearer = warriors()->getWarriorBaseByWID(dress.getWarriorId());
        // Grade 5 on a warrior of quality 3 gives "+2"; an unknown warrior gives no text.
        return wearer ? eng::format("+%d", int(dress.getDressGrade() - wearer->getQuality())) : "";
    }
    // Both ends count: a value of 12 reads "+12%" with mark 5 or 14, but "+12" with mark 4.
    const bool isPercent = mark >= kFirstPercentMark && mark <= kLastPercentMark;
    return eng::format("+%d%s", dress.getDressValue(), isPercent ? "%" : "");
}

Sprite* iconOf(const item::ItemBase& item) {
    if (item.getItemType() == item::kItemTypeFragment) return resources()->getEquipIcon(int(item.getResID()));
    return resources()->getItemIcon(int(item.getItemId()));
}

}  // namespace

bool ItemInfoView::init() {
    if (!DLayer::init()) return false;
    m_itemPart = addLayout(this, "SN_ui/ccb/sn_daojuxinxi/SN_daojuxinxi", {equipTypeMarkLoader()});
    m_packagePart = eng::create<PkgInfoView>();
    if (!m_itemPart || !m_packagePart) return false;
    m_packagePart->setVisible(false);
    addChild(m_packagePart);
    for (Node* button :
         {m_pCloseButton.get(), m_packagePart->getCloseButton(), m_packagePart->getConfirmButton()})
        whenTapped(button, this, &ItemInfoView::closeCallBack);
    return true;
}

void ItemInfoView::onEnter() {
    standAt(this, ScreenPlace::Middle);
    // onExit dropped the observer, so a kept view that is shown again has to bind anew.
    binding();
    DLayer::onEnter();
}

void ItemInfoView::onExit() {
    if (m_stack) m_stack->removeAllObservers(this);
    DLayer::onExit();
}

// --- an item ---

void ItemInfoView::setItemInfo(item::ItemInfo* stack) {
    // Must come before m_stack changes, as nothing else remembers which stack is being observed.
    if (m_stack) m_stack->removeAllObservers(this);
    m_stack = stack;
    binding();
    // Settled once for each stack and not on redraws, so that updateView can tell a stack that was
    // just used up from one that was never usable.
    m_isUsable = stack && models()->getItemModel()->isMyItem(stack) && stack->getBaseInfo()->getCanBeUsed() &&
                 stack->getNum() > 0;
    updateView();
    // Turns back what showBonus switched for a dress.
    showOnly({m_pCountFontNode, m_pDressFontNode}, 0);
}

void ItemInfoView::binding() {
    if (m_stack) m_stack->addObserver(this, &ItemInfoView::updateView, "update itemInfo");
}

void ItemInfoView::updateView() {
    fill(m_pAvatarContainer, nullptr);
    fill(m_pContainer, nullptr);
    const item::ItemBase* item = m_stack ? m_stack->getBaseInfo() : nullptr;
    if (!item) return;
    // Using the last one brings the held amount to 0 while m_isUsable stays true, so the view
    // closes. An item that was not usable stays open even with none held.
    if (m_isUsable && itemsHeld(item->getItemId()) == 0) return closeCallBack();

    const bool isPackage = item->getItemType() == item::kItemTypeVipPk;
    // The flag serves as an index: false shows m_itemPart, true shows m_packagePart.
    showOnly({m_itemPart, m_packagePart}, isPackage);
    isPackage ? m_packagePart->setItemInfo(item) : showItem(*item);
}

void ItemInfoView::showItem(const item::ItemBase& item) {
    showGrade(m_pGrade, item.getItemGrade());
    fill(m_pContainer, iconOf(item));
    setLabel(m_pName, item.getItemName());
    setLabel(m_pDesc, item.getItemDesc());
    setLabel(m_pAmount, "X%d", m_stack->getNum());
    showIf({m_pAmountNode, m_pAmount}, m_stack->getNum() > 0);
    showButton();
}

// --- a dress ---

void ItemInfoView::setAvatarInfo(const avatar::AvatarBaseInfo* dress) {
    if (!dress) return;
    // The item of before must not draw itself over the dress.
    setItemInfo(static_cast<item::ItemInfo*>(nullptr));
    // Without a stack updateView returns early, so a package shown before would still be visible
    // here.
    showOnly({m_itemPart, m_packagePart}, 0);
    fill(m_pAvatarContainer, resources()->getWarriorIcon(int(dress->getResId())));
    setLabel(m_pName, dress->getName());
    setLabel(m_pDesc, dress->getDesc());
    showBonus(*dress);
    showButton();
}

void ItemInfoView::showBonus(const avatar::AvatarBaseInfo& dress) {
    const uint32_t mark = markOf(dress);
    const std::string bonus = bonusOf(dress, mark);
    showOnly({m_pDressFontNode, m_pCountFontNode}, 0);
    m_pMark->setEquipType(equip::TreasurePropType(mark));
    setLabel(m_pAmount, bonus);
    showIf(m_pAmountNode, true);
    // A skill's mark has no number: the amount is hidden, while its node and the mark stay.
    showIf(m_pAmount, !bonus.empty());
}

// --- the button ---

void ItemInfoView::showButton() {
    showOnly({m_pReturn, m_pUse}, m_isUsable);
    // One button either uses or closes, so it is tied again whenever the subject is drawn.
    whenTapped(m_pUseMenuItem, this, m_isUsable ? &ItemInfoView::useCallback : &ItemInfoView::closeCallBack);
}

void ItemInfoView::useCallback() {
    if (m_pInventoryDelegate) m_pInventoryDelegate->useItem(m_stack);
}

void ItemInfoView::closeCallBack() {
    // Just one way is taken: with both delegates set, m_pPveDelegate is not told.
    if (m_pInventoryDelegate)
        m_pInventoryDelegate->closeInfoView(kItemInfo);
    else if (m_pPveDelegate)
        m_pPveDelegate->closePopup();
    else
        removeFromParent();
}
