/*
 * Moves files from a queue on the main thread through a worker to a delegate on the main thread.
 * addFile queues a file and starts the worker if need be; work downloads it and hands the outcome
 * to the Helper, whose update, run by the scheduler, tells the delegate. A download is written to
 * a draft and replaces the old file after its checks. One mutex guards the queue and another the
 * reports, while atomics carry the wish to quit and the progress.
 */
#include "network/Downloader.h"

#include <strings.h>

#include <algorithm>
#include <optional>

#include "core/Log.h"
#include "files/FileReplacement.h"
#include "net/WebConnection.h"
#include "scene/Director.h"
#include "utils/Cipher.h"
#include "utils/FileUtil.h"

using namespace eng;
using version::FileInfo;

namespace {

constexpr int kReportsPerFrame = 2;
constexpr int kFirstErrorStatus = 400, kNotFound = 404;
/// An archive may be unpacking a file of the same name meanwhile.
constexpr std::string_view kDraftSuffix = ".part";
/// For a file whose listed size need not be right.
constexpr long kMostUnchecked = 256 << 20;

}  // namespace

// The error code and the status count for kError alone; the status stays 0 unless an HTTP error
// was answered.
struct Downloader::Outcome {
    enum Kind { kComplete, kError, kCountLimit } kind;
    ErrorCode code = kCreateFile;
    unsigned status = 0;
};

/// Carries the reports to the main thread. The scheduler holds it during its step, so it survives a delegate
/// that destroys the downloader.
class Downloader::Helper : public Object {
public:
    // Used on the main thread alone, so it needs no lock.
    DownloaderDelegate* delegate = nullptr;

    void add(Ref<FileInfo>&& file, Outcome outcome) {
        std::lock_guard lock(m_mutex);
        m_reports.push_back({std::move(file), outcome});
    }

    void update(float) override {
        Ref<Helper> hold(this);
        // The delegate is tested anew for each report, because the first call may have removed it
        // or destroyed the downloader.
        for (int i = 0; i < kReportsPerFrame; ++i)
            if (auto report = take(); report && delegate) deliver(report->file, report->outcome);
    }

    // Takes no lock: the destructor has joined the worker before, so nobody else can reach the
    // reports.
    void close() {
        delegate = nullptr;
        m_reports.clear();
    }

private:
    struct Report {
        Ref<FileInfo> file;
        Outcome outcome;
    };

    // The report is moved out under the lock and delivered after it, so a slow delegate does not
    // hold up the worker.
    std::optional<Report> take() {
        std::lock_guard lock(m_mutex);
        if (m_reports.empty()) return {};
        Report report = std::move(m_reports.front());
        m_reports.pop_front();
        return report;
    }

    void deliver(FileInfo* file, const Outcome& outcome) {
        switch (outcome.kind) {
            case Outcome::kComplete:
                return delegate->onComplete(file);
            case Outcome::kError:
                return delegate->onError(file, outcome.code, outcome.status);
            case Outcome::kCountLimit:
                return delegate->onErrorCountLimit(file);
        }
    }

    std::mutex m_mutex;
    std::deque<Report> m_reports;
};

Downloader::Downloader(bool checksSize, Finish finish)
    : m_checksSize(checksSize), m_finish(std::move(finish)), m_helper(Ref<Helper>::adopt(new Helper)) {
    Director::shared().getScheduler().scheduleUpdate(m_helper);
}

Downloader::~Downloader() {
    // The order matters: the worker has to end before the Helper is closed, since it may still add
    // a report until then.
    cancel();
    if (m_worker.joinable()) m_worker.join();
    m_helper->close();
    Director::shared().getScheduler().unscheduleUpdate(m_helper);
}

DownloaderDelegate* Downloader::getDelegate() const {
    return m_helper->delegate;
}

void Downloader::setDelegate(DownloaderDelegate* delegate) {
    m_helper->delegate = delegate;
}

void Downloader::addFile(FileInfo* file) {
    if (!m_worker.joinable()) m_worker = std::thread(&Downloader::work, this);
    std::lock_guard lock(m_mutex);
    m_queue.emplace_back(file);
    m_wakeUp.notify_one();
}

