#pragma once

#include "scenes/game/friend/FriendRow.h"

/// A player who could become a friend, one who has asked to, or a friend whose gift waits.
class FriendRecommendCell : public FriendRow {
public:
    bool init() override;

    /// From now on the row offers the gift.
    void setGiftMode() { m_isGift = true; }
    void setFriendBasic(partner::FriendBasic* player);

private:
    void updateCell();
    void doApply();
    void doAgree();
    void doRefuse();
    void doAward();

    Ref<partner::FriendBasic> m_player;
    bool m_isGift = false;

    Member<Node> m_pNodeApply{this, "m_pNodeApply"};
    Member<DButton> m_pBtnApply{this, "m_pBtnApply"};
    Member<Node> m_pNodeAccept{this, "m_pNodeAccept"};
    Member<DButton> m_pBtnAccept{this, "m_pBtnAccept"};
    Member<DButton> m_pBtnIgnore{this, "m_pBtnIgnore"};
    Member<Node> m_pNodeAward{this, "m_pNodeAward"};
    Member<DButton> m_pBtnAward{this, "m_pBtnAward"};
};
