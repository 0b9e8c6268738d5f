#pragma once

#include "scenes/game/tower/TowerPage.h"

/// Up to three bonuses, of which the player buys one for the scores of his run.
class TowerChooseBuff : public TowerRunPage {
public:
    bool init() override;

private:
    static constexpr size_t kOffers = 3;

    void UpdateInfo() override;
    void showOffer(size_t place, tower::TowerBuff* offer);
    void onChoose(Object* sender);
    void ChooseResult(const Json::Value& request, const Json::Value& answer);
    /// Of the offers that are shown.
    static int getMinBufferCost();

    int m_cost = 0;

    Members<Node, kOffers> m_kinds{this, "m_BuffType", 0};
    Members<BitmapLabel, kOffers> m_costs{this, "m_UseValue", 0};
    Members<BitmapLabel, kOffers> m_values{this, "m_BuffValue", 0};
    Members<MenuItem, kOffers> m_buttons{this, "m_btnBuffChoose", 0};
    Member<BitmapLabel> m_HavePower{this, "m_HavePower"};
    Member<BitmapLabel> m_CanUsePower{this, "m_CanUsePower"};
    Callbacks m_callbacks{this, {{"onChoose", &TowerChooseBuff::onChoose}}};
};
