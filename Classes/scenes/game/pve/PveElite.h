#pragma once

#include "scenes/game/pve/EliteSweep.h"
#include "scenes/game/pve/MapWheelScreen.h"

/// The elite maps that the player has reached, which are fought one by one or all swept in one run.
class PveElite : public MapWheelScreen {
public:
    bool init() override;
    void onEnter() override;

    void SNWheelViewCenterIdxChanged(SNWheelView* wheel, unsigned index) override;

private:
    WheelCell* rowAt(unsigned index) override;
    void onMapsUpdated();
    /// Shows the picture and the rewards of the centre map.
    void updateDropInfo();
    void callBackPve();
    void callBackRush();

    Ref<EliteSweep> m_sweep;

    Member<BitmapLabel> m_pEliteCoin{this, "m_pEliteCoin"};
    Member<BitmapLabel> m_pEliteGold{this, "m_pEliteGold"};
    Member<Node> m_pEliteFirst{this, "m_pEliteFirst"};
    Callbacks m_callbacks{this, {{"callBackRush", &PveElite::callBackRush}}};
};
