/*
 * Gives reward popups their shared ways out: plain closing, and sharing followed by closing.
 */
#pragma once

#include "scenes/game/common/Screen.h"

/// A popup that shows rewards.
class AwardPopup : public DPopup, public LayoutOwner {
public:
    void closeCallBack() { removeFromParent(); }
    void shareCallBack() {
        // Keeps the popup alive up to the last line, even if handling the message drops other
        // references.
        Ref<AwardPopup> hold(this);
        postToGame("share msg", eng::String::create(tr("ShareMessage")));
        removeFromParent();
    }

protected:
    void closeWith(NodeList buttons) {
        for (Node* button : buttons) whenTapped(button, this, &AwardPopup::closeCallBack);
    }
};
