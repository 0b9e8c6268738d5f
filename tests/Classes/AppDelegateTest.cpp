/*
 * Tests the launch of the app: how the design size follows the screen, and how downloaded files
 * replace the shipped ones. The fixture points the writable path at a folder of its own and purges
 * the singletons afterwards, so that the tests do not share them. The second test is one sequence
 * of launch, background, return and frames, in which later steps build on earlier ones.
 */
#include "AppDelegate.h"

#include <gmock/gmock.h>

#include "common/Stage.h"
#include "common/TestTables.h"
#include "files/Settings.h"
#include "managers/DataManager.h"
#include "managers/GameManager.h"
#include "managers/PlatformManager.h"
#include "managers/SoundManager.h"
#include "model/ConfigModel.h"
#include "model/version/VersionModel.h"
#include "scenes/login/Login.h"
#include "utils/FileUtil.h"
#include "utils/Lang.h"
#include "utils/SystemUtil.h"
#include "utils/TimerUtil.h"

using namespace testing;
using eng::Director;
using eng::Files;
using eng::Size;

namespace {

class AppDelegateTest : public Test {
protected:
    AppDelegateTest() { Files::shared().setWritablePath(m_writable.path()); }
    // Runs while the stage, the tables and the folder still exist, since members are destroyed
    // only after this body.
    ~AppDelegateTest() override {
        eng::Settings::shared().purge();
        Files::shared().setSearchPaths({""});
        Lang::purgeLang();
        SoundManager::purgeSoundManager();
        TimerUtil::purgeTimerUtil();
        GameManager::purgeGameManager();
        PlatformManager::purgePlatformManager();
        VersionModel::purgeVersionModel();
    }

    Stage m_stage;
    TestTables m_tables;
    TestFolder m_writable;
    eng::Ref<AppDelegate> m_delegate = eng::Ref<AppDelegate>::adopt(new AppDelegate);
};

}  // namespace

TEST_F(AppDelegateTest, FitsTheDesignToTheScreen) {
    struct {
        Size frame, design, window;
    } cases[] = {
        {{1080, 2160}, {640, 1136}, {640, 1280}},
        {{1536, 2048}, {640, 960}, {720, 960}},
        {{640, 960}, {640, 1136}, {640, 960}},
    };
    // One side fits the screen and the other follows: 1080 / 640 = 1.6875 and 2160 / 1.6875 =
    // 1280. In the second case the height sets the scale, 2048 / 960, and 1536 becomes 720 wide.
    for (auto& [frame, design, window] : cases) {
        Director::shared().getView().setFrameSize(frame);
        EXPECT_TRUE(m_delegate->onLaunch());
        EXPECT_EQ(Director::shared().getView().getDesignResolution(), design);
        EXPECT_EQ(Director::shared().getWinSize(), window);
    }
}

TEST_F(AppDelegateTest, StartsWithTheDownloadedFiles) {
    m_tables.write("data/local", "key\ttext\r$Hello\tshipped\r");
    // The value is itself a text key, so the config shows which language table is in force.
    m_tables.write("data/game/game_config", "key\tvalue\tnote\rdefault_sfx\t$Hello\t\r");
    m_delegate->onLaunch();
    EXPECT_THAT(Files::shared().getSearchPaths(), ElementsAre("lang/", "", "lang/SN_ui/ccb/", "ui/ccb/",
                                                              "SN_ui/ccb/", "lang/scripts/", "scripts/"));
    // The player leaves before the first frame and comes back.
    eng::Settings::shared().setInt("server", 3);
    m_delegate->onBackground();
    EXPECT_THAT(Files::shared().readText(m_writable / "settings"), HasSubstr("server\n3\n"));
    EXPECT_FALSE(Director::shared().isAnimating());
    m_delegate->onForeground();
    EXPECT_TRUE(Director::shared().isAnimating());

    // Downloads count only beside the version store of an earlier start.
    VersionModel::sharedVersionModel();
    VersionModel::purgeVersionModel();
    const std::string downloaded =
        m_writable / "Resources/" + SystemUtil::getVersion() + "/data/local.txt.brova";
    FileUtil::builddir(downloaded);
    Files::shared().writeFile(downloaded, EncodeAES(tableKey(), "key\ttext\r$Hello\tnew\r"));
    // The downloads take effect with this frame and not in onLaunch, which ran before they were
    // written.
    m_stage.frame();
    EXPECT_EQ(Lang::getLocalString("$Hello"), "new");
    EXPECT_EQ(models()->getConfigModel()->getConfigByKey("default_sfx")->get(), "new");

    // Without videos the splash gives way to the login at once.
    m_stage.frame();
    EXPECT_TRUE(eng::as<Login>(m_stage.scene()->getChildren().at(0)));
    GameManager* manager = GameManager::sharedGameManager();
    m_stage.step(0.1f);
    // A changed pointer would mean that the manager was purged and made anew during the step.
    EXPECT_EQ(GameManager::sharedGameManager(), manager);
}
