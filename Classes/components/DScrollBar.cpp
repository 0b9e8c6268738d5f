/*
 * Keeps a thumb in step with a table and scrolls the table when the bar is touched. Each update
 * reads the table's content size and offset and turns them into the thumb's length and place.
 * Touches do not move the thumb directly: they set the table's offset, and the next update lets
 * the thumb follow. Places count from the middle of the track, along the bar's direction.
 */
#include "components/DScrollBar.h"

#include <algorithm>
#include <cmath>

#include "scene/Director.h"

using namespace eng;

DScrollBar* DScrollBar::create(NineSliceSprite* track, NineSliceSprite* thumb, TableView* table,
                               ScrollBarDirection direction) {
    return eng::create<DScrollBar>(&DScrollBar::scrollBarInit, track, thumb, table, direction);
}

DScrollBar* DScrollBar::create(std::string_view track, std::string_view thumb, TableView* table,
                               ScrollBarDirection direction) {
    return create(NineSliceSprite::create(track), NineSliceSprite::create(thumb), table, direction);
}

bool DScrollBar::scrollBarInit(NineSliceSprite* track, NineSliceSprite* thumb, TableView* table,
                               ScrollBarDirection direction) {
    bool known = direction == ScrollBarDirection::Vertical || direction == ScrollBarDirection::Horizontal;
    if (!track || !thumb || !table || !known || !DLayer::init()) return false;
    m_table = table;
    m_track = track;
    m_thumb = thumb;
    m_direction = direction;
    m_contentSize = table->getContainer()->getContentSize();
    m_viewSize = table->getViewSize();

    Size size = track->getContentSize();
    track->setContentSize(isVertical() ? Size{size.width, m_viewSize.height}
                                       : Size{m_viewSize.width, size.height});
    track->setPosition(isVertical() ? Point{size.width * 0.5f, 0} : Point{0, -size.height * 0.5f});
    // Gives the thumb its place across the bar; later only the coordinate along it changes.
    thumb->setPosition(track->getPosition());
    addChild(track, 0);
    updateSlider();
    addChild(thumb, 1);
    scheduleUpdate();
    return true;
}

// --- the thumb ---

void DScrollBar::setThumbLength(float length) {
    Size size = m_thumb->getContentSize();
    m_thumb->setContentSize(isVertical() ? Size{size.width, length} : Size{length, size.height});
}

void DScrollBar::setThumbPlace(float place) {
    if (isVertical())
        m_thumb->setPositionY(place);
    else
        m_thumb->setPositionX(place);
}

void DScrollBar::updateSlider() {
    // The thumb takes the same share of the view as the view takes of the content: 200 of 800
    // gives 0.25 and a length of 50. When everything fits, the bar hides.
    float seen = along(m_viewSize) / along(m_contentSize);
    setVisible(seen < 1);
    if (seen < 1) setThumbLength(seen * along(m_viewSize));
    m_laidOutThumb = m_thumb->getContentSize();
}

float DScrollBar::wantedPlace() const {
    float hidden = hiddenLength(), free = along(m_viewSize) - along(m_thumb->getContentSize());
    // Maps the offset to a place around the middle. With 300 hidden and 100 free, offset 0 gives
    // 150 / -300 * 100 = -50 and offset -300 gives 50.
    return (along(m_table->getContentOffset()) + hidden / 2) / -hidden * free;
}

void DScrollBar::update(float) {
    constexpr float kChange = 0.00001f;
    if (!m_table) return;
    Size size = m_table->getContainer()->getContentSize();
    if (std::abs(size.width - m_contentSize.width) > kChange ||
        std::abs(size.height - m_contentSize.height) > kChange) {
        m_contentSize = size;
        updateSlider();
    }
    // wantedPlace divides by the hidden length, so nothing may go on from here when it is zero.
    if (hiddenLength() <= 0) return;

    float place = wantedPlace(), free = along(m_viewSize) - along(m_thumb->getContentSize());
    if (std::abs(place) > free / 2) return showPull(place);
    // After a pull the thumb is still shortened. Its length is restored first, and the place is
    // worked out anew because the free way depends on it.
    if (m_thumb->getContentSize() != m_laidOutThumb) {
        updateSlider();
        place = wantedPlace();
    }
    setThumbPlace(place);
}

/// Pulled past an end, the thumb stays there and shrinks towards the length of its picture.
void DScrollBar::showPull(float place) {
    bool atStart = place > 0;
    float viewLength = along(m_viewSize), laidOut = along(m_laidOutThumb);
    // How far the table is past its end: with 300 hidden, offset -330 gives 30 at the start, and
    // offset 20 gives 20 at the other end.
    float pull = std::abs(along(m_table->getContentOffset())) - (atStart ? hiddenLength() : 0);
    // With a laid-out length of 50, a picture of 20, a view of 200 and a pull of 40, the thumb
    // shrinks by 30 * 40 / 200 = 6 to 44.
    float shrunk = laidOut - std::abs((laidOut - along(m_thumb->getOriginalSize())) * pull / viewLength);
    setThumbLength(std::max(0.f, shrunk));
    float end = (viewLength - along(m_thumb->getContentSize())) / 2;
    setThumbPlace(atStart ? end : -end);
}

// --- touch ---

void DScrollBar::registerWithTouchDispatcher() {
    Director::shared().getTouchDispatcher().add(this, getTouchPriority(), false);
}

/// Scrolls the table as far as the thumb is to go from where it was when the touch began.
void DScrollBar::scrollByThumb(float distance) {
    float free = along(m_viewSize) - along(m_thumb->getContentSize());
    if (!m_table || free <= 0) return;
    // Counts from the offset at the start of the touch, so repeated moves do not add up. With 300
    // hidden and 100 free, a distance of 10 lowers the offset by 30.
    float offset = along(m_contentStart) - distance * hiddenLength() / free;
    m_table->setContentOffset(isVertical() ? Point{0, offset} : Point{offset, 0});
}

bool DScrollBar::onTouchBegan(Touch* touch, Event*) {
    if (!isVisible() || !isTouchEnabled() || !m_table) return false;
    m_thumbStart = m_thumb->getPosition();
    m_contentStart = m_table->getContentOffset();
    m_touchStart = touch->getLocation();
    Point place = convertToNodeSpace(m_touchStart);
    m_dragging = m_thumb->boundingBox().contains(place);
    if (!m_track->boundingBox().contains(place)) return m_dragging = false;
    if (m_dragging) return true;
    // The near end of the thumb comes to the finger.
    float half = along(m_thumb->getContentSize()) / 2;
    // With the thumb at 0 and 50 long, a touch at 60 asks for 60 - 25 = 35, which brings the
    // thumb's end to 60.
    scrollByThumb(along(place) - along(m_thumbStart) - (along(place) > 0 ? half : -half));
    return true;
}

void DScrollBar::onTouchMoved(Touch* touch, Event*) {
    if (!m_dragging) return;
    // The lower bound of 0 keeps the limits in order for clamp. Clamping the place keeps a drag
    // from pulling the table past its ends.
    float end = std::max(0.f, (along(m_viewSize) - along(m_thumb->getContentSize())) / 2);
    float place = along(m_thumbStart) + along(touch->getLocation() - m_touchStart);
    scrollByThumb(std::clamp(place, -end, end) - along(m_thumbStart));
}

void DScrollBar::onTouchEnded(Touch*, Event*) {
    m_dragging = false;
}

void DScrollBar::onExit() {
    // A drag must not outlast the scene, or a later move would scroll from old starting points.
    m_dragging = false;
    DLayer::onExit();
}
