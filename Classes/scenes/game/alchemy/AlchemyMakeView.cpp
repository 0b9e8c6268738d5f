/*
 * Runs the furnace screen, where pills are made singly, at a premium or several at a time.
 * wishCallBack sends the request for the chosen mode, and its answer starts fly, which moves a
 * fire to the item box and ends in endFlyAction. A run of several stores its results in m_made,
 * and dropNext flies them one by one until finishDropAni. m_isDropping marks such a run: it keeps
 * the buttons locked and makes showDropItem follow m_made instead of the chosen mode.
 */
#include "scenes/game/alchemy/AlchemyMakeView.h"

#include "managers/DataManager.h"
#include "managers/GamePosts.h"
#include "model/ConfigModel.h"
#include "model/alchemy/AlchemyModel.h"
#include "model/item/ItemModel.h"
#include "model/user/UserModel.h"
#include "network/HttpClient.h"
#include "scenes/game/Game.h"
#include "scenes/game/alchemy/AlchemyInfoView.h"
#include "scenes/game/alchemy/AlchemyMultiSelect.h"
#include "scenes/game/alchemy/AlchemyView.h"
#include "utils/Saturate.h"

using namespace alchemy;

namespace {

/// The movements of a fire.
enum Fire : uint8_t { kAtRest, kFlaresUp, kBurns };
/// From one of several pills to the next.
constexpr float kSecondsEach = 1;
// Marks the pending dropNext, so that finishDropAni can stop it without touching other actions of
// the screen.
constexpr int kDropTag = 101;
/// Layouts place the box by its corner.
constexpr Point kMiddleOfBox{50, 50};

const AlchemyMakeState* furnace() {
    return pills()->getAlchemyMakeState();
}

uint32_t materialId() {
    return configUnsigned("ITEM_ALCHEMY");
}

}  // namespace

bool AlchemyMakeView::init() {
    if (!DLayer::init() || !addLayout(this, "SN_ui/ccb/sn_neidan/sn_neidan_xiulian")) return false;
    // The places are noted before any fire has flown; callFires brings the fires back to them.
    for (uint32_t i = 0; i < kStages; ++i) m_homes[i] = m_pFires[i]->getPosition();
    m_blueHome = m_pBlueFire->getPosition();
    hideAll(m_grades);
    m_details = addDetails(this);
    whenTapped(m_pWishButton, this, &AlchemyMakeView::wishCallBack);
    whenTapped(m_pBtnEquip, this, &AlchemyMakeView::equipCallBack);
    whenTapped(m_pCloseButton, this, &AlchemyMakeView::closeViewCallBack);
    return true;
}

/// Also after something that has covered the screen, and cut short a fire on its way.
void AlchemyMakeView::onEnter() {
    DLayer::onEnter();
    pills()->observeOnScene(this, &AlchemyMakeView::updateView, "update alchemyMakeStage");
    models()->getItemModel()->observeOnScene(this, &AlchemyMakeView::updataAlchemyItem, "update itemNum");
    gameCenter()->listenOnScene(this, &AlchemyMakeView::followVipLevel, "user viplevelup");
    // A run of several goes on after a return to the screen, so its stop control shows again and
    // the buttons stay locked.
    showIf(m_pStop, m_isDropping);
    if (!m_isDropping) enableButtons(true);
    showDropItem(furnace()->getLastId());
}

// --- what is shown ---

void AlchemyMakeView::updateView() {
    updataAlchemyItem();
    showEither(m_pMoZhi, m_pItemNone, furnace()->getLastId() != 0);
}

void AlchemyMakeView::updataAlchemyItem() {
    setLabel(m_pChiNum, itemsHeld(materialId()));
}

uint32_t AlchemyMakeView::premiumLeft() const {
    // What the player's VIP level allows, less what the furnace has counted as used.
    return excess(pills()->getAlchemyVipCount(player()->getVipLevel()), furnace()->getVipCount());
}

