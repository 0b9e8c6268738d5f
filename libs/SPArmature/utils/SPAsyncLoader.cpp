/*
 * Loads armature files on a thread of its own and keeps the results until they are fetched. A
 * request waits in one queue, is loaded from there without a lock being held, and then moves with
 * its result to the done queue. It stays at the front of the first queue while it loads, so that a
 * second request for the same file can still find it and add its callbacks. Code that needs both
 * queues locks their mutexes in one step, which rules out a deadlock between them.
 */
#include "utils/SPAsyncLoader.h"

#include "core/Log.h"
#include "files/Files.h"
#include "utils/SPArmatureFile.h"
#include "utils/SPSpriteFrameCacheHelper.h"

namespace sp {

using eng::Ref;

namespace {

// The info is put into the result last and so marks success: after an early return it is null,
// though the picture may already be set.
void decode(std::span<const uint8_t> file, const _LoadRequest& request, _LoadResult& result) {
    tinyxml2::XMLDocument document;
    auto bytes = readArmatureFile(file, document, request.fullPath);
    result.picture = Ref<eng::Image>::adopt(new eng::Image);
    if (!result.picture->initWithData(bytes, request.fullPath)) return;
    auto info = Ref<_ArmatureFileInfo>::adopt(new _ArmatureFileInfo);
    info->name = request.skeletonName;
    info->imagePath = request.imagePath;
    if (!decodeSkeleton(document, request.positionReadScale, info, result.datas)) return;
    SpriteFrameCacheHelper::sharedSpriteFrameCacheHelper()->parseXmlToDictionary(document,
                                                                                 info->spriteFrameDic);
    result.info = info;
}

std::unique_ptr<_LoadResult> load(const _LoadRequest& request) {
    // Emptied before the result goes to the other thread, which then is the only one to count references.
    eng::ReleasePool pool;
    auto result = std::make_unique<_LoadResult>();
    eng::log("load file:%s", request.fullPath.c_str());
    auto file = eng::Files::shared().read(request.fullPath);
    if (!file.empty()) decode(file, request, *result);
    if (!result->info) eng::logError("can not load %s", request.fullPath.c_str());
    return result;
}

}  // namespace

AsyncLoader::AsyncLoader() : m_thread(&AsyncLoader::run, this) {}

// The flag is set under the sleep mutex, so the signal cannot fall between the thread's check and
// its wait. A load in progress is finished first, and a second call finds nothing to join.
void AsyncLoader::stop() {
    {
        std::lock_guard sleep(s_sleepMutex);
        s_quit = true;
        s_sleepCondition.notify_one();
    }
    if (m_thread.joinable()) m_thread.join();
}

bool AsyncLoader::add(std::unique_ptr<_LoadRequest> request) {
    {
        // Both queues are held at once, or a request that moves from one to the other during the
        // search could be missed.
        std::scoped_lock queues(s_requestMutex, s_doneMutex);
        auto same = [&](const _LoadRequest& other) {
            return other.imagePath == request->imagePath && other.skeletonName == request->skeletonName;
        };
        _LoadRequest* found = nullptr;
        for (auto& waiting : s_requestQueue)
            if (same(*waiting)) found = waiting.get();
        for (auto& done : s_doneQueue)
            if (same(*done->request)) found = done->request.get();
        if (found) {
            // Two requests for the same file with one callback each thus become one load with two
            // callbacks. The false returned tells the caller that nothing was queued.
            std::move(request->callbacks.begin(), request->callbacks.end(),
                      std::back_inserter(found->callbacks));
            return false;
        }
        s_requestQueue.push_back(std::move(request));
    }
    {
        std::lock_guard sleep(s_sleepMutex);
        s_sleepCondition.notify_one();
    }
    while (s_inStep && hasRequests()) std::this_thread::sleep_for(std::chrono::microseconds(200));
    return true;
}

// Hands out results in the order in which they were finished, and null when there is none.
std::unique_ptr<_LoadResult> AsyncLoader::takeResult() {
    std::lock_guard done(s_doneMutex);
    if (s_doneQueue.empty()) return nullptr;
    auto result = std::move(s_doneQueue.front());
    s_doneQueue.pop_front();
    return result;
}

size_t AsyncLoader::dropWaiting() {
    // The targets are let go once the queue is free again.
    std::list<std::unique_ptr<_LoadRequest>> dropped;
    std::lock_guard requests(s_requestMutex);
    auto first = s_requestQueue.begin();
    // The request being loaded must stay, since the thread works with a pointer to it and takes
    // the front of the queue when done. With three requests, the first of them taken, two are
    // dropped.
    if (first != s_requestQueue.end() && (*first)->taken) ++first;
    dropped.splice(dropped.end(), s_requestQueue, first, s_requestQueue.end());
    return dropped.size();
}

void AsyncLoader::run() {
    while (!s_quit) {
        if (_LoadRequest* request = takeRequest()) {
            finish(load(*request));
            continue;
        }
        std::unique_lock sleep(s_sleepMutex);
        // A request that came in since the queue was looked at has signalled already.
        if (!s_quit && !hasRequests()) s_sleepCondition.wait(sleep);
    }
}

// Only marks the request and leaves it in the queue, which goes on owning it; the pointer holds
// until finish moves it.
_LoadRequest* AsyncLoader::takeRequest() {
    std::lock_guard requests(s_requestMutex);
    if (s_requestQueue.empty()) return nullptr;
    s_requestQueue.front()->taken = true;
    return s_requestQueue.front().get();
}

bool AsyncLoader::hasRequests() {
    std::lock_guard requests(s_requestMutex);
    return !s_requestQueue.empty();
}

void AsyncLoader::finish(std::unique_ptr<_LoadResult> result) {
    std::scoped_lock queues(s_requestMutex, s_doneMutex);
    // The front is still the request that was loaded, because add only appends and dropWaiting
    // spares a taken one.
    result->request = std::move(s_requestQueue.front());
    s_requestQueue.pop_front();
    s_doneQueue.push_back(std::move(result));
}

}  // namespace sp
