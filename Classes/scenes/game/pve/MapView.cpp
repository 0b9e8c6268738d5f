/*
 * Shows the unlocked maps of one chapter on a wheel, with the chapter's picture behind them and
 * the awards around them. setChapterInfo() and onEnter() both observe the chapter, and its updates
 * go through onMapsUpdated(), which rebuilds the rows and turns the wheel. The map in the centre
 * decides which drops are shown and where the background looks. The ways out hand leave() the
 * delegate call to make and start the exit animations beside it; sweeping goes to the delegate
 * once its conditions are met.
 */
#include "scenes/game/pve/MapView.h"

#include <algorithm>

#include "managers/DataManager.h"
#include "model/ConfigModel.h"
#include "model/pve/PveModel.h"
#include "model/user/UserModel.h"

using namespace eng;

namespace {

constexpr float kEnterTime = 0.4f, kPanTime = 0.5f;
/// The chapter's picture grows by this while it gives way to a map.
constexpr float kDiveScale = 1.5f;

class MapViewCell : public OwnedRow<MapViewCell, MapWheelCell, MapView> {
    void updateView() override {
        showMap(map()->chapter && map()->chapter->lastMapId == map()->mid, map()->steps);
    }
    void open() override {
        // A map with no explorations left is not opened; the tap asks the delegate to play it once
        // more instead.
        if (map()->getTimesLeft() > 0) return m_owner->prepareToExitForMap(*map());
        if (PveDelegate* root = m_owner->getDelegate()) root->playOnceMore(map()->mid);
    }
};

}  // namespace

bool MapView::init() {
    if (!MapWheelScreen::init()) return false;
    showAsCurrent(m_pBtnPve);
    return true;
}

void MapView::setChapterInfo(pve::ChapterInfo* chapter) {
    // The old chapter is released first, or its updates would still reach this screen. A null
    // chapter ends here, with nothing observed.
    if (m_chapter) m_chapter->removeAllObservers(this);
    m_chapter = chapter;
    if (!chapter) return;
    model()->showStateOf(chapter).chapterId = int32_t(chapter->cid);
    chapter->addObserver(this, &MapView::onMapsUpdated, "pve chapter updated");
    onMapsUpdated();
}

void MapView::onEnter() {
    MapWheelScreen::onEnter();
    model()->listenOnScene(this, &MapView::onMapsUpdated, "pve chapters updated");
    models()->getUserModel()->observeOnScene(this, &MapView::onRushUpdated, "pve rush time");
    if (!m_chapter) return;
    gameCenter()->listenOnScene(this, &MapView::showAwards, "user viplevelup");
    model()->getMaps(m_chapter->cid);
    // onExit() removes this observer, so each entry has to add it again.
    m_chapter->addObserver(this, &MapView::onMapsUpdated, "pve chapter updated");
    enableIf(m_pBtnElite, !isActivity());
    // Has to run before prepareToEnter(): it creates the chapter's picture that is animated there,
    // and it empties m_pNodeBg, which would also remove the battlefield added there.
    updateView();
    prepareToEnter();
}

void MapView::onExit() {
    if (m_chapter) m_chapter->removeAllObservers(this);
    MapWheelScreen::onExit();
}

bool MapView::isActivity() const {
    return model()->isActivityChapter(m_chapter);
}

pve::MapInfo* MapView::lastShownMap() const {
    return model()->getMapInfo(uint32_t(model()->showStateOf(m_chapter).mapId));
}

// --- what is shown ---

WheelCell* MapView::rowAt(unsigned index) {
    auto row = m_wheel->reuseOrCreate<MapViewCell>(this);
    if (row) row->updateCell(m_maps.at<pve::MapInfo>(index));
    return row;
}

void MapView::onMapsUpdated() {
    if (!m_chapter) return;
    updateView();
    if (!m_isFromMapInfo) return rotateToNewest();
    // The rows run in reverse order of the model's list. With 10 maps, row 3 gives 10 - 3 = 7 and
    // row 0 gives 10; a negative index, for a map not found, counts as row 0.
    rotateTo(int(m_maps.count()) - std::max(m_maps.indexOf(lastShownMap()), 0));
}

