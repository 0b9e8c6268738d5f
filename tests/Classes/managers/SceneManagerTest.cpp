/*
 * Checks that switching between login and game keeps one shared Game until it is closed, and that
 * message boxes and the busy overlay work on whichever scene runs. A switch takes effect with the
 * frames that follow goScene, so the tests draw a frame or let time pass before they look. The
 * game, the scene manager's current scene and the game manager outlast a test, so the fixture
 * leaves the scene, closes the game and purges the manager at its end.
 */
#include "managers/SceneManager.h"

#include <gtest/gtest.h>

#include "common/SampleResources.h"
#include "common/Stage.h"
#include "common/TestFolder.h"
#include "components/DMessageBox.h"
#include "managers/GameManager.h"
#include "network/BusyLayer.h"
#include "network/HttpClient.h"
#include "scenes/game/Game.h"

namespace {

class SceneManagerTest : public testing::Test {
protected:
    SceneManagerTest() { eng::Files::shared().setWritablePath(m_writable.path()); }
    ~SceneManagerTest() override {
        SceneManager::goScene(7);
        Game::closeSharedGame();
        GameManager::purgeGameManager();
    }
    /// Whether the message boxes and the busy overlay show on the running scene.
    static bool hasOverlays() {
        BusyLayer* busy = gameServer()->getBusyLayer();
        auto box = DMessageBox::showMessageBox("text");
        bool shows = busy->isRunning() && box && box->isRunning();
        // The box is taken off again so that the next call puts up its own instead of meeting this
        // one.
        if (box) box->removeFromParent();
        return shows;
    }

    Stage m_stage;
    SampleResources m_resources;
    TestFolder m_writable;
};

}  // namespace

TEST_F(SceneManagerTest, ShowsTheSameGameAgainWithTheSharedOverlays) {
    // The reference keeps the game alive while the login scene runs, so its state can still be
    // asked for.
    eng::Ref<Game> game = Game::sharedGame();
    SceneManager::goScene(SceneManager::kGame);
    // The game is given 1.2 seconds to arrive, whereas one frame is enough for the login scene
    // below.
    m_stage.step(1.2f);
    eng::Scene* scene = m_stage.scene();
    SceneManager::goScene(SceneManager::kGame);
    m_stage.frame();
    EXPECT_EQ(m_stage.scene(), scene) << "it is the current one";
    EXPECT_TRUE(game->isRunning());
    EXPECT_TRUE(hasOverlays());

    SceneManager::goScene(SceneManager::kLogin);
    m_stage.frame();
    EXPECT_FALSE(game->isRunning());
    EXPECT_TRUE(hasOverlays());
    SceneManager::goScene(SceneManager::kGame);
    m_stage.step(1.2f);
    EXPECT_TRUE(game->isRunning());
    EXPECT_TRUE(hasOverlays());

    // There and back before the next frame.
    SceneManager::goScene(SceneManager::kLogin);
    SceneManager::goScene(SceneManager::kGame);
    m_stage.step(1.2f);
    EXPECT_TRUE(game->isRunning());
    EXPECT_TRUE(hasOverlays());
}

TEST_F(SceneManagerTest, AnEndedGameMakesRoomForANewOne) {
    SceneManager::goScene(SceneManager::kGame);
    m_stage.step(1.2f);
    // Holding the old game keeps its address in use, so a new game cannot happen to get the same
    // one and spoil the comparison below.
    eng::Ref<Game> old = Game::sharedGame();
    // The second round closes a game that sharedGame() has just made in the first round and that
    // was never shown.
    for (int times = 0; times < 2; ++times) {
        Game::closeSharedGame();
        SceneManager::goScene(SceneManager::kLogin);
        m_stage.frame();
        EXPECT_TRUE(hasOverlays());
        EXPECT_NE(Game::sharedGame(), old.get());
    }
    // Only the reference held by this test is left: neither the scenes nor the manager may hold on
    // to a closed game.
    EXPECT_EQ(old->retainCount(), 1u);
    SceneManager::goScene(SceneManager::kGame);
    m_stage.step(1.2f);
    EXPECT_TRUE(Game::sharedGame()->isRunning());
    EXPECT_TRUE(hasOverlays());
}
