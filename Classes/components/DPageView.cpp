/*
 * Turns pages that lie side by side in a scroll view, where an offset of minus page times width
 * shows that page. At rest the container holds just the current page. A swipe or the timer first
 * adds the neighbour, then setCurrentPage() scrolls, and after the turn fixCurrentPage() snaps the
 * offset and takes the other pages out. The endless variant lets page numbers run past the end and
 * maps them back to real pages, folding the current number into a middle range at each rest.
 */
#include "components/DPageView.h"

#include <algorithm>
#include <cmath>

#include "action/Actions.h"
#include "components/Drag.h"
#include "utils/UIUtil.h"

using namespace eng;

namespace {

constexpr int kAutoMoveTag = 0;
constexpr int kSettleTag = 1;
constexpr float kTurnTime = 0.15f;

/// Also for numbers below 0.
int wrapped(int index, int count) {
    // The remainder keeps the sign of the index in C++: for -1 of 5 it is -1, which becomes 4.
    int rest = index % count;
    return rest < 0 ? rest + count : rest;
}

}  // namespace

bool DPageView::initWithSource(DPageViewDataSource* source, Size viewSize, Node* container) {
    if (!initWithViewSize(viewSize, container)) return false;
    m_source = source;
    setDirection(ScrollDirection::Horizontal);
    return true;
}

void DPageView::reloadData() {
    getContainer()->removeAllChildren();
    // There is room for twice the pages because the endless view rests on the second run of
    // numbers: 5 pages rest at 5 to 9, and page 9 ends at 10 widths.
    setContentSize({2 * float(pageCount()) * pageWidth(), getViewSize().height});
    fixCurrentPage();
    autoMove();
}

// --- swipes ---

bool DPageView::onTouchBegan(Touch* touch, Event* event) {
    if (!ScrollView::onTouchBegan(touch, event)) return false;
    if (pageCount() < 2) {
        // The base class has already taken the touch, so it must be dropped there before it is
        // refused here.
        forgetTouch(touch);
        return false;
    }
    m_prepared = false;
    stopActionByTag(kAutoMoveTag);
    // The page may still have been on its way to rest.
    stopActionByTag(kSettleTag);
    return true;
}

void DPageView::onTouchMoved(Touch* touch, Event* event) {
    if (!isDragging()) return;
    ScrollView::onTouchMoved(touch, event);
    // With a width of 300, page 2 rests at -600. An offset of -550 gives 50, so the content has
    // moved right and uncovers the previous page.
    float fromRest = getContentOffset().x + pageWidth() * float(m_currentPage);
    Side side = fromRest > 0 ? Side::Previous : Side::Next;
    if (!m_prepared || side != m_side) {
        m_side = side;
        m_prepared = true;
        preparePages();
    }
    fixAlpha();
}

void DPageView::onTouchEnded(Touch* touch, Event* event) {
    if (!isDragging()) return;
    ScrollView::onTouchEnded(touch, event);
    finishSwipe(touch);
}

void DPageView::onTouchCancelled(Touch* touch, Event* event) {
    if (!isDragging()) return;
    ScrollView::onTouchCancelled(touch, event);
    finishSwipe(touch);
}

void DPageView::finishSwipe(Touch* touch) {
    float drag = touch->getLocation().x - touch->getStartLocation().x;
    // A drag too short to turn a page is passed on as 0, which scrolls back to the current page. A
    // longer one turns a single page, however long it is.
    adjustScrollView(pagesTurned(drag, pageWidth()) == 0 ? 0 : drag);
    autoMove();
}

void DPageView::adjustScrollView(float drag) {
    if (isNoDrag(drag)) return scrollToCurrentPage();
    setCurrentPage(m_currentPage + (drag < 0 ? 1 : -1), true);
}

void DPageView::onEnter() {
    ScrollView::onEnter();
    // Leaving the scene may have ended the timer; one that is still there keeps its remaining
    // time.
    if (!getActionByTag(kAutoMoveTag)) autoMove();
}

void DPageView::settle() {
    stopActionByTag(kSettleTag);
    fixCurrentPage();
}

// --- pages ---

void DPageView::setCurrentPage(int page, bool animated) {
    int count = pageCount();
    // The comparison comes before the clamping on purpose. A swipe beyond the last of 5 pages asks
    // for 5, which differs from 4, is clamped to 4 and so scrolls back to rest. Compared
    // afterwards, the page would be left half turned.
    if (count == 0 || page == m_currentPage) return;
    showPage(std::clamp(page, 0, count - 1), animated);
}

void DPageView::showPage(int page, bool animated) {
    m_currentPage = page;
    if (animated)
        scrollToCurrentPage();
    else
        fixCurrentPage();
}