void MapView::updateView() {
    const pve::ChapterExtraInfo* extra = model()->getChapterExtraInfo(m_chapter->cid);
    // Activity chapters, and those without extra info, use their own id for the picture.
    showChapterPicture(isActivity() || !extra ? int(m_chapter->cid) : extra->iconId);
    // Until the chapter is synced just its picture is shown; a later update runs this again and
    // fills in the rest.
    if (!m_chapter->isSynced) return;

    Array maps;
    model()->getUnlockedMapsByChapterId(m_chapter->cid, &maps);
    showMaps(maps);
    showAwards();
    // Asked for after showMaps(), so that the drops and the background follow the new rows and not
    // the old ones.
    if (const pve::MapInfo* map = centerMap()) {
        updateDropInfo(*map);
        lookAt(*map);
    }
}

void MapView::showAwards() {
    if (!m_chapter) return;
    const bool hasAllStars = m_chapter->canGetAllStarReward();
    setLabel(m_pLblPlan, "%d/%d", m_chapter->pres, m_chapter->getMaxPrestige());
    setLabel(m_pCurrentProgress, "%d/%d", m_chapter->greatNum, m_chapter->getMapCount());
    enableIf(m_pBtnAllStar, hasAllStars);
    // Disappears once gradeAward is set. Before that the button is enabled only while the award
    // can be claimed.
    showIf(m_pNodeAllStar, !m_chapter->gradeAward);
    showIf(m_pButtonAnimationNode, hasAllStars);
    showIf(m_pButtonAnimationSW, m_chapter->canGetPrestigeReward());
    showIf(m_pButtonImageNode, true);
    if (hasAllStars) postToGame("pve get 3 star");
    if (auto award = m_chapter->getAwardToShow()) m_pBoxPlan->setInfo(m_chapter, award->vipLevel);
}

void MapView::updateDropInfo(const pve::MapInfo& map) {
    // The chapter's last map counts as the boss map and gets the other drop background.
    showDrops(map, model()->getChapterDrop(m_chapter->cid), map.mid == m_chapter->lastMapId);
}

void MapView::SNWheelViewCenterIdxChanged(SNWheelView* wheel, unsigned index) {
    MapWheelScreen::SNWheelViewCenterIdxChanged(wheel, index);
    const pve::MapInfo* map = centerMap();
    if (!map || !m_chapter) return;
    updateDropInfo(*map);
    // lookAt() stops a pan still under way, so turning the wheel quickly leads to the latest map.
    lookAt(*map, kPanTime);
}

// --- coming and going ---

void MapView::addScenePicture(const pve::MapInfo& map, float scale) {
    Sprite* scene = resources()->getSceneIcon(int(map.cid));
    if (!scene) return;
    // lookAt() shifts the node by minus the map's spot. Adding the spot here cancels that, so once
    // the node rests on this map the scene lies 200 below the node's original place.
    scene->setPosition((Point{0, -200} + map.getSpot()) * scale);
    scene->setScale(scale);
    m_pNodeBg->addChild(scene);
}

void MapView::prepareToEnter() {
    slideIn(m_pNodeContainer, kEnterTime);
    // Coming from the chapter, the container alone slides in here. The wheel's slide and the
    // change from battlefield to chapter picture are for the other ways in.
    if (m_isFromChapter) return;
    slideIn(m_pNodeWheel, kEnterTime);
    if (const pve::MapInfo* map = lastShownMap()) addScenePicture(*map, 1);
    if (!m_chapterPicture) return;
    // Starts from the state in which prepareToExitForMap() leaves the picture, large and
    // transparent, and runs back to normal.
    m_chapterPicture->setScale(kDiveScale);
    m_chapterPicture->setOpacity(0);
    m_chapterPicture->runAction(
        Parallel::create({ScaleTo::create(kEnterTime, 1), FadeIn::create(kEnterTime)}));
}

