/*
 * Fills the wheel with the unlocked elite maps when the model reports them updated, and keeps the
 * picture, the first-win mark and the rewards in step with the centre map. A tap on a cell asks
 * the root screen to start the fight, while callBackRush gathers the maps that qualify and hands
 * them to an EliteSweep.
 */
#include "scenes/game/pve/PveElite.h"

#include "managers/DataManager.h"
#include "model/pve/PveModel.h"

using namespace eng;

namespace {

class PveEliteCell : public OwnedRow<PveEliteCell, MapWheelCell, PveElite> {
    void updateView() override {
        showOnly({m_pPowerMark, m_pStepsMark}, 0);
        showMap(map()->mapStyle == pve::MapInfo::kStyleBoss, map()->powerCost);
    }
    void open() override {
        if (map()->getTimesLeft() <= 0) return tip("$errorcode2204");
        if (!map()->isEliteLoaded) return tip("eliteInfoError2", map()->cid);
        // Stored before the fight, so that onMapsUpdated can turn the wheel back to this chapter
        // afterwards.
        models()->getPveModel()->setLaseEliteID(int32_t(map()->cid));
        if (PveDelegate* root = m_owner->getDelegate()) root->startExploreRequest(map()->mid);
    }
};

}  // namespace

bool PveElite::init() {
    if (!MapWheelScreen::init()) return false;
    m_highlightPlace = {260, 64};
    hideAll({m_pNodeAllStar, m_pNodeFame, m_pNodeBack, m_pNodeQiyu});
    showIf(m_pCoinTip, true);
    showAsCurrent(m_pBtnElite);
    whenTapped(m_pBtnPve, this, &PveElite::callBackPve);
    return true;
}

void PveElite::onEnter() {
    MapWheelScreen::onEnter();
    model()->observeOnScene(this, &PveElite::onMapsUpdated, "pve elites updated");
    slideIn(m_pNodeWheel, 0.4f);
}

WheelCell* PveElite::rowAt(unsigned index) {
    auto row = m_wheel->reuseOrCreate<PveEliteCell>(this);
    if (row) row->updateCell(m_maps.at<pve::MapInfo>(index));
    return row;
}

void PveElite::onMapsUpdated() {
    Array maps;
    model()->getUnlockedElite(&maps);
    showMaps(maps);
    // Turning the wheel need not change the centre, and then no index change would refresh the
    // rewards, so it is done here as well.
    updateDropInfo();
    // Each chapter has one elite map, so the chapter's id is its position.
    if (model()->getLaseEliteID() > 0)
        rotateTo(model()->getLaseEliteID());
    else
        rotateToNewest();
}

void PveElite::SNWheelViewCenterIdxChanged(SNWheelView* wheel, unsigned index) {
    MapWheelScreen::SNWheelViewCenterIdxChanged(wheel, index);
    updateDropInfo();
}

void PveElite::updateDropInfo() {
    const pve::MapInfo* map = centerMap();
    if (!map) return;
    const pve::ChapterExtraInfo* extra = model()->getChapterExtraInfo(map->cid);
    // Without extra data the chapter's own id serves as the picture's.
    showChapterPicture(extra ? extra->iconId : int(map->cid));
    if (m_chapterPicture) m_chapterPicture->runAction(FadeIn::create(0.2f));
    lookAt(*map);
    showIf(m_pEliteFirst, !map->isWon());
    setLabel(m_pEliteGold, map->eliteGold);
    setLabel(m_pEliteCoin, map->eliteCoin);
    showDrops(*map, model()->getEliteDrop(map->cid), true);
}

void PveElite::callBackPve() {
    leave([](PveDelegate& root) { root.showChapterView(); });
    for (Node* node : NodeList{m_pJuqingNode, m_pQiyuNode}) slideAway(node, {0, 200});
    slideAway(m_pNodeDrop, {0, -1500});
    slideAway(m_pCoinTip, {0, -820});
}

void PveElite::callBackRush() {
    if (!maySweep("sweep_elitemap_VIP")) return tip("EliteMapTips1");
    EliteSweep::Maps queue;
    // Takes only maps that are loaded, won before and have tries left: of three loaded maps, a won
    // one with 0 left, an unbeaten one and a won one with 2 left, just the last is queued.
    for (pve::MapInfo* map : m_maps.each<pve::MapInfo>())
        if (map->getTimesLeft() > 0 && map->isEliteLoaded && map->isWon()) queue.push_back(map);
    if (queue.empty()) return tip("EliteMapTips2");
    // The member keeps the sweep alive after this method returns.
    m_sweep = make<EliteSweep>(this, std::move(queue));
    m_sweep->start();
}
