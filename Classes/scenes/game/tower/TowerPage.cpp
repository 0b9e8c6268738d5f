/*
 * Gives the tower's pages their common ground: the layout, the updates and the way back to the
 * root. Each UpdateInfo of a derived page calls the one of its base first to fill the shared
 * labels.
 */
#include "scenes/game/tower/TowerPage.h"

#include "network/HttpClient.h"

using namespace tower;

// --- any page ---

bool TowerPage::initWithLayout(std::string_view layout) {
    return DLayer::init() && addLayout(this, layout);
}

void TowerPage::onEnter() {
    DLayer::onEnter();
    towerModel()->observeOnScene(this, &TowerPage::UpdateInfo, "update tower info");
}

bool TowerPage::leadsOn(const Json::Value& answer) const {
    return succeeded(answer) && isRunning() && m_delegate;
}

void TowerPage::goTo(NavigationType target) {
    if (m_delegate) m_delegate->NavigateTo(target);
}

void TowerPage::onTouchBack() {
    if (m_delegate) m_delegate->ClosePopup();
}

// --- a page of a run ---

void TowerRunPage::UpdateInfo() {
    const TowerAdd* bonuses = towerModel()->getTowerAdd();
    setLabel(m_MissionName, run()->floor);
    setLabel(m_attackAdd, "%d%%", percentOf(bonuses->att));
    setLabel(m_defenseAdd, "%d%%", percentOf(bonuses->def));
    setLabel(m_hpAdd, "%d%%", percentOf(bonuses->hp));
}

void TowerFloorPage::UpdateInfo() {
    constexpr int kGroup = 5, kMarked = 3;
    TowerRunPage::UpdateInfo();
    // The first floor of the group: for floor 7 it is 7 - 11 % 5 = 6, for floor 5 it is 5 - 9 % 5
    // = 1.
    const int floor = run()->floor, first = floor - (floor + kGroup - 1) % kGroup;
    for (MenuItem* point : m_points) enableIf(point, false);
    // Floor 7 selects index 2, and floor 5 index 0.
    selectOnly(m_points, floor % kGroup);
    // In the group from 6 to 10 the marks of 6 and 9 are shown.
    for (int i = 0; Node * mark : m_tips) showIf(mark, (first + i++) % kMarked == 0);
}
