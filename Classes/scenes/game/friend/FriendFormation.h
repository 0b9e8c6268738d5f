#pragma once

#include "model/otherformation/OtherFormationModel.h"
#include "scenes/game/friend/FriendFormationView.h"

/// A screen over which another player's line-up is shown, and whose bottom bar stays as it is when that
/// closes.
class FriendFormationDelegate {
public:
    virtual ~FriendFormationDelegate() = default;
    virtual void close() {}
};

/// The whole-screen look at another player's line-up. It asks the server for one that is not known or older
/// than an hour:
///
///     auto view = eng::create<FriendFormation>();
///     view->setInfo(friendId, false, nullptr);
///     addChild(view);
class FriendFormation : public DLayer, public FriendFormationViewDelegate {
public:
    bool init() override;
    void onEnter() override;

    /// That record, when there is one, or else the line-up of the user.
    void setInfo(uint32_t userId, bool haveInfo, otherFormation::FormationInfo* info);
    /// Of whoever has that place in the ranking of all servers.
    void setRank(uint32_t rank);

    otherFormation::FormationInfo* getFormationInfo() const { return m_formation; }
    FriendFormationDelegate* getDelegate() const { return m_delegate; }
    void setDelegate(FriendFormationDelegate* delegate) { m_delegate = delegate; }
    void close() override;

private:
    bool isReady() const { return m_formation && m_formation->isFresh(); }
    void open(otherFormation::FormationInfo* formation, bool byRank);
    void request();
    /// A refusal leaves nothing to show.
    void onAnswer(const Json::Value& request, const Json::Value& answer);
    void follow();
    void updateFormation();
    void showFormationView();

    Ref<otherFormation::FormationInfo> m_formation;
    bool m_isByRank = false;
    WeakRef<FriendFormationDelegate> m_delegate;
    Ref<FriendFormationView> m_page;
    Ref<Node> m_content = Node::create();
};
