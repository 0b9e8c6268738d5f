/*
 * Carries what the campaign's wheel screens share: the layout, the wheel, its reactions to the
 * finger and the way in and out. The wheel asks for rows through `tableCellAtIndex`, which takes
 * them from the subclass's `rowAt` and marks the centre one. A touch first tilts `m_pNodeRotation`
 * with the pull, then letting the wheel run swings it back, and the stop brings the hint back.
 * `m_isTouching`, `m_isWheeling` and `m_farthestPull` link these steps.
 */
#include "scenes/game/pve/WheelScreen.h"

#include <cmath>
#include <limits>

#include "core/Log.h"
#include "managers/DataManager.h"
#include "model/pve/PveModel.h"
#include "scenes/game/Game.h"

using namespace eng;

namespace {

/// In degrees, at the farthest pull.
constexpr float kTilt = 25;
/// From this pull on, the hint that points past the end is hidden.
constexpr double kHintPull = 0.1;

}  // namespace

bool WheelScreen::init() {
    if (!DLayer::init() || !addLayout(this, "SN_ui/ccb/sn_map/SN_map", {rewardItemBoxLoader()}, kLayoutOrder))
        return false;
    m_highlight = resources()->getUIAnimate("pve_cell_ani");
    m_wheel = SNWheelView::create(nullptr, {640, 670});
    m_wheel->setDataSource(this);
    m_wheel->setWheelDelegate(this);
    m_pNodeContainer->addChild(m_wheel);

    hideAll({m_RushTimeT, m_pCoinTip});
    if (m_pBoxPlan) whenTapped(m_pBoxPlan->getTouchEvent(), this, &WheelScreen::onTouchEquip);
    whenTapped(m_pBtnElite, this, &WheelScreen::touchElite);
    whenTapped(m_pBtnWonder, this, &WheelScreen::callBackWonder);
    return true;
}

PveModel* WheelScreen::model() {
    return models()->getPveModel();
}

std::string WheelScreen::daysAndTime(uint32_t seconds) {
    return TimeUtil::getSeconds2String(int32_t(seconds), "%D:%H:%M:%S", ":", "%02d", true);
}

// --- rows ---

void WheelScreen::rotateTo(int position) {
    // Position 4 of 4 gives 0 and rests on the newest row; position 1 lies three rows on. A
    // position past the end turns negative, which the clamp brings back to the newest. Converting
    // before subtracting keeps the result signed.
    const float rowsAbove = float(rowCount()) - float(position);
    const Point newest = m_wheel->minContainerOffset();
    m_wheel->setContentOffset(m_wheel->clampedOffset(newest + Point{0, rowsAbove * kRowHeight}));
}

TableCell* WheelScreen::tableCellAtIndex(TableView*, unsigned index) {
    WheelCell* row = rowAt(index);
    if (row) showRowState(row, index);
    return row;
}

void WheelScreen::showRowState(WheelCell* row, unsigned index) {
    const bool isCenter = index == m_wheel->getCenterIdx();
    row->setIsCenter(isCenter);
    // The hint stays away from the touch until the wheel has stopped.
    row->showTouch(isCenter && !m_isTouching);
    if (isCenter) addArmatureToCell(row);
}

void WheelScreen::showRowStates() {
    // The cast holds because this wheel gets its rows from `rowAt`.
    for (TableCell* row : m_wheel->getCellsUsed()) showRowState(static_cast<WheelCell*>(row), row->getIdx());
}

void WheelScreen::addArmatureToCell(WheelCell* row) {
    // One highlight moves between the rows. It is left alone when already in place, as this runs
    // at every change of the centre.
    if (!m_highlight || m_highlight->getParent() == row) return;
    // Without cleanup, so that its running actions survive the move.
    m_highlight->removeFromParentAndCleanup(false);
    m_highlight->setPosition(m_highlightPlace);
    row->addChild(m_highlight);
}

// --- the wheel under the finger ---

void WheelScreen::SNWheelViewTouched(SNWheelView*) {
    m_isTouching = true;
    m_isWheeling = false;
    m_farthestPull = 0;
    // A swing still running from the last release would fight the tilt set by the new pull.
    m_pNodeRotation->stopAllActions();
    showRowStates();
}

