/*
 * Declares a popup whose state is a single result: `setInfo` stores and draws it, `onEnter`
 * insists on it and `onExit` drops it. The layout's nodes are members so that the parts a sweep
 * doesn't need can be hidden.
 */
#pragma once

#include "model/settlement/SettlementInfo.h"
#include "scenes/game/common/gui/WarriorHeadMid.h"

/// What a sweep has brought, in the layout of a battle's result. Its rewards are shown when it goes.
class RushSettle : public DPopup, public LayoutOwner {
public:
    using DPopup::init;
    bool init() override;
    void onEnter() override;
    void onExit() override;
    int getPriority() const override { return -200; }

    // Only the elite type has an effect: it hides the map's name and `m_pExpFirst`.
    void setType(settlement::RushType type);
    settlement::SettlementInfoPve* getInfo() const { return m_info; }
    /// Needed anew for each showing.
    void setInfo(settlement::SettlementInfoPve* info);

private:
    void updateView();
    // Does nothing without a result.
    void releaseRewards();
    void closeCallBack();

    // Null outside a showing, as `onExit` clears it.
    Ref<settlement::SettlementInfoPve> m_info;

    Members<WarriorHeadMid, 9> m_pWarriorNodes{this, "m_pWarriorNode", 1};
    Member<BitmapLabel> m_pExp{this, "m_pExp"};
    Member<BitmapLabel> m_pGold{this, "m_pGold"};
    Member<BitmapLabel> m_pMapName{this, "m_pMapName"};
    Member<Node> m_pExpFirst{this, "m_pExpFirst"};
    Member<MenuItem> m_pClose{this, "m_pClose"};
    Member<Sprite> m_pSaodang{this, "m_pSaodang"};
    Member<Sprite> m_pWin{this, "m_pWin"};
    Member<Sprite> m_pLose{this, "m_pLose"};
    Member<Node> m_pWarriors{this, "m_pWarriors"};
    Member<Node> m_pUpgrade{this, "m_pUpgrade"};
    Member<Node> m_pStarMenu{this, "m_pStarMenu"};
    Member<Node> m_pReplayNode{this, "m_pReplayNode"};
};
