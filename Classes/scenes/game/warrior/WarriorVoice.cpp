#include "scenes/game/warrior/WarriorVoice.h"

#include "managers/SoundManager.h"
#include "model/SoundModel.h"
#include "scenes/game/common/Screen.h"

namespace {

constexpr int kStopTag = 1, kAboveButton = 10;

}  // namespace

WarriorVoice* WarriorVoice::addTo(Node* page, Node* hornButton, Node* hornPlace) {
    auto voice = eng::create<WarriorVoice>();
    voice->m_button = hornButton;
    voice->m_hornPlace = hornPlace;
    page->addChild(voice);
    return voice;
}

void WarriorVoice::setWarrior(uint32_t warriorId) {
    if (std::exchange(m_warriorId, warriorId) != warriorId) stop();
    if (!m_effect) enableIf(m_button, voice());
}

const sound::Sound* WarriorVoice::voice() const {
    const sound::Sound* sound = m_warriorId ? sounds()->getUnitSound(m_warriorId, 0, "voice") : nullptr;
    return sound && sound->getDuration() > 0 ? sound : nullptr;
}

void WarriorVoice::play() {
    stop();
    const sound::Sound* sound = voice();
    enableIf(m_button, false);
    if (!sound) return;
    m_effect = soundManager()->playSFX(sound->getName());
    callAfter(this, sound->getDuration(), &WarriorVoice::stop, kStopTag);
    showHorn();
}

void WarriorVoice::showHorn() {
    m_horn = resources()->getUIAnimate("horn");
    if (!m_horn) return;
    if (m_hornPlace) return m_hornPlace->addChild(m_horn, kAboveButton);
    // A menu holds nothing but buttons.
    Node* menu = m_button ? m_button->getParent() : nullptr;
    Node* place = menu ? menu->getParent() : nullptr;
    if (!place) return;
    m_horn->setPosition(place->convertToNodeSpace(menu->convertToWorldSpace(m_button->getPosition())));
    place->addChild(m_horn, kAboveButton);
}

void WarriorVoice::stop() {
    stopActionByTag(kStopTag);
    if (unsigned effect = std::exchange(m_effect, 0)) soundManager()->stopSFX(effect);
    if (m_horn) m_horn->removeFromParent();
    m_horn = nullptr;
    enableIf(m_button, voice());
}

void WarriorVoice::onExit() {
    stop();
    Node::onExit();
}
