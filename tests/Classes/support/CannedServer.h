#pragma once

#include <functional>
#include <map>
#include <mutex>
#include <string>
#include <vector>

#include "common/TestServer.h"

/// A game server that says what the test has told it to. It knows a request as "Module_action", or by the
/// last part of its path; one that it does not know succeeds without data.
class CannedServer {
public:
    CannedServer();
    /// Without a slash at its end.
    std::string address() const { return m_http.url(""); }

    /// Stamped with the time at which it is given.
    void answer(const std::string& request, const std::string& code, const std::string& data);
    void answerBattle(const std::string& request, const std::string& record, const std::string& data);
    void answerRaw(const std::string& request, const TestServer::Answer& answer);

    /// The parameters of each such action so far, or the query of each such page.
    std::vector<std::string> sent(const std::string& request) const;
    /// Path and query of every request, as they came.
    std::vector<std::string> targets() const;

private:
    using Reply = std::function<TestServer::Answer()>;
    void set(const std::string& request, Reply reply);
    TestServer::Answer serve(const std::string& target);

    mutable std::mutex m_mutex;
    std::map<std::string, Reply> m_replies;
    std::map<std::string, std::vector<std::string>> m_sent;
    TestServer m_http;
};
