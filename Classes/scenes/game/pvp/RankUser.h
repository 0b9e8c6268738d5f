#pragma once

#include "model/pvp/ChallengeInfo.h"
#include "scenes/game/common/Screen.h"
#include "scenes/game/pvp/PvpDelegate.h"

/// The holder of a rank, on his stone. A tap on him asks the arena to show his line-up.
class RankUser : public Node, public LayoutOwner {
public:
    /// Null hides the figure.
    void setTargetInfo(pvp::ChTargetInfo* target);
    void setDelegate(PvpDelegate* delegate) { m_delegate = delegate; }

private:
    void updateView();
    void callBackTouch();

    WeakRef<PvpDelegate> m_delegate;
    Ref<pvp::ChTargetInfo> m_target;

    Member<BitmapLabel> m_pBMFRank{this, "m_pBMFRank"};
    Member<Label> m_pTTFName{this, "m_pTTFName"};
    Member<Label> m_pTTFPoint{this, "m_pTTFPoint"};
    Member<Node> m_pNodeHead{this, "m_pNodeHead"};
    Member<Node> m_pNodeTop{this, "m_pNodeTop"};
    Member<Node> m_pNodeBottom{this, "m_pNodeBottom"};
    Member<Node> m_pMyStone{this, "m_pMyStone"};
    Member<Node> m_pOthersStone{this, "m_pOthersStone"};
    Callbacks m_callbacks{this, {{"callBackTouch", &RankUser::callBackTouch}}};
};
