#pragma once

#include <chrono>
#include <memory>

#include "action/Action.h"
#include "app/View.h"
#include "input/KeyDispatcher.h"
#include "input/TouchDispatcher.h"
#include "scene/Node.h"
#include "scene/Scheduler.h"

namespace eng {

class Statistics;

/// Runs the frames: steps the time, shows the running scene and hands out what all nodes share.
class Director {
public:
    static Director& shared();

    // --- scenes ---
    /// Shows the scene: at once when there is none yet, else after the present step of time.
    void replaceScene(Scene* scene);
    Scene* getRunningScene() const { return m_scene; }

    // --- frames ---
    /// One frame with the real time since the last one; waits first when frames come faster than wanted.
    void drawFrame();
    /// One frame that takes the given time.
    void stepFrame(float seconds);
    /// What the last frame took.
    float getFrameTime() const { return m_frameTime; }
    double getAnimationInterval() const { return m_interval; }
    void setAnimationInterval(double seconds) { m_interval = seconds; }
    /// While the loop is stopped, nothing is stepped or drawn and frame time stands still.
    void startAnimation();
    void stopAnimation() { m_animating = false; }
    bool isAnimating() const { return m_animating; }
    /// Shows draw calls and frame rate over the scene.
    bool isDisplayStats() const { return m_statistics != nullptr; }
    void setDisplayStats(bool display);

    // --- shared by all nodes ---
    Scheduler& getScheduler() { return *m_scheduler; }
    ActionManager& getActionManager() { return *m_actions; }
    TouchDispatcher& getTouchDispatcher() { return m_touches; }
    KeyDispatcher& getKeyDispatcher() { return m_keys; }
    View& getView() { return m_view; }
    Size getWinSize() const { return m_view.getWinSize(); }
    /// The game attaches the view when it launches; until then the surface has no size of its own.
    bool hasOpenGLView() const { return m_viewAttached; }
    void attachOpenGLView() { m_viewAttached = true; }

    /// Forgets pictures, fonts and found files, to be read anew when they are needed. What is on the scene
    /// goes on.
    void purgeCachedData();
    /// Ends the running scene and everything scheduled.
    void reset();

private:
    friend class FadeUpTransition;
    using Clock = std::chrono::steady_clock;

    Director();
    void startServices();
    void showNextScene();
    void drawScene();

    Ref<Scene> m_scene, m_nextScene;
    Ref<Scheduler> m_scheduler;
    Ref<ActionManager> m_actions;
    TouchDispatcher m_touches;
    KeyDispatcher m_keys;
    View m_view;
    double m_interval = 1.0 / 60;
    Clock::time_point m_lastFrame;
    bool m_viewAttached = false;
    bool m_animating = true;
    bool m_timeKnown = false;
    float m_frameTime = 0;
    std::unique_ptr<Statistics> m_statistics;
};

}  // namespace eng
