#include "scenes/game/Game.h"

#include "managers/TipsManager.h"

namespace {
eng::StaticRef<Game> s_game;
}

Game* Game::sharedGame() {
    if (!s_game) {
        s_game = eng::Ref<Game>::adopt(new Game);
        s_game->init();
    }
    return s_game;
}

void Game::purgeSharedGame() {
    s_game = nullptr;
}

bool Game::init() {
    if (!BaseScenes::init()) return false;
    BaseTips::sharedTips()->setParent(this);
    return true;
}
