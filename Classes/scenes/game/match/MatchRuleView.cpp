/*
 * Shows one of two rule pages and passes the wish to sign up on to the delegate. A tab's tag is
 * the index of its page, and entering the scene opens the first one through the same path as a
 * tap.
 */
#include "scenes/game/match/MatchRuleView.h"

#include "core/Log.h"

bool MatchRuleView::initWithDelegate(MatchDelegate* delegate) {
    if (!DLayer::init() || !addLayout(this, "SN_ui/ccb/sn_beisai/SN_beisai_guize")) return false;
    m_delegate = delegate;
    whenTapped(m_pCloseButton, this, &MatchRuleView::closeCallBack);
    for (auto& page : m_pPages) {
        const Size view = page->getViewSize();
        // Only the visible height shrinks with the screen; the width stays.
        page->setViewSize({view.width, view.height - heightShortfall()});
    }
    return true;
}

void MatchRuleView::onEnter() {
    DLayer::onEnter();
    tabCallBack(m_pBtns[0]);
    cup()->observeOnScene(this, &MatchRuleView::updateView, "update matchInfo");
}

void MatchRuleView::updateView() {
    // Until the cup is synced, the sign-up button is left as it is.
    if (cup()->isSynced) m_signUp.show(*cup());
}

/// From the top of its text. The chosen tab is the disabled one.
void MatchRuleView::showPage(int index) {
    for (int i = 0; i < 2; ++i) enableIf(m_pBtns[size_t(i)], i != index);
    showOnly(m_pPages, index);
    // Any index but 0 picks the second page, which keeps the array access in range.
    auto& page = m_pPages[index == 0 ? 0 : 1];
    page->setContentOffset(page->minContainerOffset());
}

void MatchRuleView::tabCallBack(Object* tab) {
    eng::log("MatchRuleView::tabCallBack tag:%d", tagOf(tab));
    showPage(tagOf(tab));
}

void MatchRuleView::signCallBack() {
    if (m_delegate) m_delegate->signUpCup();
}
