/*
 * Switches the campaign between its chapter wheels, the map list, a map's details and the elite
 * maps, and lays popups over them. Views ask for changes through the delegate methods here, which
 * empty m_contentNode and put a new view in; all but the details also note in the model what is
 * shown. Since onExit drops the view, onEnter has updateView rebuild it from that show state.
 */
#include "scenes/game/pve/Pve.h"

#include "managers/DataManager.h"
#include "model/item/ItemModel.h"
#include "model/user/UserModel.h"
#include "network/HttpClient.h"
#include "scenes/game/Game.h"
#include "scenes/game/common/UserInfoView.h"
#include "scenes/game/pve/ChapterView.h"
#include "scenes/game/pve/MapInfoView.h"
#include "scenes/game/pve/MapView.h"
#include "scenes/game/pve/PveElite.h"
#include "scenes/game/pve/RecoverPower.h"
#include "scenes/game/pve/RushSettle.h"
#include "scenes/game/pve/TianqiChapterView.h"
#include "scenes/game/pve/WonderDrop.h"

using namespace pve;

Pve* Pve::create(PveFightType type) {
    return eng::create<Pve>([type](Pve* screen) { return screen->init(type); });
}

Pve::Pve() = default;
Pve::~Pve() = default;

bool Pve::init(PveFightType type) {
    if (!DLayer::init()) return false;
    m_model = models()->getPveModel();
    m_model->setFightType(type);

    m_contentNode = Node::create();
    addChild(m_contentNode);
    m_popupLayer = eng::ColorLayer::create({0, 0, 0, kDimming});
    m_popupLayer->setPositionY(heightShortfall() / 2);
    UserInfoView::showIn(this);

    m_model->getChapters();
    // updateView tests showChapter before showMap, so with these flags set the first onEnter opens
    // a chapter wheel, unless the type is elite, whatever map an earlier visit ended with.
    m_model->setShowChapter(true);
    m_model->setShowActivityChapter(true);
    m_model->getElites();
    if (m_model->isSynced) showPlayersChapter();
    // Also in a battle, which takes the screen off the scene.
    gameCenter()->addObserver(this, &Pve::fetchMaps, "fetched anew");
    return true;
}

/// The chapters, the maps of the one that is shown, and the elite ones, which lie a tap away.
void Pve::fetchMaps() {
    gameServer()->getChapters();
    m_model->getElites();
    const PveFightType type = m_model->getFightType();
    if (type != kPveElite) m_model->getMaps(uint32_t(m_model->showStateOf(type).chapterId));
}

void Pve::showPlayersChapter() {
    const MapInfo* map = m_model->getMapInfo(player()->getMid());
    if (!map || !map->chapter) return;
    // Moves on by one when the player stands on a chapter's last map and the next chapter is
    // unlocked: at the end of chapter 4 with 5 open, goesOn adds 1 and chapterId becomes 5; with 5
    // still locked it stays 4.
    const ChapterInfo* next = m_model->getChapterInfo(map->cid + 1);
    const bool goesOn = map->mid == map->chapter->lastMapId && next && next->isUnlocked;
    m_model->showStateOf(map->chapter.get()).chapterId = int32_t(map->cid + goesOn);
}

void Pve::onEnter() {
    DLayer::onEnter();
    updateView();
}

void Pve::onExit() {
    RemoveChild();
    DLayer::onExit();
    // After a battle the encounters go on.
    if (game()->isRunning() && !game()->isInBattle()) showRushResult();
}

void Pve::onBackKey() {
    // A popup goes first, and the view stays. UINT32_MAX lies past any encounter, so
    // displayWonders closes the popup and goes on to a sweep's result instead of the next
    // encounter.
    if (Node* popup = m_popupLayer->getChildren().last()) {
        // A sweep's result may wait behind the encounters.
        return eng::as<WonderDrop>(popup) ? displayWonders(UINT32_MAX) : closePopup();
    }
    // An answer may have moved the show state on: what counts is the view.
    Node* view = m_contentNode->getChildren().last();
    const PveFightType type = m_model->getFightType();
    const uint32_t cid = m_model->showStateOf(type).chapterId;
    // Goes up one level: details and elite maps lead to the map list, the map list to the wheel of
    // its kind of chapter, and any other view to the home screen.
    if (m_mapInfoView || eng::as<PveElite>(view))
        showMapView(cid, false, false);
    else if (!eng::as<MapView>(view))
        game()->NavigateTo(navigation::kNavHome);
    else if (type == kPveActivity)
        showTianqiChapterView(cid, true);
    else
        showChapterView(cid, true);
}

