/*
 * Adds to the library's table a reload that keeps the player's place, a way to resize one row, and
 * a variant that rests on whole cells. A reload lays out the cells, corrects the offset and then
 * lets settle finish a movement it cut short. The paging list notes where a touch began and
 * whether it caught a movement; at the end of the touch fixPosition chooses the page from that,
 * and settle scrolls to it.
 */
#include "components/DTableView.h"

#include <algorithm>

#include "components/Drag.h"

using namespace eng;

void DTableView::reloadData() {
    // Has to be read first, since updateContentOffset stops the movement. A list still held by the
    // finger does not count, and is left for the touch's end to settle.
    bool interrupted = isMoving() && !isDragging();
    if (getContentSize() == Size{}) m_lastDirection = ScrollDirection::None;
    const bool isTopDown =
        getDirection() == ScrollDirection::Vertical && getVerticalFillOrder() == FillOrder::TopDown;
    const bool keepsTop = isTopDown && m_lastDirection == getDirection();
    // The old height is needed after the layout has replaced it. When 400 grows to 500, an offset
    // of -200 becomes -300, and the upper end stays at 200.
    const float before = getContentSize().height;
    recycleAllCells();
    computeCellPositions();
    updateContentSize();
    // An offset counts from the lower end, but the player counts from the first row.
    if (keepsTop)
        getContainer()->setPosition(getContentOffset() - Point{0, getContentSize().height - before});
    updateContentOffset();
    if (cellCount() > 0) scrollViewDidScroll(this);
    // Without this, a paging list reloaded in the middle of a turn would stop between two cells.
    if (interrupted) settle();
    if (getFlyInStyle() == FlyInStyle::OnReload || getFlyInStyle() == FlyInStyle::Both) flyIn();
}

void DTableView::reloadFromStart() {
    // No direction matches the current one now, so reloadData does not shift the container to keep
    // the upper end in place.
    m_lastDirection = ScrollDirection::None;
    reloadData();
}

void DTableView::updateContentOffset() {
    unscheduleAll();
    setContentOffset(clampedOffset(getContentOffset()));
}

// The data source must already answer with the new size. Null cells, tables that are not vertical
// and indexes past the end are left alone.
void DTableView::updateCellPositions(TableCell* cell, float covered) {
    if (!cell || getDirection() != ScrollDirection::Vertical) return;
    unsigned index = cell->getIdx();
    if (index >= cellCount()) return;
    float before = getContentSize().height;
    float height = getDataSource()->tableCellSizeForIndex(this, index).height;
    computeCellPositions();
    updateContentSize();
    // The upper end stays where it was on the screen.
    Point offset = getContentOffset() - Point{0, getContentSize().height - before};
    setContentOffset(offset);

    Point place = offsetFromIndex(index);
    // With a place of 300, an offset of -350 and a height of 120, the row spans -50 to 70. If
    // nothing is covered, the offset becomes -300 and the row starts at 0; with 40 covered it
    // becomes -260. A row too tall for both edges is aligned at the lower one.
    float bottom = place.y + offset.y, top = bottom + height;
    if (bottom < covered)
        setContentOffset(Point{0, covered} - place);
    else if (top > getViewSize().height)
        setContentOffset(offset - Point{0, top - getViewSize().height});
    updateContentOffset();
}

void DTableView::onTouchMoved(Touch* touch, Event* event) {
    ScrollView::onTouchMoved(touch, event);
    dropTouchedCell();
}

// --- step table view ---

bool DStepTableView::onTouchBegan(Touch* touch, Event* event) {
    // Asked before the base class takes hold of the list. The answer lets a touch that never drags
    // still finish the turn it interrupted.
    bool moving = isMoving();
    if (!DTableView::onTouchBegan(touch, event)) return false;
    m_touchStart = touch->getLocation();
    m_caughtTurning = moving;
    return true;
}

void DStepTableView::onTouchEnded(Touch* touch, Event* event) {
    if (!isVisible() || !isDragging()) return forgetTouch(touch);
    DTableView::onTouchEnded(touch, event);
    fixPosition(touch->getLocation());
}

void DStepTableView::onTouchCancelled(Touch* touch, Event* event) {
    if (!isVisible() || !isDragging()) return forgetTouch(touch);
    DTableView::onTouchCancelled(touch, event);
    fixPosition(touch->getLocation());
}

void DStepTableView::fixPosition(const Point& end) {
    // Clears whatever the base class set going at the touch's end, so this must run after its
    // handler.
    m_speed = {};
    unscheduleAll();
    getContainer()->stopAllActions();
    int count = int(cellCount());
    // Below, an unsigned count - 1 would wrap around for an empty list.
    if (count == 0) return;

    bool vertical = getDirection() == ScrollDirection::Vertical;
    // The list may have become shorter.
    unsigned shown = std::min(m_currentPage, unsigned(count) - 1);
    Size page = getDataSource()->tableCellSizeForIndex(this, shown);
    // A vertical drag from 300 down to 220 gives 80, as does a horizontal one from 100 to 180.
    float drag = vertical ? m_touchStart.y - end.y : end.x - m_touchStart.x;
    if (isNoDrag(drag) && !m_caughtTurning) return;
    int next = int(shown) + pagesTurned(drag, vertical ? page.height : page.width);
    m_currentPage = unsigned(std::clamp(next, 0, count - 1));
    settle();
}

void DStepTableView::settle() {
    if (unsigned count = cellCount())
        setContentOffset(-offsetFromIndex(std::min(m_currentPage, count - 1)), true);
}
