/*
 * Lays a table out as a picker whose cells are shifted, faded and stacked by their distance from
 * one line. A scroll finds the range of cells in sight, recycles the rest and updates each cell in
 * the range. The top index must be stored before that, because placeCell stacks by it.
 */
#include "components/DSelectorView.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "core/Log.h"
#include "utils/UIUtil.h"

using namespace eng;

bool DSelectorView::initWithViewSize(Size viewSize, Node* container) {
    if (!TableView::initWithViewSize(viewSize, container)) return false;
    // The base method is named outright, as the override below only logs and sets nothing.
    TableView::setVerticalFillOrder(FillOrder::TopDown);
    return true;
}

void DSelectorView::setVerticalFillOrder(FillOrder order) {
    if (order != FillOrder::TopDown) log("not support");
}

void DSelectorView::setContentSize(Size size) {
    // With a view 500 high, content of 1000 becomes 1400.
    TableView::setContentSize({size.width, float(size.height + 0.8 * getViewSize().height)});
}

void DSelectorView::updateCellPositions() {
    computeCellPositions();
    updateContentSize();
    reloadData();
}

void DSelectorView::updateContentOffset() {
    Point least = minContainerOffset(), most = maxContainerOffset(), offset = getContentOffset();
    setContentOffset(
        {std::max(least.x, std::min(offset.x, most.x)), std::max(least.y, std::min(offset.y, most.y))});
}

unsigned DSelectorView::indexAtTop(unsigned count) const {
    Point offset = getContentOffset();
    // The view's upper edge in the content's own coordinates, hence the division by the scale.
    float top = -offset.y + getViewSize().height / getContainer()->getScaleY();
    // Pulled down, the first cell hangs below the edge.
    if (top > getContentSize().height) return 0;
    int index = indexFromOffset({-offset.x, top});
    return index == kNone ? count - 1 : unsigned(index);
}

unsigned DSelectorView::indexAtBottom(unsigned count) const {
    Point offset = getContentOffset();
    int index = indexFromOffset({-offset.x + getViewSize().width / getContainer()->getScaleX(), -offset.y});
    return index == kNone ? count - 1 : unsigned(index);
}

void DSelectorView::scrollViewDidScroll(ScrollView*) {
    unsigned count = cellCount();
    // With no cells, the fallback count - 1 of both index helpers would wrap around to a huge
    // number.
    if (count == 0) return;
    if (auto delegate = getDelegate()) delegate->scrollViewDidScroll(this);

    // Cells hang lower here: some from above the edge are still in sight.
    constexpr unsigned kAbove = 3;
    m_topIndex = indexAtTop(count);
    // Raising the index to 3 before subtracting keeps the unsigned result from wrapping: 1 gives
    // 0, 5 gives 2.
    unsigned first = std::max(m_topIndex, kAbove) - kAbove, last = indexAtBottom(count);
    recycleCellsOutside(first, last);
    for (unsigned i = first; i <= last; ++i) updateCellAtIndex(i);
}

void DSelectorView::placeCell(TableCell* cell, unsigned index) {
    constexpr int kLowest = std::numeric_limits<int>::min();
    Point home = offsetFromIndex(index);
    float viewHeight = getViewSize().height;
    float height = getDataSource()->tableCellSizeForIndex(this, index).height;
    // How far the cell's upper edge, were it in a plain table, is from the view's.
    float fromTop = std::abs(home.y + getContentOffset().y + height - viewHeight);
    float nearness = 1 - fromTop / viewHeight;
    cell->setAnchorPoint({2.5f, 2.5f});
    // Cells from the top one on go further back one by one (0, -1, -2), and those above it lie
    // behind them all.
    cell->setZOrder(index < m_topIndex ? kLowest : -int(index - m_topIndex));
    cell->setPosition(home.x + fromTop / 5, home.y - 0.5f * viewHeight + 0.1f);
    // Squaring makes the fade steep: half a view away, nearness 0.5 gives 63 of 255.
    UIUtil::setOpacityRecursive(cell, unsigned(255 * nearness * nearness) & 0xff);
}
