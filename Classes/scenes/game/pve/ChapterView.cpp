/*
 * Puts a wheel of unlocked chapters before a map of the world and keeps the two in step. Wheel
 * rows run from the newest chapter to the oldest, so each event converts a row index to a chapter
 * id before it moves the map. Entering sets the panels aside, lets the map appear and then slides
 * the panels back; leaving fades the map and uncovers the chapter's picture. m_world holds the id
 * of the current chapter for all of these steps.
 */
#include "scenes/game/pve/ChapterView.h"

#include "managers/DataManager.h"
#include "model/pve/PveModel.h"

using namespace eng;

namespace {

constexpr float kEnterTime = 0.4f;
constexpr int kWorldOrder = 1;

class ChapterViewCell : public OwnedRow<ChapterViewCell, ChapterWheelCell, ChapterView> {
    void updateView() override {
        const PveModel* model = models()->getPveModel();
        const size_t unlocked = model->getUnlockedChapters()->count();
        // Marks the newest unlocked chapter while others are still locked: with 5 of 12 unlocked
        // that is chapter 5, with 12 of 12 none is marked.
        showChapter(chapter()->cid == unlocked && unlocked < model->getAllChapters()->count());
    }
    void open() override { m_owner->prepareToExit(chapter()->cid); }
};

}  // namespace

bool ChapterView::init() {
    if (!WheelScreen::init() || !(m_world = WorldMap::create(hostSize(m_pBackContainer)))) return false;
    m_world->setPosition(m_pBackContainer->getPosition());
    // Above the chapter picture, which is added later with the default order and would otherwise
    // cover the map.
    addChild(m_world, kWorldOrder);

    showIf({m_pNodeAllStar, m_pNodeBack, m_pNodeDrop, m_pNodeFame, m_pNodeDraggingDown, m_pNodeDraggingUp},
           false);
    enableIf(m_pBtnRush, false);
    showAsCurrent(m_pBtnPve);
    whenTapped(m_pTianqiBtn, this, &ChapterView::onOpenTianqi);
    m_wheel->reloadData();
    return true;
}

void ChapterView::onEnter() {
    WheelScreen::onEnter();
    prepareToEnter();
    model()->observeOnScene(this, &ChapterView::onChaptersUpdated, "pve chapters updated");
}

// --- what is shown ---

unsigned ChapterView::numberOfCellsInTableView(TableView*) {
    return unsigned(model()->getUnlockedChapters()->count());
}

WheelCell* ChapterView::rowAt(unsigned index) {
    auto row = m_wheel->reuseOrCreate<ChapterViewCell>(this);
    // Unlocked chapters are taken to be the first ones of the full list. With 5 rows, index 0
    // reads entry 4, which is chapter 5, and index 4 reads entry 0.
    if (row) row->updateCell(model()->getAllChapters()->at<pve::ChapterInfo>(rowCount() - 1 - index));
    return row;
}

void ChapterView::onChaptersUpdated() {
    // Done before the check, as the activity box is updated even while the chapters are not
    // synced.
    showActivity();
    if (!model()->isSynced) return;
    m_wheel->reloadData();
    // Opened before any chapter was known, the list starts at the newest.
    const int cid = m_world->getChapterId();
    rotateTo(cid > 0 ? cid : int(rowCount()));
}

void ChapterView::rotateTo(int cid) {
    m_world->setChapterId(cid);
    WheelScreen::rotateTo(cid);
    m_world->hideOtherAndName();
}

void ChapterView::updateChapter(pve::ChapterInfo* chapter) {
    if (!chapter) return;
    setLabel(m_pLblPlan, "%d/%d", chapter->pres, uint16_t(chapter->getMaxPrestige()));
    // With no award to show, the box keeps what it had.
    if (auto award = chapter->getAwardToShow()) m_pBoxPlan->setInfo(chapter, award->vipLevel);
}

