#pragma once

#include <map>
#include <set>
#include <string>
#include <string_view>

#include "core/Ref.h"

namespace eng {
class Node;
}
namespace sound {
class Sound;
}
class SettingModel;

/// Plays music by situation and short effects by name, as the player's switches allow. Screens do not call it
/// for effects: they post "play sfx" to the engine's event centre, with a name, a sound record or nothing for
/// the sound of a button.
class SoundManager : public eng::Object {
public:
    static SoundManager* sharedSoundManager();
    static void purgeSoundManager();
    ~SoundManager() override;

    // --- music ---
    void playLoginSound() { requestMusic("sounds/music/login.mp3"); }
    void playChallengeSound() { requestMusic("sounds/music/challenge.mp3"); }
    /// Another track each time, but a main-screen track that plays goes on.
    void playMainUISound();
    void playBattleSound();
    void playBossSound();
    void stopBackgroundMusic();
    void pauseBackgroundMusic();
    void resumeBackgroundMusic();

    // --- effects ---
    /// The name stands below "sounds/sfx/", with or without ".mp3". Gives the id to stop it by, 0 when
    /// nothing plays.
    unsigned playSFX(std::string_view name);
    void stopSFX(unsigned id);
    /// Plays a record at once, for as long as it says.
    void playSound(sound::Sound* sound);
    void stopAllEffects();
    void pauseAllEffects();
    void resumeAllEffects();
    /// Takes the path as it is.
    void preloadEffect(std::string_view path);
    void unloadEffect(std::string_view name);
    void unloadAllEffects();

private:
    void init();
    void requestMusic(const std::string& track);
    void playMusic();
    void updateMusicStatus();
    void updateSfxStatus();
    std::string placeOfEffect(const std::string& path);
    // Events of the engine's event centre.
    void playSFX(eng::Object* sound);
    void playLangSound(eng::Object* key);
    void playAnimationSound(eng::Object* animation);
    void playDelayed(eng::Node*, eng::Object* sound);
    void stopSound(eng::Node*, eng::Object* id);

    eng::Ref<SettingModel> m_settings;
    std::string m_requestedTrack, m_currentTrack;
    /// Stands on no scene; the delays of sounds run on it.
    eng::Ref<eng::Node> m_timerNode;
    std::set<std::string> m_playedEffects;
    /// Where effects were found, as long as the files stay the same.
    std::map<std::string, std::string> m_effectPlaces;
    unsigned m_filesGeneration = 0;
};
