/*
 * Shows a list of any length with cells for just the visible stretch. computeCellPositions() turns
 * the source's sizes into running sums and updateContentSize() gives the container their total.
 * The table is its own scroll delegate, so a change of offset arrives in scrollViewDidScroll(),
 * from where showVisibleCells() pools the cells that left the view and asks the source for those
 * that are missing. The source can take pooled cells through dequeueCell(). m_cellsUsed stays
 * sorted by index, and the sums must be computed before the content size, since cells are placed
 * from both.
 */
#include "ui/TableView.h"

#include <algorithm>

#include "action/Actions.h"
#include "scene/Director.h"

namespace eng {

namespace {

// Marks the flight so that placeCell() can stop it without touching a cell's other actions.
constexpr int kFlyInTag = 0x666c79;
constexpr float kFlyInTime = 0.2f;
constexpr float kFlyInDelay = 0.05f;

}  // namespace

bool TableView::initWithViewSize(Size viewSize, Node* container) {
    if (!ScrollView::initWithViewSize(viewSize, container)) return false;
    // Set before any layout, because the direction decides whether heights or widths are summed.
    setDirection(ScrollDirection::Vertical);
    ScrollView::setDelegate(this);
    return true;
}

bool TableView::initWithSource(TableViewDataSource* source, Size viewSize, Node* container) {
    if (!initWithViewSize(viewSize, container)) return false;
    setDataSource(source);
    computeCellPositions();
    updateContentSize();
    return true;
}

void TableView::setDataSource(TableViewDataSource* source) {
    m_source = source;
}

void TableView::setVerticalFillOrder(FillOrder order) {
    if (m_fillOrder == order) return;
    m_fillOrder = order;
    // With no cells in use there is nothing to lay out again.
    if (!m_cellsUsed.empty()) reloadData();
}

void TableView::setViewSize(Size size) {
    ScrollView::setViewSize(size);
    if (!m_cellsUsed.empty()) scrollViewDidScroll(this);
}

// --- layout ---

void TableView::computeCellPositions() {
    unsigned count = cellCount();
    m_cellPositions.clear();
    // One entry more than there are cells: heights of 100 and 50 give 0, 100, 150. The last one
    // closes the final cell, so the end of cell i is entry i + 1.
    m_cellPositions.reserve(count + 1);
    float sum = 0;
    for (unsigned i = 0; i < count; ++i) {
        m_cellPositions.push_back(sum);
        Size size = m_source->tableCellSizeForIndex(this, i);
        sum += isVertical() ? size.height : size.width;
    }
    m_cellPositions.push_back(sum);
    m_contentLength = sum;
}

void TableView::updateContentSize() {
    Size size;
    if (m_cellPositions.size() > 1)
        size = isVertical() ? Size{getViewSize().width, m_contentLength}
                            : Size{m_contentLength, getViewSize().height};
    setContentSize(size);
    // The size comes first because cells filled from the top are placed down from the container's
    // height.
    for (TableCell* cell : m_cellsUsed) placeCell(cell, cell->getIdx());
    // A reload in the same direction keeps the offset. After a change of direction the list starts
    // at its upper or left end.
    if (m_lastDirection == getDirection()) return;
    m_lastDirection = getDirection();
    setContentOffset(isVertical() ? Point{0, minContainerOffset().y} : Point{});
}

void TableView::placeCell(TableCell* cell, unsigned index) {
    // A flight still running would carry the cell on to its former place.
    cell->stopActionByTag(kFlyInTag);
    cell->setPosition(offsetFromIndex(index));
}

Point TableView::offsetFromIndex(unsigned index) const {
    // The last entry is the end of the list and not a cell.
    if (index + 1 >= m_cellPositions.size()) return {};
    if (!isVertical()) return {m_cellPositions[index], 0};
    if (m_fillOrder == FillOrder::BottomUp) return {0, m_cellPositions[index]};
    // Turns the distance from the top into the cell's lower edge: with heights of 100 and 50, cell
    // 0 lies at 150 - 100 = 50 and cell 1 at 0.
    return {0, getContainer()->getContentSize().height - m_cellPositions[index + 1]};
}

float TableView::alongAxis(Point place) const {
    if (!isVertical()) return place.x;
    // Filled from the top, the sums count downwards while y counts upwards.
    return m_fillOrder == FillOrder::BottomUp ? place.y : getContainer()->getContentSize().height - place.y;
}

int TableView::indexFromOffset(Point offset) const {
    float place = alongAxis(offset);
    // Finds the first start beyond the place; the cell before it holds the place. With 0, 100, 150
    // a place of 100 belongs to cell 1, while -1 and 150 lie outside.
    auto next = std::upper_bound(m_cellPositions.begin(), m_cellPositions.end(), place);
    bool outside = next == m_cellPositions.begin() || next == m_cellPositions.end();
    return outside ? kNone : int(next - m_cellPositions.begin()) - 1;
}

// --- cells ---

TableCell* TableView::cellAtIndex(unsigned index) const {
    if (index == TableCell::kNoIndex) return nullptr;
    for (TableCell* cell : m_cellsUsed)
        if (cell->getIdx() == index) return cell;
    // Null says that no cell is in use there; the index may still exist in the source.
    return nullptr;
}

TableCell* TableView::dequeueCell() {
    return m_cellsFreed.empty() ? nullptr : takeFreedCell(0);
}

TableCell* TableView::takeFreedCell(size_t place) {
    Ref<TableCell> cell = m_cellsFreed[place];
    m_cellsFreed.erase(m_cellsFreed.begin() + ptrdiff_t(place));
    // The pool's reference is gone and the local one ends on return. The autorelease lets the
    // caller take the bare pointer without losing the cell.
    cell->retain();
    cell->autorelease();
    return cell;
}

void TableView::reloadData() {
    // All cells go to the pool first, so the source is asked for every visible index again.
    recycleAllCells();
    computeCellPositions();
    updateContentSize();
    // The offset may not have changed, so nothing else would bring the cells back.
    if (cellCount() > 0) scrollViewDidScroll(this);
}

void TableView::recycleAllCells() {
    // In their order, so that each index gets its old cell back.
    while (!m_cellsUsed.empty()) recycleCell(m_cellsUsed.front());
}

void TableView::recycleCell(TableCell* used) {
    // Keeps the cell alive while it changes lists and leaves its parent.
    Ref<TableCell> cell(used);
    // Told while the cell still has its index and its place in the list.
    if (m_delegate) m_delegate->tableCellWillRecycle(this, cell);
    std::erase(m_cellsUsed, cell);
    m_cellsFreed.push_back(cell);
    cell->reset();
    // A cell that has been moved to another parent is left there.
    if (cell->getParent() == getContainer()) cell->removeFromParent();
}

void TableView::recycleCellsOutside(unsigned first, unsigned last) {
    // Runs backwards, so that taking a cell out does not shift those still to be checked.
    for (size_t i = m_cellsUsed.size(); i-- > 0;) {
        // The delegate may have changed the list.
        if (i >= m_cellsUsed.size()) continue;
        unsigned index = m_cellsUsed[i]->getIdx();
        if (index < first || index > last) recycleCell(m_cellsUsed[i]);
    }
}

void TableView::scrollViewDidScroll(ScrollView*) {
    unsigned count = cellCount();
    // An empty table does not pass the scroll on to its delegate either.
    if (!count) return;
    if (m_delegate) m_delegate->scrollViewDidScroll(this);
    showVisibleCells(count);
}

void TableView::scrollViewDidZoom(ScrollView*) {
    if (m_delegate) m_delegate->scrollViewDidZoom(this);
}

void TableView::showVisibleCells(unsigned count) {
    // The source may have grown since the layout was computed; cells without a position are left
    // out.
    count = std::min<unsigned>(count, m_cellPositions.size() - 1);
    if (!count) return;
    float scale = getContainer()->getScale();
    // The view's lower-left corner in the container's own units: an offset of -300 at scale 2 is
    // place 150.
    Point corner = getContentOffset() * (-1 / scale);
    Size size = getViewSize() * (1 / scale);
    float a = alongAxis(corner), b = alongAxis(corner + Point{size.width, size.height});
    auto start = m_cellPositions.begin(), end = start + count;
    // The last cell that starts at or before the near edge. Before the start of the list the
    // search gives -1, which is raised to 0.
    unsigned first = std::max<long>(std::upper_bound(start, end, std::min(a, b)) - start - 1, 0);
    // The last cell that starts before the far edge, so one that merely touches it is not made.
    // With cells of 100 and a view from 100 to 200, both searches give cell 1.
    unsigned last = std::max<long>(std::lower_bound(start, end, std::max(a, b)) - start - 1, 0);

    // Comes before the source is asked, so that it can use the cells just freed for the new
    // indexes.
    recycleCellsOutside(first, last);
    for (unsigned i = first; i <= last; ++i)
        if (!cellAtIndex(i)) updateCellAtIndex(i);
}

void TableView::updateCellAtIndex(unsigned index) {
    if (index >= cellCount()) return;
    // The present cell is the first to be used again, and then need not leave the scene in between.
    Ref<TableCell> old = cellAtIndex(index);
    if (old) {
        if (m_delegate) m_delegate->tableCellWillRecycle(this, old);
        std::erase(m_cellsUsed, old);
        // Goes to the front, where dequeueCell() takes from, so the source gets this very cell
        // first.
        m_cellsFreed.insert(m_cellsFreed.begin(), old);
        old->reset();
    }
    if (TableCell* cell = m_source->tableCellAtIndex(this, index)) putInUse(cell, index);
    // Still without an index, the old cell was not used again and must not stay on show.
    if (old && old->getIdx() == TableCell::kNoIndex) old->removeFromParent();
}

void TableView::putInUse(TableCell* given, unsigned index) {
    Ref<TableCell> cell(given);
    // The source may give a cell of its own that lies in the pool or still stands at another index.
    std::erase(m_cellsFreed, cell);
    std::erase(m_cellsUsed, cell);
    cell->setIdx(index);
    // Inserted before the first higher index, which keeps the list sorted for recycling and for
    // the order of the fly-in.
    auto place = std::find_if(m_cellsUsed.begin(), m_cellsUsed.end(),
                              [&](TableCell* other) { return other->getIdx() > index; });
    m_cellsUsed.insert(place, cell);
    placeCell(cell, index);
    // Whoever heard of that may have had the table loaded again.
    if (cell->getIdx() != index || cell->getParent() == getContainer()) return;
    cell->removeFromParent();
    getContainer()->addChild(cell);
}

// The source must already count the new cell, since the layout is computed from it at once. The
// shift leaves the index free, and the scroll pass fills it if it is in view.
void TableView::insertCellAtIndex(unsigned index) {
    shiftCells(index, 1);
}

void TableView::removeCellAtIndex(unsigned index) {
    // Recycled before the shift; otherwise the removed cell would move down to index - 1 along
    // with its followers.
    if (TableCell* cell = cellAtIndex(index)) recycleCell(cell);
    shiftCells(index, -1);
}

void TableView::shiftCells(unsigned from, int by) {
    for (TableCell* cell : m_cellsUsed)
        if (cell->getIdx() >= from) cell->setIdx(cell->getIdx() + by);
    computeCellPositions();
    updateContentSize();
    scrollViewDidScroll(this);
}

// --- touch ---

TableCell* TableView::cellForTouch(Touch* touch) const {
    // Goes through the container's space, so offset and zoom are already accounted for.
    int index = indexFromOffset(getContainer()->convertToNodeSpace(touch->getLocation()));
    return index == kNone ? nullptr : cellAtIndex(index);
}

void TableView::dropTouchedCell() {
    Ref<TableCell> cell = touchedCell();
    // Cleared before the delegate is told, so a call back into the table finds no touched cell.
    m_touchedIndex = TableCell::kNoIndex;
    if (cell && m_delegate) m_delegate->tableCellUnhighlight(this, cell);
}

bool TableView::onTouchBegan(Touch* touch, Event* event) {
    if (!ScrollView::onTouchBegan(touch, event)) return false;
    dropTouchedCell();
    // A second finger means a pinch, so it ends the highlight and picks no new cell.
    TableCell* cell = m_touches.size() == 1 ? cellForTouch(touch) : nullptr;
    if (!cell) return true;
    m_touchedIndex = cell->getIdx();
    if (m_delegate) m_delegate->tableCellHighlight(this, cell);
    return true;
}

void TableView::onTouchMoved(Touch* touch, Event* event) {
    ScrollView::onTouchMoved(touch, event);
    if (isTouchMoved()) dropTouchedCell();
}

void TableView::onTouchEnded(Touch* touch, Event* event) {
    // Fetched before dropTouchedCell() clears the index. A finger lifted outside the view does not
    // count as a tap.
    Ref<TableCell> cell = isSeen() && isInView(touch) ? touchedCell() : nullptr;
    dropTouchedCell();
    ScrollView::onTouchEnded(touch, event);
    // Keeps the delegate alive during the call. It comes last, after the scroll view has finished
    // with the touch, as the delegate may change the table.
    Ref<Object> hold(as<Object>(m_delegate.get()));
    if (cell && hold) m_delegate->tableCellTouched(this, cell);
}

void TableView::onTouchCancelled(Touch* touch, Event* event) {
    dropTouchedCell();
    ScrollView::onTouchCancelled(touch, event);
}

// --- fly-in ---

void TableView::onEnter() {
    ScrollView::onEnter();
    if (m_flyInStyle == FlyInStyle::OnEnter || m_flyInStyle == FlyInStyle::Both) flyIn();
}

void TableView::onExit() {
    // The base class forgets the fingers without an end of touch, so the highlight has to be taken
    // back here.
    dropTouchedCell();
    ScrollView::onExit();
}

void TableView::flyIn() {
    if (!isVertical() || !isSeen()) return;
    Point edge{Director::shared().getWinSize().width, 0};
    float right = getContainer()->convertToNodeSpace(edge).x;
    float delay = 0;
    for (TableCell* cell : m_cellsUsed) {
        // Ends an earlier flight and puts the cell home first; otherwise a place in mid-flight
        // would be read as its home.
        placeCell(cell, cell->getIdx());
        Point home = cell->getPosition();
        cell->setPosition({right, home.y});
        // Cells follow each other by index: the third waits 0.1 s and arrives 0.3 s after the
        // start.
        auto flight = Sequence::create({Delay::create(delay), MoveTo::create(kFlyInTime, home)});
        flight->setTag(kFlyInTag);
        cell->runAction(flight);
        delay += kFlyInDelay;
    }
}

}  // namespace eng
