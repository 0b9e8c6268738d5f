// The pages of the settings that hold switches.
#pragma once

#include "components/DSwitchButton.h"
#include "scenes/game/common/Screen.h"

/// Music and sound effects.
class SoundSetting : public DLayer, public LayoutOwner {
public:
    bool init() override;

private:
    void updateMusicStatus(Object* sender, unsigned event);
    void updateSfxStatus(Object* sender, unsigned event);

    Member<Node> m_pMusicButtonContainer{this, "m_pMusicButtonContainer"};
    Member<Node> m_pSfxButtonContainer{this, "m_pSfxButtonContainer"};
};

/// Whether the player is asked before spending. Switching that off has to be confirmed.
class SpendTipSetting : public DLayer, public LayoutOwner {
public:
    bool init() override;

private:
    void updateSpendTipStatus(Object* sender, unsigned event);
    void onMessageBoxComfirm(MessageType answer, DMessageBox*);

    Ref<DSwitchButton> m_switch;

    Member<Node> m_pSwitchContainer{this, "m_pMusicButtonContainer"};
};
