/*
 * Puts the unlocked chapters of an activity on the shared wheel, the newest in the first row, and
 * offers the activity's award. Rows are counted by the unlocked chapters but read from the list of
 * all, so the unlocked ones must come first in that list. `m_position` counts from the oldest
 * chapter and brings the wheel back after a reload. The award's button is set on entering, when
 * the last chapter changes and once the award is taken.
 */
#include "scenes/game/pve/TianqiChapterView.h"

#include "managers/DataManager.h"
#include "managers/GamePosts.h"
#include "model/pve/PveModel.h"
#include "network/HttpClient.h"

using namespace eng;

namespace {

/// The lower digits of a chapter's id are its position in its activity.
constexpr uint32_t kPositions = 10000;

/// Counts down to the day on which its chapter opens.
class TianqiChapterViewCell : public OwnedRow<TianqiChapterViewCell, ChapterWheelCell, TianqiChapterView> {
    // Midnight at the start of the opening day, reckoned from the server's time.
    uint32_t openingTime() const {
        return TimeUtil::getTimeToFuture(serverTime(), int(chapter()->openYear), int(chapter()->openMonth),
                                         int(chapter()->openDay), 0, 0, 0);
    }
    // A year of 0 means that no date is set, and the chapter counts as open.
    bool isAhead() const { return chapter()->openYear != 0 && secondsUntil(openingTime()) > 0; }

    void updateView() override {
        const PveModel* model = models()->getPveModel();
        // An id ending in 0003 gives position 3. With 3 of 5 chapters unlocked that is the newest;
        // with 3 of 3 none is, because no other is to come.
        const size_t position = chapter()->cid % kPositions;
        showChapter(position == model->getUnlockedActivityChapters()->count() &&
                    position != model->getActivityChapters()->count());
        showIf(m_pActivityBox, isAhead());
        // Rows are reused, so a countdown started for another chapter may still be running here.
        if (!isAhead()) return stopCountdown(m_pActivityTime);
        showCountdown(m_pActivityTime, openingTime(), nullptr, WheelScreen::daysAndTime);
    }
    void open() override {
        if (isAhead()) return tip("MapActivityTime");
        m_owner->prepareToExit(chapter()->cid);
    }

    Member<Node> m_pActivityBox{this, "m_pActivityBox"};
    Member<Node> m_pActivityTime{this, "m_pActivityTime"};
};

}  // namespace

bool TianqiChapterView::init() {
    // Creates the wheel, which is filled at the end of this method.
    if (!WheelScreen::init()) return false;
    showIf({m_pNodeAllStar, m_pNodeBack, m_pNodeDrop, m_pNodeFame, m_pNodeDraggingDown, m_pNodeDraggingUp,
            m_pChapterNormal, m_pActivityAward, m_pTianqiBox},
           false);
    showIf(m_pChapterActivity, true);
    enableIf(m_pBtnElite, false);
    enableIf(m_pBtnRush, false);
    whenTapped(m_pBtnPve, this, &TianqiChapterView::callBackChapter);
    whenTapped(m_pBtnActivityAward, this, &TianqiChapterView::getActivityAward);
    m_wheel->reloadData();
    return true;
}

void TianqiChapterView::onEnter() {
    WheelScreen::onEnter();
    if (model()->getActivityID() > 0) {
        prepareToEnter();
        setActivityAwardBtn();
    }
    // Observed even without an activity, so that chapters which arrive later still fill the wheel.
    model()->observeOnScene(this, &TianqiChapterView::onChaptersUpdated, "pve chapters updated");
}

void TianqiChapterView::prepareToEnter() {
    fill(m_pNodeBg, Sprite::create("SN_ui/huodongfuben/pveActivity1.png"));
    if (Sprite* title = Sprite::create("SN_ui/huodongfuben/huodongfuben_title1.png")) {
        // Lowered by half of the missing height: a shortfall of 100 puts the title at 250.
        title->setPosition({0, 300 - heightShortfall() / 2});
        m_pNodeBg->addChild(title);
    }
    // A zoom left from an earlier entry would pull against the new one.
    m_pNodeBg->stopAllActions();
    m_pNodeBg->setScale(2);
    m_pNodeBg->runAction(ScaleTo::create(0.4f, 1));

    slideIn(m_pNodeContainer, 0.2f);
    if (!m_isFromActivityMapList) slideIn(m_pNodeWheel, 0.1f);
    rotateTo(m_position);
}

// --- rows ---

unsigned TianqiChapterView::numberOfCellsInTableView(TableView*) {
    return unsigned(model()->getUnlockedActivityChapters()->count());
}

WheelCell* TianqiChapterView::rowAt(unsigned index) {
    auto row = m_wheel->reuseOrCreate<TianqiChapterViewCell>(this);
    // Rows run against the list: with 4 unlocked, row 0 shows entry 3 and row 3 shows entry 0.
    if (row) row->updateCell(model()->getActivityChapters()->at<pve::ChapterInfo>(rowCount() - 1 - index));
    return row;
}

void TianqiChapterView::onChaptersUpdated() {
    // The last chapter decides on the award, and its maps may still be on their way.
    if (auto* last = as<pve::ChapterInfo>(model()->getActivityChapters()->last()))
        last->listenOnScene(this, &TianqiChapterView::setActivityAwardBtn, "pve chapter updated");
    // Until the chapters are synced the rows stay as they are; the listener above is set all the
    // same.
    if (!model()->isSynced) return;
    m_wheel->reloadData();
    rotateTo(m_position);
}

void TianqiChapterView::rotateTo(int position) {
    // Kept as given, even beyond the rows; the base class limits only the wheel's offset.
    m_position = position;
    WheelScreen::rotateTo(position);
}

void TianqiChapterView::SNWheelViewStartWheeling(SNWheelView* wheel, unsigned index) {
    WheelScreen::SNWheelViewStartWheeling(wheel, index);
    // The inverse of the base's `rotateTo`. Row 1 of 4 is position 3; once a fifth chapter opens,
    // position 3 is row 2, which is the same chapter.
    m_position = int(rowCount() - index);
}

void TianqiChapterView::SNWheelViewStopWheeling(SNWheelView* wheel, unsigned index) {
    WheelScreen::SNWheelViewStopWheeling(wheel, index);
    m_position = int(rowCount() - index);
}

// --- buttons ---

void TianqiChapterView::callBackChapter() {
    if (m_pDelegate) m_pDelegate->showChapterView();
}

void TianqiChapterView::setActivityAwardBtn() {
    const bool isReady = model()->isCanGetActivityAward();
    showIf(m_pActivityAward, false);
    showIf(m_pActivityAwardAni, isReady);
    if (isReady)
        m_pActivityAwardAni->playAtIndex(0);
    else
        m_pActivityAwardAni->stop();
}

void TianqiChapterView::getActivityAward() {
    gameServer()->getPveActivityAward({this, &TianqiChapterView::activityAwardCallBak});
}

void TianqiChapterView::activityAwardCallBak(const Json::Value& request, const Json::Value& answer) {
    if (!succeeded(answer)) return;
    // Noted locally first, since the button's state is read back from the model.
    model()->setActivityAwardState(1);
    setActivityAwardBtn();
    showDrops(request);
}