void ChapterView::showActivity() {
    const bool isOpen = model()->isActivityShow() && model()->getActivityDownTime() > 0;
    showIf(m_pTianqiBox, isOpen);
    if (!isOpen) return;
    // When the time runs out, the box hides itself without waiting for an event.
    showCountdown(
        m_pActivityTime, model()->getActivityEndTs(), [this] { showIf(m_pTianqiBox, false); }, daysAndTime);
}

void ChapterView::showChapterPicture() {
    // The former picture has to leave the scene before its reference is overwritten, or it would
    // remain there as a child.
    if (m_chapterPicture) m_chapterPicture->removeFromParent();
    const pve::ChapterExtraInfo* extra = m_world->getExtraInfo();
    m_chapterPicture = extra ? resources()->getChapterIcon(extra->iconId) : nullptr;
    if (!m_chapterPicture) return;
    m_chapterPicture->setPosition(m_pNodeBg->getPosition());
    addChild(m_chapterPicture);
}

// --- the world follows the wheel ---

void ChapterView::SNWheelViewTouched(SNWheelView* wheel) {
    WheelScreen::SNWheelViewTouched(wheel);
    m_world->stopZooming();
}

void ChapterView::SNWheelViewCenterIdxChanged(SNWheelView* wheel, unsigned index) {
    WheelScreen::SNWheelViewCenterIdxChanged(wheel, index);
    // Only noted here; the map zooms in once the wheel has stopped.
    m_centerChanged = true;
}

void ChapterView::SNWheelViewStartWheeling(SNWheelView* wheel, unsigned index) {
    WheelScreen::SNWheelViewStartWheeling(wheel, index);
    // Turns the row back into an id: with 5 rows, index 1 is chapter 4.
    m_world->setChapterId(int(rowCount() - index));
    m_world->updateMapPos(0.2f);
}

void ChapterView::SNWheelViewStopWheeling(SNWheelView* wheel, unsigned index) {
    WheelScreen::SNWheelViewStopWheeling(wheel, index);
    m_world->zoomOutLater();
    // Reads the flag and clears it for the next turn. If the wheel comes to rest without a change
    // of centre, only the delayed zoom out remains.
    if (!std::exchange(m_centerChanged, false)) return;
    m_world->setChapterId(int(rowCount() - index));
    m_world->zoomIn();
    m_world->showAllWithName();
}

// --- coming and going ---

void ChapterView::prepareToEnter() {
    putAside(m_pNodeContainer);
    // Coming from the list of maps, the wheel is left in place; enterActionFinished tests the same
    // flag, so that only what was put aside slides back.
    if (!m_isFromMapList) putAside(m_pNodeWheel);
    showChapterPicture();
    m_world->appear(kEnterTime);
    // Waits as long as the map takes to appear, so the panels slide in after it.
    callAfter(this, kEnterTime, &ChapterView::enterActionFinished);
}

void ChapterView::enterActionFinished() {
    slideBack(m_pNodeContainer, 0.2f);
    if (!m_isFromMapList) slideBack(m_pNodeWheel, 0.1f);
    rotateTo(m_world->getChapterId());
}

void ChapterView::prepareToExit(uint32_t cid) {
    leaveForChapter(cid);
    m_world->vanish(kExitTime);
    // Built anew for the map's current chapter, to be seen as the world above it fades.
    showChapterPicture();

    // The picture stands as the list of maps will show it.
    const pve::ChapterInfo* chapter = model()->getChapterInfo(uint32_t(m_world->getChapterId()));
    Array maps;
    if (chapter && chapter->isSynced) model()->getUnlockedMapsByChapterId(chapter->cid, &maps);
    const auto* newest = as<pve::MapInfo>(maps.last());
    // Without synced maps or without a picture, the default scale and position stay.
    if (!newest || !m_chapterPicture) return;
    m_chapterPicture->setScale(newest->scale);
    // Shifts the picture against the spot of the newest map: with the node at (320, 480) and a
    // spot of (50, 20) it stands at (270, 460).
    m_chapterPicture->setPosition(m_pNodeBg->getPosition() - newest->getSpot());
}

void ChapterView::onOpenTianqi() {
    if (m_pDelegate) m_pDelegate->showTianqiChapterView();
}
