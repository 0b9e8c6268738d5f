// An update that was cut short, or a damaged file, leaves a screen without some of its layouts. That may cost the
// player what stands there, and nothing else.
//
// With HIDDEN_SEED in the environment, other layouts are missing; HIDDEN_PERCENT tells how many.
#include <cstdlib>
#include <filesystem>
#include <fstream>

#include "common/LogCatcher.h"
#include "core/Random.h"
#include "files/Files.h"
#include "restless/Dice.h"
#include "restless/Targets.h"
#include "scenes/game/Features.h"
#include "scenes/game/Game.h"
#include "support/ServedGameTest.h"

using namespace eng;
using namespace navigation;

namespace {

namespace fs = std::filesystem;

unsigned setting(const char* name, unsigned usual) {
    const char* value = std::getenv(name);
    return value ? unsigned(std::atol(value)) : usual;
}

struct MissingLayoutsTest : ServedGameTest {
    MissingLayoutsTest() {
        logIn(kElderPeak);
        m_paths = Files::shared().getSearchPaths();
    }
    ~MissingLayoutsTest() override { Files::shared().setSearchPaths(m_paths); }

    /// Empty files go before so many of the layouts.
    void hideLayouts(unsigned percent) {
        const fs::path root = Files::shared().getResourceRoot();
        for (const fs::directory_entry& entry : fs::recursive_directory_iterator(root)) {
            const std::string name = entry.path().lexically_relative(root);
            if (!name.ends_with(".ccbi.brova") || m_dice.below(100) >= percent) continue;
            const fs::path empty = m_folder / name;
            fs::create_directories(empty.parent_path());
            std::ofstream{empty};
        }
        std::vector<std::string> paths = m_paths;
        paths.insert(paths.begin(), m_folder.path());
        Files::shared().setSearchPaths(paths);
    }

    void tapSomewhere() {
        const std::vector<Target> targets = findTargets();
        if (targets.empty()) return;
        const Target& target = m_dice.pick(targets);
        if (std::getenv("HIDDEN_SEED")) fprintf(stderr, "  taps %s\n", target.name.c_str());
        stage.tap(target.box.center().x, target.box.center().y);
        settle();
    }

    Dice m_dice{setting("HIDDEN_SEED", 1)};
    std::vector<std::string> m_paths;
    TestFolder m_folder;
};

TEST_F(MissingLayoutsTest, CrashNothing) {
    constexpr int kTaps = 5;
    seedRandom(1);
    watchMissingMembers(nullptr);
    LogCatcher log;
    hideLayouts(setting("HIDDEN_PERCENT", 20));
    for (NavigationType feature : featuresWithView()) {
        if (std::getenv("HIDDEN_SEED")) fprintf(stderr, "feature %d\n", int(feature));
        game()->NavigateTo(feature, true);
        settle();
        for (int taps = 0; taps < kTaps; ++taps) tapSomewhere();
    }
}

}  // namespace
