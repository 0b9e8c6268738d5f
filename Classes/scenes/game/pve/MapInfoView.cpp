/*
 * Shows one map and leads the player through its steps. setMapInfo() stores the map with its
 * chapter, fills the view and observes both; their updates run through onMapInfoUpdated(), which
 * either redraws or hands over to the delegate. A tap to explore plays the walk first, and
 * exploreEnd() then asks the delegate for the step, or offers the fight if the last step is next.
 * Subscriptions belong to the current map and chapter, so unbinding() has to run before these
 * change and when the view leaves.
 */
#include "scenes/game/pve/MapInfoView.h"

#include <algorithm>

#include "managers/DataManager.h"
#include "model/SoundModel.h"
#include "model/pve/PveModel.h"
#include "model/settlement/SettlementModel.h"
#include "model/user/UserModel.h"
#include "model/warrior/WarriorModel.h"
#include "scenes/game/Game.h"
#include "scenes/game/common/Armatures.h"
#include "scenes/game/pve/ExploreEffects.h"
#include "scenes/game/pve/MapProgress.h"

namespace {

/// How far the scene hangs below its holder.
constexpr Point kSceneDrop{0, 200};

}  // namespace

MapInfoView::~MapInfoView() {
    Game::clearCache();
}

bool MapInfoView::init() {
    if (!DLayer::init() ||
        !addLayout(this, "SN_ui/ccb/sn_map/SN_map_ts", {rewardItemBoxLoader(), mapProgressLoader()}))
        return false;
    m_effects = eng::create<DEffectLayer>();
    m_pExplorerEffect->addChild(m_effects);
    m_baseScale = m_pIconContainer->getScale();
    // Includes the drop, so a container that has not moved gives the walk an offset of (0, -200).
    // ExploreEffect::setOffset() adds 240 to that, which puts the scene at a height of 40 in its
    // bone.
    m_basePosition = m_pIconContainer->getPosition() + kSceneDrop;

    auto makeSign = [](Node* item, bool selected) {
        // These items serve as signs, not as buttons, so they take no taps.
        enableIf(item, false);
        selectIf(item, selected);
    };
    for (Node* path : m_pBtnPaths) makeSign(path, false);
    for (Node* point : m_pBtnProgress) makeSign(point, false);
    makeSign(m_pBtnPve, true);
    hideResult();
    hideAll({m_pNodeFight, m_pNodeViewOrEvade, m_pNodeGot});

    if (m_pBoxPlan) whenTapped(m_pBoxPlan->getTouchEvent(), this, &MapInfoView::onTouchItem1);
    whenTapped(m_pBtnElite, this, &MapInfoView::touchElite);
    whenTapped(m_pBtnWonder, this, &MapInfoView::callBackWonder);
    return true;
}

void MapInfoView::onEnter() {
    DLayer::onEnter();
    // First, for the view may leave at once.
    game()->setNavigatorVisable(false);
    gameCenter()->listenOnScene(this, &MapInfoView::showAwards, "user viplevelup");
    // onExit() drops the subscriptions, so they are renewed here, and the call after it catches up
    // with changes missed in between.
    binding();
    onMapInfoUpdated();
}

void MapInfoView::onExit() {
    // A walk holds this view.
    m_effects->withdrawAll();
    m_effects->removeAllChildren();
    unbinding();
    game()->setNavigatorVisable(true);
    DLayer::onExit();
}

void MapInfoView::setMapInfo(pve::MapInfo* map) {
    if (!map) return;
    // Has to come before the two members are replaced, for it works on the old map and chapter.
    // Later, those would keep calling this view.
    unbinding();
    m_map = map;
    m_chapter = map->chapter;

    Sprite* scene = resources()->getSceneIcon(int(map->cid));
    if (scene) scene->setPositionY(-kSceneDrop.y);
    fill(m_pIconContainer, scene);

    PveModel* campaign = models()->getPveModel();
    const bool isActivity = m_chapter && campaign->isActivityChapter(m_chapter);
    // The state is chosen by the kind of chapter; a map without a chapter counts as normal.
    pve::ShowState& shown = campaign->showStateOf(isActivity ? pve::kPveActivity : pve::kPveNormal);
    shown.showChapter = shown.showMap = false;
    shown.chapterId = int32_t(map->cid);
    shown.mapId = int32_t(map->mid);
    enableIf(m_pBtnElite, !isActivity);

    // A map of five steps uses all five points and four paths. Any other loses both ends, which
    // leaves points 1 to 3 and paths 1 and 2.
    showIf({m_pBtnProgress[0], m_pBtnProgress[kPoints - 1], m_pBtnPaths[0], m_pBtnPaths[kPoints - 2]},
           map->steps == kPoints);
    const auto* boss = warriors()->getWarriorBaseByWID(map->bossWarriorId);
    setLabel(m_pTTFDes, tr("PvpEnemy%s", boss ? boss->getWarriorName() : ""));
    setLabel(m_pSuggestLevel, tr("PveSuggestLevel%d", map->suggestLevel));
    fill(m_pNodeHead, resources()->getWarriorIcon50PForDetail(int(map->bossWarriorId)));

    binding();
    onMapInfoUpdated();
}

// --- following the map ---

