/*
 * Serves HTTP/1.1 over plain sockets or TLS, so that tests can look at what a client sends and
 * decide what it gets back. One thread accepts; each accepted connection then runs serve() in a
 * thread of its own, which reads a request, records it, asks the handler and sends the answer,
 * until the client leaves or an answer ends the connection. m_mutex guards the recorded requests,
 * the list of sockets and the stopping flag, which these threads share with the test. Sockets are
 * shut down to wake blocked threads, but closed only after all threads have been joined.
 */
#include "common/TestServer.h"

#include <arpa/inet.h>
#include <netinet/in.h>
#include <openssl/ssl.h>
#include <sys/socket.h>
#include <unistd.h>

#include <algorithm>
#include <csignal>
#include <cstdlib>
#include <string_view>

namespace {

/// A fresh key and certificate that nobody has signed but itself.
std::shared_ptr<SSL_CTX> selfSignedTls() {
    std::shared_ptr<SSL_CTX> tls(SSL_CTX_new(TLS_server_method()), SSL_CTX_free);
    std::unique_ptr<EVP_PKEY, void (*)(EVP_PKEY*)> key(EVP_EC_gen("P-256"), EVP_PKEY_free);
    std::unique_ptr<X509, void (*)(X509*)> certificate(X509_new(), X509_free);
    ASN1_INTEGER_set(X509_get_serialNumber(certificate.get()), 1);
    // Valid from an hour ago to an hour ahead, which leaves room for clocks that differ a little.
    X509_gmtime_adj(X509_getm_notBefore(certificate.get()), -3600);
    X509_gmtime_adj(X509_getm_notAfter(certificate.get()), 3600);
    X509_set_pubkey(certificate.get(), key.get());
    // The name belongs to the certificate and is not freed here.
    X509_NAME* name = X509_get_subject_name(certificate.get());
    X509_NAME_add_entry_by_txt(name, "CN", MBSTRING_ASC, reinterpret_cast<const unsigned char*>("127.0.0.1"),
                               -1, -1, 0);
    // Issuer and subject are the same name, which makes the certificate self-signed.
    X509_set_issuer_name(certificate.get(), name);
    // The signature covers the fields above, so it has to come after them.
    X509_sign(certificate.get(), key.get(), EVP_sha256());
    SSL_CTX_use_certificate(tls.get(), certificate.get());
    SSL_CTX_use_PrivateKey(tls.get(), key.get());
    return tls;
}

// Takes a copy of the headers to lower their case, since header names may come in any. Without the
// header the body counts as empty.
size_t bodySize(std::string headers) {
    std::transform(headers.begin(), headers.end(), headers.begin(), [](char c) { return char(tolower(c)); });
    size_t at = headers.find("content-length:");
    // 15 is the length of "content-length:". strtoul skips the space and stops at the line end, so
    // "Content-Length: 12\r\n" gives 12.
    return at == headers.npos ? 0 : std::strtoul(&headers[at + 15], nullptr, 10);
}

}  // namespace

// One accepted socket, with or without TLS on it; a null m_tls means plain. It does not own the
// descriptor, which stays open until the server's destructor closes it.
class TestServer::Connection {
public:
    Connection(int socket, SSL_CTX* tls) : m_socket(socket), m_tls(tls ? SSL_new(tls) : nullptr, SSL_free) {
        if (m_tls) SSL_set_fd(m_tls.get(), socket);
    }
    bool accept() { return !m_tls || SSL_accept(m_tls.get()) == 1; }
    void end() {
        if (m_tls) SSL_shutdown(m_tls.get());
        shutdown(m_socket, SHUT_RDWR);
    }

    // A write may take just a part of the bytes, so it goes on with the rest until nothing is left
    // or the connection fails.
    bool send(std::string_view bytes) {
        while (!bytes.empty()) {
            ssize_t sent = m_tls ? SSL_write(m_tls.get(), bytes.data(), int(bytes.size()))
                                 : ::send(m_socket, bytes.data(), bytes.size(), 0);
            if (sent <= 0) return false;
            bytes.remove_prefix(size_t(sent));
        }
        return true;
    }
    // Appends what one read brings, which may be part of a request or more than one. False at the
    // end of the stream and on an error alike.
    bool receive(std::string& pending) {
        char buffer[4096];
        ssize_t count =
            m_tls ? SSL_read(m_tls.get(), buffer, sizeof buffer) : recv(m_socket, buffer, sizeof buffer, 0);
        if (count > 0) pending.append(buffer, size_t(count));
        return count > 0;
    }

private:
    int m_socket;
    std::unique_ptr<SSL, void (*)(SSL*)> m_tls;
};

