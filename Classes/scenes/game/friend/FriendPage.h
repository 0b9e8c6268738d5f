#pragma once

#include "core/Array.h"
#include "scenes/game/common/Screen.h"
#include "scenes/game/friend/FriendRecommendCell.h"

/// A tab with a list of other players over the buttons of its layout.
class FriendPage : public DLayer, public LayoutOwner {
public:
    void onEnter() override;

protected:
    bool initWithLayout(const char* layout, bool showsGifts);
    virtual void updateView() = 0;

    void showPlayers();

    /// Call `showPlayers` after a change.
    Ref<eng::Array> m_players = eng::Array::create();

private:
    Ref<DList> m_list;

    Member<Node> m_pPageContainer{this, "m_pPageContainer"};
    Member<Node> m_pEmpty{this, "m_pEmpty?"};
};