/// A pill on its way does the same when it is there.
void AlchemyMakeView::followVipLevel() {
    // The tabs are disabled from the wish until the fire has landed, so an enabled first tab means
    // that nothing is under way.
    if (m_pSelectMenus[0]->isEnabled()) select(m_mode);
}

void AlchemyMakeView::setStage(uint32_t stage) {
    const bool isPremium = this->isPremium();
    // In premium mode the stage passed in is ignored for the cost, the grade and the fires.
    const uint32_t shown = isPremium ? kPremiumStage : stage;
    setLabel(m_pNeedChiNum, "-%d", pills()->getAlchemyMakeCost(shown));
    setLabel(m_pNeedYuanbao, isPremium ? configUnsigned("ALCHEMY_CALCHEMY_COST") : 0);
    setLabel(m_pVipCount, premiumLeft());
    // Two stages share a grade: stages 1 and 2 give index 1, stages 3 and 4 give index 2. A stage
    // outside the range leaves the grades as they were.
    if (shown >= 1 && shown <= kStages) showOnly(m_grades, (shown + 1) / 2);

    // This also stops a flight under way, and with it the call of endFlyAction at its end. Hence
    // fly sets the stage before it starts its own action.
    callFires();
    // Fires count from 0 and stages from 1, so stage 1 burns in m_pFires[0].
    for (uint32_t i = 0; i < kStages; ++i)
        m_pFires[i]->playAtIndex(i + 1 == shown && !isPremium ? kBurns : kAtRest);
    showIf(m_pBlueFire, m_mode == kPremium);
    m_pBlueFire->playAtIndex(kBurns);
}

/// Brings all fires back to their places.
void AlchemyMakeView::callFires() {
    for (uint32_t i = 0; i < kStages; ++i) {
        m_pFires[i]->stopAllActions();
        m_pFires[i]->setPosition(m_homes[i]);
    }
    m_pBlueFire->stopAllActions();
    m_pBlueFire->setPosition(m_blueHome);
}

void AlchemyMakeView::showDropItem(uint32_t pillId) {
    m_shownPill = pillId;
    showBox(pills()->getAlchemyBaseInfoByID(pillId));
    m_isHottest = furnace()->getStage() > kPremiumStage;
    // select does nothing during a run, so the stage has to be set directly there.
    if (!m_isDropping) return select(m_mode);
    // dropNext has already moved m_nextMade on, so this is the stage of the pill to come. After
    // the first of three it reads m_made[1]; after the last it falls back on the furnace.
    setStage(m_nextMade < m_made.size() ? m_made[m_nextMade].stage : furnace()->getStage());
}

void AlchemyMakeView::showBox(const AlchemyBaseInfo* kind) {
    WarriorHeadGradeBg* frame = m_pItemBox->getGradeBg();
    showIf({frame, m_pItemBox->getName()}, kind);
    showIf(m_pItemBox->getAmountNode(), false);
    // Without a kind the box gets no icon, and its frame and name are hidden above.
    fill(m_pItemBox->getContainer(), kind ? resources()->getAlchemyIcon40P(int(kind->getResId())) : nullptr);
    if (kind) setLabel(m_pItemBox->getName(), kind->getAlchemyName());
    if (kind && frame) frame->setWarriorGrade(int(kind->getAlchemyGrade()));
}

void AlchemyMakeView::select(Mode mode) {
    if (m_isDropping) return;
    m_mode = mode;
    selectOnly(m_pSelectButtons, mode);
    setStage(furnace()->getStage());
    // The other modes leave the button enabled; premium needs a draw that is still left.
    enableIf(m_pWishButton, !isPremium() || premiumLeft() > 0);
}

// --- making pills ---

