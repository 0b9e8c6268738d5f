/*
 * Declares the rules popup, which owns its two pages and their tab buttons but not the delegate
 * that handles the sign-up.
 */
#pragma once

#include "scenes/game/match/MatchDelegate.h"
#include "scenes/game/match/SignUpButton.h"
#include "ui/ScrollView.h"

/// The rules, with a page for each cup, and the way to sign up.
class MatchRuleView : public DLayer, public LayoutOwner {
public:
    static MatchRuleView* create(MatchDelegate* delegate) {
        return eng::create<MatchRuleView>(&MatchRuleView::initWithDelegate, delegate);
    }
    bool initWithDelegate(MatchDelegate* delegate);
    void onEnter() override;

private:
    void updateView();
    // Counts from 0, while the layout's names count from 1: index 1 shows m_pPage2 and disables
    // m_pBtn2.
    void showPage(int index);
    void tabCallBack(Object* tab);
    void signCallBack();
    void closeCallBack() { removeFromParent(); }

    // Weak, so the popup does not keep its owner alive; it has to be tested before use.
    WeakRef<MatchDelegate> m_delegate;

    SignUpButton m_signUp{this};
    Members<eng::ScrollView, 2> m_pPages{this, "m_pPage", 1};
    Members<MenuItem, 2> m_pBtns{this, "m_pBtn", 1};
    Member<DButton> m_pCloseButton{this, "m_pCloseButton"};
    Callbacks m_callbacks{this,
                          {{"closeCallBack", &MatchRuleView::closeCallBack},
                           {"signCallBack", &MatchRuleView::signCallBack},
                           {"tabCallBack", &MatchRuleView::tabCallBack}}};
};
