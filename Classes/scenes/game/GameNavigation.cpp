// The way from one feature to the next.
#include "components/DCCBReader.h"
#include "managers/AnalyticsManager.h"
#include "managers/DataManager.h"
#include "managers/SoundManager.h"
#include "model/navigation/NavigationModel.h"
#include "scenes/game/Features.h"
#include "scenes/game/Game.h"
#include "scenes/game/common/Screen.h"
#include "scenes/game/home/FooterMenuView.h"
#include "scenes/game/home/HomeView.h"

using namespace navigation;

namespace {

/// Those that wait come up next.
void removeShownPopup(DPopupLayer* layer) {
    if (Node* popup = layer->getChildren().last()) popup->removeFromParent();
}

}  // namespace

void Game::NavigateTo(NavigationType feature, bool force, Object* userObject, bool showEqu) {
    if (feature == m_feature && !force) return;
    NavigationNode* node = models()->getNavigationModel()->getNavigationNodeByNavType(feature);
    // A feature without a node has no lock and opens freely. A locked one ends here, before
    // anything has changed.
    if (node && !node->isUnlocked()) return tip("NavIsLock%d", node->getUnlockLevel());

    // It may belong to a popup or a view that is about to go.
    const Ref<Object> argument(userObject);
    playSound(feature);
    // The new feature is recorded before its view is made, so a maker that asks for the current
    // feature gets this one, and a repeated call for it without `force` returns at once.
    const NavigationType previous = std::exchange(m_feature, feature);
    models()->getNavigationModel()->setCurrentFeature(feature);
    m_focus = nullptr;
    removeShownPopup(m_popups);
    removeShownPopup(m_activityPopups);
    // The shown popups are gone by now, so their pictures can be freed, while the old root view
    // still hangs in the content layer and a maker may give it back.
    clearCache();
    m_footer->setNavigateDisplay(feature);

    Node* previousView = m_contentLayer->getChildByTag(kFeatureTag);
    Node* view = createFeatureView({feature, this, userObject, showEqu, previous, previousView});
    if (view && !lacksLayout(view)) {
        view->setTag(kFeatureTag);
        // A view that is kept must lose the argument of its former visit, so null is set as well.
        // A new view opened without an argument keeps whatever its maker has set.
        if (userObject || view == previousView) view->setUserObject(userObject);
        setFocusLayer(view);
    } else {
        setFocusLayer(HomeView::create(this));
        // The bar was arranged above for the feature asked for, which may have none, but the home
        // view that stands in for it needs one.
        m_footer->setVisible(true);
    }
    if (feature == kNavHome) {
        checkWelcome();
        checkAnnounce();
        checkEquipAmount();
    }

    gameCenter()->postNotification("game view changed", 0.1f);
    analytics()->viewEnd(std::to_string(previous));
    analytics()->viewBegin(std::to_string(feature));
}

void Game::setFocusLayer(Node* view) {
    m_focus = view;
    // A view that already hangs in the scene, such as a kept one, only gains the focus and is not
    // added a second time.
    if (!view || !view->getParent()) fill(m_contentLayer, view);
}

void Game::setNavigatorVisable(bool visible) {
    if (visible)
        m_footer->setNavigateDisplay(m_feature);
    else
        m_footer->setVisible(false);
}

void Game::playSound(NavigationType feature) {
    if (feature == kNavLadder || feature == kNavMatch || feature == kNavTower)
        soundManager()->playChallengeSound();
    else
        soundManager()->playMainUISound();
}

void Game::showRecharge(bool wanted) {
    if (wanted) showRecharge();
}
