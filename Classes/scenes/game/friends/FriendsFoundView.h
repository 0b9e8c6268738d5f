/*
 * Declares the popup for a search result. It holds no player of its own: each use reads the found
 * one from the model, so there is nothing to set but the delegate.
 */
#pragma once

#include <json/forwards.h>

#include "scenes/game/common/Screen.h"
#include "scenes/game/friends/FriendsViewDelegate.h"

/// The player whom the latest search has found, to be asked for his friendship.
class FriendsFoundView : public DLayer, public LayoutOwner {
public:
    static FriendsFoundView* create() { return eng::create<FriendsFoundView>(); }
    bool init() override;
    void onEnter() override;
    void setDelegate(FriendsViewDelegate* delegate) { m_delegate = delegate; }

private:
    void updateView();
    void callBackClose();
    void callBackAdd();
    void onAdd(const Json::Value& request, const Json::Value& answer);

    // Weak, since the host that shows the popup must not be kept alive by it.
    WeakRef<FriendsViewDelegate> m_delegate;

    Member<Label> m_pTTFName{this, "m_pTTFName"};
    Member<Label> m_pTTFTips{this, "m_pTTFTips"};
    Member<BitmapLabel> m_pBMFLevel{this, "m_pBMFLevel"};
    Member<Node> m_pContainer{this, "m_pContainer"};
    Member<Node> m_pRgbaGrade{this, "m_pRgbaGrade"};
    // Binds both handlers by name instead of through `whenTapped`, so renaming a string here
    // breaks its tie to the layout.
    Callbacks m_callbacks{this,
                          {{"callBackClose", &FriendsFoundView::callBackClose},
                           {"callBackAdd", &FriendsFoundView::callBackAdd}}};
};
