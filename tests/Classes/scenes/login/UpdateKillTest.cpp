#include <sys/wait.h>
#include <unistd.h>

#include <csignal>
#include <cstdlib>
#include <random>

#include "common/ZipBuilder.h"
#include "scenes/login/UpdateTest.h"

namespace {

constexpr int kDevices = 5, kKillsEach = 10;
constexpr int kLooseFiles = 6, kPackedFiles = 3;
/// An update writes about 50 lines to the log.
constexpr int kLatestMoment = 90;

std::string setting(const char* name) {
    const char* value = std::getenv(name);
    return value ? value : "";
}

std::string nameOf(int file) {
    return eng::format("%s%d.bin", file < kLooseFiles ? "art/" : "packed", file);
}

/// Tells by its start to which resources it belongs, and comes in many pieces.
std::string contentOf(int file, int res) {
    return eng::format("%d %d", res, file) + std::string(60'000 * size_t(file + 1), char('a' + res % 26)) +
           '.';
}

/// One life of the game, in a process of its own: it takes update after update until it is killed.
struct UpdateLife : UpdateTest {
    UpdateLife() : UpdateTest(setting("UPDATE_HOME")) {}

    void publishNext() {
        const int res = std::stoi(installed()) + 1;
        Sources sources{{"scripts/init.lua", eng::format("resources = %d", res)}};
        ZipBuilder archive;
        for (int file = 0; file < kLooseFiles + kPackedFiles; ++file) {
            if (file < kLooseFiles)
                sources[nameOf(file)] = contentOf(file, res);
            else
                archive.add(ZipBuilder::stored(nameOf(file), contentOf(file, res)));
        }
        sources["pack.zip"] = archive.bytes();
        publish(res, sources);
    }

    /// Each file is whole, and of the installed resources or, while those may be under way, of the next.
    void checkFiles(bool mayBeAhead) {
        const int res = std::stoi(installed());
        auto check = [&](const std::string& name, const std::string& found, auto expected) {
            EXPECT_TRUE(found == (res > 1 ? expected(res) : "") || (mayBeAhead && found == expected(res + 1)))
                << name << " with resources " << res << ": " << found.size() << " bytes, "
                << found.substr(0, 9);
        };
        for (int file = 0; file < kLooseFiles + kPackedFiles; ++file)
            check(nameOf(file), content(nameOf(file)), [&](int of) { return contentOf(file, of); });
        const std::string printed = run("print('<' .. (resources or ''))").at(0);
        check("the script", printed.substr(printed.find('<') + 1), [](int of) { return std::to_string(of); });
    }
};

/// The status with which the process has ended.
int live(const std::string& home, int moment) {
    const std::string command = eng::format(
        "UPDATE_HOME=%s UPDATE_MOMENT=%d exec /proc/%d/exe --gtest_also_run_disabled_tests "
        "--gtest_filter='UpdateLife.*' > %slog 2>&1",
        home, moment, getpid(), home);
    return std::system(command.c_str());
}

}  // namespace

// Dies at that line of the log, on whichever thread writes it; with 0, ends after one update.
TEST_F(UpdateLife, DISABLED_GoesOnUntilItsMoment) {
    const int moment = std::atoi(setting("UPDATE_MOMENT").c_str());
    launchOnce();
    checkFiles(true);
    static std::atomic<int> lines = 0;
    static const eng::LogSink watcher = eng::setLogSink(nullptr);
    eng::setLogSink([moment](eng::LogLevel level, std::string_view tag, std::string_view line) {
        watcher(level, tag, line);
        if (++lines == moment && !HasFailure()) raise(SIGKILL);
    });
    do {
        const std::string before = installed();
        publishNext();
        update();
        EXPECT_EQ(std::stoi(installed()), std::stoi(before) + 1);
        checkFiles(false);
    } while (moment && !HasFailure());
}

TEST(UpdateKillTest, NoMomentOfAnUpdateIsFatal) {
    std::vector<std::jthread> devices;
    for (unsigned seed = 0; seed < kDevices; ++seed)
        devices.emplace_back([seed] {
            TestFolder home;
            std::mt19937 chance(seed);
            for (int kill = 0; kill < kKillsEach; ++kill) {
                const int status = live(home.path(), 1 + int(chance() % kLatestMoment));
                ASSERT_TRUE(WIFSIGNALED(status) && WTERMSIG(status) == SIGKILL)
                    << readWholeFile(home / "log");
            }
            EXPECT_EQ(live(home.path(), 0), 0) << readWholeFile(home / "log");
        });
}
