/*
 * Makes a tab's pages on first demand and keeps them in m_pages for later visits.
 */
#include "scenes/game/match/MatchTab.h"

bool MatchTab::initWithDelegate(MatchDelegate* delegate) {
    if (!DLayer::init()) return false;
    m_delegate = delegate;
    addChild(m_container);
    return true;
}

void MatchTab::showPage(uint32_t index) {
    m_index = index;
    show(getPage(index));
}

Node* MatchTab::getPage(uint32_t index) {
    Ref<Node>& page = m_pages[index];
    // makePage runs only while the slot is empty.
    if (!page) page = makePage(index);
    return page;
}
