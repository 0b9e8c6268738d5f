/*
 * Checks that settings survive a restart, reach their file with the next round of main-thread
 * work, and are refused as a whole when that file is damaged. purge() plays the restart: it writes
 * what is pending and forgets the values, so the next read goes to the file. The fixture points
 * the shared Files object at a temporary folder meanwhile.
 */
#include "files/Settings.h"

#include <gtest/gtest.h>

#include "common/LogCatcher.h"
#include "common/TestFolder.h"
#include "core/MainThread.h"
#include "files/Files.h"

using eng::Files;
using eng::Settings;

namespace {

class SettingsTest : public testing::Test {
protected:
    void SetUp() override {
        settings.purge();
        m_writable = Files::shared().writablePath();
        Files::shared().setWritablePath(folder.path());
    }
    void TearDown() override {
        // Must come before the path is restored, or pending test values would be written to the
        // real place.
        settings.purge();
        Files::shared().setWritablePath(m_writable);
    }

    Settings& settings = Settings::shared();
    TestFolder folder;

private:
    std::string m_writable;
};

TEST_F(SettingsTest, ValuesSurviveARestart) {
    // Holds a line break as well as a backslash followed by n, which must not be confused in a
    // file made of lines.
    const std::string text = "two\nlines \\n and \\ é";
    const unsigned time = 4102444800u;
    settings.setBool("music", false);
    settings.setInt("server", -7);
    // The number is too large for an int and is stored as -192522496; converting it back gives the
    // same bits.
    settings.setInt("seen", int(time));
    settings.setFloat("volume", 0.1f);
    settings.setText("", text);
    settings.setText("name", "");
    settings.purge();

    EXPECT_FALSE(settings.getBool("music", true));
    EXPECT_EQ(settings.getInt("server"), -7);
    EXPECT_EQ(unsigned(settings.getInt("seen")), time);
    EXPECT_EQ(settings.getFloat("volume"), 0.1f);
    EXPECT_EQ(settings.getText(""), text);
    EXPECT_EQ(settings.getText("name", "nobody"), "");

    EXPECT_TRUE(settings.getBool("missing", true));
    EXPECT_EQ(settings.getInt("missing", -1), -1);
    EXPECT_EQ(settings.getFloat("missing", 0.5f), 0.5f);
    EXPECT_EQ(settings.getText("missing", "nobody"), "nobody");
}

TEST_F(SettingsTest, TheNextFrameWritesThem) {
    settings.setInt("server", 3);
    EXPECT_FALSE(Files::shared().exists(folder / "settings"));
    eng::runMainThreadWork();
    EXPECT_NE(Files::shared().readText(folder / "settings").find("server\n3\n"), std::string::npos);
}

TEST_F(SettingsTest, ADamagedFileIsRefused) {
    settings.setText("name", "player");
    settings.setInt("server", 3);
    settings.purge();
    const std::string whole = Files::shared().readText(folder / "settings");
    LogCatcher log;
    // Puts the contents in place, reads them as a fresh start would, and forgets them again for
    // the next round.
    auto readsAs = [&](const std::string& file) {
        Files::shared().writeFile(folder / "settings", file);
        std::string name = settings.getText("name", "nobody");
        settings.purge();
        EXPECT_EQ(log.take().size(), name == "player" ? 0u : 1u);
        return name;
    };
    EXPECT_EQ(readsAs(whole), "player");
    // Length 0 is included: an empty file is damage too, unlike a missing one.
    for (size_t length = 0; length < whole.size(); ++length)
        EXPECT_EQ(readsAs(whole.substr(0, length)), "nobody") << length;
    for (size_t bit = 0; bit < whole.size() * 8; bit += 5) {
        std::string flipped = whole;
        flipped[bit / 8] ^= char(1 << bit % 8);
        // No flip may pass, not even one that merely turns the 3 into another digit.
        EXPECT_EQ(readsAs(flipped), "nobody") << bit;
    }
}

}  // namespace
