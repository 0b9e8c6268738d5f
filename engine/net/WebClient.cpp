/*
 * Sends web requests one at a time on a worker thread and hands the answers back on the main
 * thread. send() copies a request into a call and queues it, the worker performs it and queues the
 * answer, and deliver() runs the completion. The queues are joined by order alone: the first
 * answer belongs to the first request in m_sent. Worker and posted tasks hold the shared Line and
 * not the client, so the client can go while a task is still waiting.
 */
#include "net/WebClient.h"

#include <algorithm>
#include <condition_variable>
#include <cstdlib>
#include <mutex>

#include "core/Log.h"
#include "core/MainThread.h"

namespace eng {

/// What main thread and worker share.
struct WebClient::Line : std::enable_shared_from_this<Line> {
    // Guards both queues and isDeliveryDue.
    std::mutex mutex;
    std::condition_variable wake;
    std::deque<WebCall> calls;
    std::deque<WebAnswer> answers;
    // True while a delivery task is posted but has not taken its answer, which keeps it to one
    // task at a time.
    bool isDeliveryDue = false;
    // Atomic because a running transfer is given its address and can read it without the lock.
    std::atomic<bool> isClosed = false;
    /// Belongs to the main thread.
    WebClient* client = nullptr;

    void work(WebConnection connection);
    void requestDelivery();
};

void WebClient::Line::work(WebConnection connection) {
    std::unique_lock lock(mutex);
    for (;;) {
        wake.wait(lock, [&] { return isClosed || !calls.empty(); });
        // Closing wins over waiting calls; those left in the queue are not performed.
        if (isClosed) return;
        WebCall call = std::move(calls.front());
        calls.pop_front();

        // The transfer runs unlocked, so that send() and deliver() need not wait for the network.
        lock.unlock();
        WebAnswer answer = connection.perform(call);
        lock.lock();

        answers.push_back(std::move(answer));
        if (!isDeliveryDue) requestDelivery();
    }
}

// Call with the mutex held, as it writes isDeliveryDue.
void WebClient::Line::requestDelivery() {
    isDeliveryDue = true;
    // The task keeps the Line alive. If the client has stopped by then, it finds null and does
    // nothing.
    runOnMainThread([line = shared_from_this()] {
        if (line->client) line->client->deliver();
    });
}

namespace {
Ref<WebClient>& instance() {
    // Never deleted, so the reference outlives static destruction and the exit handler can still
    // use it.
    static auto* client = new Ref<WebClient>;
    return *client;
}
}  // namespace

WebClient* WebClient::shared() {
    if (!instance()) instance() = Ref<WebClient>::adopt(new WebClient);
    // The worker must rest before the libraries it uses are taken down.
    static const int atExit = std::atexit([] {
        if (instance()) instance()->stop();
    });
    (void)atExit;
    return instance();
}

void WebClient::destroyShared() {
    // Emptied first, so shared() makes a new client from here on. Other holders may keep the old
    // one, but it is stopped.
    Ref<WebClient> last = std::exchange(instance(), nullptr);
    if (last) last->stop();
}

WebClient::WebClient() : m_line(std::make_shared<Line>()) {
    m_line->client = this;
    // The connection moves into the thread and is used there alone, so it needs no lock.
    m_worker = std::thread(
        [line = m_line, connection = WebConnection()]() mutable { line->work(std::move(connection)); });
}

WebClient::~WebClient() {
    stop();
}

void WebClient::stop() {
    // Set on the main thread, where the delivery tasks read it.
    m_line->client = nullptr;
    {
        std::lock_guard lock(m_line->mutex);
        // Set under the lock: otherwise the worker could test it, miss the notification and sleep
        // on, and join() would never return.
        m_line->isClosed = true;
    }
    m_line->wake.notify_one();
    // The test allows a second stop(), such as the one from the destructor.
    if (m_worker.joinable()) m_worker.join();
}

void WebClient::send(WebRequest* request, int timeout) {
    if (!check(request, "no request to send")) return;
    check(request->getRequestType() != WebRequest::kHttpUnkown, "request without a type is sent as GET");
    WebCall call;
    call.url = request->getUrl();
    call.isPost = request->getRequestType() == WebRequest::kHttpPost;
    if (call.isPost) call.body = request->getRequestData();
    call.headers = request->getHeaders();
    call.isOnce = request->isOnce();
    call.connectTimeout = m_connectTimeout;
    // A request can shorten the client's limit but not extend it. With a limit of 60, a timeout of
    // 10 stays 10, while 90 and 0 give 60.
    call.timeout = timeout > 0 ? std::min(timeout, m_timeout) : m_timeout;
    call.cookieFile = m_cookieFile;
    // Points into the Line, which the worker's own reference keeps alive during the transfer.
    call.cancelled = &m_line->isClosed;

    // Has no lock, so send() belongs on the main thread like deliver(). The order must match that
    // of the calls.
    m_sent.emplace_back(request);
    {
        std::lock_guard lock(m_line->mutex);
        m_line->calls.push_back(std::move(call));
    }
    m_line->wake.notify_one();
}

void WebClient::deliver() {
    WebAnswer answer;
    {
        std::lock_guard lock(m_line->mutex);
        answer = std::move(m_line->answers.front());
        m_line->answers.pop_front();
        m_line->isDeliveryDue = false;
        // One answer per task: with three waiting, each delivery posts the next.
        if (!m_line->answers.empty()) m_line->requestDelivery();
    }
    // The completion may destroy this client.
    Ref<WebClient> hold(this);
    // Taken out before the completion runs, so that a send() from there finds the queue in step
    // with the answers.
    Ref<WebRequest> request = std::move(m_sent.front());
    m_sent.pop_front();
    auto response = Ref<WebResponse>::adopt(new WebResponse(request, std::move(answer)));
    request->getCompletion()(this, response);
}

}  // namespace eng
