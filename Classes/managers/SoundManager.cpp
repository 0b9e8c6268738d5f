/*
 * Plays music and effects as far as the settings allow, called directly or through the events that
 * init subscribes to. Music goes through playMusic, which compares the requested track with the
 * current one and starts it only when they differ. Effects go through playSFX by name, which finds
 * the file and gives the id of the playing sound, or 0. A timer node outside of any scene carries
 * the delays before sounds and the endings after them.
 */
#include "managers/SoundManager.h"

#include <cmath>
#include <limits>

#include "action/Actions.h"
#include "audio/Audio.h"
#include "core/EventCenter.h"
#include "core/Format.h"
#include "core/Shared.h"
#include "core/Values.h"
#include "files/Files.h"
#include "managers/DataManager.h"
#include "model/ConfigModel.h"
#include "model/SoundModel.h"
#include "model/settings/SettingModel.h"

using namespace eng;

namespace {

// Delays and durations below this count as none.
constexpr float kShortest = std::numeric_limits<float>::epsilon();

StaticRef<SoundManager> s_soundManager;
// They outlive the manager, so that a new one does not begin with the same tracks again.
uint8_t s_battleCount = 0, s_mainCount = 0, s_bossCount = 0;
// The id of the last voice, kept so that the next one can cut it off; 0 when there is none to
// stop.
unsigned s_lastVoice = 0;

float constant(const char* key) {
    return models()->getConfigModel()->getConfigByKey(key)->floatValue();
}

// Both "hit" and "hit.mp3" give "sounds/sfx/hit.mp3"; an empty name stays empty, which playSFX
// takes as nothing to play.
std::string effectPath(std::string_view name) {
    if (name.empty()) return {};
    std::string path = format("sounds/sfx/%s", name);
    return path.ends_with(".mp3") ? path : path + ".mp3";
}

}  // namespace

SoundManager* SoundManager::sharedSoundManager() {
    return obtain(s_soundManager, &SoundManager::init);
}

void SoundManager::purgeSoundManager() {
    s_soundManager = nullptr;
}

void SoundManager::init() {
    m_settings = options();
    m_settings->addObserver(this, &SoundManager::updateMusicStatus, "music status");
    m_settings->addObserver(this, &SoundManager::updateSfxStatus, "sfx status");
    m_timerNode = Node::create();
    // The node is added to no scene, so it is entered by hand here and left by hand in the
    // destructor.
    m_timerNode->onEnter();
    Audio::shared().setMusicVolume(constant("VOLUME_BGM"));
    Audio::shared().setEffectsVolume(constant("VOLUME_SFX"));
    EventCenter& events = EventCenter::shared();
    events.add(this, &SoundManager::playSFX, "play sfx");
    events.add(this, &SoundManager::playLangSound, "find_local_string");
    events.add(this, &SoundManager::playAnimationSound, "play_animation");
}

SoundManager::~SoundManager() {
    // Subscriptions end first, so that no event can start a sound while the rest is being stopped.
    EventCenter::shared().removeAll(this);
    m_settings->removeAllObservers(this);
    stopAllEffects();
    stopBackgroundMusic();
    m_timerNode->onExit();
}

// --- music ---

void SoundManager::requestMusic(const std::string& track) {
    if (m_requestedTrack == track) return;
    m_requestedTrack = track;
    playMusic();
}

void SoundManager::playMainUISound() {
    // A main track that is current goes on, and the count does not move, when a screen asks for it
    // again.
    if (m_currentTrack.find("mainUI") != std::string::npos) return;
    // Counts 0, 1, 2 and 3 give mainUI_01, 02, 03 and 01 again.
    m_requestedTrack = format("sounds/music/mainUI_0%d.mp3", s_mainCount++ % 3 + 1);
    playMusic();
}

// Has no check for a battle track already playing, unlike playMainUISound, so each call moves on
// to the next of three.
void SoundManager::playBattleSound() {
    m_requestedTrack = format("sounds/music/battle_0%d.mp3", s_battleCount++ % 3 + 1);
    playMusic();
}

void SoundManager::playBossSound() {
    m_requestedTrack = format("sounds/music/BOSS_0%d.mp3", s_bossCount++ % 2 + 1);
    playMusic();
}

// The current track changes only when it is really started; a request made while music is off is
// kept in m_requestedTrack alone.
void SoundManager::playMusic() {
    if (!m_settings->getMusicStatus() || m_requestedTrack.empty() || m_currentTrack == m_requestedTrack)
        return;
    m_currentTrack = m_requestedTrack;
    Audio::shared().playMusic(Files::shared().fullPath(m_currentTrack));
}

void SoundManager::stopBackgroundMusic() {
    // Both names are cleared, or a later request for the same track would be taken for one already
    // fulfilled.
    m_requestedTrack.clear();
    m_currentTrack.clear();
    Audio::shared().stopMusic();
}

void SoundManager::pauseBackgroundMusic() {
    Audio::shared().pauseMusic();
}

void SoundManager::resumeBackgroundMusic() {
    // Music that was switched off during the pause must stay silent.
    if (m_settings->getMusicStatus()) Audio::shared().resumeMusic();
}

