#pragma once

/// What the popups around the fight for a tomb ask of the screen that opened them. Only one is open at a
/// time.
class KingTombDelegate {
public:
    virtual ~KingTombDelegate() = default;
    virtual void openFightPanel() = 0;
    /// To choose an assistant for that place of the fight, 1 or 2.
    virtual void openGuildListPanel(unsigned index) = 0;
};
