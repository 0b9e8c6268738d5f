#pragma once

#include <atomic>
#include <condition_variable>
#include <list>
#include <memory>
#include <mutex>
#include <string>
#include <thread>
#include <vector>

#include "core/Callback.h"
#include "graphics/Image.h"
#include "utils/SPSkeletonDecoder.h"

namespace sp {

/// Who is to be called back. The target is held, but lives on only if others hold it too.
struct _callFun {
    eng::Ref<eng::Object> target;
    eng::ActionCallback callback;
};

/// A file to load. The loader's thread reads all but the callbacks.
struct _LoadRequest {
    std::string fullPath;
    std::string imagePath;  ///< as it was asked for
    std::string skeletonName;
    float positionReadScale = 1;
    bool highQuality = false;  ///< 32 bits for a pixel instead of 16
    bool taken = false;        ///< the thread has started on it
    std::vector<_callFun> callbacks;
};

/// A file that was read; without info when that was impossible.
struct _LoadResult {
    std::unique_ptr<_LoadRequest> request;
    eng::Ref<eng::Image> picture;
    eng::Ref<_ArmatureFileInfo> info;
    SkeletonDatas datas;
};

/// Reads and decodes armature files one after another on a thread of its own, which touches nothing but the
/// objects it makes. They change hands with their result, for counts of references are not atomic. All
/// functions belong to the main thread.
class AsyncLoader {
public:
    AsyncLoader();
    ~AsyncLoader() { stop(); }
    /// Ends the thread, after the file that it is reading. The requests keep their targets.
    void stop();

    /// False when the same file was asked for and not taken out yet: the callbacks are added to that request.
    bool add(std::unique_ptr<_LoadRequest> request);
    /// The oldest file that is done, or null.
    std::unique_ptr<_LoadResult> takeResult();
    /// Forgets the requests on which the thread has not started, and tells how many.
    size_t dropWaiting();
    /// In step, `add` waits until its file is read, so that a run takes the same frames on every machine.
    static void setInStep(bool inStep) { s_inStep = inStep; }

private:
    void run();
    _LoadRequest* takeRequest();
    bool hasRequests();
    void finish(std::unique_ptr<_LoadResult> result);

    static inline bool s_inStep = false;
    // Whoever needs several locks takes them in this order.
    std::mutex s_sleepMutex;
    std::mutex s_requestMutex;
    std::mutex s_doneMutex;
    std::condition_variable s_sleepCondition;
    std::atomic<bool> s_quit = false;
    /// A request stays in front while the thread works on it.
    std::list<std::unique_ptr<_LoadRequest>> s_requestQueue;
    std::list<std::unique_ptr<_LoadResult>> s_doneQueue;
    std::thread m_thread;
};

}  // namespace sp
