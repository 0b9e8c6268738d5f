/*
 * Moves a container behind a fixed window in answer to fingers, timed changes and its own
 * momentum. Fingers collect in m_touches; the mean of their places is the grip, whose change from
 * one move to the next goes to drag(), while the change of their distance goes to pinch(). When
 * the last finger ends, its speed passes into m_speed and letGlide() schedules glide(). Offset
 * changes go through moveTo(), which tells the delegate, and stopMoving() runs before a drag or a
 * newly set offset so that two movers do not fight over the container.
 */
#include "ui/ScrollView.h"

#include <algorithm>
#include <cmath>

#include "core/Log.h"
#include "graphics/ScissorClip.h"
#include "scene/Director.h"
#include "ui/Hit.h"

namespace eng {

namespace {

constexpr float kAnimatedScroll = 0.15f;

// The feel of a moving list; all of it per second, so that it is the same at any frame rate.
constexpr float kFriction = 3;
// Pull is the square of this and damping twice this, which is critical damping: the content
// returns without swinging to and fro. At rest 10 points beyond an end, it is accelerated back by
// 16 * 16 * 10 = 2560 points per second squared.
constexpr float kSpring = 16;
// The longest step of the simulation. The spring would become inaccurate, or even unstable, if a
// slow frame were taken in one piece.
constexpr float kGlideStep = 1 / 240.f;
// By then all has come to rest.
constexpr float kLongestGlide = 60;
constexpr float kRestSpeed = 20;
constexpr float kRestDistance = 0.5f;

/// One axis of a glide: friction slows it between the ends, a spring brings it back from beyond them.
void glideAxis(float& place, float& speed, float away, float seconds) {
    if (away == 0)
        speed -= speed * kFriction * seconds;
    else
        speed -= (kSpring * kSpring * away + 2 * kSpring * speed) * seconds;
    // Moves with the speed just updated, not the one before, which keeps the stepwise spring
    // steady.
    place += speed * seconds;
}

}  // namespace

ScrollView* ScrollView::create(Size viewSize, Node* container) {
    return eng::create<ScrollView>(&ScrollView::initWithViewSize, viewSize, container);
}

bool ScrollView::init() {
    return initWithViewSize({200, 200});
}

bool ScrollView::initWithViewSize(Size viewSize, Node* container) {
    if (!Layer::init()) return false;
    m_viewSize = viewSize;
    // The Node version is named because the view's own setContentSize() would resize the container
    // instead.
    Node::setContentSize(viewSize);
    setContainer(container ? container : Node::create());
    // Null if setContainer() refused a container that already has a parent; creation then fails.
    return m_container;
}

// --- what is shown ---

void ScrollView::setContainer(Node* container) {
    if (container == m_container) return;
    // On refusal the present container stays in place.
    if (!check(container && !container->getParent(), "a scroll view needs a container of its own")) return;
    if (m_container) m_container->removeFromParent();
    m_container = container;
    container->setIgnoreAnchorPointForPosition(false);
    // With this anchor the container's position is its lower-left corner, which the offset limits
    // and the zoom rely on.
    container->setAnchorPoint({0, 0});
    // The view's own addChild() would hand the container to itself.
    Layer::addChild(container, 0, kNoTag);
}

void ScrollView::setViewSize(Size size) {
    m_viewSize = size;
    Node::setContentSize(size);
}

Size ScrollView::getContentSize() const {
    // Without a container, as early in init, the base class answers.
    return m_container ? m_container->getContentSize() : Layer::getContentSize();
}

void ScrollView::setContentSize(Size size) {
    if (m_container)
        m_container->setContentSize(size);
    else
        Layer::setContentSize(size);
}

bool ScrollView::isNodeVisible(Node* node) const {
    if (!node) return false;
    Size size = node->getContentSize();
    // Both boxes are compared in world space, so the node may lie at any depth. Its visible flag
    // is not looked at.
    Rect box = node->nodeToWorldTransform().apply(Rect(0, 0, size.width, size.height));
    return nodeToWorldTransform().apply(viewRect()).intersects(box);
}

// --- offset ---

void ScrollView::moveTo(Point offset) {
    m_container->setPosition(offset);
    if (m_delegate) m_delegate->scrollViewDidScroll(this);
}

void ScrollView::stopMoving() {
    unschedule(&ScrollView::glide);
    unschedule(&ScrollView::travel);
    // An empty journey counts as arrived, so settle() does not take up a cancelled one. A running
    // zoom and the measuring of the finger go on.
    m_travel = {};
}

bool ScrollView::isMoving() {
    return m_dragging || isScheduled(&ScrollView::glide) || isScheduled(&ScrollView::travel);
}

void ScrollView::settle() {
    // Speed from before the interruption is out of date. An unfinished journey goes on from where
    // it was; otherwise the content at most springs back from beyond an end.
    m_speed = {};
    if (m_travel.arrived())
        letGlide();
    else
        schedule(&ScrollView::travel);
}

void ScrollView::setContentOffset(Point offset, bool animated) {
    if (animated) return setContentOffsetInDuration(offset, kAnimatedScroll);
    stopMoving();
    moveTo(offset);
}

void ScrollView::setContentOffsetInDuration(Point offset, float seconds) {
    stopMoving();
    // Set after stopMoving(), which would clear it.
    m_travel = {getContentOffset(), offset, seconds};
    schedule(&ScrollView::travel);
}

void ScrollView::travel(float seconds) {
    Point place = m_travel.advance(seconds);
    // Unscheduled before moveTo(), because the delegate may start a new journey there and that one
    // must stay scheduled.
    if (m_travel.arrived()) unschedule(&ScrollView::travel);
    moveTo(place);
}

Point ScrollView::Journey::advance(float seconds) {
    // Sums of steps miss the end by a hair.
    constexpr float kTolerance = 1e-5f;
    elapsed += seconds;
    // With a duration of 0 this is true at once, so the division below is not reached.
    if (elapsed + kTolerance >= duration) {
        elapsed = duration;
        return to;
    }
    float left = 1 - elapsed / duration;
    // Fast at first, then slowing. From 0 to 100, half the time leaves a quarter of the way, which
    // gives 75.
    return to + (from - to) * (left * left);
}

Point ScrollView::minContainerOffset() const {
    Size content = m_container->getContentSize();
    // Depends on the zoom: a view 200 wide with content 300 wide at scale 2 gives -400. A positive
    // result means that the content is smaller than the view.
    return {m_viewSize.width - content.width * m_container->getScaleX(),
            m_viewSize.height - content.height * m_container->getScaleY()};
}

Point ScrollView::clampedOffset(Point offset) const {
    Point least = minContainerOffset();
    // Small content has a single allowed offset per axis: 0 across and, for a height of 100 in a
    // view of 200, 100 upwards, which puts it at the top.
    return {least.x < 0 ? std::clamp(offset.x, least.x, 0.f) : 0,
            least.y < 0 ? std::clamp(offset.y, least.y, 0.f) : least.y};
}

// --- zoom ---

void ScrollView::setZoomScale(float scale) {
    float before = getZoomScale();
    if (scale == before) return;
    Point middle = viewRect().center();
    Point offset = getContentOffset();
    m_container->setScale(scale);
    if (m_delegate) m_delegate->scrollViewDidZoom(this);
    // Scales the distance from the middle of the view to the corner. With the middle at 100 and
    // the offset at 0, going from scale 1 to 2 gives 100 - 100 * 2 = -100. A scale of 0 before has
    // no ratio, so the offset stays. No limit is applied here.
    if (before != 0) moveTo(middle - (middle - offset) * (scale / before));
}

void ScrollView::setZoomScaleInDuration(float scale, float seconds) {
    // A journey between two scales, carried in x alone.
    m_zoom = {{getZoomScale(), 0}, {scale, 0}, seconds};
    schedule(&ScrollView::zoom);
}

void ScrollView::zoom(float seconds) {
    float scale = m_zoom.advance(seconds).x;
    if (m_zoom.arrived()) unschedule(&ScrollView::zoom);
    setZoomScale(scale);
}

void ScrollView::setZoomRange(float smallest, float largest) {
    m_smallestZoom = smallest;
    // Keeps the range in order, as std::clamp() in pinch() requires.
    m_largestZoom = std::max(smallest, largest);
}

// --- touch ---

bool ScrollView::isInView(Touch* touch) const {
    return isHit(this, viewRect(), touch->getLocation());
}

Point ScrollView::fingerPlace() const {
    Point sum;
    for (auto& touch : m_touches) sum = sum + convertToNodeSpace(touch->getLocation());
    // Needs at least one finger, or it divides by zero.
    return sum * (1.f / m_touches.size());
}

float ScrollView::fingerDistance() const {
    return m_touches.size() < 2 ? 0 : (m_touches[0]->getLocation() - m_touches[1]->getLocation()).length();
}

/// Takes hold of the content where the fingers are now.
void ScrollView::grip() {
    if (m_touches.empty()) return;
    m_grip = fingerPlace();
    // Taken anew whenever the number of fingers changes; otherwise the mean would jump and the
    // content with it.
    m_gripDistance = fingerDistance();
    m_finger.start(m_grip);
}

bool ScrollView::onTouchBegan(Touch* touch, Event*) {
    // Nobody may have told the end of this finger's last touch.
    forgetTouch(touch);
    // A second finger is accepted just when there is a zoom range to use.
    size_t most = m_largestZoom > m_smallestZoom ? 2 : 1;
    if (!m_scrollEnabled || !isSeen() || m_touches.size() >= most || !isInView(touch)) return false;
    m_touches.push_back(touch);
    grip();
    // The second finger joins the drag under way, which keeps its first grip.
    if (m_touches.size() > 1) return true;
    stopMoving();
    m_firstGrip = m_grip;
    m_dragging = true;
    m_speed = {};
    schedule(&ScrollView::followFinger);
    return true;
}

bool ScrollView::runsAcross() const {
    Point way = m_grip - m_firstGrip;
    float x = std::abs(way.x), y = std::abs(way.y);
    // A tie counts as across, so a finger that has not left its place does not start a nested
    // view.
    if (m_direction == ScrollDirection::Horizontal) return y >= x;
    return m_direction == ScrollDirection::Vertical && x >= y;
}

void ScrollView::onTouchMoved(Touch* touch, Event*) {
    if (std::find(m_touches.begin(), m_touches.end(), touch) == m_touches.end()) return;
    Point before = m_grip;
    if (m_touches.size() > 1) pinch();
    // Updated even if the nested check below returns, so the distance held back is not made up in
    // one jump when the drag starts.
    m_grip = fingerPlace();
    if (m_nested && !m_touchMoved && runsAcross()) return;
    m_touchMoved = true;
    drag(m_grip - before);
}

/// Takes over from `wish` what a finger can move.
Point ScrollView::alongAxes(Point wish, Point rest) const {
    bool x = m_direction == ScrollDirection::Horizontal || m_direction == ScrollDirection::Both;
    bool y = m_direction == ScrollDirection::Vertical || m_direction == ScrollDirection::Both;
    return {x ? wish.x : rest.x, y ? wish.y : rest.y};
}

void ScrollView::drag(Point way) {
    Point from = getContentOffset(), to = from + way;
    // Clamped before alongAxes(), which then restores the axis that a finger cannot move, even if
    // it lies outside the limits.
    if (!m_bounceable) to = clampedOffset(to);
    to = alongAxes(to, from);
    if (to == from) return;
    // Whoever stops all movement, such as a reload, stops this too.
    if (!isScheduled(&ScrollView::followFinger)) {
        m_finger.start(m_grip);
        schedule(&ScrollView::followFinger);
    }
    // The finger wins over everything else that moves the content.
    stopMoving();
    moveTo(to);
}

void ScrollView::pinch() {
    float distance = fingerDistance();
    // Fingers going from 100 to 150 apart raise scale 1 to 1.5 if the range allows it. Fingers on
    // the same spot give no usable ratio.
    if (m_gripDistance > 0 && distance > 0)
        setZoomScale(std::clamp(getZoomScale() * distance / m_gripDistance, m_smallestZoom, m_largestZoom));
    // Kept up to date at the limits too, so that turning back has an effect at once.
    m_gripDistance = distance;
}

void ScrollView::followFinger(float seconds) {
    m_finger.follow(fingerPlace(), seconds);
}

void ScrollView::forgetTouch(Touch* touch) {
    // Compared by ID, since the same finger may come back as another Touch object.
    std::erase_if(m_touches, [&](auto& old) { return old->getID() == touch->getID(); });
    grip();
    if (!m_touches.empty()) return;
    unschedule(&ScrollView::followFinger);
    m_dragging = m_touchMoved = false;
}

void ScrollView::onTouchEnded(Touch* touch, Event*) {
    if (!m_dragging) return;
    // Measured before forgetTouch(), which takes the finger from the list and restarts the
    // measuring for those that remain.
    Point speed = m_touchMoved ? m_finger.atEnd(fingerPlace(), Director::shared().getFrameTime()) : Point();
    forgetTouch(touch);
    if (m_dragging) return;
    m_speed = alongAxes(speed, {});
    letGlide();
}

void ScrollView::onTouchCancelled(Touch* touch, Event*) {
    if (!m_dragging) return;
    forgetTouch(touch);
    // m_speed is still zero from the start of the touch, so this can only spring back and does not
    // carry on.
    if (!m_dragging) letGlide();
}

void ScrollView::letGlide() {
    if (m_speed.length() < kRestSpeed) m_speed = {};
    // A view that does not bounce is left where it lies, even if code has set it beyond an end.
    if (m_speed != Point{} || (m_bounceable && overshoot(getContentOffset()) != Point{}))
        schedule(&ScrollView::glide);
}

/// How far a finger has pulled the content past its ends.
Point ScrollView::overshoot(Point offset) const {
    return alongAxes(offset - clampedOffset(offset), {});
}

void ScrollView::glide(float seconds) {
    Point place = getContentOffset(), away = overshoot(place);
    seconds = std::min(seconds, kLongestGlide);
    // A frame of 0.01 s is 2.4 steps of 1/240 s, so it is cut into 3 equal ones.
    const float steps = std::max(1.f, std::ceil(seconds / kGlideStep));
    bool atRest = false;
    for (float i = 0; i < steps && !atRest; ++i) {
        glideAxis(place.x, m_speed.x, away.x, seconds / steps);
        glideAxis(place.y, m_speed.y, away.y, seconds / steps);
        away = overshoot(place);
        if (!m_bounceable) {
            if (away.x != 0) m_speed.x = 0;
            if (away.y != 0) m_speed.y = 0;
            // Puts the place back on the end and empties `away`, so that no spring acts in the
            // next step.
            place = place - std::exchange(away, {});
        }
        atRest = m_speed.length() < kRestSpeed && away.length() < kRestDistance;
    }
    if (atRest) unschedule(&ScrollView::glide);
    // At rest, the remainder of less than kRestDistance is taken off, so the content stops exactly
    // on its end.
    moveTo(atRest ? place - away : place);
}

// --- node ---

void ScrollView::addChild(Node* child) {
    m_container->addChild(child);
}
void ScrollView::addChild(Node* child, int zOrder) {
    m_container->addChild(child, zOrder);
}
void ScrollView::addChild(Node* child, int zOrder, int tag) {
    m_container->addChild(child, zOrder, tag);
}
void ScrollView::removeChild(Node* child, bool cleanup) {
    // The container is the view's real child, so it alone is removed by the base class.
    if (child && child == m_container) return Layer::removeChild(child, cleanup);
    m_container->removeChild(child, cleanup);
}
void ScrollView::removeAllChildrenWithCleanup(bool cleanup) {
    m_container->removeAllChildrenWithCleanup(cleanup);
}

void ScrollView::onEnter() {
    Layer::onEnter();
    // The flag is cleared before settle(), so one stay off the scene is followed up once.
    if (std::exchange(m_unsettled, false)) settle();
}

void ScrollView::onExit() {
    // Asked before the fingers are forgotten, since that clears m_dragging.
    m_unsettled = isMoving();
    while (!m_touches.empty()) forgetTouch(Ref<Touch>(m_touches.back()));
    Layer::onExit();
}

void ScrollView::visit() {
    if (!isVisible()) return;
    pushTransform();
    if (m_clipping) {
        ScissorClip clip;
        // The clip area is worked out in world space, after the view's own transform. If begin()
        // returns false the children are skipped, but end() is called either way.
        if (clip.begin(nodeToWorldTransform().apply(viewRect()))) visitChildren();
        clip.end();
    } else {
        visitChildren();
    }
    popTransform();
}

}  // namespace eng
