/*
 * Answers the game's requests from a table that the test fills, and notes what each one asked.
 * `serve` turns a target into a name, notes its parameters and calls the reply kept under that
 * name. Replies are functions, so that the time in an answer is that of the request, not of the
 * setup. One lock guards both maps, which the test and the server's handler share.
 */
#include "support/CannedServer.h"

#include <curl/curl.h>

#include <memory>

#include "support/ServerClock.h"

namespace {

std::string parameter(const std::string& query, const std::string& name) {
    // The "&" in front keeps "s" from matching the end of "ts". It also shifts the find by one, so
    // the result is the name's own place in the query: for "m" in "s=Mail&m=x" that is 7, and the
    // value starts at 9.
    size_t start = ("&" + query).find("&" + name + "=");
    if (start == query.npos) return "";
    start += name.size() + 1;
    std::string value = query.substr(start, query.find('&', start) - start);
    std::unique_ptr<char, void (*)(void*)> plain(curl_easy_unescape(nullptr, value.c_str(), 0, nullptr),
                                                 curl_free);
    return plain.get();
}

}  // namespace

// `m_http` is the last member, so the lock and the maps are there before it can call `serve`, and
// outlive it.
CannedServer::CannedServer()
    : m_http([this](const TestServer::Request& request) { return serve(request.target); }) {}

TestServer::Answer CannedServer::serve(const std::string& target) {
    const std::string path = target.substr(0, target.find('?'));
    std::string name = path.substr(path.rfind('/') + 1);
    std::string asked = path == target ? "" : target.substr(path.size() + 1);
    if (name == "interface.php") {
        name = parameter(asked, "s") + "_" + parameter(asked, "m");
        asked = parameter(asked, "a");
        if (asked.ends_with('\n')) asked.pop_back();
    }
    std::lock_guard lock(m_mutex);
    // Noted before the lookup, so that requests without a reply of their own are listed too.
    m_sent[name].push_back(asked);
    auto found = m_replies.find(name);
    return found == m_replies.end() ? TestServer::Answer{200, ServerClock::answer("0000", "{}")}
                                    : found->second();
}

void CannedServer::set(const std::string& request, Reply reply) {
    std::lock_guard lock(m_mutex);
    m_replies[request] = std::move(reply);
}

void CannedServer::answer(const std::string& request, const std::string& code, const std::string& data) {
    set(request, [=] { return TestServer::Answer{200, ServerClock::answer(code, data)}; });
}

void CannedServer::answerBattle(const std::string& request, const std::string& record,
                                const std::string& data) {
    // The record's length goes first in two bytes, the lower one in front: 300 becomes 2C 01. So a
    // record may have at most 65535 bytes.
    const std::string frame = std::string{char(record.size()), char(record.size() >> 8)} + record;
    set(request, [=] { return TestServer::Answer{200, frame + ServerClock::answer("0000", data)}; });
}

void CannedServer::answerRaw(const std::string& request, const TestServer::Answer& answer) {
    set(request, [=] { return answer; });
}

std::vector<std::string> CannedServer::sent(const std::string& request) const {
    std::lock_guard lock(m_mutex);
    auto found = m_sent.find(request);
    return found == m_sent.end() ? std::vector<std::string>() : found->second;
}

std::vector<std::string> CannedServer::targets() const {
    std::vector<std::string> targets;
    for (const auto& request : m_http.requests()) targets.push_back(request.target);
    return targets;
}
