/*
 * Shows a button for each active weekly feature and sends its tap to the delegate, rebuilding them
 * all on an update.
 */
#include "scenes/game/home/WeeklyMenu.h"

#include "core/Log.h"
#include "managers/DataManager.h"
#include "model/weekly/WeeklyModel.h"

using namespace navigation;

void WeeklyMenu::onEnter() {
    Menu::onEnter();
    // The buttons are built nowhere else, so without this the menu would stay empty.
    gameCenter()->observeOnScene(this, &WeeklyMenu::updateNavNodes, "weekly update");
}

void WeeklyMenu::updateNavNodes() {
    // Without this an update would stack new buttons on the old ones.
    removeAllChildren();
    WeeklyModel* weeklies = models()->getWeeklyModel();
    for (auto weekly : weeklies->getWeeklyList()->each<weekly::WeeklyTypeInfo>())
        if (weekly->getNav() != kNavWeeklyAward && weeklies->isWeeklyActive(weekly->getNav()))
            addButton(weekly->getNav());
}

void WeeklyMenu::addButton(NavigationType feature) {
    auto button = ImageMenuItem::create(eng::format("SN_ui/home/icon_weekly%d.png", int(feature)),
                                        eng::format("SN_ui/home/icon_weekly%d_up.png", int(feature)), {},
                                        {this, &WeeklyMenu::menuCallBack});
    // The tag is the target that menuCallBack reads back.
    addChild(button, 0, feature);
}

void WeeklyMenu::menuCallBack(Object* sender) {
    const auto feature = NavigationType(tagOf(sender));
    if (feature <= kNavNIL) return eng::log("WeeklyMenu error nav");
    if (m_delegate) m_delegate->NavigateTo(feature);
}
