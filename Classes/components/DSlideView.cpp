/*
 * Drives two horizontal tables, a strip of tabs and a row of pages, as the data source of both.
 * Tab cells and page cells sit in two arrays where the same place means the same slide, so both
 * must change together. The tables go by m_slideCount, which only reloadSlideData brings up to
 * date, so a change of the arrays shows after a reload. A touched tab and a finished swipe both
 * end in selectedTab, which marks the tab, moves the pages and scrolls the strip if needed.
 */
#include "components/DSlideView.h"

#include <algorithm>
#include <cmath>

#include "components/Drag.h"
#include "components/TabPicture.h"
#include "core/EventCenter.h"
#include "core/Log.h"
#include "core/Values.h"

using namespace eng;

namespace {

// Shared by all slide views and never set back, so an id is not given out again after its slide is
// removed.
int nextSlideId = 0;

// A scroll still under way would go on and overwrite an offset set after it, so this comes first.
void stopMoving(DTableView* table) {
    table->unscheduleAll();
    table->stopAllActions();
}

}  // namespace

DSlideView::DSlideView() {
    m_strip = DTableView::create(this, {});
    m_content = DTableView::create(this, {});
}

DSlideView* DSlideView::create(const Rect& contentRect) {
    return eng::create<DSlideView>(&DSlideView::initWithRect, contentRect);
}

DSlideView* DSlideView::create(const Rect& tabRect, const Rect& contentRect) {
    return eng::create<DSlideView>(&DSlideView::initWithRects, tabRect, contentRect);
}

DSlideView* DSlideView::create(const Rect& tabRect, const Rect& contentRect, uint16_t index) {
    return eng::create<DSlideView>(&DSlideView::initWithRectsAndIdx, tabRect, contentRect, index);
}

bool DSlideView::init() {
    return initWithRect(m_contentRect);
}

bool DSlideView::initWithRect(const Rect& contentRect) {
    return initWithRects(m_tabRect, contentRect);
}

bool DSlideView::initWithRects(const Rect& tabRect, const Rect& contentRect) {
    return initWithRectsAndIdx(tabRect, contentRect, m_selected);
}

// The other init methods end here, each filling in what it was not given from the present members.
bool DSlideView::initWithRectsAndIdx(const Rect& tabRect, const Rect& contentRect, uint16_t index) {
    if (!DLayer::init()) return false;
    m_selected = index;
    m_tabRect = tabRect;
    m_contentRect = contentRect;

    m_content->setViewSize(contentRect.size);
    m_content->setDirection(ScrollDirection::Horizontal);
    m_content->setPosition(contentRect.origin);
    m_content->setNested(true);

    // The strip keeps the same margin on both sides: content 640 wide and tabs that begin at 20
    // leave 600.
    m_strip->setViewSize({contentRect.size.width - 2 * tabRect.minX(), tabRect.size.height});
    m_strip->setDirection(ScrollDirection::Horizontal);
    m_strip->setDelegate(this);
    m_strip->setPosition(tabRect.origin);

    // An all-zero tab rectangle means that there are no tabs, and the pages then lie above the
    // strip instead of below it.
    bool withoutTabs = tabRect == Rect();
    addChild(m_content, withoutTabs ? 10 : 0, 1);
    addChild(m_strip, withoutTabs ? 0 : 10, 1);
    return true;
}

// --- slides ---

int DSlideView::addSlideWithTabView(Node* slide, Node* tabMenu) {
    constexpr int kNoSlide = -1;
    if (!check(slide && tabMenu, "slide can't be null")) return kNoSlide;
    int id = nextSlideId++;
    // A live menu could take the touch that the strip's cell needs to report the tab as touched.
    if (auto menu = as<Menu>(tabMenu)) menu->setEnabled(false);
    tabMenu->setAnchorPoint({0, 0});
    tabMenu->setPosition(0, 0);
    auto tabCell = make<DSlideViewCell>(id), contentCell = make<DSlideViewCell>(id);
    tabCell->addChild(tabMenu);
    contentCell->addChild(slide);
    m_tabCells.add(tabCell);
    m_contentCells.add(contentCell);
    if (isRunning()) reloadSlideData(0, false);
    return id;
}

int DSlideView::addSlideWithTab(Node* slide, const std::string& normal, const std::string& selected,
                                const std::string& disabled) {
    return addSlideWithTabView(slide, createTabMenu(normal, selected, disabled));
}

