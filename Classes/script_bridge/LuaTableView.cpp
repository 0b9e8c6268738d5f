/*
 * Extends a table view with script events and a scroll indicator. Touches and scrolling reach the
 * base class and the script's handler from here, and each scroll also moves the indicator.
 * resetScroll computes lengths and margin from the sizes of view and content, and updateScroll
 * places the parts with them, so resetScroll has to run again when those sizes or the parts
 * change. Fingers that join a running drag are kept apart in m_otherFingers.
 */
#include "script_bridge/LuaTableView.h"

#include <cmath>
#include <cstdio>

using namespace eng;

LuaTableView* LuaTableView::createWithHandler(LuaEventHandler* handler, Size viewSize, Node* container) {
    auto table = eng::create<LuaTableView>([&](LuaTableView* table) {
        // Handler and data source are set before initWithViewSize, so calls made during it can
        // already reach them. The delegate follows only once the table exists, and the cells are
        // loaded last, when both are in place.
        table->m_handler = handler;
        table->setDataSource(handler);
        return table->initWithViewSize(viewSize, container);
    });
    if (!table) return nullptr;
    if (handler) table->setDelegate(handler);
    table->reloadData();
    return table;
}

LuaTableView::~LuaTableView() {
    for (Node* part :
         {m_scrollNode.get(), static_cast<Node*>(m_scrollBar), static_cast<Node*>(m_scrollTrack)})
        if (part) part->removeAllChildren();
}

// --- scroll indicator ---

template <class T>
void LuaTableView::exchange(Ref<T>& part, T* other, int zOrder) {
    // Setting the same part again must stop here, or it would lose its children and be added a
    // second time.
    if (part == other) return;
    if (part) part->removeAllChildren();
    part = other;
    if (other) addChild(other, zOrder);
}

void LuaTableView::setScrollNode(Node* node) {
    exchange(m_scrollNode, node, 255);
}
void LuaTableView::setScrollBar(NineSliceSprite* bar) {
    exchange(m_scrollBar, bar, 255);
}
void LuaTableView::setScrollTrack(NineSliceSprite* track) {
    // One below the bar's 255, so the bar is drawn over its track.
    exchange(m_scrollTrack, track, 254);
}

void LuaTableView::resetScroll() {
    if (!m_scrollBar) return;
    Size view = getViewSize(), content = getContentSize();
    // Content that just fills the view needs no indicator. Past this test the content is longer
    // than the view, so the division in fit cannot be by zero.
    bool needed = isVertical() ? view.height < content.height : view.width < content.width;
    m_scrollBar->setVisible(needed);
    if (m_scrollTrack) m_scrollTrack->setVisible(needed);
    if (!needed) return;

    Size bar = m_scrollBar->getPreferredSize();
    Size track = m_scrollTrack ? m_scrollTrack->getPreferredSize() : Size();
    auto gap = [](float trackSide, float barSide) { return trackSide > 0 ? (trackSide - barSide) / 2 : 0; };
    // The bar takes the share of the view that the view has of the content, less a margin at both
    // ends. With own lengths of 20 for the track and 12 for the bar the margin is 4; a view of 200
    // on content of 800 then gives a bar of 200 * 0.25 - 8 = 42. The margin comes first because
    // the sides are overwritten afterwards. A repeated call finds 42, knows it as its own
    // stretching and still reckons with 12.
    auto fit = [&](float& barSide, float& trackSide, float viewSide, float contentSide) {
        m_margin = gap(m_trackLength.of(trackSide), m_barLength.of(barSide));
        m_barLength.stretched = barSide = viewSide * (viewSide / contentSide) - 2 * m_margin;
        m_trackLength.stretched = trackSide = viewSide;
    };
    Point anchor, edge, inset;
    if (isVertical()) {
        anchor = {1, 0};
        edge = {view.width + m_scrollOffset, 0};
        // Centres the bar across the track: a track 10 wide and a bar 6 wide give an inset of 2.
        inset = {gap(track.width, bar.width), 0};
        fit(bar.height, track.height, view.height, content.height);
    } else {
        edge = {0, view.height + m_scrollOffset};
        inset = {0, gap(track.height, bar.height)};
        fit(bar.width, track.width, view.width, content.width);
    }
    m_scrollBar->setAnchorPoint(anchor);
    m_scrollBar->setPreferredSize(bar);
    m_scrollBar->setPosition(edge - inset);
    if (m_scrollTrack) {
        m_scrollTrack->setAnchorPoint(anchor);
        m_scrollTrack->setPreferredSize(track);
        m_scrollTrack->setPosition(edge);
    }
    // The positions depend on the new lengths and margin, so they are set last.
    updateScroll();
}

