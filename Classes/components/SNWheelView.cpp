/*
 * Lays out a scrolling list as a wheel with one cell as its centre. placeCell derives a cell's
 * position and scale from its distance to a reference line, may make that cell the centre, and
 * stores where the centre lies in m_centerPosition. After a drag, settle schedules moveToCenter,
 * which reads that value frame by frame and scrolls until the centre cell's upper edge meets the
 * line. A new touch stops this. The delegate may be missing, so it is tested before each call.
 */
#include "components/SNWheelView.h"

#include <algorithm>
#include <cmath>

using namespace eng;

namespace {

constexpr float kFarthestPull = 75;
constexpr float kSmallScale = 0.6f;
constexpr float kLargeScale = 0.9f;
/// Keeps the middle of a cell of this width where it was when it shrinks.
constexpr float kCellWidth = 300;

}  // namespace

void SNWheelView::computeCellPositions() {
    DSelectorView::computeCellPositions();
    // There is one position more than there are cells: 6 entries mean 5 cells. A centre index left
    // over from a longer list then drops to 4, and an empty list gives 0.
    unsigned count = unsigned(m_cellPositions.size()) - 1;
    m_centerIndex = std::min(m_centerIndex, std::max(count, 1u) - 1);
    if (count > 0) m_contentLength += heightOf(count - 1) + 10;
}

void SNWheelView::scrollViewDidScroll(ScrollView* view) {
    Point offset = getContentOffset();
    float top = maxContainerOffset().y, bottom = minContainerOffset().y;
    if (offset.y > top + kFarthestPull)
        getContainer()->setPosition(offset.x, top + kFarthestPull);
    else if (offset.y < bottom - kFarthestPull)
        getContainer()->setPosition(offset.x, bottom - kFarthestPull);
    else if (m_wheelDelegate) {
        // With the offset 30 above top the delegate hears 30 / 75 = 0.4; between the two limits it
        // hears 0.
        float pull = offset.y >= top ? offset.y - top : offset.y <= bottom ? offset.y - bottom : 0;
        m_wheelDelegate->SNWheelViewBouncePercent(this, pull / kFarthestPull);
    }
    DSelectorView::scrollViewDidScroll(view);
}

void SNWheelView::makeCenter(unsigned index) {
    if (TableCell* old = cellAtIndex(m_centerIndex)) {
        old->setScale(kSmallScale);
        old->setPosition(old->getPosition() + Point{60, 20});
    }
    m_centerIndex = index;
    if (m_wheelDelegate) m_wheelDelegate->SNWheelViewCenterIdxChanged(this, index);
}

void SNWheelView::placeCell(TableCell* cell, unsigned index) {
    const float viewHeight = getViewSize().height, height = heightOf(index);
    const Point home = offsetFromIndex(index);
    const float inView = home.y + getContentOffset().y;
    // Lower and upper edge, counted from the middle line.
    const auto lower = float(inView - viewHeight + 0.1);
    const float upper = lower + height;
    const float distance = std::abs(inView + height - viewHeight);
    const float nearness = std::pow(1 - distance / viewHeight, 4.f);

    // For a height of 100 the window is -145 < lower <= -50, and the resting place of the centre,
    // lower = -100, lies inside. When no cell is in its window, the former centre stays.
    bool inMiddle = lower > -1.5f * height + 5 && lower <= -0.5f * height;
    if (inMiddle && index != m_centerIndex) makeCenter(index);
    bool isCenter = index == m_centerIndex;
    if (isCenter) m_centerPosition = lower;

    double y = home.y - 0.5 * viewHeight + 0.1;
    if (index < m_centerIndex) {
        if (std::floor(lower) == -32)
            y += 28;
        else if (lower < 1)
            y += 28 + 0.8 * (upper - 32);
        else
            y += 5 * height / 6;
    }

    float scale = nearness, aside = 2.5f * distance;
    bool firstPulledDown = isCenter && index == 0 && upper < 0;
    bool lastPushedUp = isCenter && index + 2 == m_cellPositions.size() && upper > 0;
    if (isCenter && !firstPulledDown) y += upper / 10;
    if (firstPulledDown || lastPushedUp) {
        scale = 1;
    } else if (!isCenter) {
        if (nearness < kLargeScale) scale = kSmallScale;
        aside += (1 - scale) * kCellWidth;
    } else {
        // A nearness of 0.7 becomes 0.9. One of 0.5 moves the cell aside by 0.5 * 300 = 150 and is
        // raised to 0.6 after that, so the order of these lines matters.
        if (nearness > kSmallScale && nearness < kLargeScale) scale = kLargeScale;
        aside += (1 - scale) * kCellWidth;
        scale = std::max(scale, kSmallScale);
    }

    cell->setAnchorPoint({2.5f, 2.5f});
    cell->setPosition(home.x + aside, float(y));
    cell->setScale(scale);
    cell->setZOrder(isCenter ? 1 : 0);
}

bool SNWheelView::onTouchBegan(Touch* touch, Event* event) {
    if (!DSelectorView::onTouchBegan(touch, event)) return false;
    // Otherwise moveToCenter would go on scrolling against the finger.
    unschedule(&SNWheelView::moveToCenter);
    if (m_wheelDelegate) m_wheelDelegate->SNWheelViewTouched(this);
    return true;
}

void SNWheelView::onTouchEnded(Touch* touch, Event* event) {
    if (!isDragging()) return;
    DSelectorView::onTouchEnded(touch, event);
    if (m_wheelDelegate) m_wheelDelegate->SNWheelViewStartWheeling(this, m_centerIndex);
    settle();
}

bool SNWheelView::isMoving() {
    return DSelectorView::isMoving() || isScheduled(&SNWheelView::moveToCenter);
}

void SNWheelView::settle() {
    unscheduleAll();
    if (cellCount() > 0) schedule(&SNWheelView::moveToCenter);
}

void SNWheelView::moveToCenter(float seconds) {
    constexpr double kCloseEnough = 0.5;
    if (cellCount() == 0) return unschedule(&SNWheelView::moveToCenter);
    // With a height of 100 and m_centerPosition at -130, way is 30. A frame of 1/60 s then moves
    // 3, one of 1/30 s moves 5.7, as much as two short ones.
    float way = -heightOf(m_centerIndex) - m_centerPosition;
    Point offset = getContentOffset();
    if (std::abs(double(way)) <= kCloseEnough) {
        // Unscheduled before the delegate is told, so that isMoving no longer counts this step and
        // a new settle started from the delegate is not undone.
        unschedule(&SNWheelView::moveToCenter);
        setContentOffset(offset + Point{0, way});
        if (m_wheelDelegate) m_wheelDelegate->SNWheelViewStopWheeling(this, m_centerIndex);
        return;
    }
    // A tenth of the way in a sixtieth of a second, however long the frame was.
    setContentOffset(offset + Point{0, way * (1 - std::pow(0.9f, seconds * 60))});
}
