/*
 * Builds the settings pages that consist of switches. Each switch starts from the stored option,
 * and its reports are compared with that option, so that only a real change is written back. Sound
 * options change at once, while turning off the spending tip needs a confirmation first.
 */
#include "scenes/game/settings/SwitchPages.h"

#include "model/settings/SettingModel.h"

namespace {

DSwitchButton* addSwitch(Node* host, bool on, const eng::ControlCallback& onChange) {
    // A missing container costs only its switch; the page itself still opens.
    if (!host) return nullptr;
    auto button = DSwitchButton::create(Sprite::create("SN_ui/shezhi/shezhi_kaiguan_bg.png"),
                                        Sprite::create("SN_ui/shezhi/shezhi_kai_btn.png"),
                                        Sprite::create("SN_ui/shezhi/shezhi_guan_btn.png"));
    if (!button) return nullptr;
    // Set before the target is added, so that the starting state is not reported as a change.
    button->setOn(on);
    button->addTarget(onChange, DSwitchButton::kValueChanged);
    host->addChild(button);
    return button;
}

/// A switch also reports a state that it had already.
bool hasLeft(bool state, Object* sender) {
    auto button = eng::as<DSwitchButton>(sender);
    // A sender that is no switch counts as unchanged.
    return button && button->isOn() != state;
}

}  // namespace

bool SoundSetting::init() {
    if (!DLayer::init() || !addLayout(this, "SN_ui/ccb/sn_shezhi/sn_shezhi_yinyue")) return false;
    addSwitch(m_pMusicButtonContainer, options()->getMusicStatus(), {this, &SoundSetting::updateMusicStatus});
    addSwitch(m_pSfxButtonContainer, options()->getSfxStatus(), {this, &SoundSetting::updateSfxStatus});
    return true;
}

void SoundSetting::updateMusicStatus(Object* sender, unsigned) {
    const bool wasOn = options()->getMusicStatus();
    // The switch differs from the stored state here, so the opposite of that state is what it
    // shows.
    if (hasLeft(wasOn, sender)) options()->setMusicStatus(!wasOn);
}

void SoundSetting::updateSfxStatus(Object* sender, unsigned) {
    const bool wasOn = options()->getSfxStatus();
    if (hasLeft(wasOn, sender)) options()->setSfxStatus(!wasOn);
}

bool SpendTipSetting::init() {
    if (!DLayer::init() || !addLayout(this, "SN_ui/ccb/sn_shezhi/sn_shezhi_tishi")) return false;
    // Kept because the answer to the message box comes later and has to reach the switch.
    m_switch = addSwitch(m_pSwitchContainer, options()->getSpendTipStatus(),
                         {this, &SpendTipSetting::updateSpendTipStatus});
    return true;
}

void SpendTipSetting::updateSpendTipStatus(Object* sender, unsigned) {
    const bool wasOn = options()->getSpendTipStatus();
    if (!hasLeft(wasOn, sender)) return;
    // Until the answer comes the switch shows off while the option is still on. Turning it on
    // needs no question.
    if (wasOn)
        DMessageBox::showMessageBox(tr("cost_tips1"), {this, &SpendTipSetting::onMessageBoxComfirm});
    else
        options()->setSpendTipStatus(true);
}

// On a refusal the switch goes back to on. The option never changed, so if the switch reports
// this, hasLeft finds no difference and no second question is asked.
void SpendTipSetting::onMessageBoxComfirm(MessageType answer, DMessageBox*) {
    if (answer == kMessageTypeOk)
        options()->setSpendTipStatus(m_switch->isOn());
    else
        m_switch->setOn(true, true);
}
