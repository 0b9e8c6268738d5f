#include "components/HoldCounter.h"

#include <utility>

using namespace eng;

HoldCounter* HoldCounter::create(ControlButton* button, Step step, Done done) {
    auto counter = eng::make<HoldCounter>();
    counter->m_button = button;
    counter->m_step = std::move(step);
    counter->m_done = std::move(done);
    if (!button) return counter;
    button->setFasterRepeat(true);
    button->addTarget(counter, &HoldCounter::onHeld, Control::kLongPress);
    button->addTarget(counter, &HoldCounter::onLetGo, Control::kLongPressEnd | Control::kTouchCancel);
    return counter;
}

void HoldCounter::onHeld(Object*, unsigned) {
    if (!m_step(m_count)) end();
}

void HoldCounter::onLetGo(Object*, unsigned) {
    finish();
}

void HoldCounter::end() {
    if (m_button) m_button->letGo();
    finish();
}

void HoldCounter::finish() {
    if (uint32_t count = std::exchange(m_count, 0)) m_done(count);
}
