/*
 * Plays a burst over a page, then two result animations together, which stay until a tap. The end
 * of the burst calls playFont, and stopFlash ends the show at whatever stage it has reached. The
 * results are made once and reused in each round, while the burst is made anew.
 */
#include "scenes/game/equip/Celebration.h"

#include "scenes/game/common/Armatures.h"
#include "scenes/game/common/TapCatcher.h"

namespace {

constexpr int kAbovePage = 50;
constexpr Point kMiddle{320, 568}, kBelowBanner{320, 460};

sp::Armature* makeResult(const char* name, Point place) {
    sp::Armature* result = resources()->getUIAnimateOnly(name, sp::ZORDER);
    if (result) result->setPosition(place);
    return result;
}

}  // namespace

Celebration* Celebration::addTo(Node* page, const char* banner) {
    auto celebration = eng::create<Celebration>();
    celebration->m_results = {makeResult("refine3", kBelowBanner), makeResult(banner, kMiddle)};

    celebration->m_tapCatcher = tapCatcher({celebration, &Celebration::stopFlash});
    celebration->m_tapCatcher->setVisible(false);
    celebration->addChild(celebration->m_tapCatcher);
    page->addChild(celebration, kAbovePage);
    return celebration;
}

void Celebration::playFlash() {
    // Sets the flag and tests its old value in one step, so a call during a burst ends here.
    if (std::exchange(m_isBursting, true)) return;
    sp::Armature* burst = resources()->getUIAnimate("refine2", sp::ZORDER);
    if (burst) burst->setPosition(kMiddle);
    m_burst = burst;
    playAndRemove(this, burst, [this] { playFont(); });
}

void Celebration::playFont() {
    m_isBursting = false;
    for (sp::Armature* result : m_results) {
        // If neither result plays, the tap catcher stays hidden and the page can still be used.
        if (!playMovement(result, 0)) continue;
        // In a round started before the last was tapped away, the results are still children and
        // must not be added twice.
        if (!result->getParent()) addChild(result);
        m_tapCatcher->setVisible(true);
    }
}

void Celebration::stopFlash() {
    stopWaiting(this);
    m_isBursting = false;
    if (m_burst) m_burst->removeFromParent();
    for (sp::Armature* result : m_results)
        if (result) result->removeFromParent();
    m_tapCatcher->setVisible(false);
}

void Celebration::onExit() {
    // Leaves no banner or active tap catcher behind, should the page be shown again.
    stopFlash();
    Node::onExit();
}