void WheelScreen::SNWheelViewCenterIdxChanged(SNWheelView*, unsigned) {
    showRowStates();
}

void WheelScreen::SNWheelViewBouncePercent(SNWheelView*, float percent) {
    // Half a pull tilts by 12.5 degrees. Once the wheel runs, the rotation belongs to the swing.
    if (!m_isWheeling) m_pNodeRotation->setRotation(kTilt * percent);
    showIf(m_pNodeDraggingUp, percent <= kHintPull);
    showIf(m_pNodeDraggingDown, percent >= -kHintPull);
    // Keeps the extreme of the current direction: after 0.2, 0.6 and 0.4 it holds 0.6, and a
    // following -0.1 replaces it.
    if (percent * m_farthestPull < 0 || std::abs(percent) > std::abs(m_farthestPull))
        m_farthestPull = percent;
}

void WheelScreen::SNWheelViewStartWheeling(SNWheelView*, unsigned) {
    m_isWheeling = true;
    // Taken and reset together, so that one pull causes one swing.
    const float pull = std::exchange(m_farthestPull, 0);
    if (std::abs(pull) < std::numeric_limits<float>::epsilon()) return;
    // A full pull swings to -6.25 degrees, then to 6.25 and back to rest.
    const float swing = kTilt / 4 * pull;
    m_pNodeRotation->runAction(Sequence::create(
        {RotateTo::create(0.3f, -swing), RotateTo::create(0.2f, swing), RotateTo::create(0.1f, 0)}));
}

void WheelScreen::SNWheelViewStopWheeling(SNWheelView*, unsigned) {
    // Cleared before the rows are redrawn, or the centre row would not get its hint.
    m_isWheeling = m_isTouching = false;
    showRowStates();
}

// --- coming and going ---

void WheelScreen::showAsCurrent(MenuItem* tab) {
    enableIf(tab, false);
    selectIf(tab, true);
}

void WheelScreen::putAside(Node* node) {
    if (node) node->setPosition(node->getPosition() + kAside);
}

void WheelScreen::slideBack(Node* node, float seconds) {
    if (node) node->runAction(MoveBy::create(seconds, -kAside));
}

void WheelScreen::slideIn(Node* node, float seconds) {
    // The offset is added at once and taken off by a relative move, so the node ends where it
    // stood.
    putAside(node);
    slideBack(node, seconds);
}

void WheelScreen::slideAway(Node* node, Point to) {
    if (!node) return;
    // A slide-in that is still running would shift the node off its way out.
    node->stopAllActions();
    node->runAction(MoveTo::create(kExitTime, to));
}

void WheelScreen::leave(std::function<void(PveDelegate&)> next) {
    // A second tap must not start a second way out.
    setDTouchEnabled(false);
    slideAway(m_pNodeContainer, m_pNodeContainer->getPosition() + kAside);
    callAfter(this, kExitTime, [this, next = std::move(next)] {
        // `next` may take this screen off the scene and release it while the callback is running.
        Ref<WheelScreen> hold(this);
        // The screen may be shown again, and must then react to touches.
        setDTouchEnabled(true);
        if (m_pDelegate) next(*m_pDelegate);
    });
}

void WheelScreen::leaveForChapter(uint32_t cid) {
    leave([cid](PveDelegate& root) {
        const pve::ChapterInfo* chapter = model()->getChapterInfo(cid);
        // Set before the map view opens. Activity chapters keep the fight type that is already
        // set.
        if (!model()->isActivityChapter(chapter)) model()->setFightType(pve::kPveNormal);
        if (!chapter || !chapter->isUnlocked) return log("未解锁的关卡信息");
        root.showMapView(cid, true, false);
    });
}

// --- buttons ---

void WheelScreen::onTouchEquip(Object* sender) {
    // The tag is the chapter's id, put there by `RewardItemBox::setInfo`.
    if (m_pDelegate) m_pDelegate->showTouchItem(uint32_t(tagOf(sender)));
}

void WheelScreen::touchElite() {
    if (m_pDelegate) m_pDelegate->showEliteView();
}

void WheelScreen::callBackWonder() {
    game()->NavigateTo(navigation::kNavWonder);
}
