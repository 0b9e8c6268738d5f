#pragma once

#include <atomic>
#include <condition_variable>
#include <deque>
#include <functional>
#include <mutex>
#include <thread>

#include "model/version/FileInfo.h"

namespace eng {
class WebConnection;
}
class DownloaderDelegate;

/// Fetches resource files one after another on a thread of its own. A file takes the place of the old one
/// only when it is whole and as listed; one that the server does not have is removed. Made, used and ended on
/// the main thread, where the delegate hears of at most two files a frame and may destroy the downloader.
class Downloader {
public:
    enum ErrorCode : int { kCreateFile, kNetwork };

    /// What is left to do with a file in its place, on the downloader's thread; false when it is damaged. The
    /// main thread waits for it once `cancelled` is true.
    using Finish = std::function<bool(const version::FileInfo&, const std::atomic<bool>& cancelled)>;

    /// With `checksSize` the length of an answer has to be the listed one too, beside its checksum.
    explicit Downloader(bool checksSize, Finish finish = nullptr);
    /// Gives up the transfer and tells nothing more.
    ~Downloader();
    Downloader(const Downloader&) = delete;
    Downloader& operator=(const Downloader&) = delete;

    DownloaderDelegate* getDelegate() const;
    void setDelegate(DownloaderDelegate* delegate);

    void addFile(version::FileInfo* file);
    /// Without the file in transfer.
    unsigned getWaitingCount() const;
    /// The bytes of the file in transfer so far.
    double getCurSize() const { return m_curSize; }
    /// Begins the end without waiting for it, so that several downloaders wind down side by side.
    void cancel();

private:
    struct Outcome;
    class Helper;

    void work();
    Outcome download(eng::WebConnection& connection, const version::FileInfo& file);

    const bool m_checksSize;
    const Finish m_finish;
    eng::Ref<Helper> m_helper;
    mutable std::mutex m_mutex;
    std::condition_variable m_wakeUp;
    std::deque<eng::Ref<version::FileInfo>> m_queue;
    std::atomic<bool> m_quit = false;
    std::atomic<double> m_curSize = 0;
    std::thread m_worker;
};

class DownloaderDelegate {
public:
    virtual ~DownloaderDelegate() = default;
    /// The status is that of HTTP, or 0 when no answer has come to its end.
    virtual void onError(version::FileInfo*, Downloader::ErrorCode, unsigned /*status*/) {}
    /// The file is in its place, or withdrawn.
    virtual void onComplete(version::FileInfo*) {}
    /// What came was not the listed file.
    virtual void onErrorCountLimit(version::FileInfo*) {}
};
