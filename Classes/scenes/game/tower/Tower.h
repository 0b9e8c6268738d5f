/*
 * Declares the tower's root, which its pages and popups know only as a TowerDelegate. The two
 * buttons for the ranking and the shop take the same way through NavigateTo as the pages do.
 */
#pragma once

#include "scenes/game/common/Screen.h"
#include "scenes/game/tower/TowerDelegate.h"

/// The tower: one page at a time, which the state of the run decides, and popups over it.
class Tower : public DLayer, public LayoutOwner, public TowerDelegate {
public:
    bool init() override;
    void onEnter() override;
    void onExit() override;

    void NavigateTo(tower::NavigationType target) override;
    void ClosePopup() override;
    void showOtherFormation(otherFormation::FormationInfo* formation) override;

private:
    void NotificationUpdate();
    void forceUpdate(float);
    void theRoundEnd(Object* text);
    void emptyPopupLayer();
    void showRanking() { NavigateTo(tower::kNavRank); }
    void showShop() { NavigateTo(tower::kNavShop); }

    // m_page keeps its value while a popup lies over it; m_popup is kNavNone when none is open.
    tower::NavigationType m_page = tower::kNavNone, m_popup = tower::kNavNone;
    // Held here because it leaves the scene whenever no popup is open.
    Ref<Node> m_popupLayer;

    Member<Node> m_pNode{this, "m_pNode"};
    Member<BitmapLabel> m_pInteral{this, "m_pInteral"};
    Callbacks m_callbacks{
        this, {{"onTouchTowerRank", &Tower::showRanking}, {"onTouchTowerInteral", &Tower::showShop}}};
};
