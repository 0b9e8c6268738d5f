#pragma once

#include <SDL_mixer.h>

#include <array>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace eng {

/// Plays one music track and any number of short effects. Names are found through the search paths; what is
/// missing or damaged plays nothing. Without a sound device everything behaves the same, only silently.
class Audio {
public:
    static Audio& shared();

    /// Replaces the track that plays and repeats without end.
    void playMusic(std::string_view name);
    void stopMusic();
    void pauseMusic();
    void resumeMusic();
    /// Volumes go from 0 to 1.
    void setMusicVolume(float volume);
    bool isMusicPlaying() const;

    /// Plays an effect once, over itself if need be, and gives its id; 0 when nothing plays.
    unsigned playEffect(std::string_view name);
    void stopEffect(unsigned id);
    void pauseEffects();
    void resumeEffects();
    void stopEffects();
    void setEffectsVolume(float volume);
    bool isEffectPlaying(unsigned id) const;

    /// Effects stay in memory from their first use until they are unloaded. One that still plays goes when it
    /// has ended: a tap that starts a battle is heard, though the battle unloads what came before it.
    void preloadEffect(std::string_view name);
    void unloadEffect(std::string_view name);

private:
    Audio();
    ~Audio();
    Mix_Chunk* loadEffect(std::string_view name);
    static bool isPlayed(const Mix_Chunk* effect);
    /// The channel that plays the effect, or -1.
    int channelOf(unsigned id) const;

    static constexpr int kChannels = 32;
    bool m_open = false;
    std::unique_ptr<Mix_Music, void (*)(Mix_Music*)> m_music;
    using Effect = std::unique_ptr<Mix_Chunk, void (*)(Mix_Chunk*)>;
    std::map<std::string, Effect, std::less<>> m_effects;
    /// Unloaded while they were played.
    std::vector<Effect> m_lastHeard;
    std::array<unsigned, kChannels> m_ids{};
    unsigned m_lastId = 0;
};

}  // namespace eng
