#pragma once

#include <condition_variable>
#include <functional>
#include <list>
#include <memory>
#include <mutex>
#include <string>
#include <thread>
#include <vector>

/// A small HTTP server on the loopback address, each connection in a thread of its own. The answers are the
/// test's: `TestServer server([](auto& request) { return TestServer::Answer{200, "hello"}; });`
class TestServer {
public:
    struct Request {
        std::string method;
        /// Path and query.
        std::string target;
        std::string headers;
        std::string body;
    };
    struct Answer {
        /// 0 closes the connection without a word.
        int status = 200;
        std::string body;
        std::vector<std::string> headers = {};
        double delay = 0;
        /// Closes the connection after so many bytes of the body.
        size_t cutAt = std::string::npos;
    };
    enum class Transport { Plain, SelfSignedTls };
    using Handler = std::function<Answer(const Request&)>;

    explicit TestServer(Handler handler, Transport transport = Transport::Plain);
    /// Ends at once, also in the middle of a delay.
    ~TestServer();
    TestServer(const TestServer&) = delete;
    TestServer& operator=(const TestServer&) = delete;

    int port() const { return m_port; }
    std::string url(const std::string& target = "/") const {
        return (m_tls ? "https://127.0.0.1:" : "http://127.0.0.1:") + std::to_string(m_port) + target;
    }
    /// All requests so far.
    std::vector<Request> requests() const;

private:
    class Connection;

    void listen();
    void serve(Connection connection);
    bool readRequest(Connection& connection, std::string& pending, Request& request);
    void wait(double seconds);

    Handler m_handler;
    std::shared_ptr<struct ssl_ctx_st> m_tls;
    int m_socket = -1;
    int m_port = 0;
    mutable std::mutex m_mutex;
    std::condition_variable m_stopping;
    bool m_isStopping = false;
    std::vector<Request> m_requests;
    std::vector<int> m_sockets;
    std::list<std::thread> m_threads;
    std::thread m_listener;
};
