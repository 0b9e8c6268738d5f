#pragma once

#include "scenes/game/common/Screen.h"

/// Celebrates over a page that something has risen: first a burst, then a banner, which stays until the
/// player taps anywhere. It ends when the page goes, and never blocks the page without its animations.
///
///     m_celebration = Celebration::addTo(this, "upgradesuccess");
///     m_celebration->playFlash();
class Celebration : public Node {
public:
    /// `banner` is the animation in the middle.
    static Celebration* addTo(Node* page, const char* banner);
    /// Nothing more while the burst of an earlier one still plays.
    void playFlash();
    void stopFlash();
    void onExit() override;

private:
    /// What follows the burst.
    void playFont();

    std::array<Ref<sp::Armature>, 2> m_results;
    Ref<Menu> m_tapCatcher;
    WeakRef<Node> m_burst;
    bool m_isBursting = false;
};
