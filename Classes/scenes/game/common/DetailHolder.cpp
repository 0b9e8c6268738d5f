/*
 * Shows one detail view at a time as the holder's only child. Each showDetails gets a view, sets
 * its host and then its subject, and passes it to show, which replaces what stood there. Item,
 * warrior and skill views come from kept and are reused, so host and subject are set again on each
 * call; the equipment view is made anew.
 */
#include "scenes/game/common/DetailHolder.h"

#include "components/DCCBReader.h"
#include "components/NodeHelpers.h"
#include "scenes/game/common/ItemInfoView.h"
#include "scenes/game/equip/EquipInfoView.h"
#include "scenes/game/skill/SkillInfoView.h"
#include "scenes/game/warrior/WarriorInfoView.h"

void DetailHolder::show(eng::Node* view) {
    // A view that lacks its layout counts as null, so the holder ends up empty and isOpen gives
    // false.
    fill(this, lacksLayout(view) ? nullptr : view);
}

bool DetailHolder::close() {
    // Must be read before fill empties the holder, since isOpen counts the children.
    const bool wasOpen = isOpen();
    fill(this, nullptr);
    return wasOpen;
}

eng::Node* DetailHolder::getShown() const {
    return getChildren().last();
}

void DetailHolder::forget() {
    close();
    m_views.clear();
}

DetailHolder* addDetails(eng::Node* owner, int zOrder) {
    auto holder = eng::create<DetailHolder>();
    if (owner) owner->addChild(holder, zOrder);
    return holder;
}

// --- what is shown ---

void showDetails(DetailHolder* holder, InventoryDelegate* host, item::ItemInfo* item) {
    auto view = holder->kept<ItemInfoView>();
    view->setInventoryDelegate(host);
    view->setItemInfo(item);
    holder->show(view);
}

void showDetails(DetailHolder* holder, InventoryDelegate* host, const avatar::AvatarBaseInfo* dress) {
    // The same kept view as for items, so a dress may follow an item in it.
    auto view = holder->kept<ItemInfoView>();
    view->setInventoryDelegate(host);
    view->setAvatarInfo(dress);
    holder->show(view);
}

void showDetails(DetailHolder* holder, EquipDelegate* host, equip::EquipCurInfo* piece) {
    auto view = EquipInfoView::create(EquipInfoView::kTypeViewOnly);
    view->setDelegate(host);
    view->setEquip(piece);
    holder->show(view);
}

void showDetails(DetailHolder* holder, WarriorDelegate* host, warrior::WarriorCurInfo* warrior) {
    auto view = holder->kept<WarriorInfoView>();
    view->setDelegate(host);
    view->setWarrior(warrior);
    holder->show(view);
}

void showDetails(DetailHolder* holder, WarriorDelegate* host, warrior::WarriorCurInfo* warrior,
                 eng::Object* skillId) {
    auto view = holder->kept<SkillInfoView>();
    view->setDelegate(host);
    view->setSkillViewOnly(true);
    view->setSkillInfo(warrior, skillId);
    holder->show(view);
}
