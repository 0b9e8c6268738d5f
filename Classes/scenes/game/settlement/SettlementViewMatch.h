#pragma once

#include "scenes/game/settlement/SettlementView.h"

/// After a match in a cup: its winner, and how far he has come.
class SettlementViewMatch : public SettlementView {
public:
    bool init(SettlementDelegate* delegate, settlement::SettlementInfo* info) override;
    void closeView() override { m_delegate->quitBattle(); }

private:
    void callBackClose() { closeView(); }

    Members<Node, 4> m_pRankMarks{this, "m_pNode", 0};
    Member<Node> m_pContainer{this, "m_pContainer"};
    Member<Label> m_pLabelName{this, "m_pLabelName"};
    Member<BitmapLabel> m_pLabelLevel{this, "m_pLabelLevel"};
    Member<MenuItem> m_pCloseMenu{this, "m_pCloseMenu"};
};
