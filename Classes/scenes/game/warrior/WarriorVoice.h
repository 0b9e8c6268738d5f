#pragma once

#include <functional>

#include "scene/Node.h"

namespace sound {
class Sound;
}

/// A warrior's voice and the horn that shows while he speaks. It is part of a page, and silent once that has
/// left the scene.
class WarriorVoice : public eng::Node {
public:
    /// The button is off while he speaks and for a warrior without a voice. Without a place of its own the
    /// horn shows where the button is.
    static WarriorVoice* addTo(eng::Node* page, eng::Node* hornButton, eng::Node* hornPlace = nullptr);

    /// Whose voice it is, 0 for nobody's. Another's ends.
    void setWarrior(uint32_t warriorId);
    void play();
    void stop();
    void onExit() override;

private:
    /// Null for a voice that never ends, too.
    const sound::Sound* voice() const;
    void showHorn();

    eng::WeakRef<eng::Node> m_button, m_hornPlace;
    eng::Ref<eng::Node> m_horn;
    uint32_t m_warriorId = 0;
    unsigned m_effect = 0;
};
