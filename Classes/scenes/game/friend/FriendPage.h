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

    /// The list shows these; reload it after a change.
    Ref<eng::Array> m_players = eng::Array::create();
    Ref<DList> m_list;

private:
    Member<Node> m_pPageContainer{this, "m_pPageContainer"};
};
