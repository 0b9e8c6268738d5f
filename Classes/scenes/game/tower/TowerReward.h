#pragma once

#include "scenes/game/tower/TowerPage.h"

/// The prize of a floor. Nothing fills it so far.
class TowerReward : public TowerPage {
public:
    bool init() override;

private:
    void UpdateInfo() override;
    void onClose();

    Members<Node, 2> m_icons{this, {"m_item1Icon", "m_item2Icon"}};
    Members<Label, 2> m_names{this, "m_itemName", 1};
    Member<BitmapLabel> m_GetMoney{this, "m_GetMoney"};
    Callbacks m_callbacks{this, {{"onTouchBack", &TowerReward::onClose}}};
};
