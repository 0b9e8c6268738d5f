#pragma once

#include "scene/Node.h"

namespace eng {

/// Shows a scene bit by bit, from the lower edge up, over the one that leaves. The new scene enters when the
/// transition starts, the old one exits when it ends; touches reach neither in between.
class FadeUpTransition : public Scene {
public:
    static FadeUpTransition* create(float seconds, Scene* scene);
    void update(float seconds) override;
    void visit() override;
    void onEnter() override;
    void onExit() override;

private:
    friend class Director;
    void begin(Scene* old) { m_old = old; }
    void finish();

    Ref<Scene> m_old, m_new;
    float m_duration = 1, m_elapsed = 0;
    bool m_fresh = true;
};

}  // namespace eng
