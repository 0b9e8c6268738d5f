#pragma once

#include "core/Array.h"
#include "scenes/game/friends/FriendsViewCell.h"

/// A list of players in a node of the layout around it. The layer itself is empty; while it is on the scene,
/// the list follows the model.
class FriendsTable : public DLayer, public FriendsViewCellDelegate, public DPopupDelegate {
public:
    /// Null without a host.
    static FriendsTable* create(Node* host) {
        return eng::create<FriendsTable>(&FriendsTable::initWithHost, host);
    }
    bool initWithHost(Node* host);
    void onEnter() override;

    FriendsViewCellType getType() const { return m_type; }
    void setType(FriendsViewCellType type);
    size_t count() const { return m_players->count(); }

    void FriendsViewCellGift(FriendsViewCell* cell) override;
    void FriendsViewCellReceive(FriendsViewCell* cell) override;
    void FriendsViewCellFormation(FriendsViewCell* cell) override;
    void FriendsViewCellAdd(FriendsViewCell* cell) override;
    void FriendsViewCellRefuse(FriendsViewCell* cell) override;
    void FriendsViewCellAgree(FriendsViewCell* cell) override;
    void onPopupClose(DPopup* lineUp) override;

private:
    void updateView();
    void loadPlayers();

    FriendsViewCellType m_type = kFriendsFriend;
    Ref<eng::Array> m_players = eng::Array::create();
    Ref<DList> m_list;
    Size m_rowSize;
    /// The row whose player was asked last stays in view; -1 for none.
    int m_askedRow = -1;
};
