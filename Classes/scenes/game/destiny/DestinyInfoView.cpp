/*
 * Fills the page of one destiny and keeps it up to date while it is on the scene. The base class
 * observes the destiny and the warrior list. Each derived page extends updateDestinyInfo by
 * calling its parent first: the base shows look and progress, the next adds the slots, the last
 * the reward. Taps change nothing here but go to the delegate, which opens the next view or asks
 * the server.
 */
#include "scenes/game/destiny/DestinyInfoView.h"

#include "core/Log.h"
#include "managers/DataManager.h"
#include "model/ConfigModel.h"
#include "model/equip/EquipModel.h"
#include "model/item/ItemModel.h"
#include "model/warrior/WarriorModel.h"

using namespace destiny;

// --- what all have ---

void DestinyInfoView::setDestinyInfo(DestinyInfo* destiny) {
    // The page is used for one destiny after another. Without this, changes of the former destiny
    // would still redraw it. The new one is observed from the next onEnter on.
    if (m_destiny) m_destiny->removeAllObservers(this);
    m_destiny = destiny;
}

void DestinyInfoView::onEnter() {
    DLayer::onEnter();
    // Without a destiny neither observer is set, since the methods they call use m_destiny
    // unchecked.
    if (!eng::check(m_destiny, "no destiny to show")) return;
    m_destiny->observeOnScene(this, &DestinyInfoView::updateDestinyInfo, "destiny updated");
    warriors()->listenOnScene(this, &DestinyInfoView::updateWarrior, "update warriorList");
}

void DestinyInfoView::updateDestinyInfo() {
    m_look.show(m_destiny);
    m_pProgressBar->setPercent(m_destiny->getPercent(), 0);
}

// --- slots ---

bool DestinyInfoViewNoAward::initWithLayout(const char* layout) {
    if (!DestinyInfoView::init() ||
        !addLayout(this, layout, {destinyWarriorIconLoader(), destinyWarriorIconItemLoader()}))
        return false;
    // The index goes along as the tag of the menu item, and touchSlot reads it back as the number
    // of the slot.
    for (int i = 0; i < MAX_SLOTS; ++i)
        if (auto* icon = m_pSlots[size_t(i)]->getIcon())
            whenTapped(icon->getMenuItem(), this, &DestinyInfoViewNoAward::touchSlot, i);
    return true;
}

void DestinyInfoViewNoAward::updateDestinyInfo() {
    DestinyInfoView::updateDestinyInfo();
    // The slots past the count are hidden and updateSlots leaves them as they are. The count must
    // not exceed MAX_SLOTS.
    showFirst(m_pSlots, m_destiny->getDestinySlotCount());
    updateSlots();
}

void DestinyInfoViewNoAward::updateSlots() {
    for (unsigned i = 0; i < m_destiny->getDestinySlotCount(); ++i)
        m_pSlots[i]->setSlot(m_destiny->getDestinySlotByIndex(i));
}

void DestinyInfoViewNoAward::touchSlot(Object* sender) {
    if (m_delegate) m_delegate->showDestinyWarriorView(m_destiny, uint8_t(tagOf(sender)));
}

// --- the reward ---

bool DestinyInfoViewAward::init() {
    if (!initWithLayout("ui/ccb/destiny/destinyInfoViewAward")) return false;
    lodge(m_pRewardEffect, resources()->getUIAnimate("destinyreward"));
    whenTapped(m_pRewardMenuItem, this, &DestinyInfoViewAward::reward);
    whenTapped(m_pViewInfoMenuItem, this, &DestinyInfoViewAward::viewInfo);
    return true;
}

void DestinyInfoViewAward::updateDestinyInfo() {
    DestinyInfoViewNoAward::updateDestinyInfo();
    showIf({m_pRewardMenuItem, m_pRewardEffect}, m_destiny->isCanReward());
    updateAward();
}

void DestinyInfoViewAward::updateAward() {
    showIf(m_pRewardDaily, m_destiny->getRewardType() == kDestinyRewardDaily);
    // Clears the name, the icon and, through the default count of 0, the number. Several ways out
    // below show nothing, and the award of the destiny shown before would otherwise stay.
    showAward("", nullptr);
    showIf(m_pAwardGrade, false);
    const DestinyUpgradeInfo* level = m_destiny->getCurrentDestinyUpgradeInfo();
    if (!level) return;
    const uint32_t id = level->getRewardItemID(), count = level->getWholeRewardItemNum();
    switch (level->getRewardItemType()) {
        case kDestinyRewardItemEquip:
            // Equipment is shown without a count, and it alone gets the coloured grade.
            if (auto* equip = equips()->getEquipBaseInfoByID(id)) {
                showAward(equip->getEquipName(), resources()->getEquipIcon40P(int(equip->getEquipId())));
                showIf(m_pAwardGrade, true);
                tint(m_pAwardGrade, equips()->getEquipColorByGrade(equip->getEquipGrade()));
            }
            return;
        case kDestinyRewardItemItem:
            if (auto* item = models()->getItemModel()->getItemBaseByID(id))
                showAward(item->getItemName(), resources()->getItemIcon40P(int(id)), count);
            return;
        case kDestinyRewardItemPower:
            // Power and coins have no reward ID of their own to show: the icon is that of an item
            // named in the configuration, and the level gives just the amount.
            return showAward(tr("Power"), resources()->getItemIcon40P(int(configUnsigned("ITEM_POWER"))),
                             count);
        case kDestinyRewardItemCoin:
            return showAward(tr("Coin"), resources()->getItemIcon40P(int(configUnsigned("ITEM_COIN"))),
                             count);
        default:
            return;
    }
}

void DestinyInfoViewAward::showAward(const std::string& name, Sprite* icon, uint32_t count) {
    setLabel(m_pAwardName, name);
    fill(m_pAwardContainer, icon);
    // 0 stands for no count: 20 shows as "x20", while 0 hides the label.
    showIf(m_pAwardCount, count > 0);
    setLabel(m_pAwardCount, "x%d", count);
}

void DestinyInfoViewAward::reward() {
    if (m_delegate) m_delegate->reward(m_destiny->getID());
}

void DestinyInfoViewAward::viewInfo() {
    const DestinyUpgradeInfo* level = m_destiny->getCurrentDestinyUpgradeInfo();
    if (!level || !m_delegate) return;
    const uint32_t id = level->getRewardItemID();
    // Only equipment and items have details to open. For power, coins or any other type a tap does
    // nothing.
    if (level->getRewardItemType() == kDestinyRewardItemEquip)
        m_delegate->showInfoView(kEquipInfo, equip::EquipCurInfo::create(id), nullptr);
    if (level->getRewardItemType() == kDestinyRewardItemItem)
        m_delegate->showInfoView(kItemInfo, item::ItemInfo::create(id, level->getWholeRewardItemNum()),
                                 nullptr);
}
