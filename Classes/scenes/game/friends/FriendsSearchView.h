/*
 * Declares the popup that takes an id and searches for it, with itself as the edit box's delegate
 * and a `FriendsViewDelegate` to leave through.
 */
#pragma once

#include <json/forwards.h>

#include "scenes/game/common/Screen.h"
#include "scenes/game/friends/FriendsViewDelegate.h"

/// Finds a player by the id that is typed into it.
class FriendsSearchView : public DLayer, public LayoutOwner, public eng::EditBoxDelegate {
public:
    static FriendsSearchView* create() { return eng::create<FriendsSearchView>(); }
    bool init() override;
    void setDelegate(FriendsViewDelegate* delegate) { m_delegate = delegate; }
    void editBoxReturn(eng::EditBox* box) override;

private:
    void callBackClose();
    void callBackSearch();
    void onSearch(const Json::Value& request, const Json::Value& answer);

    WeakRef<FriendsViewDelegate> m_delegate;
    // Made in `init`, and read by the handlers, so they rely on `init` having succeeded.
    Ref<DEditBox> m_input;

    Member<MenuItem> m_pBtnClose{this, "m_pBtnClose"};
    Member<DButton> m_pDBtnEnter{this, "m_pDBtnEnter"};
    Member<DButton> m_pDBtnCancel{this, "m_pDBtnCancel"};
    Member<Node> m_pContainer{this, "m_pContainer"};
};