// --- which view ---

void Pve::updateView() {
    if (m_model->getFightType() == kPveElite) return showEliteView();
    const bool isActivity = m_model->getFightType() == kPveActivity;
    if (!isActivity) m_model->setFightType(kPveNormal);

    const ShowState shown = m_model->showStateOf(m_model->getFightType());
    const bool chapterWasUnlocked = m_isBackFromBattle && shown.showChapter;
    if (!isActivity && (m_isReplayDialog || chapterWasUnlocked)) {
        // A replay takes precedence: if both conditions hold, m_notifyAfterDialog becomes false.
        m_notifyAfterDialog = !m_isReplayDialog;
        m_dialogIndex = 0;
        return showDialogs();
    }
    if (shown.showChapter) return isActivity ? showTianqiChapterView() : showChapterView();
    if (shown.showMap) return showMapView(shown.chapterId, false, false);
    resumeMap(m_model->getFightType());
}

void Pve::resumeMap(PveFightType type) {
    const ShowState shown = m_model->showStateOf(type);
    const MapInfo* map = m_model->getMapInfo(shown.mapId);
    if (!map) return;
    if (map->getTimesLeft() <= 0) return showMapView(shown.chapterId, false, false);

    // True right after the last step of a round. With 5 steps and times at 5, (5 - 1) % 5 is 4 and
    // matches 5 - 1; at 6 it is 0 and does not. Testing steps first keeps the modulo from dividing
    // by zero.
    const bool justPassed = map->steps && (map->times - 1) % map->steps == map->steps - 1u;
    const bool endsChapter = map->chapter && map->mid == map->chapter->lastMapId;
    // A finished chapter leads back to the wheel; the first chapter is exempt and stays at the
    // details of its last map.
    if (justPassed && endsChapter && int32_t(map->cid) != m_model->getFirstChapterId())
        return type == kPveActivity ? showTianqiChapterView() : showChapterView();
    showMapInfoView(map->mid);
}

// --- the views ---

void Pve::RemoveChild() {
    // A raw pointer that owns nothing: cleared before the children go, since removing them may
    // free the view.
    m_mapInfoView = nullptr;
    m_contentNode->removeAllChildren();
}

void Pve::showChapterView() {
    showChapterView(m_model->getLastShowChapterID(), false);
}

// The old view is gone before the new one is made, so a failed creation leaves the content empty.
// The view gets its delegate and chapter before addChild, so that it joins the screen complete.
void Pve::showChapterView(uint32_t cid, bool fromMapList) {
    m_model->setFightType(kPveNormal);
    RemoveChild();
    m_model->setShowChapter(true);
    auto view = eng::create<ChapterView>();
    if (!view) return;
    view->setIsFromMapList(fromMapList);
    view->setDelegate(this);
    view->rotateTo(cid);
    m_contentNode->addChild(view);
}

void Pve::showTianqiChapterView() {
    showTianqiChapterView(m_model->getLastShowActivityChapterID(), false);
}

void Pve::showTianqiChapterView(uint32_t cid, bool fromActivityMapList) {
    m_model->setFightType(kPveActivity);
    RemoveChild();
    m_model->setShowActivityChapter(true);
    auto view = eng::create<TianqiChapterView>();
    if (!view) return;
    view->setIsFromActivityMapList(fromActivityMapList);
    view->setDelegate(this);
    view->rotateTo(cid);
    m_contentNode->addChild(view);
}

