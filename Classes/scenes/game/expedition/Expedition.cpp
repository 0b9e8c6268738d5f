/*
 * Runs the expedition screen: a one-cell table that holds the map, with a cloud over it and a bar
 * below. The model's current stage decides nearly everything: `createView` turns it into a scroll
 * offset, keeps or removes the cloud and refreshes the points and the resets left. That happens on
 * entering and again whenever "update expedition info" is posted, so server answers reach the
 * screen through the model and that event. Popups go to the navigation delegate, but the shop is a
 * child of this screen, which therefore passes the back key on to it.
 */
#include "scenes/game/expedition/Expedition.h"

#include <algorithm>
#include <string>

#include "core/EventCenter.h"
#include "core/Log.h"
#include "model/expedition/ExpeditionModel.h"
#include "model/user/UserModel.h"
#include "network/HttpClient.h"
#include "scenes/game/Game.h"
#include "scenes/game/expedition/ExpeditionAwardView.h"
#include "scenes/game/expedition/ExpeditionTargetView.h"

using namespace expedition;

namespace {

constexpr const char* kLayouts = "SN_ui/ccb/sn_yuanzheng/";

/// How far up the map is pulled down for that stage.
float heightOf(uint32_t stage) {
    // One entry for each stage, in rising order. The stage must be at least 1, since 0 would wrap
    // round in the subtraction; a stage past the last takes the last height, 1458.
    constexpr float kHeights[kStageCount] = {0, 180, 330, 600, 750, 900, 1190, 1360, 1458};
    return kHeights[std::min(stage, kStageCount) - 1];
}

}  // namespace

// --- the rules ---

bool ExpeditionRule::init() {
    if (!DPopup::init() || !addLayout(this, std::string(kLayouts) + "sn_yuanzheng_shuoming")) return false;
    closes(m_pCloseButton, this);
    return true;
}

// --- the screen ---

bool Expedition::initWithDelegate(NavigationDelegate* delegate) {
    constexpr int kBarOrder = 2;
    m_delegate = delegate;
    if (!DLayer::init() || !addLayout(this, std::string(kLayouts) + "sn_yuanzheng_main")) return false;
    if (Node* bar = addLayout(this, std::string(kLayouts) + "sn_yuanzheng_xiadaohang", {}, kBarOrder))
        bar->setPositionY(bar->getPositionY() + heightShortfall() / 2);
    m_table = addTable(m_pNodeBg, this);
    m_table->setPosition(0, -220);
    // Not worked out yet at this point; `createView` sets the real offset on entering.
    m_table->setContentOffset(m_stageOffset);
    m_cloud = addPicture(m_pCloudNode, "SN_ui/yuanzheng/yuanzheng_yun.png", {0, 600});
    m_cloud->setAnchorPoint({0, 0});
    m_cloud->setPosition(0, 600);
    m_cloud->setScale(0.8f);
    whenTapped(m_pHomeBtn, this, &Expedition::goHome);
    whenTapped(m_pShopBtn, this, &Expedition::showShop);
    whenTapped(m_pBookBtn, this, &Expedition::showBook);
    whenTapped(m_pChongZhiBtn, this, &Expedition::resetExpetidion);
    eng::EventCenter::shared().add(this, &Expedition::createView, "update expedition info");
    return true;
}

void Expedition::onEnter() {
    createView();
    DLayer::onEnter();
    game()->setNavigatorVisable(false);
    gameCenter()->observeOnScene(this, &Expedition::fetch, "fetched anew");
    gameCenter()->listenOnScene(this, &Expedition::showResets, "user viplevelup");
}

/// A refusal, or midnight, has left it without today's state.
void Expedition::fetch() {
    if (!expeditionModel()->isSynced) expeditionModel()->getModelData();
}

void Expedition::createView(Object*) {
    const uint32_t stage = expeditionModel()->getMatchId();
    // Stage 0 means that there is no state to show, so the screen is left as it was.
    if (stage == 0) return;
    // Offsets are negative because the map is pulled down: stage 3 gives -330.
    m_stageOffset = {0, -heightOf(stage)};
    m_table->setContentOffset(m_stageOffset);
    // Past the last stage nothing is left to hide. `m_cloud` holds its own reference, so the
    // sprite outlives its removal and can be put back when a reset lowers the stage.
    if (stage > kStageCount)
        m_pCloudNode->removeAllChildren();
    else if (!m_cloud->getParent())
        m_pCloudNode->addChild(m_cloud);
    setLabel(m_pJifen, expeditionModel()->getExchangeNum());
    showResets();
}

void Expedition::showResets() {
    const uint32_t resets = expeditionModel()->getExpeditionVipResetCount(player()->getVipLevel());
    // Widened to a signed type first, so that a count above the allowance gives a negative number
    // instead of wrapping.
    setLabel(m_pChongZhiCount, int64_t(resets) - expeditionModel()->getResetNum());
}

// --- the map ---

TableCell* Expedition::tableCellAtIndex(TableView* table, unsigned) {
    auto map = table->reuseOrCreate<ExpeditionViewCell>();
    // Set on every request, as the cell may be a reused one.
    if (map) map->setDelegate(this);
    return map;
}

void Expedition::tableCellTouched(TableView*, TableCell* cell) {
    eng::log("pvp cell touched at index: %i", int(cell->getIdx()));
}

void Expedition::scrollViewDidScroll(eng::ScrollView* view) {
    const float height = view->getContentOffset().y;
    // The offset stays between the stage's negative height and 0. Both corrections land exactly on
    // a bound, where neither test holds, so being called again for them changes nothing.
    if (height < m_stageOffset.y)
        view->setContentOffset(m_stageOffset);
    else if (height > 0)
        view->setContentOffset({0, 0});
}

void Expedition::showTargetView(ExpeditionTargetView* view) {
    if (view && m_delegate) m_delegate->openPopup(view);
}

// --- the bottom bar ---

void Expedition::goHome() {
    if (m_delegate) m_delegate->NavigateTo(navigation::kNavHome);
}

void Expedition::onBackKey() {
    // `m_shop` is a weak reference: once the shop is gone, the key leads home again.
    m_shop ? m_shop->onBackKey() : goHome();
}

void Expedition::showShop() {
    constexpr int kShopOrder = 3;
    // A second tap must not stack another shop on the open one. Its order, 3, puts it above the
    // bar, which has 2.
    if (m_shop) return;
    m_shop = eng::create<ExpeditionAwardView>();
    if (m_shop) addChild(m_shop, kShopOrder);
}

void Expedition::showBook() {
    if (m_delegate) m_delegate->openPopup(eng::create<ExpeditionRule>());
}

void Expedition::resetExpetidion() {
    gameServer()->getExpeditionReset({this, &Expedition::resetExpetidionCallBack});
}

void Expedition::resetExpetidionCallBack(const Json::Value&, const Json::Value& answer) {
    // Revives the warriors in the local model only after the server has agreed.
    if (succeeded(answer)) expeditionModel()->setAllBattleWarriorRelive();
}
