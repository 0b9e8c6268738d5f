/*
 * Checks when sounds start and stop, which records an event or a skill chooses, and whether the
 * sample game is audible at all. Playback is observed through SDL_mixer's channels, eng::Audio, or
 * the "play sfx" posts that a Listener collects by name. Tables and sound files are written before
 * the first call that makes the sound manager, and the fixture purges the manager, the data and
 * the saved settings so that tests do not affect each other.
 */
#include "managers/SoundManager.h"

#include <SDL_mixer.h>
#include <gtest/gtest.h>

#include "audio/Audio.h"
#include "common/SilentSound.h"
#include "common/Stage.h"
#include "common/TestTables.h"
#include "core/EventCenter.h"
#include "files/Settings.h"
#include "managers/DataManager.h"
#include "model/ConfigModel.h"
#include "model/SoundModel.h"
#include "model/settings/SettingModel.h"
#include "support/ServedGameTest.h"

using eng::EventCenter;

namespace {

struct Listener : eng::Object {
    std::vector<std::string> names;
    void onSound(eng::Object* sound) {
        auto record = eng::as<sound::Sound>(sound);
        // A post that carries something other than a sound record is noted as "?", so it fails the
        // comparison of names instead of crashing.
        names.push_back(record ? record->getName() : "?");
    }
};

class SoundManagerTest : public testing::Test {
protected:
    SoundManagerTest() {
        // One test switches the effects off, and that choice is saved. Without the purge later
        // tests could start out silent.
        eng::Settings::shared().purge();
        eng::Files::shared().setWritablePath(m_writable.path());
    }
    ~SoundManagerTest() override {
        SoundManager::purgeSoundManager();
        DataManager::purgeSharedDataManager();
    }
    Stage m_stage;
    TestTables m_tables;
    TestFolder m_writable;
};

}  // namespace

TEST_F(SoundManagerTest, PlaysARecordAfterItsDelayForItsDuration) {
    m_tables.writePlain("sounds/sfx/animation/hit.mp3", silence(30));
    // The row plays hit 300 ms after unit UNIT_1 begins walk and ends it 1000 ms later. The posted
    // name joins the unit and the animation with an underscore.
    m_tables.write("data/voice/animationSound", "a\tb\tc\td\te\tf\rUNIT_1\t0\thit\t300\twalk\t1000\r");
    // The manager hears only events posted after it exists, so it is made before the first post.
    SoundManager::sharedSoundManager();
    EventCenter::shared().post("play_animation", eng::String::create("UNIT_1_walk"));
    // Given -1, Mix_Playing counts the busy channels, so 1 means that exactly one effect sounds.
    auto playing = [] { return Mix_Playing(-1); };
    // The steps add up to 0.2, 0.4 and 1.5 seconds, while the effect lasts from 0.3 to 1.3.
    m_stage.step(0.2f);
    EXPECT_EQ(playing(), 0);
    m_stage.step(0.2f);
    EXPECT_EQ(playing(), 1);
    m_stage.step(1.1f);
    EXPECT_EQ(playing(), 0);

    EventCenter::shared().post("play_animation", eng::String::create("UNIT_1_walk"));
    SoundManager::sharedSoundManager()->stopAllEffects();
    // Half a second goes past the delay of 0.3 seconds, so an effect still waiting would have
    // begun by now.
    m_stage.step(0.5f);
    EXPECT_EQ(playing(), 0) << "an effect that waits is stopped too";
    options()->setSfxStatus(false);
    EXPECT_EQ(SoundManager::sharedSoundManager()->playSFX("animation/hit"), 0u);
}

TEST_F(SoundManagerTest, TheMusicOfTheScreensPlaysOnFromOneToTheNext) {
    // All three tracks get a file, so the test holds whichever of them is chosen.
    for (const char* track : {"mainUI_01", "mainUI_02", "mainUI_03"})
        m_tables.writePlain(std::string("sounds/music/") + track + ".mp3", silence(30));
    SoundManager* sounds = SoundManager::sharedSoundManager();
    sounds->playMainUISound();
    EXPECT_TRUE(eng::Audio::shared().isMusicPlaying());
    sounds->pauseBackgroundMusic();
    // Paused music still counts as the music of the screens, so asking for it again must not start
    // a track.
    sounds->playMainUISound();
    EXPECT_FALSE(eng::Audio::shared().isMusicPlaying()) << "no other track has begun";
}

TEST_F(SoundManagerTest, FindsTheSoundsOfSkillsByTheirKind) {
    // Unit, kind and moment must all match, and each matching row is played: the two rows for
    // fire, 1 and hit give boom and crack. The common sound comes from the rows named effect.
    // Nothing matches ice or unit 7, so neither posts anything.
    m_tables.write(
        "data/skill/skillEffect",
        "a\tb\tc\td\te\tf\tg\rfire\t1\tboom\t0\thit\t0\teffect\rfire\t1\tcrack\t0\thit\t0\teffect\r"
        "effect\t2\tcheer\t0\twin\t0\tother\r");
    auto listener = eng::Ref<Listener>::adopt(new Listener);
    EventCenter::shared().add(listener.get(), &Listener::onSound, "play sfx");
    sounds()->playEffectSound("fire", 1, "hit");
    sounds()->playCommonEffectSound("win", 2);
    sounds()->playEffectSound("ice", 1, "hit");
    sounds()->playUnitSound(7u, 1, "hit");
    EXPECT_EQ(listener->names, (std::vector<std::string>{"skill/boom", "skill/crack", "skill/cheer"}));
}

struct ServedSoundTest : ServedGameTest {};

TEST_F(ServedSoundTest, TheDesktopIsHeard) {
    logIn(kElderPeak);
    // A volume of -1 only reads the current one, here and for the channels below.
    EXPECT_GT(Mix_VolumeMusic(-1), 0);
    EXPECT_GT(Mix_Volume(-1, -1), 0);
    EXPECT_NE(SoundManager::sharedSoundManager()->playSFX(configText("default_sfx")), 0u);
}
