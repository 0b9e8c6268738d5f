/*
 * Draws the world map and moves it between a far view and a near view of the current chapter.
 * Zooming in changes the scale frame by frame and recentres the map after each step. Zooming out,
 * which can be delayed, first records the whole way and then covers it in shares per frame. The
 * chapter must be set before the calls that show or centre it, since its building and position are
 * looked up each time. appear and vanish use actions instead, for the change to and from a
 * chapter.
 */
#include "scenes/game/pve/WorldMap.h"

#include <algorithm>

#include "managers/DataManager.h"
#include "model/pve/PveModel.h"

using namespace eng;

namespace {

/// The view of the whole world.
constexpr float kFarScale = 0.6f;
constexpr Point kFarOffset{-120, 0};
constexpr float kNearScale = 1.5f;
/// The world grows to this while it gives way to a chapter.
constexpr float kDiveScale = 2;
/// A twentieth in a sixtieth of a second.
constexpr float kZoomInSpeed = 3;
constexpr float kZoomOutTime = 0.2f, kNearTime = 3;
// A smaller way than this is not animated; updateScaleMin jumps to the end.
constexpr float kNoticeableScale = 0.01f;
constexpr Point kFocus{320, 640};
constexpr int kZoomOutTag = 1;

/// Makes it a neighbour of `place`, at that one's position.
void putBeside(Node* node, Node* place, Point offset = {}) {
    node->setPosition(place->getPosition() + offset);
    if (Node* parent = place->getParent()) parent->addChild(node);
}

}  // namespace

bool WorldMap::initWithSize(Size viewSize) {
    if (!Node::init() || !(m_map = readLayout(this, "SN_ui/ccb/sn_map/SN_map_bg"))) return false;
    m_view = ScrollView::create(viewSize, m_map);
    // The player's finger must not move the map, as the zooming code sets the offset itself.
    m_view->setScrollEnabled(false);
    m_view->setContentOffset(kFarOffset);
    addChild(m_view);
    for (const auto* row : {&m_pMapBuilds, &m_pMapNames, &m_pNodeArrows}) hideAll(*row);
    m_marker = resources()->getUIAnimate("pve_building_center");
    return true;
}

const pve::ChapterExtraInfo* WorldMap::getExtraInfo() const {
    return models()->getPveModel()->getChapterExtraInfo(uint32_t(m_chapterId));
}

// --- buildings ---

size_t WorldMap::currentBuilding() const {
    const pve::ChapterExtraInfo* extra = getExtraInfo();
    // A styleIndex of 3 gives 2, the third building. A chapter without a place gives 29, one past
    // the last index, so no building matches.
    return extra && extra->styleIndex > 0 ? size_t(extra->styleIndex - 1) : kBuildings;
}

void WorldMap::placeMarker() {
    if (!m_marker) return;
    // The marker has to leave its old parent before it gets a new one. Passing false keeps its
    // animation running, and m_marker keeps it alive even if no anchor is found.
    m_marker->removeFromParentAndCleanup(false);
    if (Node* anchor = m_pNodeArrows[currentBuilding()]) putBeside(m_marker, anchor, {0, -20});
}

void WorldMap::hideOtherAndName() {
    showOnly(m_pMapBuilds, int64_t(currentBuilding()));
    hideAll(m_pMapNames);
    placeMarker();
}

void WorldMap::showAllWithName() {
    // The first building stands for chapter 1, and the number grows with each building, shown or
    // hidden.
    for (uint32_t cid = 1; Node * building : m_pMapBuilds) {
        const pve::ChapterInfo* chapter = models()->getPveModel()->getChapterInfo(cid++);
        showIf(building, chapter && chapter->isUnlocked);
    }
    showOnly(m_pMapNames, int64_t(currentBuilding()));
    placeMarker();

    if (m_chapterAnimation) m_chapterAnimation->removeFromParent();
    Node* building = m_pMapBuilds[currentBuilding()];
    if (!building) return;
    // A building was found, so the chapter has extra info and the pointer is not null here.
    m_chapterAnimation = resources()->getUIAnimate(format("chapter_ani_%d", getExtraInfo()->animationId));
    if (!m_chapterAnimation) return;
    m_chapterAnimation->setScale(0.8f);
    putBeside(m_chapterAnimation, building);
}

// --- moving ---

void WorldMap::updateMapPos(float seconds) {
    const pve::ChapterExtraInfo* extra = getExtraInfo();
    if (!extra) return;
    // The table counts in half points.
    const Point offset = m_view->clampedOffset(kFocus - extra->position * (m_map->getScale() / 2));
    if (seconds > 0)
        m_view->setContentOffsetInDuration(offset, seconds);
    else
        m_view->setContentOffset(offset);
}

void WorldMap::updateScale(float seconds) {
    // From 0.6 to 1.5 at 3 per second takes 0.3 seconds. min stops the last step at the limit, and
    // the call after it ends the schedule.
    if (m_map->getScale() >= kNearScale) return unschedule(&WorldMap::updateScale);
    m_map->setScale(std::min(m_map->getScale() + kZoomInSpeed * seconds, kNearScale));
    // The offset depends on the scale, so it has to be worked out again after every step to keep
    // the chapter in focus.
    updateMapPos(0);
}

void WorldMap::zoomOutLater() {
    callAfter(this, kNearTime, &WorldMap::scaleToMin, kZoomOutTag);
}

void WorldMap::stopZooming() {
    // The waiting time is an action and the zooming itself a schedule, so both have to be stopped.
    stopActionByTag(kZoomOutTag);
    unscheduleAll();
}

void WorldMap::scaleToMin() {
    // Zooming in must end first, or both updates would set the scale in turn.
    unscheduleAll();
    m_offsetWay = kFarOffset - m_view->getContentOffset();
    m_scaleWay = kFarScale - m_map->getScale();
    schedule(&WorldMap::updateScaleMin);
}

void WorldMap::updateScaleMin(float seconds) {
    // From 1.5 the way is -0.9. A frame of 0.05 seconds is a quarter of the time and brings the
    // scale to 1.275; the offset covers the same share, so both arrive together.
    const float part = seconds / kZoomOutTime, scale = m_map->getScale() + part * m_scaleWay;
    if (m_scaleWay < -kNoticeableScale && scale > kFarScale) {
        m_map->setScale(scale);
        return m_view->setContentOffset(m_view->getContentOffset() + m_offsetWay * part);
    }
    unschedule(&WorldMap::updateScaleMin);
    // Set exactly, because the last step may overshoot and the shares may not add up precisely.
    m_map->setScale(kFarScale);
    m_view->setContentOffset(kFarOffset);
    hideOtherAndName();
}

void WorldMap::appear(float seconds) {
    m_map->setScale(kDiveScale);
    m_map->runAction(ScaleTo::create(seconds, kFarScale));
    m_pSprBack->setOpacity(0);
    m_pSprBack->runAction(FadeTo::create(seconds, 255));
}

void WorldMap::vanish(float seconds) {
    // A zoom still running or waiting would work against the scaling below.
    stopZooming();
    m_map->runAction(ScaleTo::create(seconds, kDiveScale));
    auto fade = [&](Node* node) {
        if (node && node->isVisible()) node->runAction(FadeTo::create(seconds, 0));
    };
    fade(m_pSprBack);
    fade(m_marker);
    for (Node* building : m_pMapBuilds) fade(building);
}