void AlchemyMakeView::wishCallBack() {
    // The limit comes before the material, so a player with too many pills is offered to dissolve
    // some even if he could not pay.
    if (pills()->checkNumberLimit()) {
        DMessageBox::showMessageBox(tr("AlchemyNumLimit"), {this, &AlchemyMakeView::confirmShowDecompose});
        return;
    }
    if (itemsHeld(materialId()) < configUnsigned("ALCHEMY_ALCHEMY_COST")) return tip("AlchemyNotEnough");
    // The mode must not change while the request and the flight depend on it. A failed answer
    // unlocks the tabs, and so does the landing of a single pill or the end of a run.
    enableTabs(false);
    if (m_mode == kSeveral)
        gameServer()->alchemyAlchemyTimes({this, &AlchemyMakeView::alchemyTimesCallBack});
    else if (isPremium())
        gameServer()->alchemyAlchemyGold({this, &AlchemyMakeView::alchemyGoldCallBack});
    else
        gameServer()->alchemyAlchemy({this, &AlchemyMakeView::alchemyCallBack});
}

void AlchemyMakeView::confirmShowDecompose(MessageType answer, DMessageBox*) {
    if (answer != kMessageTypeOk) return;
    // A delegate shows the view for dissolving itself; without one it opens as a popup of this
    // screen.
    if (m_pAlchemyDelegate)
        m_pAlchemyDelegate->showInfoView(kAlchemyMultiSelectView, nullptr, nullptr);
    else
        m_details->show(eng::create<AlchemyMultiSelect>());
}

void AlchemyMakeView::enableTabs(bool enabled) {
    for (Node* tab : m_pSelectMenus) enableIf(tab, enabled);
}

void AlchemyMakeView::enableButtons(bool enabled) {
    for (Node* button : NodeList{m_pWishButton, m_pBtnEquip, m_pCloseButton}) enableIf(button, enabled);
    enableTabs(enabled);
}

void AlchemyMakeView::waitForFire() {
    constexpr float kSeconds = 2.2f;
    for (Node* button : NodeList{m_pWishButton, m_pCloseButton}) enableIf(button, false);
    // The wish button comes back on landing, about 1 second after a normal answer (0.1 + 0.5 +
    // 0.4), and the close button after 2.2. The flag is read when the time is up, so a run begun
    // meanwhile keeps the close button locked.
    callAfter(this, kSeconds, [this] { enableIf(m_pCloseButton, !m_isDropping); });
}

void AlchemyMakeView::alchemyCallBack(const Json::Value&, const Json::Value& answer) {
    constexpr float kPause = 0.1f;
    if (!succeeded(answer)) return enableTabs(true);
    // Off the screen there is nothing to animate; onEnter enables the buttons again on return.
    if (!isRunning()) return;
    waitForFire();
    // The furnace is read after the pause, and its last stage is the one the pill was made at.
    callAfter(this, kPause, [this] { fly(furnace()->getLastStage(), furnace()->getLastId()); });
}

void AlchemyMakeView::alchemyGoldCallBack(const Json::Value&, const Json::Value& answer) {
    if (!succeeded(answer)) return enableTabs(true);
    if (!isRunning()) return;
    waitForFire();
    fly(kPremiumStage, furnace()->getLastId());
}

/// The answer tells the stage after each pill, but leaves the furnace to the screen, even one that is left.
void AlchemyMakeView::alchemyTimesCallBack(const Json::Value& request, const Json::Value& answer) {
    if (!succeeded(answer)) return enableTabs(true);
    JsonView data = JsonView(answer)["data"];
    // The list begins with the stage before the run, since the answer holds the stages after each
    // pill.
    std::vector<uint32_t> stages{furnace()->getStage()};
    for (JsonView stage : data["alchemyStages"]) stages.push_back(stage);
    m_made.clear();
    // From stage 1 with an answer of 2, 3, 1, the three pills get stages 1, 2 and 3, and the
    // furnace ends at 1. If there are more pills than stages, the rest take the last stage.
    for (JsonView drop : data["drops"])
        m_made.push_back({drop["pill"]["aid"], stages[std::min(m_made.size(), stages.size() - 1)]});
    m_nextMade = 0;
    // If the screen has been left, the results are still stored below, but no run is played.
    m_isDropping = isRunning();
    // The furnace takes its final state at once; the flights read their stages from m_made.
    if (!m_made.empty()) pills()->setAlchemyMakeState(m_made.back().pillId, stages.back());
    if (!m_isDropping) return;
    m_nDropUUID = JsonView(request)["uuid"];
    enableButtons(false);
    showIf(m_pStop, true);
    callAfter(this, kSecondsEach, &AlchemyMakeView::dropNext, kDropTag);
}

