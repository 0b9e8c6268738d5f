#pragma once

#include "components/DMenuItemImageSound.h"
#include "scenes/game/common/Screen.h"

/// An unseen button over the whole screen, for what ends with a tap anywhere.
inline Menu* tapCatcher(const eng::SenderCallback& tapped) {
    auto anywhere = DMenuItemImageSound::create(tapped);
    anywhere->setContentSize(kDesignSize);
    anywhere->setAnchorPoint({0, 0});
    auto menu = Menu::create({anywhere});
    menu->setPosition(0, 0);
    // The layer around it hands it the touches.
    menu->setTouchEnabled(false);
    return menu;
}
