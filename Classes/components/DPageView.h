#pragma once

#include "ui/ScrollView.h"

class DPageView;

/// Keeps the pages of a pager: the same node for the same index every time.
class DPageViewDataSource {
public:
    virtual ~DPageViewDataSource() = default;
    /// The width is how far apart the pages lie.
    virtual eng::Size cellSizeForTable(DPageView* view) = 0;
    virtual eng::Node* cellAtIndex(DPageView* view, unsigned index) = 0;
    virtual unsigned numberOfCellsInTableView(DPageView* view) = 0;
};

/// Shows one page at a time, turned by swipes to the side, by code or by itself. Pages fade with their
/// distance from the middle. Only the pages that can be seen lie in the container.
class DPageView : public eng::ScrollView {
public:
    static DPageView* create(DPageViewDataSource* source, eng::Size viewSize,
                             eng::Node* container = nullptr) {
        return eng::create<DPageView>(&DPageView::initWithSource, source, viewSize, container);
    }
    virtual bool initWithSource(DPageViewDataSource* source, eng::Size viewSize, eng::Node* container);

    /// To be called once the pages are there and whenever they change; the current page stays.
    virtual void reloadData();
    virtual int getCurrentPage() const { return m_currentPage; }
    virtual void setCurrentPage(int page, bool animated);

    virtual bool getAutoMove() const { return m_autoMove; }
    virtual void setAutoMove(bool on);
    virtual float getMoveInterval() const { return m_moveInterval; }
    /// Seconds between two turns; counts from the next start of the auto-move.
    virtual void setMoveInterval(float seconds) { m_moveInterval = seconds; }
    virtual bool getFade() const { return m_fade; }
    virtual void setFade(bool on);

    bool onTouchBegan(eng::Touch* touch, eng::Event* event) override;
    void onTouchMoved(eng::Touch* touch, eng::Event* event) override;
    void onTouchEnded(eng::Touch* touch, eng::Event* event) override;
    void onTouchCancelled(eng::Touch* touch, eng::Event* event) override;
    void onEnter() override;

protected:
    void settle() override;
    /// Turns to the page that a swipe of this length asks for.
    virtual void adjustScrollView(float drag);
    /// Puts the page that comes into view, and the one that leaves, in their places.
    virtual void preparePages();
    virtual void autoMove();
    virtual void nextPage();
    /// Comes to rest on the current page and takes the others out.
    virtual void fixCurrentPage();
    virtual void fixAlpha();
    virtual void fixAlpha(float);

    int pageCount() { return m_source ? int(m_source->numberOfCellsInTableView(this)) : 0; }
    float pageWidth() { return m_source ? m_source->cellSizeForTable(this).width : 0; }
    /// Null when there is no such page.
    virtual eng::Node* pageNode(int page);
    void placePage(int page);
    void showPage(int page, bool animated);

    int m_currentPage = 0;

private:
    /// Which neighbour a swipe uncovers.
    enum class Side { Previous, Next };

    void finishSwipe(eng::Touch* touch);
    void scrollToCurrentPage();

    bool m_autoMove = false;
    bool m_fade = true;
    float m_moveInterval = 3;
    eng::WeakRef<DPageViewDataSource> m_source;
    Side m_side = Side::Next;
    /// The neighbour on that side lies in its place.
    bool m_prepared = false;
};

/// The endless kind: after the last page comes the first. At rest its current page lies between the number of
/// pages and twice that less one.
class DPageViewLoop : public DPageView {
public:
    static DPageViewLoop* create(DPageViewDataSource* source, eng::Size viewSize,
                                 eng::Node* container = nullptr) {
        return eng::create<DPageViewLoop>(&DPageViewLoop::initWithSource, source, viewSize, container);
    }
    void setCurrentPage(int page, bool animated) override;

protected:
    eng::Node* pageNode(int page) override;
    void fixCurrentPage() override;
};
