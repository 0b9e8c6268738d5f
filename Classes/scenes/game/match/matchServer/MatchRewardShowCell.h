#pragma once

#include "model/matchserver/CrossInfo.h"
#include "scenes/game/common/Screen.h"
#include "scenes/game/common/gui/ItemBox.h"

/// A reward that can be claimed: what it is for, and what it brings.
class MatchRewardShowCell : public TableCell, public LayoutOwner {
public:
    bool init() override;
    void updateCellView(marchServer::RewardInfo* reward);

private:
    std::string describe() const;
    void showItemReward();
    void showStake();
    void callBackReward();

    Ref<marchServer::RewardInfo> m_reward;

    Member<Label> m_pTTFContent{this, "m_pTTFContent"};
    // By the kind of reward.
    Member<Node> m_pMatch{this, "m_pMatch"};
    Member<Node> m_pBet{this, "m_pBet"};
    Member<Node> m_pCheer{this, "m_pCheer"};
    Members<ItemBox, 4> m_pItems{this, "m_pItem", 0};
    Member<DButton> m_pBtnAttach{this, "m_pBtnAttach"};
};