// --- the way of a pill ---

void AlchemyMakeView::fly(uint32_t stage, uint32_t pillId) {
    // Flare and flight take 0.9 seconds together, just under kSecondsEach. A longer flight would
    // be cut off by the next pill's setStage before it landed.
    constexpr float kFlareSeconds = 0.5f, kFlightSeconds = 0.4f;
    setStage(stage);
    // A stage without a fire skips the flight, but still ends it properly so that the buttons and
    // the box are updated.
    if (!isPremium() && (stage < 1 || stage > kStages)) return endFlyAction(pillId);
    UIAnimate* fire = isPremium() ? m_pBlueFire.get() : m_pFires[stage - 1].get();
    if (!fire) return endFlyAction(pillId);
    fire->playAtIndex(kFlaresUp);
    fire->runAction(
        eng::Sequence::create({eng::Delay::create(kFlareSeconds),
                               eng::MoveTo::create(kFlightSeconds, m_pItemBox->getPosition() + kMiddleOfBox),
                               eng::Call::create([this, pillId](Node*) { endFlyAction(pillId); })}));
}

void AlchemyMakeView::endFlyAction(uint32_t pillId) {
    // During a run the buttons wait for finishDropAni. Otherwise they are enabled before
    // showDropItem, whose select may disable the wish button again when no premium draw is left.
    if (!m_isDropping) {
        enableIf(m_pWishButton, true);
        enableTabs(true);
    }
    showDropItem(pillId);
}

void AlchemyMakeView::dropNext() {
    // One more call follows the last pill: three pills start after 1, 2 and 3 seconds, and the run
    // ends after 4. A run without pills ends at the first call.
    if (m_nextMade == m_made.size()) return finishDropAni();
    const Made& made = m_made[m_nextMade++];
    fly(made.stage, made.pillId);
    callAfter(this, kSecondsEach, &AlchemyMakeView::dropNext, kDropTag);
}

/// All are there, or the player has seen enough.
void AlchemyMakeView::finishDropAni() {
    // Lowering the flag first makes a second call return at once and lets showDropItem go through
    // select. That also calls back a fire that is still flying.
    if (!std::exchange(m_isDropping, false)) return;
    stopActionByTag(kDropTag);
    showIf(m_pStop, false);
    enableButtons(true);
    showDropItem(furnace()->getLastId());
    showDrops(m_nDropUUID);
}

// --- ways out ---

void AlchemyMakeView::iteminfoCallBack() {
    auto pill = AlchemyCurInfo::create(m_shownPill, 1);
    // Nothing opens during a run, or when no pill can be made from the id shown.
    if (m_isDropping || !pill) return;
    auto view = AlchemyInfoView::create(AlchemyInfoView::kTypeEnhanceOnly);
    view->setAlchemy(pill);
    m_details->show(view);
}

void AlchemyMakeView::goAlchemyViewCallBack() {
    m_details->show(eng::create<AlchemyView>());
}

void AlchemyMakeView::equipCallBack() {
    game()->NavigateTo(navigation::kNavFormation, false, eng::Integer::create(1), false);
}

void AlchemyMakeView::closeViewCallBack() {
    game()->NavigateTo(navigation::kNavHome);
}

void AlchemyMakeView::onBackKey() {
    // Back undoes one layer at a time: a detail inside the pill list, then the popup itself, then
    // a run, which jumps to its end. The screen is left when none of these is there.
    auto* list = eng::as<AlchemyView>(m_details->getShown());
    if ((list && list->closeDetails()) || m_details->close()) return;
    m_isDropping ? finishDropAni() : closeViewCallBack();
}