void DPageView::scrollToCurrentPage() {
    unscheduleAll();
    stopActionByTag(kSettleTag);
    // A direct jump has not gone through preparePages(), so the target may not be in the container
    // yet.
    placePage(m_currentPage);
    setContentOffset({-pageWidth() * float(m_currentPage), 0}, true);
    auto settle =
        Sequence::create({Delay::create(kTurnTime), Call::create(this, &DPageView::fixCurrentPage)});
    settle->setTag(kSettleTag);
    runAction(settle);
    // The cast picks the overload that takes the time. It fades the pages during the turn until
    // fixCurrentPage() unschedules it.
    schedule(static_cast<void (DPageView::*)(float)>(&DPageView::fixAlpha));
}

void DPageView::fixCurrentPage() {
    if (pageCount() == 0) return;
    // A scroll still under way would carry the content off the offset that is set below.
    getContainer()->stopAllActions();
    unscheduleAll();
    setContentOffset({-pageWidth() * float(m_currentPage), 0});
    Node* node = pageNode(m_currentPage);
    // Counting down keeps the remaining indexes valid while children are removed.
    for (size_t i = getContainer()->getChildrenCount(); i-- > 0;) {
        Node* child = getContainer()->getChildren().at(i);
        // Pages come back when they are next needed, so their actions and timers are not cleaned
        // up.
        if (child && child != node) child->removeFromParentAndCleanup(false);
    }
    placePage(m_currentPage);
    fixAlpha();
}

Node* DPageView::pageNode(int page) {
    return page >= 0 && page < pageCount() ? m_source->cellAtIndex(this, unsigned(page)) : nullptr;
}

void DPageView::placePage(int page) {
    Node* node = pageNode(page);
    if (!node) return;
    // The place is set even for a page already in the container, since in the endless view one
    // node serves several numbers. With 2 pages it is both the previous and the next one.
    node->setPosition(pageWidth() * float(page), 0);
    if (!node->getParent()) getContainer()->addChild(node);
}

void DPageView::preparePages() {
    int first = m_side == Side::Next ? m_currentPage : m_currentPage - 1;
    placePage(first);
    placePage(first + 1);
}

// --- by itself ---

void DPageView::setAutoMove(bool on) {
    if (m_autoMove == on) return;
    m_autoMove = on;
    autoMove();
}

void DPageView::autoMove() {
    stopActionByTag(kAutoMoveTag);
    if (!m_autoMove || pageCount() < 2) return;
    auto turns = RepeatForever::create(
        Sequence::create({Delay::create(m_moveInterval), Call::create(this, &DPageView::nextPage)}));
    turns->setTag(kAutoMoveTag);
    runAction(turns);
}

void DPageView::nextPage() {
    // Neighbours are counted from the current page, so this has to happen before the number
    // changes. The direction is that of the last swipe.
    preparePages();
    setCurrentPage(m_currentPage + (m_side == Side::Previous ? -1 : 1), true);
}

// --- fading ---

void DPageView::setFade(bool on) {
    if (m_fade == on) return;
    // This must be done before the page fading stops, because fixAlpha() does nothing once m_fade
    // is off and pages would stay half clear.
    if (!on)
        for (Node* page : getContainer()->getChildren()) UIUtil::setOpacityRecursive(page, 255);
    m_fade = on;
    fixAlpha();
}

void DPageView::fixAlpha(float) {
    fixAlpha();
}

void DPageView::fixAlpha() {
    if (!m_fade) return;
    double width = pageWidth();
    for (Node* page : getContainer()->getChildren()) {
        // A page 75 away from rest at a width of 300 has a nearness of 0.75 and an opacity of 191;
        // a whole width away it is 0.
        double nearness = 1 - std::abs(double(page->getPositionX()) + getContentOffset().x) / width;
        UIUtil::setOpacityRecursive(page, nearness > 0 ? unsigned(nearness * 255) : 0);
    }
}

// --- endless ---

void DPageViewLoop::setCurrentPage(int page, bool animated) {
    // The number isn't clamped here: after page 9 of the second run comes 10, which pageNode()
    // maps to page 0.
    if (pageCount() > 0 && page != m_currentPage) showPage(page, animated);
}

Node* DPageViewLoop::pageNode(int page) {
    int count = pageCount();
    return count > 0 ? DPageView::pageNode(wrapped(page, count)) : nullptr;
}

void DPageViewLoop::fixCurrentPage() {
    // Folding leaves a neighbour on both sides: with 5 pages, 10 becomes 5 and 4 becomes 9. It
    // must precede the base call, which moves offset and page node together to the new number, so
    // the jump doesn't show.
    if (int count = pageCount()) m_currentPage = wrapped(m_currentPage, count) + count;
    DPageView::fixCurrentPage();
}
