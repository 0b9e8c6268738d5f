#pragma once

#include <array>

#include "scenes/game/common/Screen.h"
#include "scenes/game/match/MatchDelegate.h"

/// What the root shows of one cup: one of its pages at a time. A page is made on its first use and then kept.
class MatchTab : public DLayer {
public:
    /// The last is the ranking, or the rewards.
    enum Page : uint32_t { kMatchPage, kGuessPage, kLastPage, kPages };

    bool initWithDelegate(MatchDelegate* delegate);
    /// The page that was chosen last.
    uint32_t getIndex() const { return m_index; }
    void showMachView() { showPage(kMatchPage); }
    void showGuessView() { showPage(kGuessPage); }

protected:
    MatchDelegate* getDelegate() const { return m_delegate; }
    void showPage(uint32_t index);
    /// What the tab shows as that page.
    virtual Node* getPage(uint32_t index);
    /// In place of whatever the tab shows.
    void show(Node* page) { fill(m_container, page); }

private:
    virtual Node* makePage(uint32_t index) const = 0;

    WeakRef<MatchDelegate> m_delegate;
    Ref<Node> m_container = Node::create();
    std::array<Ref<Node>, kPages> m_pages;
    uint32_t m_index = kMatchPage;
};
