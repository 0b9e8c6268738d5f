/*
 * Joins three roles in one screen: a layout owner with its bound members, the delegate that tier
 * popups call to open and close, and a receiver of the back key. Its popups go through one holder,
 * so closing works the same whoever asks for it.
 */
#pragma once

#include "scenes/game/BackKeyInterface.h"
#include "scenes/game/activeness/ActivenessAwardView.h"
#include "scenes/game/common/DetailHolder.h"

/// The tasks of the day, and the rewards for the points that they give.
class Activeness : public DLayer, public LayoutOwner, public ActivenessDelegate, public BackKeyInterface {
public:
    bool init() override;
    void onEnter() override;

    void showAwardView(activeness::AwardInfo* tier) override;
    void closeAwardView() override { m_popups->close(); }
    void onBackKey() override;

private:
    // Sizes the bound arrays below and bounds the loop in updateView, so the layout needs this
    // many of each node.
    static constexpr int kTiers = 4;

    void updateView();
    void showTier(size_t index, uint32_t points);
    void getRewardCallback(Object* sender);
    void closeCallBack();

    /// In the order of the table, of which the first four show.
    Ref<eng::Array> m_tiers;
    Ref<DetailHolder> m_popups;

    Member<Node> m_pContainer{this, "m_pContainer"};
    Member<BitmapLabel> m_pPoint{this, "m_pPoint"};
    Members<BitmapLabel, kTiers> m_pLevelPoint{this, "m_pLevelPoint", 0};
    Member<DButton> m_pDBtnClose{this, "m_pDBtnClose"};
    Members<Node, kTiers> m_pCanGet{this, "m_pCanGet", 0};
    Members<Node, kTiers> m_pProgressDotContainer{this, "m_pProgressDotContainer", 0};
    Members<Node, kTiers> m_pBoxAvailable{this, "m_pBoxAvailable", 0};
    Members<Node, kTiers> m_pRewardGetted{this, "m_pRewardGetted", 0};
    // init wires the close button but not the reward taps; those arrive through this name, which
    // has to match the layout's.
    Callbacks m_callbacks{this, {{"getRewardCallback", &Activeness::getRewardCallback}}};
};
