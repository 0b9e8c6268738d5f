#include "scenes/game/Game.h"

#include "components/DMessageBox.h"

namespace {
eng::StaticRef<Game> s_game;
constexpr int kPopups = 100;
}  // namespace

Game* Game::sharedGame() {
    if (!s_game) {
        s_game = eng::Ref<Game>::adopt(new Game);
        s_game->init();
    }
    return s_game;
}

void Game::purgeSharedGame() {
    DMessageBox::setContainer(nullptr);
    s_game = nullptr;
}

bool Game::init() {
    if (!BaseScenes::init()) return false;
    m_popups = DPopupLayer::create();
    addChild(m_popups, kPopups);
    return true;
}

void Game::onEnter() {
    takeOverlays();
    BaseScenes::onEnter();
}
