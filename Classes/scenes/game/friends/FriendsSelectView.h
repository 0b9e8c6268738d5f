/*
 * Declares the page on which friends are ticked. It is the delegate of its own rows: a row reports
 * a tap, and the page updates the choice that the buttons later pass on. `setType` picks both the
 * visible buttons and the rule for choosing.
 */
#pragma once

#include "core/Array.h"
#include "scenes/game/friends/FriendsSelectViewCell.h"
#include "scenes/game/friends/FriendsViewDelegate.h"

/// The friends to choose from: any number whom to remove, or one to write to.
class FriendsSelectView : public DLayer, public LayoutOwner, public FriendsSelectViewCellDelegate {
public:
    static FriendsSelectView* create() { return eng::create<FriendsSelectView>(); }
    bool init() override;
    void onEnter() override;

    void setDelegate(FriendsViewDelegate* delegate) { m_delegate = delegate; }
    /// `kFriendsNavRemove` or `kFriendsNavChooseReceiver`.
    void setType(FriendsNav type);
    // Finds the friend by the cell's index in `m_friends`, so the array and the rows must stay in
    // step.
    void FriendsSelectViewCellSelected(FriendsSelectViewCell* cell) override;

private:
    void updateView();
    void callBackBack();
    void callBackRemove();
    void callBackMessage();

    WeakRef<FriendsViewDelegate> m_delegate;
    FriendsNav m_type = kFriendsNavChooseReceiver;
    // The list is tied to this array in `init`, so `updateView` fills it anew instead of replacing
    // it.
    Ref<eng::Array> m_friends = eng::Array::create();
    /// In the order in which they were ticked.
    Ref<eng::Array> m_chosen = eng::Array::create();
    Ref<DList> m_list;

    Member<Node> m_pNodeDelete{this, "m_pNodeDelete"};
    Member<Node> m_pNodeMail{this, "m_pNodeMail"};
    Member<DButton> m_pDBtnBack{this, "m_pDBtnBack"};
    Member<DButton> m_pDBtnDelete{this, "m_pDBtnDelete"};
    Member<DButton> m_pDBtnSend{this, "m_pDBtnSend"};
    Member<BitmapLabel> m_pBMFCount{this, "m_pBMFCount"};
    Member<Node> m_pNodeContainer{this, "m_pNodeContainer"};
};