int DSlideView::findSlide(const Array& cells, int id) {
    for (size_t i = 0; i < cells.count(); ++i)
        if (cells.at<DSlideViewCell>(i)->getId() == id) return int(i);
    return -1;
}

void DSlideView::removeSlideByIdx(uint16_t id) {
    int place = findSlide(m_tabCells, id);
    // A place beyond m_slideCount belongs to a slide that was added but not yet loaded, and it is
    // left alone.
    if (place < 0 || place >= m_slideCount) return;
    m_tabCells.removeAt(size_t(place));
    m_contentCells.removeAt(size_t(place));

    float offset = m_strip->getContentOffset().x;
    bool wasLast = place == m_slideCount - 1;
    // With slide 3 selected, removing slide 1 makes it 2, so the same slide stays in view.
    // Removing the selected one keeps the index, and the next slide moves into it, unless it was
    // the last.
    if (place < m_selected) {
        --m_selected;
    } else if (place == m_selected && m_slideCount == 1) {
        m_selected = 0;
        offset = 0;
    } else if (place == m_selected && wasLast) {
        --m_selected;
        float tabWidth = m_tabRect.size.width;
        // An overflowing strip loses one tab at its end, so it moves right by that width: with
        // tabs of 129, an offset of -134 becomes -5.
        if (float(m_slideCount) * tabWidth > m_contentRect.size.width) offset += tabWidth;
    }
    reloadSlideData(offset, false);
}

void DSlideView::reloadSlideData(float stripOffset, bool animated) {
    // Must precede both reloads, since the tables ask numberOfCellsInTableView, which answers with
    // this count.
    m_slideCount = int(std::max(m_tabCells.count(), m_contentCells.count()));
    m_content->reloadData();
    m_strip->reloadData();
    if (m_slideCount == 0) return;

    float tabWidth = m_tabRect.size.width, width = m_contentRect.size.width;
    // A strip that can't bounce is cut to its tabs: 3 tabs of 129 make it 387 wide, while 6 would
    // need 774 and stop at the content's width.
    if (!m_strip->isBounceable())
        m_strip->setViewSize({std::min(float(m_slideCount) * tabWidth, width), m_tabRect.size.height});
    stopMoving(m_content);
    m_content->setContentOffset({-width * float(m_selected), m_content->minContainerOffset().y}, animated);

    if (isNoDrag(stripOffset)) stripOffset = -tabWidth * float(m_selected);
    stopMoving(m_strip);
    Point least = m_strip->minContainerOffset();
    // When the tabs are narrower than the strip, the least offset can be above 0. Lowering it to 0
    // keeps the bounds in order, which std::clamp requires.
    m_strip->setContentOffset({std::clamp(stripOffset, std::min(least.x, 0.f), 0.f), least.y});
}

void DSlideView::setTouchMovedEnabled(bool enabled) {
    m_slidingEnabled = enabled;
    m_content->setScrollEnabled(enabled);
}

// --- selection ---

void DSlideView::showTab(int index) const {
    showTabSelected(m_tabCells.at<Node>(size_t(index)), index == m_selected);
}

void DSlideView::selectedTabById(uint16_t id, bool animated) {
    int place = findSlide(m_contentCells, id);
    if (place >= 0) selectedTab(uint16_t(place), animated);
}

void DSlideView::selectedTab(uint16_t index, bool animated) {
    if (m_slideCount == 0) return;
    // An index past the end selects the last slide.
    index = uint16_t(std::min<int>(index, m_slideCount - 1));
    if (index == m_selected || !m_slidingEnabled) return;
    // m_selected changes before the tabs are shown, because showTab compares with it: the former
    // tab is drawn unselected and the new one selected.
    int before = std::exchange(m_selected, index);
    showTab(before);
    showTab(index);
    stopMoving(m_content);
    m_content->setContentOffset({-m_contentRect.size.width * float(m_selected), 0}, animated);
    scrollStripToSelected(animated);
}