unsigned Downloader::getWaitingCount() const {
    std::lock_guard lock(m_mutex);
    return unsigned(m_queue.size());
}

void Downloader::cancel() {
    setDelegate(nullptr);
    std::lock_guard lock(m_mutex);
    // Set under the lock, or the worker could test the flag, miss the signal and then sleep on.
    // The transfer and the finishing step watch the same flag.
    m_quit = true;
    m_wakeUp.notify_one();
}

// --- on the worker's thread ---

void Downloader::work() {
    WebConnection connection;
    while (true) {
        std::unique_lock lock(m_mutex);
        m_wakeUp.wait(lock, [this] { return m_quit || !m_queue.empty(); });
        // Quitting comes before the queue: files that still wait are not fetched.
        if (m_quit) return;
        // The reference is only moved on: counting is for the main thread.
        Ref<FileInfo> file = std::move(m_queue.front());
        m_queue.pop_front();
        // The transfer runs without the lock, so addFile and getWaitingCount need not wait for it.
        lock.unlock();

        const Outcome outcome = download(connection, *file);
        m_curSize = 0;
        m_helper->add(std::move(file), outcome);
    }
}

Downloader::Outcome Downloader::download(WebConnection& connection, const FileInfo& file) {
    constexpr Outcome kUnwritable{Outcome::kError, kCreateFile};
    const std::string& path = file.getLocalURL();
    log("download %s\n%s", path.c_str(), file.getRemoteURL().c_str());
    FileReplacement draft(path, kDraftSuffix);
    // The folder may not exist yet, so a failed opening is tried once more after building it.
    if (!draft.open() && !(FileUtil::builddir(path) && draft.open())) return kUnwritable;

    Md5 digest;
    const long most = m_checksSize ? file.getSize() : std::max<long>(file.getSize(), kMostUnchecked);
    long size = 0;
    WebCall call;
    call.url = file.getRemoteURL();
    call.cancelled = &m_quit;
    call.receive = [&](std::span<const uint8_t> piece) {
        digest.add({reinterpret_cast<const char*>(piece.data()), piece.size()});
        size += long(piece.size());
        m_curSize = double(size);
        // Refusing a piece stops the transfer. With a checked size of 1000 bytes, the piece that
        // brings the sum to 1001 is refused and not written.
        return size <= most && draft.append(piece);
    };
    const WebAnswer answer = connection.perform(call);
    // Asked first, because a failed write also breaks off the transfer and would otherwise pass
    // for a network error.
    if (draft.hasFailed()) return kUnwritable;
    const bool isTooLong = size > most;
    // A transfer stopped here for its length is no network error; it goes on to the size check.
    if (!answer.arrived && !isTooLong) return {Outcome::kError, kNetwork};

    const bool isWithdrawn = answer.status == kNotFound;
    if (!isWithdrawn && answer.status >= kFirstErrorStatus)
        return {Outcome::kError, kNetwork, unsigned(answer.status)};
    // A failed removal matters only if the file is still there.
    if (isWithdrawn && !FileUtil::remove(path) && FileUtil::access(path)) return kUnwritable;

    const bool sizeFits = m_checksSize ? size == file.getSize() : !isTooLong;
    // The body of a 404 is not the file, so its checksum is not compared. Hex digits may differ in
    // case.
    if (!sizeFits || (!isWithdrawn && strcasecmp(digest.finish().c_str(), file.getMD5().c_str()) != 0)) {
        log("Download file error, local file: %s, server file: %s, size %ld, server size:%d, server md5:%s",
            path.c_str(), call.url.c_str(), size, file.getSize(), file.getMD5().c_str());
        return {Outcome::kCountLimit};
    }
    if (isWithdrawn) return {Outcome::kComplete};
    if (!draft.commit()) return kUnwritable;
    // The finishing step finds the file already in its place; if it returns false, the file is
    // reported as not being the listed one.
    return {!m_finish || m_finish(file, m_quit) ? Outcome::kComplete : Outcome::kCountLimit};
}
