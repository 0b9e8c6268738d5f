/*
 * Takes one waiting request per call of work(), decides its fate and hands the answer to the main
 * thread. nextFault() chooses between passing on, refusing and losing; answer() carries that out,
 * and only askServers() reaches the real servers. The diary and the ledger are told along the way,
 * so they can be matched with what the game saw.
 */
#include "restless/BadNetwork.h"

#include <gtest/gtest.h>

#include "core/MainThread.h"
#include "files/Files.h"
#include "net/WebResponse.h"
#include "support/ServerClock.h"
#include "utils/Json.h"

using namespace eng;

namespace {

// One in so many.
constexpr unsigned kDelayed = 4, kLost = 60, kRefused = 20, kThrownOut = 12;
constexpr const char* kRefusals[] = {"8010", "8011", "8012", "8014", "8030"};
/// The login has run out; the servers are under maintenance.
constexpr const char* kLogouts[] = {"9000", "9005"};

std::string pathOf(const std::string& url) {
    const size_t host = url.find("://");
    return url.starts_with('/') || host == url.npos ? url : url.substr(url.find('/', host + 3));
}

}  // namespace

void BadNetwork::work() {
    if (m_waiting.empty() || (!m_isSound && m_dice.oneIn(kDelayed))) return;
    Ref<HttpRequest> request = std::move(m_waiting.front());
    m_waiting.pop_front();
    auto response = Ref<WebResponse>::adopt(new WebResponse(request, answer(*request)));
    // The lambda holds references to both objects, so they live until the completion has run.
    runOnMainThread([request, response] { request->getCompletion()(nullptr, response); });
}

BadNetwork::Fault BadNetwork::nextFault(const std::string& name, bool isAction) {
    if (isAction) {
        // Counts per action: 0 gives the refusal, 1 the loss, and from 2 on the dice decide.
        unsigned& faults = m_faults[name];
        if (faults < std::size(kFirstFaults)) return kFirstFaults[faults++];
    }
    if (m_dice.oneIn(kLost)) return kLoss;
    return isAction && m_dice.oneIn(kRefused) ? kRefusal : kNone;
}

WebAnswer BadNetwork::answer(const HttpRequest& request) {
    const std::string path = pathOf(request.getUrl());
    const bool isAction = path.find("interface.php") != path.npos;
    const std::string name =
        isAction ? parseJson(request.getRequestData())["sm"].asString() : path.substr(0, path.find('?'));
    const Fault fault = m_isSound ? kNone : nextFault(name, isAction);
    if (fault == kLoss) {
        const bool arrives = m_dice.oneIn(2);
        m_diary(name + (arrives ? " loses its answer" : " is lost"));
        // The servers act on the request though the game never hears of it, so this call is left
        // out of the ledger.
        if (arrives) m_ledger.leaveOut([&] { askServers(path); });
        WebAnswer silence;
        silence.isUnsent = !arrives;
        return silence;
    }
    if (fault == kRefusal) {
        const std::string code = m_dice.oneIn(kThrownOut) ? m_dice.pick(kLogouts) : m_dice.pick(kRefusals);
        m_diary(name + " is refused with " + code);
        const std::string body = ServerClock::answer(code, "{}");
        WebAnswer refusal;
        refusal.arrived = true;
        refusal.status = 200;
        refusal.body.assign(body.begin(), body.end());
        return refusal;
    }
    m_diary(name);
    // The game begins afresh with this request, so the ledger has to do so before the servers
    // answer.
    if (name == "System_init") m_ledger.startAnew();
    return askServers(path);
}

WebAnswer BadNetwork::askServers(const std::string& path) {
    WebCall call;
    call.url = m_address + path;
    call.cookieFile = Files::shared().writablePath() + "cookie";
    WebAnswer answer = m_connection.perform(call);
    EXPECT_TRUE(answer.isSuccess()) << "status " << answer.status << " " << answer.error;
    return answer;
}