TestServer::TestServer(Handler handler, Transport transport) : m_handler(std::move(handler)) {
    // Writing to a connection that the client has closed would otherwise end the whole test
    // process; now send() returns false.
    signal(SIGPIPE, SIG_IGN);
    if (transport == Transport::SelfSignedTls) m_tls = selfSignedTls();
    m_socket = socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0);
    // The port stays 0, so the system picks a free one and getsockname() tells which.
    sockaddr_in address{};
    address.sin_family = AF_INET;
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    socklen_t size = sizeof address;
    if (bind(m_socket, reinterpret_cast<sockaddr*>(&address), size) != 0 || ::listen(m_socket, 16) != 0 ||
        getsockname(m_socket, reinterpret_cast<sockaddr*>(&address), &size) != 0)
        std::abort();
    m_port = ntohs(address.sin_port);
    // Started last, because listen() uses the socket and the TLS context at once.
    m_listener = std::thread([this] { listen(); });
}

TestServer::~TestServer() {
    {
        // Flag and shutdowns share one lock: a connection is either in the list by now or listen()
        // sees the flag after accepting it.
        std::lock_guard lock(m_mutex);
        m_isStopping = true;
        for (int socket : m_sockets) shutdown(socket, SHUT_RDWR);
    }
    m_stopping.notify_all();
    shutdown(m_socket, SHUT_RDWR);
    m_listener.join();
    // No lock is needed: with the listener joined, nobody adds threads any more.
    for (auto& thread : m_threads) thread.join();
    // Closed no earlier, or the system could give the same number to another file while a thread
    // still used it.
    for (int socket : m_sockets) close(socket);
    close(m_socket);
}

std::vector<TestServer::Request> TestServer::requests() const {
    std::lock_guard lock(m_mutex);
    return m_requests;
}

void TestServer::listen() {
    for (;;) {
        int socket = accept4(m_socket, nullptr, nullptr, SOCK_CLOEXEC);
        std::lock_guard lock(m_mutex);
        // Stored before the flag is checked, so that a connection accepted during the stop is
        // closed as well.
        if (socket >= 0) m_sockets.push_back(socket);
        if (socket < 0 || m_isStopping) return;
        m_threads.emplace_back([this, socket] { serve(Connection(socket, m_tls.get())); });
    }
}

void TestServer::serve(Connection connection) {
    if (!connection.accept()) return connection.end();
    std::string pending;
    Request request;
    while (readRequest(connection, pending, request)) {
        {
            std::lock_guard lock(m_mutex);
            m_requests.push_back(request);
        }
        // Called without the lock, so a handler may ask for requests(). Handlers of several
        // connections can run at the same time.
        Answer answer = m_handler(request);
        wait(answer.delay);
        if (answer.status == 0) break;
        std::string head = "HTTP/1.1 " + std::to_string(answer.status) +
                           " Answer\r\nContent-Length: " + std::to_string(answer.body.size()) + "\r\n";
        for (auto& header : answer.headers) head += header + "\r\n";
        // The length announced is that of the whole body: with 5 bytes and cutAt 2, the client is
        // told 5, gets 2 and then the end.
        bool isCut = answer.cutAt < answer.body.size();
        if (!connection.send(head + "\r\n" + answer.body.substr(0, answer.cutAt)) || isCut) break;
    }
    connection.end();
}

// Fills the request from pending and reads more when needed. Bytes beyond this request stay in
// pending for the next call.
bool TestServer::readRequest(Connection& connection, std::string& pending, Request& request) {
    size_t end;
    while ((end = pending.find("\r\n\r\n")) == pending.npos)
        if (!connection.receive(pending)) return false;
    size_t firstLine = pending.find("\r\n"), method = pending.find(' '),
           target = pending.find(' ', method + 1);
    // A first line with fewer than two spaces is no request, and the connection ends.
    if (target == pending.npos || target > firstLine) return false;
    request.method = pending.substr(0, method);
    // For "GET /a?b=1 HTTP/1.1" the spaces are at 3 and 10, which gives the 6 characters from 4
    // on.
    request.target = pending.substr(method + 1, target - method - 1);
    // Keeps the line end of the last header, but not the empty line after it.
    request.headers = pending.substr(firstLine + 2, end - firstLine);
    pending.erase(0, end + 4);

    size_t size = bodySize(request.headers);
    while (pending.size() < size)
        if (!connection.receive(pending)) return false;
    request.body = pending.substr(0, size);
    pending.erase(0, size);
    return true;
}

void TestServer::wait(double seconds) {
    std::unique_lock lock(m_mutex);
    // The condition is checked before sleeping too, so a delay that begins after the stop does not
    // wait at all.
    m_stopping.wait_for(lock, std::chrono::duration<double>(seconds), [&] { return m_isStopping; });
}
