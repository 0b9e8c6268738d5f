#pragma once

#include <deque>
#include <thread>

#include "net/WebResponse.h"

namespace eng {

/// Performs requests one after another on a worker thread, in the order in which they were sent, and tells
/// each one's completion on the main thread, at most one in a frame. Failures are told like successes.
class WebClient : public Object {
public:
    /// Made at first use and again after `destroyShared`.
    static WebClient* shared();
    /// Gives up the transfer in progress and all waiting requests; none of them hears of it.
    static void destroyShared();

    WebClient();
    ~WebClient() override;

    // In seconds, for requests sent from now on.
    void setConnectTimeout(int seconds) { m_connectTimeout = seconds; }
    void setTimeout(int seconds) { m_timeout = seconds; }
    /// Keeps the cookies, also from run to run; an empty file is a good start.
    void setCookieFile(std::string path) { m_cookieFile = std::move(path); }

    /// Enough for what nobody has to wait for, such as news or a picture.
    static constexpr int kShortTimeout = 10;
    /// Holds the request until its completion has returned. It may be given fewer seconds than the others,
    /// which wait behind it; 0 for as many.
    void send(WebRequest* request, int timeout = 0);
    /// Every request has been completed.
    bool isIdle() const { return m_sent.empty(); }

private:
    struct Line;

    void deliver();
    void stop();

    int m_connectTimeout = 15;
    int m_timeout = 60;
    std::string m_cookieFile;
    /// Answers come in the order of these. The worker never touches the objects themselves.
    std::deque<Ref<WebRequest>> m_sent;
    std::shared_ptr<Line> m_line;
    std::thread m_worker;
};

}  // namespace eng