void MapInfoView::binding() {
    if (m_map) m_map->addObserver(this, &MapInfoView::onMapInfoUpdated, "pve map updated");
    if (!m_chapter) return;
    m_chapter->addObserver(this, &MapInfoView::onMapInfoUpdated, "pve chapter updated");
    // A gain of prestige changes just one label, so it has a handler of its own and does not
    // redraw the whole view.
    m_chapter->addObserver(this, &MapInfoView::showPresAdd, "pve chapter pres add");
}

void MapInfoView::unbinding() {
    if (m_map) m_map->removeAllObservers(this);
    if (m_chapter) m_chapter->removeAllObservers(this);
}

void MapInfoView::onMapInfoUpdated() {
    if (!m_map) return;
    if (m_map->getTimesLeft() > 0 || m_isShowingDialog) return updateView();
    // The delegate may let go of this view inside showMapView(), so the hold keeps it alive until
    // the call returns. Unbinding first keeps a further update from asking for the list again.
    const Ref<Node> hold(this);
    unbinding();
    if (m_delegate) m_delegate->showMapView(m_map->cid, false, false);
}

void MapInfoView::updateView() {
    if (!m_map) return;
    showAwards();
    AdjustExplorePoint();
    showBattleIfNeeded();
}

void MapInfoView::showAwards() {
    if (!m_chapter) return;
    // When there is no award to show, the box keeps its former content.
    if (const auto* reward = m_chapter->getAwardToShow(); reward && m_pBoxPlan)
        m_pBoxPlan->setInfo(m_chapter, reward->vipLevel);
    if (m_chapter->canGetPrestigeReward()) postToGame("pve can get reputation");
    showIf(m_pButtonAnimationSW, m_chapter->canGetPrestigeReward());
    showPresAdd();
}

void MapInfoView::showPresAdd() {
    if (m_chapter) setLabel(m_pLblPlan, "%d/%d", m_chapter->pres, m_chapter->getMaxPrestige());
}

void MapInfoView::AdjustExplorePoint() {
    // Other maps than those of five steps begin at the second point.
    const uint32_t here = std::min(m_map->getStep(), kPoints) + (m_map->steps != kPoints);
    for (uint32_t i = 0; Node * path : m_pBtnPaths) selectIf(path, i++ >= here);
    for (uint32_t i = 0; i < kPoints; ++i) {
        enableIf(m_pBtnProgress[i], false);
        // Points already passed are just disabled. Those from the present one on also get their
        // selection set, which is true at the present one alone.
        if (i >= here) selectIf(m_pBtnProgress[i], i == here);
    }
}

void MapInfoView::showBattleIfNeeded() {
    if (!m_map) return;
    // The fight waits while the panel with the latest gains is open, so that the player sees these
    // first. onTouchExplore() closes the panel, and the walk that follows brings up the fight.
    const bool atBattle = m_map->isNextStepLast() && !(m_pNodeGot && m_pNodeGot->isVisible());
    showEither(m_pNodeFight, m_pNodeExplore, atBattle);
}

// --- a step ---

void MapInfoView::onTouchExplore() {
    showIf(m_pNodeGot, false);
    if (!m_map || !m_delegate) return;
    if (!player()->hasPower()) return m_delegate->showPowerNotEnough();
    // A visible fight means that the last step is next, so the request goes out without another
    // walk.
    if (m_pNodeFight && m_pNodeFight->isVisible()) return m_delegate->startExploreRequest(m_map->mid);
    displayExploreAnimation();
}

void MapInfoView::displayExploreAnimation() {
    // Stays hidden until showBattleIfNeeded() next chooses between it and the fight.
    showIf(m_pNodeExplore, false);
    ExploreEffect* walk = ExploreEffect::create(m_map);
    walk->setCallBack(this, &MapInfoView::exploreEnd);
    walk->setOffset(m_pIconContainer->getPosition() - m_basePosition, m_baseScale);
    m_effects->addNode(walk);
}

void MapInfoView::exploreEnd(Object*) {
    // Before the last step nothing is requested yet: the fight is offered, and the next tap sends
    // the request. After other walks the request goes out at once.
    if (m_map->isNextStepLast()) {
        showBattleIfNeeded();
        sounds()->playCommonEffectSound("explore", 4);
    } else if (m_delegate) {
        m_delegate->startExploreRequest(m_map->mid);
    }
}

void MapInfoView::showResult() {
    const auto* result = models()->getSettlementModel()->getSettlementInfoPve();
    if (!result) return;
    // The panel has to be visible before showBattleIfNeeded() runs, since that reads it; in the
    // other order the fight could replace the explore button too early.
    showIf(m_pNodeGot, true);
    setLabel(m_pBMFCoins, result->coin);
    setLabel(m_pBMFExp, result->exp);
    showBattleIfNeeded();
    showIf(m_pAnimateResult, false);
}

void MapInfoView::hideResult() {
    showBattleIfNeeded();
    showIf(m_pAnimateResult, true);
}

// --- the ways out ---

void MapInfoView::onTouchArrow() {
    if (m_delegate) m_delegate->hideMapInfoView();
}

void MapInfoView::onTouchItem1() {
    if (m_delegate && m_chapter) m_delegate->showTouchItem(m_chapter->cid);
}

void MapInfoView::touchElite() {
    if (m_delegate) m_delegate->showEliteView();
}

void MapInfoView::callBackWonder() {
    game()->NavigateTo(navigation::kNavWonder);
}
