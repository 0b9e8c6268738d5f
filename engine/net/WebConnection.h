#pragma once

#include <atomic>
#include <cstdint>
#include <functional>
#include <memory>
#include <span>
#include <string>
#include <vector>

namespace eng {

/// What one transfer asks for.
struct WebCall {
    std::string url;
    bool isPost = false;
    /// Sent with a POST only.
    std::string body;
    std::vector<std::string> headers;
    /// In seconds: until the connection stands, and for all of it.
    int connectTimeout = 30, timeout = 60;
    /// The cookies in it are read before the transfer and written back after it. Empty: no cookies.
    std::string cookieFile;
    /// The server must not get it twice. A connection that was kept may turn out to be closed, and the
    /// transfer library then sends the request again by itself: this one gets a connection of its own.
    bool isOnce = false;
    /// Takes the body piece by piece, in place of `WebAnswer::body`; false gives up the transfer.
    std::function<bool(std::span<const uint8_t>)> receive;
    /// Gives up the transfer, within about a second, when it turns true.
    const std::atomic<bool>* cancelled = nullptr;
};

struct WebAnswer {
    /// The transfer came to its end, whatever the status says.
    bool arrived = false;
    /// Not a byte has left, so that the server cannot have acted on it.
    bool isUnsent = false;
    /// The last HTTP status, -1 when none was received.
    int status = -1;
    std::vector<uint8_t> body;
    std::string headers;
    std::string error;

    bool isSuccess() const { return arrived && status == 200; }
};

/// Performs HTTP transfers on the calling thread, for workers: redirects are followed, the certificate and
/// name of a server are verified, and connections stay open for the next call. One thread at a time.
class WebConnection {
public:
    WebConnection();

    WebAnswer perform(const WebCall& call);

private:
    void loadCookies(const std::string& file);
    void saveCookies(const std::string& file);

    std::unique_ptr<void, void (*)(void*)> m_handle;
    /// Cookies that could not be written, as on a full device: the next call takes them in place of the
    /// file's.
    struct {
        std::string file, cookies;
    } m_unsaved;
};

}  // namespace eng
