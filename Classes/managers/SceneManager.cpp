/*
 * Swaps the running scene by tag. goScene remembers the tag, makeScene builds the matching layer
 * and wraps it in a fresh scene, and mGoScene hands that to the director. The game's layer is
 * shared and moves from scene to scene, while those of splash and login are made anew.
 */
#include "managers/SceneManager.h"

#include "graphics/ColorLayer.h"
#include "scene/Director.h"
#include "scene/Transition.h"
#include "scenes/game/Game.h"
#include "scenes/login/Login.h"
#include "scenes/login/Splash.h"

using namespace eng;

namespace {

constexpr float kFadeSeconds = 1;
// Starts outside the three scene tags, so that the first goScene to any of them goes through.
int s_tag = 3;

Scene* makeScene(int tag) {
    switch (tag) {
        case SceneManager::kSplash:
            return SceneManager::wrap(create<Splash>());
        case SceneManager::kLogin:
            return SceneManager::wrap(create<Login>());
        case SceneManager::kGame:
            return FadeUpTransition::create(kFadeSeconds, SceneManager::wrap(Game::sharedGame()));
        default:
            return SceneManager::wrap(ColorLayer::create({1, 1, 1, 1}));
    }
}

}  // namespace

void SceneManager::goScene(int tag) {
    if (tag == s_tag) return;
    s_tag = tag;
    mGoScene(makeScene(tag));
}

Scene* SceneManager::wrap(Layer* layer) {
    Scene* scene = Scene::create();
    if (!layer) return scene;
    // The kept layer of the game may still stand in a scene that is about to go.
    layer->removeFromParentAndCleanup(false);
    scene->addChild(layer);
    return scene;
}

void SceneManager::mGoScene(Scene* scene) {
    Director::shared().replaceScene(scene);
}
