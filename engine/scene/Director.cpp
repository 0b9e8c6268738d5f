/*
 * Drives the frames and the change of scenes. `drawFrame` measures the time since the last frame
 * and hands it to `stepFrame`, which runs the main thread's work, steps the scheduler, changes the
 * scene if one waits, and draws. A wanted scene is kept in `m_nextScene` until that point, so the
 * running one is not replaced in the middle of a step.
 */
#include "scene/Director.h"

#include <limits>
#include <thread>

#include "core/MainThread.h"
#include "files/Files.h"
#include "graphics/BitmapFont.h"
#include "graphics/Font.h"
#include "graphics/Renderer.h"
#include "graphics/SpriteFrame.h"
#include "graphics/Statistics.h"
#include "graphics/TextureCache.h"
#include "scene/Transition.h"

namespace eng {

Director& Director::shared() {
    // Lives as long as the process: objects that die at its end may still ask for it.
    static Director* director = new Director;
    return *director;
}

Director::Director() {
    startServices();
}

// Makes both services anew, the scheduler first because the actions are registered with it.
// `reset` calls this too: references taken from the getters before then do not lead to the new
// ones.
void Director::startServices() {
    m_scheduler = Ref<Scheduler>::adopt(new Scheduler);
    m_actions = Ref<ActionManager>::adopt(new ActionManager);
    m_scheduler->scheduleUpdate(m_actions, std::numeric_limits<int>::min());
}

void Director::replaceScene(Scene* scene) {
    if (!scene) return;
    // A second call before the change replaces the first; the last scene wins.
    m_nextScene = scene;
    if (!m_scene) showNextScene();
}

void Director::showNextScene() {
    if (!m_nextScene) return;
    if (auto transition = as<FadeUpTransition>(m_scene.get())) transition->finish();
    Ref<Scene> old = std::move(m_scene);
    m_scene = std::move(m_nextScene);
    if (auto transition = as<FadeUpTransition>(m_scene.get())) {
        // The transition receives the old scene, or null, and this method then calls neither
        // `onExit` nor `cleanup` on it.
        transition->begin(old);
    } else if (old) {
        old->onExit();
        old->cleanup();
    }
    letGo(old);
    // The old scene's end may have asked for yet another one.
    m_scene->onEnter();
}

void Director::startAnimation() {
    m_animating = true;
    // The first frame after a pause thus takes 0 seconds, not the length of the pause.
    m_timeKnown = false;
}

void Director::drawFrame() {
    // Work handed to the main thread still runs while the loop is stopped.
    if (!m_animating) {
        runMainThreadWork();
        ReleasePool::emptyFramePool();
        return;
    }
    if (m_timeKnown) {
        // The surface paces ordinary frames; only a longer wish is waited for.
        auto next = m_lastFrame +
                    std::chrono::duration_cast<Clock::duration>(std::chrono::duration<double>(m_interval));
        // The limit is 0.02 seconds: the default 1/60 never waits here, while 1/30 waits until
        // about 33 ms after the last frame's time.
        if (m_interval > 1.0 / 50) std::this_thread::sleep_until(next);
    }
    // Read after the wait, so that the wait counts as part of the frame's time.
    auto now = Clock::now();
    float seconds = m_timeKnown ? std::chrono::duration<float>(now - m_lastFrame).count() : 0;
    m_lastFrame = now;
    m_timeKnown = true;
    stepFrame(seconds);
}

void Director::stepFrame(float seconds) {
    m_frameTime = seconds;
    runMainThreadWork();
    m_scheduler->update(seconds);
    showNextScene();
    drawScene();
    ReleasePool::emptyFramePool();
}

void Director::setDisplayStats(bool display) {
    if (display != isDisplayStats()) m_statistics = display ? std::make_unique<Statistics>() : nullptr;
}

void Director::drawScene() {
    Renderer& renderer = Renderer::shared();
    // Set for each frame, so a changed view takes effect with the next drawing.
    renderer.setView({m_view.getViewportOrigin(), m_view.getFrameSize()}, getWinSize());
    renderer.beginFrame();
    if (m_scene) m_scene->visit();
    if (m_statistics) m_statistics->draw();
    renderer.flush();
}

void Director::purgeCachedData() {
    purgeFonts();
    BitmapFont::purge();
    SpriteFrameCache::shared().removeUnused();
    TextureCache::shared().clear();
    Files::shared().purgePathCache();
}

void Director::reset() {
    m_nextScene = nullptr;
    if (auto transition = as<FadeUpTransition>(m_scene.get())) transition->finish();
    // The scene leaves before the dispatchers and services are replaced, so that it can still sign
    // off from those it signed on to. The view, the interval and the statistics are kept.
    if (Ref<Scene> scene = std::move(m_scene)) {
        scene->onExit();
        scene->cleanup();
    }
    m_touches = {};
    m_keys = {};
    startServices();
    ReleasePool::emptyFramePool();
}

}  // namespace eng
