#pragma once

#include <cstdint>
#include <functional>

#include "ui/ControlButton.h"

/// Counts while a button is held, ever faster. A hold ends once, whatever ends it: the finger is lifted, the
/// touch is cancelled, the button leaves the scene, or there is nothing more to count.
///
///     m_hold = HoldCounter::create(m_pTouchMenu, [this](uint32_t& count) { return countOneMore(count); },
///                                  [this](uint32_t count) { sendItems(count); });
class HoldCounter : public eng::Object {
public:
    /// Gets what the hold has counted and may raise it. False ends the hold.
    using Step = std::function<bool(uint32_t& count)>;
    /// Gets the whole count, which is above 0.
    using Done = std::function<void(uint32_t count)>;

    /// Keep it as long as the button. Taps stay the owner's business.
    static HoldCounter* create(eng::ControlButton* button, Step step, Done done);

    uint32_t getCount() const { return m_count; }
    /// The finger counts for nothing more until it touches anew.
    void end();

private:
    void onHeld(eng::Object*, unsigned event);
    void onLetGo(eng::Object*, unsigned event);
    void finish();

    eng::WeakRef<eng::ControlButton> m_button;
    Step m_step;
    Done m_done;
    uint32_t m_count = 0;
};
