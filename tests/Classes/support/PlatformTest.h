#pragma once

#include "managers/PlatformManager.h"
#include "model/platform/PlatformModel.h"
#include "support/ModelTest.h"

/// The sample's platform with the desktop's Java side. Requests wait for `reply`.
class PlatformTest : public ModelTest {
protected:
    using Account = platform::CurrentAccount;

    PlatformTest();
    ~PlatformTest() override;

    /// Another account plug-in, which is installed if the desktop has it, and further rows of the
    /// configuration; before the platform is first used.
    void usePlugin(const std::string& name, const std::string& rows = "");
    /// The servers 4 "East", 7 "West" and 9, which is under maintenance.
    void giveServers();

    /// The calls that Java's stand-ins got since the last look: `DesktopAds.showAds({}, 0)`.
    std::vector<std::string> calls();
    /// The addresses of the requests that wait, up to the version and with DEVICE for what names the
    /// device.
    std::vector<std::string> waiting() const;
    /// The "a" of the oldest request that waits, without what names the device.
    std::string parameters() const;
    /// Answer the oldest request that waits.
    void reply(const std::string& data, const std::string& code = "0000");
    void replyWithBody(const std::string& body);
    /// Those that wait are lost without a word.
    void loseRequests() { m_requests.clear(); }
    /// Everything in the files that the game has written.
    std::string storedBytes() const;

private:
    std::vector<eng::Ref<HttpRequest>> m_requests;
};
