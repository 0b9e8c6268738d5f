#pragma once

#include "scenes/game/tower/TowerPage.h"

/// The end of a run that the player has given up.
class TowerFailed : public TowerPage {
public:
    bool init() override;
    void onEnter() override;

private:
    void UpdateInfo() override;

    Member<BitmapLabel> m_CurCount{this, "m_CurCount"};
    Callbacks m_callbacks{this, {{"onTouchBack", &TowerFailed::onTouchBack}}};
};
