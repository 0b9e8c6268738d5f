#include "scenes/game/Game.h"

#include "components/DMessageBox.h"
#include "core/Shared.h"

namespace {
eng::StaticRef<Game> s_game;
constexpr int kPopups = 42;
}  // namespace

Game* Game::sharedGame() {
    return eng::obtain(s_game, &Game::init);
}

void Game::purgeSharedGame() {
    // Another scene keeps its own.
    if (s_game && s_game->isRunning()) DMessageBox::setContainer(nullptr);
    s_game = nullptr;
}

bool Game::init() {
    if (!BaseScenes::init()) return false;
    m_popups = addCentered(DPopupLayer::create(), kPopups);
    return true;
}

void Game::onEnter() {
    takeOverlays();
    BaseScenes::onEnter();
}
