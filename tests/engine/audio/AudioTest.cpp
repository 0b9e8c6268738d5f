/*
 * Plays short and long silent files through the shared Audio and checks what it reports as
 * playing, with an output device that cannot be opened. The fixture writes the files into a fresh
 * folder before a test and afterwards stops and unloads them, because the Audio object outlives
 * the test. Where a sound has to end by itself the tests wait for real time to pass.
 */
#include "audio/Audio.h"

#include <SDL_mixer.h>
#include <gtest/gtest.h>

#include <chrono>
#include <fstream>
#include <thread>

#include "common/LogCatcher.h"
#include "common/SilentSound.h"
#include "common/TestFolder.h"

using eng::Audio;

namespace {

class AudioTest : public testing::Test {
protected:
    // Runs while the folder still exists, as members are destroyed later. Without it, sounds of
    // one test would still be there in the next.
    void TearDown() override {
        audio.stopMusic();
        audio.stopEffects();
        audio.unloadEffect(folder / "short.mp3");
        audio.unloadEffect(folder / "long.mp3");
    }
    // The stream is a temporary that closes at the end of its statement, so the file is complete
    // when its path is returned.
    std::string put(const std::string& name, const std::string& bytes) {
        std::ofstream(folder / name) << bytes;
        return folder / name;
    }
    // Asks every 5 ms, up to 2000 times, so it gives up after about 10 seconds. A sound that ends
    // sooner costs no more than its own length.
    static bool becomes(bool wanted, auto condition) {
        for (int i = 0; i < 2000 && condition() != wanted; ++i)
            std::this_thread::sleep_for(std::chrono::milliseconds(5));
        return condition() == wanted;
    }

    // A device that cannot be opened, as on a machine without one.
    static void SetUpTestSuite() {
        // The 1 replaces a driver set earlier, such as the one from main(). This runs before the
        // first fixture is made and so before its member reaches for Audio::shared().
        setenv("SDL_AUDIODRIVER", "disk", 1);
        setenv("SDL_DISKAUDIOFILE", "/nowhere/sound", 1);
    }
    Audio& audio = Audio::shared();
    TestFolder folder;
    // Has to stand below folder: put() needs it, and members are initialised in the order of their
    // declaration.
    std::string shortEffect = put("short.mp3", silence(0.1)), longEffect = put("long.mp3", silence(30));
};

TEST_F(AudioTest, MusicRepeatsUntilItStops) {
    audio.playMusic(shortEffect);
    // About four times the length of the sound; without repetition the music would be over by now.
    std::this_thread::sleep_for(std::chrono::milliseconds(400));
    EXPECT_TRUE(audio.isMusicPlaying());
    audio.pauseMusic();
    EXPECT_FALSE(audio.isMusicPlaying());
    audio.resumeMusic();
    EXPECT_TRUE(audio.isMusicPlaying());

    audio.playMusic(folder / "missing.mp3");
    EXPECT_FALSE(audio.isMusicPlaying());
    // Resuming after a failed start must not bring back the music that played before it.
    audio.resumeMusic();
    audio.stopMusic();
    EXPECT_FALSE(audio.isMusicPlaying());

    audio.playMusic(longEffect);
    audio.pauseMusic();
    // A pause belongs to the music it stopped; the next one starts running.
    audio.playMusic(shortEffect);
    EXPECT_TRUE(audio.isMusicPlaying());
}

TEST_F(AudioTest, EffectsPlayOnceAndOverEachOther) {
    unsigned first = audio.playEffect(shortEffect), second = audio.playEffect(longEffect),
             third = audio.playEffect(longEffect);
    // The same file played twice gets two ids, so that one can be stopped without the other.
    EXPECT_TRUE(first && second && third && second != third);
    EXPECT_TRUE(becomes(false, [&] { return audio.isEffectPlaying(first); }));
    EXPECT_TRUE(audio.isEffectPlaying(second));

    audio.stopEffect(second);
    EXPECT_FALSE(audio.isEffectPlaying(second));
    EXPECT_TRUE(audio.isEffectPlaying(third));
    audio.pauseEffects();
    EXPECT_FALSE(audio.isEffectPlaying(third));
    audio.resumeEffects();
    EXPECT_TRUE(audio.isEffectPlaying(third));
    // 0 is what a refused effect returns, and the first one has already ended. Stopping either
    // must leave the others alone.
    audio.stopEffect(0);
    audio.stopEffect(first);
    EXPECT_TRUE(audio.isEffectPlaying(third));

    unsigned latest = 0;
    // More effects than are kept at once, so starting new ones has to push out old ones.
    for (int i = 0; i < 100; ++i) latest = audio.playEffect(longEffect);
    EXPECT_TRUE(audio.isEffectPlaying(latest)) << "the oldest ones make room";
    audio.unloadEffect(longEffect);
    EXPECT_TRUE(audio.isEffectPlaying(latest)) << "to its end";
    audio.playEffect(longEffect);
    audio.stopEffects();
    // The id of the effect started just above was not kept; this counts on ids going up by one.
    EXPECT_FALSE(audio.isEffectPlaying(latest + 1));
}

TEST_F(AudioTest, WhatCannotBePlayedIsRefused) {
    LogCatcher log;
    EXPECT_EQ(audio.playEffect(folder / "missing.mp3"), 0u);
    // A missing file is refused silently, while a damaged one below leaves exactly one message for
    // each attempt.
    EXPECT_TRUE(log.take().empty());
    // An empty file, plain text, and a wave header that claims a huge size and breaks off.
    for (const std::string& bytes :
         {std::string(), std::string("no sound at all"), std::string("RIFF\xff\xff\xff\xffWAVEfmt ")}) {
        std::string damaged = put("damaged.mp3", bytes);
        EXPECT_EQ(audio.playEffect(damaged), 0u);
        EXPECT_EQ(log.take().size(), 1u);
        audio.playMusic(damaged);
        EXPECT_FALSE(audio.isMusicPlaying());
        EXPECT_EQ(log.take().size(), 1u);
    }
}

}  // namespace
