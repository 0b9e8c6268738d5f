/*
 * Declares a popup that is set up through create, because its row is built from the targets during
 * initialisation.
 */
#pragma once

#include <string>

#include "core/Array.h"
#include "scenes/game/common/Screen.h"

/// Lets the player choose where a text is shared.
class ShareAward : public DPopup, public LayoutOwner {
public:
    /// The targets are `share::ShareInfo`s.
    static ShareAward* create(const std::string& text, const std::string& link, eng::Array* targets);

private:
    bool initWithTargets(const std::string& text, const std::string& link, eng::Array* targets);
    void showTarget(TableCell* cell, unsigned index);
    void shareOn(unsigned index);

    // Kept from creation until a target is tapped.
    std::string m_text, m_link;
    // Not null once initWithTargets has succeeded, even if create was given null.
    Ref<eng::Array> m_targets;

    Member<Node> m_pContainer{this, "m_pContainer"};
    Callbacks m_callbacks{this, {{"closeCallBack", &DPopup::doClosePopup}}};
};
