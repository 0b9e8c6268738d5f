/*
 * Tests platform code with two recorders: a journal on the Java side that notes calls, and a
 * transport that holds requests back until the test replies. calls() reads the journal and starts
 * it anew; waiting() and parameters() describe the queued requests without removing them, and a
 * reply completes the oldest. What depends on the device is replaced or dropped, so that expected
 * texts can be written down in the tests.
 */
#include "support/PlatformTest.h"

#include <curl/curl.h>

#include <filesystem>

#include "common/JavaMachine.h"
#include "core/Text.h"
#include "files/Files.h"
#include "files/Settings.h"
#include "net/WebResponse.h"
#include "network/HttpClient.h"
#include "support/ServerClock.h"
#include "utils/SystemUtil.h"

using namespace eng;

namespace {

constexpr const char* kJournal = "zelk/plugin/Journal";

// A system property belongs to the whole Java machine and outlives the test, which is why the
// destructor sets it back to "false".
void installPublisherAccounts(const char* on) {
    Jni::callStatic<std::string>("java/lang/System", "setProperty",
                                 "(Ljava/lang/String;Ljava/lang/String;)Ljava/lang/String;",
                                 "zelk.publisherAccounts", on);
}

std::string closeJournal() {
    return Jni::callStatic<std::string>(kJournal, "close", "()Ljava/lang/String;");
}

}  // namespace

PlatformTest::PlatformTest() {
    // The machine has to run before the first call into Java, the opening of the journal.
    JavaMachine::start();
    Jni::callStatic(kJournal, "open", "()V");
    gameServer()->setTransport([this](HttpRequest* request) { m_requests.emplace_back(request); });
}

PlatformTest::~PlatformTest() {
    installPublisherAccounts("false");
    closeJournal();
}

void PlatformTest::usePlugin(const std::string& name, const std::string& rows) {
    installPublisherAccounts("true");
    table("platform/config", "key|value\nuser|" + name +
                                 "\niap|DesktopPayment\nplatformPath|plat\nserverUrl|http://s%d\n"
                                 "authUrl|http://auth\nserverPlatformId|12\n" +
                                 rows);
}

void PlatformTest::giveServers() {
    // The id and the sid differ in each entry, so code that mixes them up is found out.
    platformModel()->parseServerList({}, parseJson(R"({"data":[{"id":4,"sid":1,"name":"East","s":1},
        {"id":7,"sid":2,"name":"West","s":2},{"id":9,"sid":3,"name":"Shut","s":3}]})"));
}

// Closing yields the lines noted so far, so the journal is opened again for the calls that follow.
// With empty lines erased, no calls give an empty list.
std::vector<std::string> PlatformTest::calls() {
    std::vector<std::string> lines = split(closeJournal(), "\n");
    std::erase(lines, "");
    Jni::callStatic(kJournal, "open", "()V");
    return lines;
}

std::vector<std::string> PlatformTest::waiting() const {
    std::string device = "c=" + SystemUtil::getUDID() + "&et=" + urlEncode(SystemUtil::getDeviceInfo());
    std::vector<std::string> urls;
    // Each address is cut before "&v=", or kept whole where that is absent.
    for (auto& request : m_requests)
        urls.push_back(
            replaceAll(request->getUrl().substr(0, request->getUrl().find("&v=")), device, "DEVICE"));
    return urls;
}

std::string PlatformTest::parameters() const {
    // Throws when no request waits, since at(0) checks the range.
    std::string url = waiting().at(0);
    // Takes what stands between "&a=" and the next "&"; the 3 skips the marker itself. For
    // "&a=%7B%22id%22%3A7%7D&" the unescaped text is {"id":7}.
    std::string encoded = split(url.substr(url.find("&a=") + 3), "&")[0];
    std::unique_ptr<char, void (*)(void*)> plain(curl_easy_unescape(nullptr, encoded.c_str(), 0, nullptr),
                                                 curl_free);
    Json::Value json = parseJson(plain.get());
    // Dropped only when they equal this device's own values, so a wrong one remains and shows up
    // in the comparison.
    if (json.get("c", "") == SystemUtil::getUDID()) json.removeMember("c");
    if (json.get("et", "") == urlEncode(SystemUtil::getDeviceInfo())) json.removeMember("et");
    return std::string(trim(writeJson(json)));
}

void PlatformTest::reply(const std::string& data, const std::string& code) {
    replyWithBody(ServerClock::answer(code, data));
}

void PlatformTest::replyWithBody(const std::string& body) {
    // Ends this method but not the test that called it.
    ASSERT_FALSE(m_requests.empty());
    Ref<HttpRequest> request = m_requests.front();
    // Removed before the completion runs, which may itself send the next request; the reference
    // above keeps this one alive.
    m_requests.erase(m_requests.begin());
    WebAnswer answer;
    answer.arrived = true;
    answer.status = 200;
    answer.body.assign(body.begin(), body.end());
    auto response = Ref<WebResponse>::adopt(new WebResponse(request, std::move(answer)));
    request->getCompletion()(nullptr, response);
}

std::string PlatformTest::storedBytes() const {
    // Writes out pending settings first, or they would be absent from the files read below.
    Settings::shared().flush();
    std::string bytes;
    // The order of the files is unspecified, so the result suits a search for a text, not a
    // comparison as a whole.
    for (auto& file : std::filesystem::recursive_directory_iterator(Files::shared().writablePath()))
        if (file.is_regular_file()) bytes += Files::shared().readText(file.path().string());
    return bytes;
}