void SoundManager::updateMusicStatus() {
    if (!m_settings->getMusicStatus()) return Audio::shared().stopMusic();
    // Stopping leaves the name of the old track behind. Without clearing it, playMainUISound would
    // find "mainUI" in it and return in silence.
    m_currentTrack.clear();
    playMainUISound();
}

// --- effects ---

unsigned SoundManager::playSFX(std::string_view name) {
    std::string path = m_settings->getSfxStatus() ? effectPath(name) : "";
    if (!path.empty()) path = placeOfEffect(path);
    if (path.empty()) return 0;
    // Holds full paths, the form in which effects are played, so unloadAllEffects can use them as
    // they are.
    m_playedEffects.insert(path);
    return Audio::shared().playEffect(path);
}

/// Empty when there is no such file. Every hit of a battle sounds, and none should wait for the disk.
std::string SoundManager::placeOfEffect(const std::string& path) {
    const Files& files = Files::shared();
    // Known places are valid for one generation of Files only; when the number has changed, all
    // are looked up anew.
    if (std::exchange(m_filesGeneration, files.getGeneration()) != files.getGeneration())
        m_effectPlaces.clear();
    if (auto known = m_effectPlaces.find(path); known != m_effectPlaces.end()) return known->second;
    // Only files that exist are remembered, so a missing one is searched for again at each call
    // and is found once it appears.
    return files.exists(path) ? m_effectPlaces[path] = files.fullPath(path) : "";
}

void SoundManager::stopSFX(unsigned id) {
    Audio::shared().stopEffect(id);
}

// Plays a record and, if it has a duration, stops it after that time: with 2.5 the effect is cut
// after 2.5 seconds. Without a duration it is left to end by itself.
void SoundManager::playSound(sound::Sound* sound) {
    unsigned id = sound ? playSFX(sound->getName()) : 0;
    if (id == 0) return;
    // An earlier effect of this id may have left its end behind.
    m_timerNode->stopActionByTag(int(id));
    if (std::abs(sound->getDuration()) < kShortest) return;
    auto ending = Sequence::create({Delay::create(sound->getDuration()),
                                    Call::create(this, &SoundManager::stopSound, Integer::create(int(id)))});
    // The id serves as the tag, by which a later sound with the same id finds and removes this
    // ending.
    ending->setTag(int(id));
    m_timerNode->runAction(ending);
}

void SoundManager::stopSound(Node*, Object* id) {
    stopSFX(as<Integer>(id)->getUnsigned());
}

void SoundManager::stopAllEffects() {
    // Drops the pending endings and also the delayed sounds that have not begun yet, since both
    // run on this node.
    m_timerNode->stopAllActions();
    Audio::shared().stopEffects();
}

void SoundManager::pauseAllEffects() {
    Audio::shared().pauseEffects();
}

void SoundManager::resumeAllEffects() {
    Audio::shared().resumeEffects();
}

void SoundManager::updateSfxStatus() {
    // Delayed sounds may stay on the timer node, because playSFX checks the setting again when
    // their time comes.
    if (!m_settings->getSfxStatus()) Audio::shared().stopEffects();
}

void SoundManager::preloadEffect(std::string_view path) {
    if (!path.empty()) Audio::shared().preloadEffect(path);
}

void SoundManager::unloadEffect(std::string_view name) {
    std::string path = effectPath(name);
    // The name is turned into the full path, under which playSFX had the effect played.
    if (Files::shared().exists(path)) Audio::shared().unloadEffect(Files::shared().fullPath(path));
}

void SoundManager::unloadAllEffects() {
    for (const std::string& path : m_playedEffects) Audio::shared().unloadEffect(path);
    m_playedEffects.clear();
}

// --- events ---

void SoundManager::playSFX(Object* sound) {
    // A String is a name and plays at once, a Sound record follows its own delay and duration, and
    // another object gives the default effect from the configuration.
    if (auto name = as<String>(sound)) {
        playSFX(name->get());
    } else if (auto record = as<sound::Sound>(sound)) {
        if (std::abs(record->getDelay()) < kShortest) return playSound(record);
        m_timerNode->runAction(Sequence::create(
            {Delay::create(record->getDelay()), Call::create(this, &SoundManager::playDelayed, record)}));
    } else {
        playSFX(models()->getConfigModel()->getConfigByKey("default_sfx")->get());
    }
}

void SoundManager::playDelayed(Node*, Object* sound) {
    playSound(as<sound::Sound>(sound));
}

void SoundManager::playLangSound(Object* key) {
    auto text = as<String>(key);
    String* voice = text ? sounds()->getLocalSound(text->get()) : nullptr;
    // A text without a voice leaves the previous voice playing.
    if (!voice) return;
    if (s_lastVoice) stopSFX(s_lastVoice);
    // Becomes 0 when effects are off or the file is absent, so the next call has nothing to stop.
    s_lastVoice = playSFX(voice->get());
}

void SoundManager::playAnimationSound(Object* animation) {
    // The choice of sound for an animation is left to the model; objects other than a String are
    // ignored.
    if (auto name = as<String>(animation)) sounds()->playAnimationSound(name->get());
}
