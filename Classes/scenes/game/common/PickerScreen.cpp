/*
 * Loads the shared picker layout and ties its two buttons to the subclass's confirm and cancel,
 * hiding the bottom bar while the picker is on the scene.
 */
#include "scenes/game/common/PickerScreen.h"

#include "scenes/game/Game.h"

bool PickerScreen::init() {
    if (!DLayer::init() || !addLayout(this, "SN_ui/ccb/sn_zhuanhun/SN_zhuanhun_liebiao")) return false;
    whenTapped(m_pConfirmButton, this, &PickerScreen::onConfirmClick);
    whenTapped(m_pBackButton, this, &PickerScreen::onBackClick);
    return true;
}

void PickerScreen::onEnter() {
    DLayer::onEnter();
    game()->setNavigatorVisable(false);
}

void PickerScreen::onExit() {
    if (bringsBarBack()) game()->setNavigatorVisable(true);
    DLayer::onExit();
}

void PickerScreen::onConfirmClick() {
    // Keeps the screen alive until removeFromParent has returned, whatever confirm does.
    Ref<PickerScreen> held(this);
    confirm();
    removeFromParent();
}

void PickerScreen::onBackClick() {
    Ref<PickerScreen> held(this);
    cancel();
    removeFromParent();
}
