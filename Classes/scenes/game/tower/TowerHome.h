/*
 * Declares the tower's start page, which has one button and otherwise only displays values of the
 * run.
 */
#pragma once

#include "scenes/game/tower/TowerPage.h"

/// What the player has reached today, and the way into a run.
class TowerHome : public TowerPage {
public:
    bool init() override;

private:
    void UpdateInfo() override;
    void onSelectFight();
    void StartResult(const Json::Value& request, const Json::Value& answer);

    Member<MenuItem> m_StartFight{this, "m_StartFight"};
    Member<BitmapLabel> m_todayNum{this, "m_todayNum"};
    Member<BitmapLabel> m_TodayValue{this, "m_TodayValue"};
    // Comes from yesterday's floors, while m_WarriorTomValue already shows what today's will bring
    // tomorrow.
    Member<BitmapLabel> m_WarriorTodayValue{this, "m_WarriorTodayValue"};
    Member<BitmapLabel> m_WarriorTomValue{this, "m_WarriorTomValue"};
    Callbacks m_callbacks{this, {{"onSelectFight", &TowerHome::onSelectFight}}};
};
