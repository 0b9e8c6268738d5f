/*
 * Plays sound through SDL_mixer: one music track, and effects that are unpacked whole and cached
 * by full path. Playing an effect finds or loads its chunk, picks a channel and stamps that
 * channel with a fresh id, by which later calls find it again. A chunk must outlive its playing,
 * so unloading moves one that is still heard to a side list.
 */
#include "audio/Audio.h"

#include <SDL.h>

#include <algorithm>
#include <cmath>

#include "core/Log.h"
#include "files/Files.h"

namespace eng {

namespace {

// An effect is unpacked as a whole: a few minutes are a mistake, hours would fill the memory.
constexpr size_t kLargestEffect = 4 << 20;

bool openDevice() {
    if (SDL_InitSubSystem(SDL_INIT_AUDIO) != 0) return false;
    if (Mix_OpenAudio(44100, AUDIO_S16SYS, 2, 1024) == 0) return true;
    // Undoes the start of the subsystem, so that the next attempt can start it with another
    // driver.
    SDL_QuitSubSystem(SDL_INIT_AUDIO);
    return false;
}

bool openSilentDevice() {
    // SDL reads this hint when its audio starts, so it must be set before openDevice. The override
    // priority also beats an environment variable.
    SDL_SetHintWithPriority(SDL_HINT_AUDIODRIVER, "dummy", SDL_HINT_OVERRIDE);
    return openDevice();
}

int toMixerVolume(float volume) {
    // fmax prefers a number to NaN, so NaN becomes 0. A volume of 0.5 gives 64 of 128.
    return int(std::lround(std::fmin(std::fmax(volume, 0.f), 1.f) * MIX_MAX_VOLUME));
}

}  // namespace

Audio& Audio::shared() {
    static Audio audio;
    return audio;
}

Audio::Audio() : m_music(nullptr, Mix_FreeMusic) {
    m_open = openDevice() || openSilentDevice();
    if (!m_open) logError("no sound: %s", SDL_GetError());
    Mix_AllocateChannels(kChannels);
}

Audio::~Audio() {
    if (!m_open) return;
    // Music and chunks are freed while the mixer is still open; the members' own destructors would
    // run only after it had closed.
    m_music.reset();
    m_effects.clear();
    m_lastHeard.clear();
    Mix_CloseAudio();
    SDL_QuitSubSystem(SDL_INIT_AUDIO);
}

void Audio::playMusic(std::string_view name) {
    // Comes before the checks, so the old track ends even when the new one is missing.
    stopMusic();
    std::string path = Files::shared().fullPath(name);
    if (!m_open || !Files::shared().exists(path)) return;
    m_music.reset(Mix_LoadMUS(path.c_str()));
    if (!m_music || Mix_PlayMusic(m_music.get(), -1) != 0)
        logError("cannot play music %s: %s", path.c_str(), Mix_GetError());
}

void Audio::stopMusic() {
    // Mix_FreeMusic halts the track if it is playing.
    m_music.reset();
}
void Audio::pauseMusic() {
    Mix_PauseMusic();
}
void Audio::resumeMusic() {
    Mix_ResumeMusic();
}
void Audio::setMusicVolume(float volume) {
    Mix_VolumeMusic(toMixerVolume(volume));
}
bool Audio::isMusicPlaying() const {
    // The mixer counts paused music as playing, hence the second question.
    return Mix_PlayingMusic() && !Mix_PausedMusic();
}

Mix_Chunk* Audio::loadEffect(std::string_view name) {
    std::string path = Files::shared().fullPath(name);
    if (auto found = m_effects.find(path); found != m_effects.end()) return found->second.get();
    if (!m_open || !Files::shared().exists(path)) return nullptr;

    auto bytes = Files::shared().read(path);
    Mix_Chunk* effect = nullptr;
    // Checked before unpacking, which also keeps the size within the int of the cast.
    if (bytes.size() <= kLargestEffect)
        effect = Mix_LoadWAV_RW(SDL_RWFromConstMem(bytes.data(), int(bytes.size())), 1);
    if (!effect) {
        logError("damaged sound effect: %s", path.c_str());
        return nullptr;
    }
    return m_effects.emplace(path, Effect(effect, Mix_FreeChunk)).first->second.get();
}

bool Audio::isPlayed(const Mix_Chunk* effect) {
    // A channel still names its last chunk after the sound has ended, so Mix_Playing must be asked
    // as well.
    for (int channel = 0; channel < kChannels; ++channel)
        if (Mix_Playing(channel) && Mix_GetChunk(channel) == effect) return true;
    return false;
}

unsigned Audio::playEffect(std::string_view name) {
    Mix_Chunk* effect = loadEffect(name);
    if (!effect) return 0;
    int channel = Mix_GroupAvailable(-1);
    // With all 32 channels busy, the effect that has played longest gives way.
    if (channel < 0) channel = Mix_GroupOldest(-1);
    channel = Mix_PlayChannel(channel, effect, 0);
    if (channel < 0) return 0;
    // Overwrites the channel's former id, so an old id can no longer stop or query the newer
    // sound.
    return m_ids[size_t(channel)] = ++m_lastId;
}

int Audio::channelOf(unsigned id) const {
    auto found = std::find(m_ids.begin(), m_ids.end(), id);
    // 0 is refused because channels that were not used yet hold it.
    return id == 0 || found == m_ids.end() ? -1 : int(found - m_ids.begin());
}

void Audio::stopEffect(unsigned id) {
    if (int channel = channelOf(id); channel >= 0) Mix_HaltChannel(channel);
}
void Audio::pauseEffects() {
    Mix_Pause(-1);
}
void Audio::resumeEffects() {
    Mix_Resume(-1);
}
void Audio::stopEffects() {
    Mix_HaltChannel(-1);
}
void Audio::setEffectsVolume(float volume) {
    Mix_Volume(-1, toMixerVolume(volume));
}
bool Audio::isEffectPlaying(unsigned id) const {
    int channel = channelOf(id);
    return channel >= 0 && Mix_Playing(channel) && !Mix_Paused(channel);
}

void Audio::preloadEffect(std::string_view name) {
    loadEffect(name);
}

void Audio::unloadEffect(std::string_view name) {
    // Effects set aside by earlier calls are freed here once they have ended.
    std::erase_if(m_lastHeard, [](const Effect& effect) { return !isPlayed(effect.get()); });
    auto effect = m_effects.extract(Files::shared().fullPath(name));
    // Freeing a chunk that plays would cut it off. One that is silent is freed with the extracted
    // node on return.
    if (effect && isPlayed(effect.mapped().get())) m_lastHeard.push_back(std::move(effect.mapped()));
}

}  // namespace eng
