/*
 * Draws the wheel's rows and ties each to the record it shows. `follow` moves a reused row from
 * one record to the next and redraws it through the subclass's `updateView`; later posts from the
 * record do the same. Centre state and touch hint are set apart from this by the screen.
 */
#include "scenes/game/pve/WheelCell.h"

#include <algorithm>
#include <utility>

#include "scenes/game/pve/RewardItemBox.h"

bool WheelCell::init() {
    return TableCell::init() &&
           addLayout(this, "SN_ui/ccb/sn_map/SN_map_wheel_cell", {rewardItemBoxLoader()});
}

void WheelCell::follow(ValueObjcet* record, std::string_view notification) {
    // A row that was out of use is drawn anew: not every change of a record is posted.
    if (record == m_record && getParent()) return;
    // Otherwise the former record would go on redrawing a row that now shows another.
    if (m_record) m_record->removeAllObservers(this);
    m_record = record;
    if (!record) return;
    record->addObserver(this, &WheelCell::updateView, notification);
    updateView();
}

void WheelCell::setIsCenter(bool isCenter) {
    showIf(m_pImageNode, false);
    showIf(m_pAnimationNode, isCenter);
    for (Node* button : NodeList{m_pBtnChapter, m_pBtnMap, m_pBtnMapBoss}) {
        enableIf(button, isCenter);
        selectIf(button, isCenter);
    }
}

void WheelCell::showTouch(bool shown) {
    // The empty start value differs from both true and false, so the first call always takes
    // effect. Repeated calls end here and don't restart the animation.
    if (!m_pAnimateTouch || std::exchange(m_showsTouch, shown) == shown) return;
    m_pAnimateTouch->setVisible(shown);
    if (shown)
        m_pAnimateTouch->playAtIndex(0);
    else
        m_pAnimateTouch->stop();
}

void WheelCell::showLook(Look look) {
    showOnly(m_images, look);
    showOnly(m_animations, look);
}

void WheelCell::onTouchArrow() {
    if (m_record) open();
}

bool ChapterWheelCell::init() {
    if (!WheelCell::init()) return false;
    showOnly({m_pNodeChapter, m_pNodeMapInfo}, 0);
    return true;
}

void ChapterWheelCell::showChapter(bool isNewest) {
    const bool isPerfect = chapter()->greatNum >= chapter()->getMapCount();
    setLabel(m_pBMFChapterName, chapter()->name);
    // Newest goes before perfect, even when every map has its great result.
    showLook(isNewest ? kLookNew : isPerfect ? kLookPerfect : kLookWon);
}

bool MapWheelCell::init() {
    if (!WheelCell::init()) return false;
    showOnly({m_pNodeMapInfo, m_pNodeChapter}, 0);
    return true;
}

void MapWheelCell::showMap(bool isBoss, unsigned cost) {
    const uint8_t score = map()->score;
    setLabel(m_pBMFMapName, map()->name);
    // The flag serves as an index: false picks `m_pBtnMap`, true `m_pBtnMapBoss`.
    showOnly({m_pBtnMap, m_pBtnMapBoss}, isBoss);
    showFirst(m_pNodeStars, score);
    showIf(m_pStarBack, score != 0);
    // A score of 0 means not yet won; anything between that and the full grade is a plain win.
    showLook(score == 0 ? kLookNew : score < pve::MapInfo::kFullGrade ? kLookWon : kLookPerfect);
    setLabel(m_pBMFNeedPower, cost);
    // A negative rest is shown as 0.
    setLabel(m_pBMFRest, std::max<int64_t>(map()->getTimesLeft(), 0));
}