void MapView::prepareToExitForMap(const pve::MapInfo& map) {
    // Captures the id and not the reference, so the call does not depend on the map still being
    // there when it runs.
    leave([this, mid = map.mid](PveDelegate& root) {
        root.showMapInfoView(mid);
        fill(m_pNodeBg, nullptr);
    });
    slideAway(m_pNodeWheel, m_pNodeWheel->getPosition() + kAside);
    // The picture becomes a child of the zoomed node, so it takes the inverse: at a zoom of 1.25
    // it gets 0.8, and 1.25 * 0.8 = 1 shows it at its normal size. A zoom of 0 has no inverse and
    // is skipped.
    if (const float zoom = m_pNodeBg->getScale(); zoom != 0) addScenePicture(map, 1 / zoom);
    if (!m_chapterPicture) return;
    // The entry animation may still be running and would work against this one on the same scale
    // and opacity.
    m_chapterPicture->stopAllActions();
    m_chapterPicture->runAction(
        Parallel::create({ScaleTo::create(kExitTime, kDiveScale), FadeOut::create(kExitTime)}));
}

void MapView::onTouchArrow() {
    if (!m_chapter) return;
    // The chapter's id and kind are fixed now, so a later change of m_chapter does not alter where
    // this leads.
    leave([cid = m_chapter->cid, toActivity = isActivity()](PveDelegate& root) {
        if (toActivity)
            root.showTianqiChapterView(cid, true);
        else
            root.showChapterView(cid, true);
    });
    for (Node* node : NodeList{m_pNodeJindu, m_pButtonImageNode}) slideAway(node, {-300, 0});
    for (Node* node : NodeList{m_pNodeBack, m_pNodeQiyu}) slideAway(node, {300, 0});
    for (Node* node : NodeList{m_pJuqingNode, m_pQiyuNode}) slideAway(node, {0, 200});
    slideAway(m_pNodeFame, {0, 300});
    slideAway(m_pNodeDrop, {0, -1500});
}

void MapView::callBackAllStar() {
    if (m_pDelegate && m_chapter) m_pDelegate->getGradeAward(m_chapter->cid);
}

// --- sweeping ---

void MapView::callBackRush() {
    const pve::MapInfo* map = centerMap();
    if (!map) return;
    // The checks go from the map to the player: a win, then the VIP level or privilege, then the
    // cool-down. The sweep is requested only when none of them stops it.
    if (!map->isWon()) return tip("MapScoreZero");
    if (!maySweep("PVE_RUSH_MIN_VIPLEV")) return postToGame("not enough vip level");
    if (player()->getRushCD() > 0) return offerToClearCoolDown();
    if (m_pDelegate) m_pDelegate->rushMap(map->mid);
}

void MapView::offerToClearCoolDown() {
    const uint32_t vipLevel = configUnsigned("PVE_RUSH_MIN_USEPOINT_VIPLEV"),
                   cost = player()->getRushCDCost();
    // The level is tested before the price, so a player below it gets the notice with both
    // numbers, whatever points he has.
    if (player()->getVipLevel() < vipLevel)
        return postToGame("not enough vip level",
                          String::create(tr("VIP%dUserCanUse%dMoneyClearRushCD", vipLevel, cost)));
    if (lacksPoints(cost)) return;
    if (m_pDelegate) m_pDelegate->clearRushCD();
}

void MapView::onRushUpdated() {
    const int32_t seconds = player()->getRushCD();
    showIf(m_RushTimeT, seconds > 0);
    // Leaves before the cast below, where a negative number of seconds would turn into a huge
    // unsigned one.
    if (seconds <= 0) return stopCountdown(m_RushTimeT);
    // The countdown takes an end time, not a duration: 90 seconds left become the server's time
    // plus 90.
    showCountdown(
        m_RushTimeT, serverTime() + uint32_t(seconds), [this] { showIf(m_RushTimeT, false); },
        [](uint32_t left) { return TimeUtil::getSeconds2String(int32_t(left), "%M:%S"); });
}