// Leaves the strip alone while the selected tab is at least half in sight on the right and not cut
// on the left.
void DSlideView::scrollStripToSelected(bool animated) {
    float tabWidth = m_tabRect.size.width;
    float atLeftEdge = -tabWidth * float(m_selected);
    float offset = m_strip->getContentOffset().x;
    float room = m_contentRect.size.width - 0.5f * tabWidth - 2 * m_tabRect.minX();
    // The difference is the tab's place in the strip. With width 640, tabs of 129 and no margin,
    // room is 575.5. Tab 5 at offset 0 stands at 645, which is 69.5 too far, so the strip moves
    // one whole tab to -129.
    if (offset - atLeftEdge > room && tabWidth > 0) {
        offset -= tabWidth * std::ceil((offset - atLeftEdge - room) / tabWidth);
        offset = float(int(std::max(offset, m_strip->minContainerOffset().x)));
    } else if (atLeftEdge > offset) {
        offset = atLeftEdge;
    } else {
        return;
    }
    stopMoving(m_strip);
    m_strip->setContentOffset({offset, 0}, animated);
}

void DSlideView::onEnter() {
    // Counts the slides that were added off stage, before the base class enters.
    reloadSlideData(0, false);
    DLayer::onEnter();
}

// --- swipes ---

bool DSlideView::dTouchBegan(Touch* touch, Event* event, bool*) {
    Rect tabs(m_tabRect.origin, {m_contentRect.size.width, m_tabRect.size.height});
    AffineTransform toWorld = nodeToWorldTransform();
    Point place = touch->getLocation();
    bool inContent = toWorld.apply(m_contentRect).contains(place) && !toWorld.apply(tabs).contains(place);
    // While the pages are being dragged, another finger must not replace the one whose path
    // decides the swipe.
    bool secondFinger = m_content->isDragging() && m_swipe && m_swipe->getID() != touch->getID();
    if (inContent && !secondFinger) m_swipe = touch;
    return DLayer::dTouchBegan(touch, event, nullptr);
}

void DSlideView::dTouchEnded(Touch* touch, Event* event) {
    // A drag up or down scrolls what is in the slide, though the finger may drift aside.
    bool followed = m_content->isTouchMoved();
    DLayer::dTouchEnded(touch, event);
    finishSwipe(touch, followed);
}

void DSlideView::dTouchCancelled(Touch* touch, Event* event) {
    bool followed = m_content->isTouchMoved();
    DLayer::dTouchCancelled(touch, event);
    finishSwipe(touch, followed);
}

// Other fingers are ignored. A drag that the pages did not follow, or that is too short to turn
// one, counts as 0, and the selected page glides back.
void DSlideView::finishSwipe(Touch* touch, bool followed) {
    if (touch != m_swipe) return;
    m_swipe = nullptr;
    float drag = followed ? touch->getLocation().x - touch->getStartLocation().x : 0;
    adjustSlide(pagesTurned(drag, m_contentRect.size.width) == 0 ? 0 : drag);
}

// Turns one page at most, however long the drag: from slide 2, a drag to the left leads to 3 and
// one to the right to 1. At either end the page returns to its place, which also keeps the index
// from leaving its range.
void DSlideView::adjustSlide(float drag) {
    if (!m_slidingEnabled) return;
    bool pastEnd = (drag < 0 && m_selected + 1 >= m_slideCount) || (drag > 0 && m_selected == 0);
    if (!isNoDrag(drag) && !pastEnd) return selectedTab(uint16_t(m_selected + (drag < 0 ? 1 : -1)), true);
    m_content->unscheduleAll();
    m_content->setContentOffset({-m_contentRect.size.width * float(m_selected), 0}, true);
}

// --- the tables ---

unsigned DSlideView::numberOfCellsInTableView(TableView*) {
    return unsigned(m_slideCount);
}

Size DSlideView::tableCellSizeForIndex(TableView* table, unsigned) {
    return table == m_content ? m_contentRect.size : m_tabRect.size;
}

// The stored cells themselves are handed out, not recycled ones. A tab is redrawn first, as the
// selection may have changed since it was last asked for.
TableCell* DSlideView::tableCellAtIndex(TableView* table, unsigned index) {
    if (table == m_content) return m_contentCells.at<TableCell>(index);
    showTab(int(index));
    return m_tabCells.at<TableCell>(index);
}

void DSlideView::tableCellTouched(TableView* table, TableCell* cell) {
    // Touches on a page or on the tab already selected change nothing and make no sound.
    if (table == m_content || cell->getIdx() == m_selected) return;
    selectedTab(uint16_t(cell->getIdx()), false);
    log("slide cell touched at index: %i", int(cell->getIdx()));
    EventCenter::shared().post("play sfx", String::create("tip_button"));
}
