/*
 * Gives each test fresh managers and models, and plays the server for the client. The transport
 * set in the constructor sends nothing: it queues each request in m_waiting and its description in
 * m_sent, until complete() takes one out and hands the client a made-up response. Listeners note
 * posts and their objects in a similar way. The managers, files, settings and clock are shared by
 * the whole process, so the constructor resets them and the destructor clears up for the next
 * test.
 */
#include "support/ModelTest.h"

#include <algorithm>
#include <filesystem>

#include "Java.h"
#include "core/Clock.h"
#include "core/Random.h"
#include "files/Files.h"
#include "files/Settings.h"
#include "managers/AdsManager.h"
#include "managers/AnalyticsManager.h"
#include "managers/GameManager.h"
#include "managers/PlatformManager.h"
#include "managers/ResourceManager.h"
#include "managers/ShareManager.h"
#include "managers/SoundManager.h"
#include "managers/TipsManager.h"
#include "net/WebResponse.h"
#include "network/HttpClient.h"
#include "support/ServerClock.h"
#include "utils/Cipher.h"
#include "utils/Json.h"
#include "utils/Lang.h"
#include "utils/TimeUtil.h"
#include "utils/TimerUtil.h"

using namespace eng;

namespace {

std::string nameOf(const HttpRequest* request) {
    return parseJson(request->getRequestData())["sm"].asString();
}

// The text from writeJson ends in a character that pop_back() takes off. The "{}" for absent
// parameters carries a line feed for the same reason, so that both cases end cleanly, as in
// "Any_request {}".
std::string describe(const HttpRequest* request) {
    Json::Value parameters = parseJson(request->getRequestData())["a"];
    std::string text = nameOf(request) + " " + (parameters.isNull() ? "{}\n" : writeJson(parameters));
    text.pop_back();
    return text;
}

void purgeManagers() {
    PlatformManager::purgePlatformManager();
    AnalyticsManager::purgeAnalyticsManager();
    AdsManager::purgeAdsManager();
    ShareManager::purgeShareManager();
    SoundManager::purgeSoundManager();
}

}  // namespace

struct ModelTest::Listener : Object {
    ModelTest* test = nullptr;
    std::string name;
    // Holding the object in m_objects keeps it alive for posted() after the sender lets go of it.
    // A later post of the same name replaces it, whoever sent it.
    void hear(Object* object) {
        test->m_posts.push_back(name);
        test->m_objects[name] = object;
    }
};

ModelTest::ModelTest() : m_resourceRoot(Files::shared().getResourceRoot()) {
    Files& files = Files::shared();
    files.setResourceRoot(programFolder() + "resources/");
    files.setWritablePath(m_folder.path());
    // The test's own tables come first, so a file written by table() wins over the resource of the
    // same name.
    files.setSearchPaths({m_folder / "tables/", "lang/", ""});
    Settings::shared().purge();
    purgeManagers();
    GameManager::purgeGameManager();
    DataManager::purgeSharedDataManager();
    Lang::purgeLang();
    Lang::setLangFile("data/local");
    // A fixed seed, time zone and server time make each run give the same results.
    seedRandom(1);
    TimeUtil::init("UTC0");
    ServerClock::set(kNoon);

    gameServer()->setTransport([this](HttpRequest* request) {
        m_waiting.emplace_back(request);
        m_sent.push_back(describe(request));
    });
    stage.frame();
    BaseTips::sharedTips()->setParent(stage.scene());
    listen(NotificationCenter::sharedNotificationCenter(), "show drops", "remove drops", "start battle");
}

ModelTest::~ModelTest() {
    // Members would otherwise live until after this body, so what they hold is released here,
    // before the managers are purged.
    m_waiting.clear();
    m_objects.clear();
    m_listeners.clear();
    TimerUtil::purgeTimerUtil();
    purgeManagers();
    GameManager::purgeGameManager();
    ResourceManager::purgeResourceManager();
    NotificationCenter::purgeNotificationCenter();
    Lang::purgeLang();
    ServerClock::release();
    Settings::shared().purge();
    Files::shared().setSearchPaths({""});
    Files::shared().setResourceRoot(m_resourceRoot);
}

// A row "1|12|0" with its line feed is stored as three cells parted by tabs and ended by a
// carriage return, then encrypted with the table key.
void ModelTest::table(const std::string& name, std::string rows) {
    std::ranges::replace(rows, '|', '\t');
    std::ranges::replace(rows, '\n', '\r');
    std::filesystem::path path = m_folder / ("tables/" + name + ".txt.brova");
    std::filesystem::create_directories(path.parent_path());
    Files::shared().writeFile(path.string(), EncodeAES(tableKey(), rows));
    // A path found earlier for this name could otherwise still lead to the resource's table.
    Files::shared().purgePathCache();
}

int ModelTest::answer(const std::string& request, const std::string& data, const std::string& parameters) {
    return complete(request, "0000", data, parameters);
}

int ModelTest::refuse(const std::string& request, const std::string& code, const std::string& parameters) {
    return complete(request, code, "null", parameters);
}

int ModelTest::complete(const std::string& name, const std::string& code, const std::string& data,
                        const std::string& parameters) {
    // The brackets let one parse check both texts, and allow data such as "null". A failed check
    // marks the test but does not stop here.
    EXPECT_TRUE(parseJson("[" + data + "," + parameters + "]").isArray())
        << "no JSON: " << data << parameters;
    // Searched afresh at each use, because sending or erasing a request makes an earlier iterator
    // invalid. Requests are appended, so the first match is the oldest.
    auto oldest = [&] { return std::ranges::find(m_waiting, name, [](auto& sent) { return nameOf(sent); }); };
    if (oldest() == m_waiting.end()) {
        // The name is split at its first underscore: "Mail_getMails" is sent as "Mail" and
        // "getMails".
        size_t gap = name.find('_');
        gameServer()->requestFromLua(0, name.substr(0, gap), name.substr(gap + 1), parameters, false, true,
                                     true);
        // The transport has just noted this request, which the test made itself; sent() should
        // list only those of the game.
        m_sent.pop_back();
    }
    // The reference keeps the request alive once it is out of the queue. It leaves the queue
    // before the response is delivered, so that a handler may send new requests meanwhile.
    Ref<HttpRequest> request = *oldest();
    m_waiting.erase(oldest());

    std::string body = ServerClock::answer(code, data);
    WebAnswer answer;
    answer.arrived = true;
    answer.status = 200;
    answer.body.assign(body.begin(), body.end());
    auto response = Ref<WebResponse>::adopt(new WebResponse(request, std::move(answer)));
    gameServer()->onHttpRequestCompleted(nullptr, response);
    return request->getUuid();
}

std::vector<std::string> ModelTest::sent() {
    return std::exchange(m_sent, {});
}

void ModelTest::setServerTime(unsigned seconds) {
    ServerClock::set(seconds);
}

void ModelTest::pass(double seconds) {
    ServerClock::pass(stage, seconds);
}

// m_listeners owns the listener for the length of the test.
void ModelTest::listenTo(Notification* sender, std::string_view name) {
    auto listener = Ref<Listener>::adopt(new Listener);
    listener->test = this;
    listener->name = name;
    sender->addObserver(listener.get(), &Listener::hear, name);
    m_listeners.emplace_back(listener.get());
}

std::vector<std::string> ModelTest::posts() {
    return std::exchange(m_posts, {});
}
