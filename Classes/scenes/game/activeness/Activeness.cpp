/*
 * Shows the reward tiers for the day's points above a list of tasks and lets the player take or
 * preview each tier's reward. The tiers are fetched once in init, while the points and the state
 * of the rewards are read from dailyTasks() at each redraw. Two messages registered in onEnter
 * lead to updateView, which hands each tier present to showTier. A tap sends a request or opens a
 * popup, and the marks change when updateView next runs.
 */
#include "scenes/game/activeness/Activeness.h"

#include "model/activeness/ActivenessModel.h"
#include "network/HttpClient.h"
#include "scenes/game/Game.h"
#include "scenes/game/activeness/ActivenessTableView.h"
#include "scenes/game/common/BoxPreviewView.h"

using activeness::AwardInfo;

namespace {

constexpr int kPopupOrder = 100;

Node* effectIf(bool shown, const char* name) {
    return shown ? resources()->getUIAnimate(name) : nullptr;
}

}  // namespace

bool Activeness::init() {
    if (!DLayer::init() || !addLayout(this, "SN_ui/ccb/sn_huoyuedu/SN_huoyuedu")) return false;
    whenTapped(m_pDBtnClose, this, &Activeness::closeCallBack);
    m_tiers = dailyTasks()->getAwardInfoList();
    m_pContainer->addChild(ActivenessTableView::create(shortened(m_pContainer).size));
    m_pContainer->setPositionY(m_pContainer->getPositionY() + heightShortfall());
    m_popups = addDetails(this, kPopupOrder);
    return true;
}

void Activeness::onEnter() {
    DLayer::onEnter();
    dailyTasks()->observeOnScene(this, &Activeness::updateView, "update activeness",
                                 "draw activenesses award");
}

void Activeness::updateView() {
    setLabel(m_pPoint, dailyTasks()->getPoint());
    for (size_t i = 0; i < kTiers; ++i) {
        // With fewer than four tiers the spare places get null: their label and taken mark are
        // hidden and showTier is skipped.
        const auto* tier = m_tiers->at<AwardInfo>(i);
        showIf({m_pLevelPoint[i], m_pRewardGetted[i]}, tier);
        if (tier) showTier(i, tier->getRequirePoint());
    }
}

// For a tier of 50, a player with 60 points gets the lit dot, and the effects too while the reward
// can be drawn. With 40 points the dot is dark and the taken mark stays hidden.
void Activeness::showTier(size_t i, uint32_t points) {
    const bool isReached = dailyTasks()->getPoint() >= points,
               isAvailable = dailyTasks()->isAwardAvailable(points);
    setLabel(m_pLevelPoint[i], points);
    // Reached but no longer available is read as already taken.
    showIf(m_pRewardGetted[i], isReached && !isAvailable);
    fill(m_pProgressDotContainer[i],
         Sprite::create(isReached ? "SN_ui/all/all_dian_liangi.png" : "SN_ui/all/all_dian_an.png"));
    // The container already holds the dot, so the effect is added beside it instead of going
    // through fill.
    if (Node* effect = effectIf(isAvailable, "active_progress")) m_pProgressDotContainer[i]->addChild(effect);
    fill(m_pCanGet[i], effectIf(isAvailable, "active_canget"));
    fill(m_pBoxAvailable[i], effectIf(isAvailable, "active_available"));
}

void Activeness::getRewardCallback(Object* sender) {
    // The tag of the tapped item is the tier's index in m_tiers.
    const auto* tier = m_tiers->at<AwardInfo>(size_t(tagOf(sender)));
    if (!tier) return;
    // A reward that can be drawn is requested at once; one that is out of reach or already taken
    // is previewed instead.
    if (dailyTasks()->isAwardAvailable(tier->getRequirePoint()))
        return gameServer()->getActivenessAward(tier->getRequirePoint());
    auto preview = BoxPreviewView::create(tier->getAwardItems());
    if (preview) preview->showLabel(kCheck);
    m_popups->show(preview);
}

// --- a tier's popup ---

void Activeness::showAwardView(AwardInfo* tier) {
    auto popup = ActivenessAwardView::create(tier);
    if (popup) popup->setDelegate(this);
    m_popups->show(popup);
}

// --- ways out ---

void Activeness::onBackKey() {
    // An open popup uses up the key press; the screen is left when there was none to close.
    if (!m_popups->close()) closeCallBack();
}

void Activeness::closeCallBack() {
    game()->NavigateTo(navigation::kNavHome, false, nullptr, true);
}
