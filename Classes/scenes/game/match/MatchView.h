#pragma once

#include "core/Array.h"
#include "scenes/game/match/MatchDelegate.h"
#include "scenes/game/match/SignUpButton.h"

/// The player's own matches of the day, and the way to sign up for the next.
class MatchView : public DLayer, public LayoutOwner {
public:
    static MatchView* create(MatchDelegate* delegate) {
        return eng::create<MatchView>(&MatchView::initWithDelegate, delegate);
    }
    bool initWithDelegate(MatchDelegate* delegate);
    void onEnter() override;
    void onExit() override;

private:
    void updateMatchInfo();
    void signCallBack();

    WeakRef<MatchDelegate> m_delegate;
    /// As match::MatchInfo, the latest first. It stands lowest in the list.
    Ref<eng::Array> m_matches = eng::Array::create();
    Ref<DList> m_list;

    SignUpButton m_signUp{this};
    Member<Node> m_pContainer{this, "m_pContainer"};
    Member<Node> m_pNodeNoMatch{this, "m_pNodeNoMatch"};
    Callbacks m_callbacks{this, {{"signCallBack", &MatchView::signCallBack}}};
};
