/*
 * Uncovers a new scene over the old one by raising a scissor rectangle as time passes. Entering
 * turns touches off and enters the new scene; update counts time until finish hands the director
 * the new scene, then takes down the transition and after it the old scene.
 */
#include "scene/Transition.h"

#include "core/Log.h"
#include "graphics/Renderer.h"
#include "scene/Director.h"

namespace eng {

// A running scene is refused because onEnter would enter it a second time.
FadeUpTransition* FadeUpTransition::create(float seconds, Scene* scene) {
    if (!scene || !check(!scene->isRunning(), "the scene is shown already")) return nullptr;
    auto transition = eng::create<FadeUpTransition>();
    transition->m_new = scene;
    transition->m_duration = seconds;
    return transition;
}

void FadeUpTransition::onEnter() {
    Director::shared().getTouchDispatcher().setEnabled(false);
    scheduleUpdate();
    Scene::onEnter();
    m_new->onEnter();
}

void FadeUpTransition::onExit() {
    Director::shared().getTouchDispatcher().setEnabled(true);
    Scene::onExit();
}

void FadeUpTransition::update(float seconds) {
    // Building the new scene took part of the first frame.
    if (!m_fresh) m_elapsed += seconds;
    m_fresh = false;
    if (m_elapsed >= m_duration) finish();
}

void FadeUpTransition::finish() {
    // Replacing the director's scene may drop the last other reference to this transition, whose
    // members are still needed below.
    Ref<FadeUpTransition> keep(this);
    // The new scene is on already: it takes the place without entering again.
    Director::shared().m_scene = m_new;
    onExit();
    cleanup();
    if (m_old) {
        m_old->onExit();
        m_old->cleanup();
        letGo(m_old);
    }
}

void FadeUpTransition::visit() {
    if (m_old) m_old->visit();
    Renderer& renderer = Renderer::shared();
    Size window = Director::shared().getWinSize();
    // After 0.5 of 2 seconds the lowest quarter shows; a duration of 0 gives 1 without a division.
    float shown = m_elapsed < m_duration ? m_elapsed / m_duration : 1;
    renderer.setScissor({0, 0, window.width, window.height * shown});
    renderer.setScissorEnabled(true);
    m_new->visit();
    renderer.setScissorEnabled(false);
}

}  // namespace eng
