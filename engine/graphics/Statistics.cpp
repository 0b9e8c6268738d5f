/*
 * Counts frames, renews the text about twice a second and draws it each time.
 */
#include "graphics/Statistics.h"

#include <algorithm>

#include "core/Format.h"
#include "graphics/Label.h"
#include "graphics/Renderer.h"

namespace eng {

Statistics::Statistics() : m_label(Label::create("", "", 20)) {
    m_label->setAnchorPoint({0, 0});
    m_label->enableStroke({0, 0, 0}, 1);
}

Statistics::~Statistics() = default;

void Statistics::draw() {
    Renderer& renderer = Renderer::shared();
    // Sends off what is still queued, so that it is in the count of draw calls before that is
    // read.
    renderer.flush();
    ++m_frames;
    float seconds = std::chrono::duration<float>(Clock::now() - m_start).count();
    // Steady enough to be read.
    if (seconds >= 0.5f || m_label->getString().empty()) {
        // 30 frames in 0.5 s give 60 fps and 16.7 ms. The lower bound avoids a division by zero.
        float rate = float(m_frames) / std::max(seconds, 0.001f);
        m_label->setString(
            format("%u draw calls\n%.1f ms\n%.1f fps", renderer.getDrawCalls(), 1000 / rate, rate));
        m_start = Clock::now();
        m_frames = 0;
    }
    m_label->visit();
}

}  // namespace eng
