#pragma once

namespace eng {
class Layer;
class Scene;
}  // namespace eng

/// Switches between the three scenes of the game.
class SceneManager {
public:
    enum sceneTag { kSplash = 0, kLogin = 1, kGame = 2 };

    /// Nothing happens when the scene is the current one. Another tag shows an empty scene.
    static void goScene(int tag);
    static eng::Scene* wrap(eng::Layer* layer);
    /// Runs the first scene, or replaces the running one.
    static void mGoScene(eng::Scene* scene);
};
