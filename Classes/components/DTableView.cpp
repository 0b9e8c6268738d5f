#include "components/DTableView.h"

#include <algorithm>

#include "components/Drag.h"

using namespace eng;

void DTableView::reloadData() {
    if (getContentSize() == Size{}) m_lastDirection = ScrollDirection::None;
    recycleAllCells();
    computeCellPositions();
    updateContentSize();
    updateContentOffset();
    if (cellCount() > 0) scrollViewDidScroll(this);
    if (getFlyInStyle() == FlyInStyle::OnReload || getFlyInStyle() == FlyInStyle::Both) flyIn();
}

void DTableView::updateContentOffset() {
    unscheduleAll();
    setContentOffset(clampedOffset(getContentOffset()));
}

void DTableView::updateCellPositions(TableCell* cell) {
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
    float bottom = place.y + offset.y, top = bottom + height;
    if (bottom < 0)
        setContentOffset(-place);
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
    m_touchStart = touch->getLocation();
    return DTableView::onTouchBegan(touch, event);
}

void DStepTableView::onTouchEnded(Touch* touch, Event* event) {
    if (!isVisible()) return forgetTouch(touch);
    DTableView::onTouchEnded(touch, event);
    fixPosition(touch->getLocation());
}

void DStepTableView::onTouchCancelled(Touch* touch, Event* event) {
    if (!isVisible()) return forgetTouch(touch);
    DTableView::onTouchCancelled(touch, event);
    fixPosition(touch->getLocation());
}

void DStepTableView::fixPosition(const Point& end) {
    m_speed = {};
    unscheduleAll();
    getContainer()->stopAllActions();
    int count = int(cellCount());
    if (count == 0) return;

    bool vertical = getDirection() == ScrollDirection::Vertical;
    // The list may have become shorter.
    unsigned shown = std::min(m_currentPage, unsigned(count) - 1);
    Size page = getDataSource()->tableCellSizeForIndex(this, shown);
    float drag = vertical ? m_touchStart.y - end.y : end.x - m_touchStart.x;
    if (isNoDrag(drag)) return;
    int next = int(shown) + pagesTurned(drag, vertical ? page.height : page.width);
    m_currentPage = unsigned(std::clamp(next, 0, count - 1));
    setContentOffset(-offsetFromIndex(m_currentPage), true);
}