void Pve::showMapView(uint32_t cid, bool fromChapter, bool fromMapInfo) {
    ChapterInfo* chapter = m_model->getChapterInfo(cid);
    // The chapter itself decides the type, not the view that was left, so coming from the elite
    // maps resets it. A chapter that is not found counts as normal.
    m_model->setFightType(chapter && m_model->isActivityChapter(chapter) ? kPveActivity : kPveNormal);
    RemoveChild();
    m_model->setShowChapter(false);
    m_model->setShowMap(true);
    auto view = eng::create<MapView>();
    if (!view) return;
    view->setIsFromChapter(fromChapter);
    view->setIsFromMapInfo(fromMapInfo);
    view->setDelegate(this);
    view->setChapterInfo(chapter);
    m_contentNode->addChild(view);
}

void Pve::showMapInfoView(uint32_t mid) {
    RemoveChild();
    // Holds the view while it has no parent yet. setMapInfo can call back into this screen, where
    // RemoveChild clears m_mapInfoView; the comparison below then keeps the outdated view from
    // being added beside the new one.
    const Ref<MapInfoView> view = eng::create<MapInfoView>();
    if (!view) return;
    m_mapInfoView = view;
    view->setDelegate(this);
    view->setMapInfo(m_model->getMapInfo(mid));
    // A map without explorations left has already given way to the list.
    if (m_mapInfoView == view) m_contentNode->addChild(view);
}

void Pve::hideMapInfoView() {
    showMapView(m_model->showStateOf(m_model->getFightType()).chapterId, false, true);
}

void Pve::showEliteView() {
    constexpr uint16_t kEliteLevel = 7;
    // Tested before RemoveChild, so that a player of level 6 gets the tip and keeps the current
    // view.
    if (player()->getUserLv() < kEliteLevel) return tip("eliteInfoError");
    m_model->setFightType(kPveElite);
    RemoveChild();
    m_model->setShowChapter(false);
    m_model->setShowMap(false);
    auto view = eng::create<PveElite>();
    if (!view) return;
    view->setDelegate(this);
    m_contentNode->addChild(view);
}

// --- popups ---

void Pve::showPopup(Node* popup, uint8_t dimming) {
    // Callers may hand over the result of a creation unchecked: null closes whatever is open.
    if (!popup) return closePopup();
    fill(m_popupLayer, popup);
    setChildrenTouchDisable(m_popupLayer);
    m_popupLayer->setOpacity(dimming);
    if (!m_popupLayer->getParent()) addChild(m_popupLayer);
}

// showsBattleResult looks at the layer's parent, so emptying the layer without taking it off would
// not do.
void Pve::closePopup() {
    m_popupLayer->removeAllChildren();
    m_popupLayer->removeFromParent();
}

void Pve::showTouchItem(uint32_t cid) {
    ChapterInfo* chapter = m_model->getChapterInfo(cid);
    PveReward* rewards = chapter ? eng::create<PveReward>() : nullptr;
    if (rewards) rewards->UpdateInfo(chapter, this);
    showPopup(rewards);
}

// The popup stays open; it observes the chapter and redraws itself when that is updated.
void Pve::onTouchPveRewardOk(uint32_t cid, uint8_t vipLevel) {
    gameServer()->collectChapterBox(cid, vipLevel);
}

void Pve::showPowerNotEnough() {
    closePopup();
    if (!createOnce(m_recoverPower)) return;
    m_recoverPower->setDelegate(this);
    // The popups' layer dims already.
    m_recoverPower->setOpacity(0);
    showPopup(m_recoverPower);
}

void Pve::showDropItemInfo(Node* view, bool adjust) {
    // The layer sits heightShortfall() / 2 higher than the screen. With a shortfall of 100, a view
    // at 300 moves to 250 in the layer and so appears at 300 again.
    if (view && adjust) view->setPositionY(view->getPositionY() - heightShortfall() / 2);
    showPopup(view);
}

void Pve::getGradeAward(uint32_t cid) {
    gameServer()->getGradeAward(cid, {this, &Pve::onGradeAward});
}

void Pve::onGradeAward(const Json::Value&, const Json::Value& answer) {
    if (succeeded(answer)) models()->getItemModel()->addPow(nullptr, true);
}

// Only the sweep's settlement hides the campaign. onPopupClose must mirror this test, or the
// screen would stay invisible.
void Pve::onPopupOpen(DPopup* popup) {
    if (popup == m_rushSettle) setVisible(false);
}

void Pve::onPopupClose(DPopup* popup) {
    if (popup == m_rushSettle) setVisible(true);
}
