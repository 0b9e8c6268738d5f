#pragma once

#include "scenes/game/pvp/RankUser.h"

/// A row of the arena's list: three holders of ranks. The arena's boss stands in the free place above rank 1.
class PvpViewCell : public TableCell, public LayoutOwner {
public:
    static constexpr float kWidth = 640, kHeight = 643;
    static constexpr unsigned kFigures = 3;

    bool init() override;
    void setDelegate(PvpDelegate* delegate);
    /// Null leaves a place empty. The last row may be lower: `compact` moves the first ones to its lowest
    /// places.
    void setTargetInfo(pvp::ChTargetInfo* first, pvp::ChTargetInfo* second, pvp::ChTargetInfo* third,
                       bool compact);
    void setBossVisible(bool visible) { showIf(m_pCCBBoss, visible); }

private:
    void updateView();
    void callBackBoss();

    WeakRef<PvpDelegate> m_delegate;
    /// Where the layout has placed the figures.
    float m_heights[kFigures] = {};

    Members<RankUser, kFigures> m_pRanks{this, "m_pRank", 0};
    Member<Node> m_pCCBBoss{this, "m_pCCBBoss"};
    Member<Label> m_pTTFCount{this, "m_pTTFCount"};
    Callbacks m_callbacks{this, {{"callBackBoss", &PvpViewCell::callBackBoss}}};
};
