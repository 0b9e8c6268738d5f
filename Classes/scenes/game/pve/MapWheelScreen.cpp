/*
 * Holds what screens with a wheel of maps share: the reversed list of maps, the chapter's picture,
 * the moving background and the drop boxes. A derived screen passes its maps to showMaps() and
 * calls lookAt() and showDrops() for the map it wants in view. showDrops() fills m_drops beside
 * the boxes, and a tap on a box finds its drop there by index.
 */
#include "scenes/game/pve/MapWheelScreen.h"

#include <algorithm>

#include "managers/DataManager.h"
#include "model/ConfigModel.h"
#include "model/item/ItemModel.h"
#include "model/user/UserModel.h"
#include "model/warrior/SoulInfo.h"
#include "scenes/game/common/ItemInfoView.h"
#include "scenes/game/equip/EquipInfoView.h"
#include "scenes/game/warrior/WarriorInfoView.h"

using namespace eng;

bool MapWheelScreen::init() {
    if (!WheelScreen::init()) return false;
    // Kept before lookAt() first moves the node, since the later places are measured from it.
    m_backgroundOrigin = m_pNodeBg->getPosition();
    setLabel(m_pLblPlan, "0");
    hideAll(m_pBoxDrops);
    // A missing box still uses up its number, so the tags stay equal to the indexes in m_drops.
    for (int i = 0; auto& box : m_pBoxDrops)
        whenTapped(box ? box->getTouchEvent() : nullptr, this, &MapWheelScreen::dropTouchEventHandler, i++);
    return true;
}

void MapWheelScreen::onExit() {
    WheelScreen::onExit();
    m_maps.clear();
}

bool MapWheelScreen::maySweep(std::string_view vipConstant) {
    // Either the VIP level or the privilege is enough.
    return player()->getVipLevel() >= configUnsigned(vipConstant) ||
           models()->getUserModel()->checkPrivilegeType(user_zelk::kPrivilegeRush);
}

void MapWheelScreen::showMaps(const Array& maps) {
    m_maps.clear();
    // Three maps are added as 2, 1, 0. The test comes before the decrement takes effect in the
    // body, so an empty list ends at once and the unsigned index is not used after wrapping.
    for (size_t i = maps.count(); i-- > 0;) m_maps.add(maps.at(i));
    m_wheel->reloadData();
}

void MapWheelScreen::showChapterPicture(int pictureId) {
    fill(m_pNodeBg, nullptr);
    m_chapterPicture = resources()->getChapterIcon(pictureId);
    // Order 1 keeps it in front of a battlefield added to the same node with the default order.
    if (m_chapterPicture) m_pNodeBg->addChild(m_chapterPicture, 1, 1);
}

void MapWheelScreen::lookAt(const pve::MapInfo& map, float seconds) {
    // Counted from the original place and not the present one, so repeated calls do not add up. A
    // spot of (100, 50) moves the node 100 left and 50 down from there.
    const Point place = m_backgroundOrigin - map.getSpot();
    m_pNodeBg->stopAllActions();
    if (seconds > 0) {
        m_pNodeBg->runAction(MoveTo::create(seconds, place));
        m_pNodeBg->runAction(ScaleTo::create(seconds, map.scale));
        return;
    }
    m_pNodeBg->setPosition(place);
    m_pNodeBg->setScale(map.scale);
}

void MapWheelScreen::showDrops(const pve::MapInfo& map, const Array* mapsWithDrops, bool isBoss) {
    hideAll(m_pBoxDrops);
    // Cleared together with the boxes, so that no drop of the former map remains if the return
    // below is taken.
    m_drops = {};
    auto isThatMap = [&](const pve::MapInfo* other) { return other->mid == map.mid; };
    if (!mapsWithDrops || !mapsWithDrops->find<pve::MapInfo>(isThatMap)) return;

    showIf({m_pDropBg, m_pDropTitel}, !isBoss);
    showIf(m_pDropBgBoss, isBoss);
    // The shortest list sets the limit: three types with two ids fill two boxes.
    for (size_t i = 0; i < std::min({m_drops.size(), map.dropTypes.size(), map.dropIds.size()}); ++i) {
        m_drops[i] = drop::Drop::create(map.dropTypes[i], map.dropIds[i], 1);
        m_pBoxDrops[i]->updateDropItem(m_drops[i]);
        showIf(m_pBoxDrops[i], m_drops[i] != nullptr);
    }
}

void MapWheelScreen::dropTouchEventHandler(Object* sender) {
    const auto index = size_t(tagOf(sender));
    // A negative tag becomes a huge index and fails this test like any other that is too large.
    const drop::Drop* reward = index < m_drops.size() ? m_drops[index].get() : nullptr;
    // The show methods below use the delegate without a test of their own and rely on this one.
    if (!reward || !m_pDelegate) return;
    if (reward->getType() == drop::kDropTypeItem) showItem(reward->getItem());
    if (reward->getType() == drop::kDropTypeSoul) showSoul(reward->getSoul());
    if (reward->getType() == drop::kDropTypeEquip) showEquip(reward->getEquip());
}

void MapWheelScreen::showItem(const item::ItemInfo* stack) {
    // Without base info there is nothing to display, so no view is created; souls and equipment
    // follow the same rule.
    ItemInfoView* view = stack && stack->getBaseInfo() ? eng::create<ItemInfoView>() : nullptr;
    if (!view) return;
    view->setPveDelegate(m_pDelegate);
    view->setItemInfo(stack->getBaseInfo());
    m_pDelegate->showDropItemInfo(view, true);
}

void MapWheelScreen::showSoul(const warrior::SoulInfo* soul) {
    WarriorInfoView* view = soul && soul->getBaseInfo() ? WarriorInfoView::create() : nullptr;
    if (!view) return;
    view->setPveDelegate(m_pDelegate);
    view->setWarrior(soul->getBaseInfo());
    m_pDelegate->showDropItemInfo(view, false);
}

void MapWheelScreen::showEquip(const equip::EquipCurInfo* piece) {
    EquipInfoView* view =
        piece && piece->getBaseInfo() ? EquipInfoView::create(EquipInfoView::kTypeViewOnly) : nullptr;
    if (!view) return;
    view->setPveDelegate(m_pDelegate);
    view->setEquip(piece->getBaseInfo());
    m_pDelegate->showDropItemInfo(view, true);
}