void LuaTableView::updateScroll() {
    // Bar and scroll node work as a pair: if one is missing or hidden, nothing moves, the track
    // included.
    if (!m_scrollBar || !m_scrollNode || !m_scrollBar->isVisible() || !m_scrollNode->isVisible()) return;
    Point offset = getContentOffset();
    Size view = getViewSize(), content = getContentSize(), bar = m_scrollBar->getPreferredSize();
    auto place = [&](float contentLength, float viewLength, float barLength, float offset, auto set) {
        // Equal lengths would divide by zero below.
        if (contentLength == viewLength) return;
        float scrolled = std::abs(std::trunc(offset));
        // The part of the way still to go, 1 at offset 0 and 0 at the far end. With content 800,
        // view 200, bar 50 and no margin, offset -600 gives 0: the bar goes to 750, the node to
        // -600 and the track to 600. At offset 0 they are at 0, 200 and 0.
        float rest = 1 - scrolled / (contentLength - viewLength);
        set(m_scrollBar.get(), contentLength - rest * (contentLength - barLength) - barLength - m_margin);
        set(m_scrollNode.get(), rest * viewLength + offset);
        if (m_scrollTrack) set(m_scrollTrack.get(), scrolled);
    };
    if (isVertical())
        place(content.height, view.height, bar.height, offset.y,
              [](Node* node, float y) { node->setPositionY(y); });
    else
        place(content.width, view.width, bar.width, offset.x,
              [](Node* node, float x) { node->setPositionX(x); });
}

// --- events ---

bool LuaTableView::onTouchBegan(Touch* touch, Event* event) {
    if (!DTableView::onTouchBegan(touch, event)) {
        // A second finger does not scroll, but while it is down the first one makes no tap.
        if (!isDragging() || !isInView(touch)) return false;
        // The touch is claimed, so its later events come here too; its id keeps them from the base
        // class, which did not accept it.
        m_otherFingers.insert(touch->getID());
        dropTouchedCell();
        return true;
    }
    // A touch that the base class accepts starts afresh; ids left over from before would keep it
    // from becoming a tap.
    m_otherFingers.clear();
    // The reference keeps the handler alive even if the script replaces the delegate during the
    // call.
    Ref<LuaEventHandler> delegate = as<LuaEventHandler>(getDelegate());
    TableCell* cell = cellForTouch(touch);
    if (cell && delegate) delegate->tableCellTouchBegan(this, cell, touch);
    return true;
}

void LuaTableView::onTouchMoved(Touch* touch, Event* event) {
    if (!m_otherFingers.contains(touch->getID())) DTableView::onTouchMoved(touch, event);
}

void LuaTableView::onTouchCancelled(Touch* touch, Event* event) {
    if (!m_otherFingers.erase(touch->getID())) DTableView::onTouchCancelled(touch, event);
}

void LuaTableView::onTouchEnded(Touch* touch, Event* event) {
    // A further finger ends without an event and without the base class.
    if (m_otherFingers.erase(touch->getID())) return;
    if (!isVisible()) return forgetTouch(touch);
    Ref<TableCell> cell = cellForTouch(touch);
    if (!cell) {
        Point place = touch->getLocation();
        std::printf("LTV.touchEnded cell is null %f,%f\n", place.x, place.y);
    }
    // The script may reload the table or drop the delegate while it is called, so cell and
    // delegate are both held until the end.
    Ref<Object> hold = as<Object>(getDelegate());
    auto handler = as<LuaEventHandler>(getDelegate());
    // A tap needs this to be the sole finger and not to have moved. It is judged before the base
    // class handles the end of the touch.
    bool tapped = m_touches.size() == 1 && m_otherFingers.empty() && !isTouchMoved();
    // A script handler hears of every end on a cell, as a tap or as a mere end; another delegate
    // hears of taps only.
    if (cell && handler)
        tapped ? handler->tableCellTouched(this, cell, touch)
               : handler->tableCellTouchEnded(this, cell, touch);
    else if (cell && hold && tapped)
        getDelegate()->tableCellTouched(this, cell);
    DTableView::onTouchEnded(touch, event);
}

void LuaTableView::scrollViewDidScroll(ScrollView* view) {
    DTableView::scrollViewDidScroll(view);
    // The script is told through m_handler, whatever the delegate is now. The indicator comes
    // last, so it also follows an offset that the script has just changed.
    if (m_handler) m_handler->scrollViewDidScroll(view);
    updateScroll();
}

void LuaTableView::scrollViewDidZoom(ScrollView* view) {
    if (m_handler) m_handler->scrollViewDidZoom(view);
}
