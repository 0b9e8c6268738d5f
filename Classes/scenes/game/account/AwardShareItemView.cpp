/*
 * Fills a popup with the number of points in a reward and with the icon, name and description of
 * the item that the configuration names for points. It also makes the tinted glow for rewards that
 * have a colour.
 */
#include "scenes/game/account/AwardShareItemView.h"

#include "managers/DataManager.h"
#include "model/ConfigModel.h"
#include "model/item/ItemModel.h"
#include "scenes/game/common/gui/RewardLook.h"

AwardShareItemView* AwardShareItemView::create(drop::Drop* reward) {
    return eng::create<AwardShareItemView>([&](AwardShareItemView* view) { return view->init(reward); });
}

bool AwardShareItemView::init(drop::Drop* reward) {
    if (!reward || !DPopup::init(kAnimated) || !addLayout(this, "ui/ccb/common/reward/rewardShare"))
        return false;
    closeWith({m_pButton});
    setPointInfo(reward->getPoint());
    return true;
}

void AwardShareItemView::setPointInfo(uint32_t points) {
    // Set before the item is looked up, so the amount, such as "x50", appears even when the item
    // is unknown.
    setLabel(m_pItemNum, "x%d", points);
    const item::ItemBase* item = models()->getItemModel()->getItemBaseByID(configUnsigned("ITEM_POINT"));
    if (!item) return;
    fill(m_pContainer, resources()->getItemIcon(int(item->getItemId())));
    setLabel(m_pName, item->getItemName());
    setLabel(m_pDesc, item->getItemDesc());
}

sp::Armature* AwardShareItemView::glowOf(const drop::Drop* reward) {
    auto look = RewardLook::of(reward);
    if (!look || !look->color) return nullptr;
    sp::Armature* glow = resources()->getUIAnimate("grade");
    tint(glow, *look->color);
    return glow;
}
