// A battle takes the scene over and gives it back as it was.
#include <algorithm>

#include "core/Log.h"
#include "managers/DataManager.h"
#include "managers/SoundManager.h"
#include "model/battle/BattleModel.h"
#include "model/tutorial/TutorialModel.h"
#include "scene/Director.h"
#include "scenes/game/Game.h"
#include "scenes/game/battle/Battle.h"
#include "scenes/game/common/Screen.h"
#include "scenes/game/home/FooterMenuView.h"

void Game::startBattle(Object* skipType) {
    if (isInBattle()) return eng::log("%s", "已在战斗中！");
    auto replay = eng::create<Battle>();
    // The argument is optional: a post without an integer leaves the skip type as `Battle` has set
    // it.
    if (auto type = eng::as<eng::Integer>(skipType); type && replay)
        replay->setSkipType(battle::SkipBattleType(type->get()));
    showBattle(replay);
}

void Game::setBattleWinner(int force) {
    if (auto record = battles()->getBattleInfo()) record->winner = uint32_t(force);
}

void Game::showBattle(Node* battle) {
    if (!battle || isInBattle()) return;
    soundManager()->stopBackgroundMusic();
    // From here on `isInBattle` is true, so whatever reacts to the layers leaving below already
    // finds a battle running.
    addCentered(m_battleLayer.get(), kBattleOrder);
    for (Node* layer : NodeList{m_popups, m_lowerPopups, m_activityPopups, m_contentLayer}) park(layer);
    park(m_footer, true);
    for (Node* layer : NodeList{m_effects, getMessageBoxLayer(), m_marqueeLayer}) park(layer);
    if (models()->getTutorialModel()->isNeedHide()) park(m_tutorialLayer);
    m_battleLayer->addChild(battle);
    const Size window = eng::Director::shared().getWinSize();
    eng::log("winsize: %f,%f", window.width, window.height);
}

void Game::park(Node* layer, bool cleanup) {
    // A layer that is absent or off the scene is not recorded, so `endBattle` brings back only
    // what was there before.
    if (!layer || !layer->getParent()) return;
    m_parked.push_back({layer, layer->getZOrder()});
    layer->removeFromParentAndCleanup(cleanup);
}

void Game::endBattle(Object*) {
    if (!isInBattle()) return;
    m_battleLayer->removeFromParent();
    m_battleLayer->removeAllChildren();

    // The feature comes back before its popups. Either may start the next battle, which then keeps the rest.
    std::ranges::stable_sort(m_parked, {}, &ParkedLayer::zOrder);
    // Each layer is taken from the list before it is added, since adding it may call `showBattle`,
    // which appends to the same list. The content at 10 returns before the bar at 20 and the
    // popups at 42. If the content starts a battle, it is parked again beside those still waiting,
    // and the next `endBattle` sorts them all together.
    while (!m_parked.empty() && !isInBattle()) {
        const ParkedLayer parked = m_parked.front();
        m_parked.erase(m_parked.begin());
        addChild(parked.layer, parked.zOrder);
    }
}
