#include "core/MainThread.h"

#include <atomic>
#include <mutex>
#include <utility>
#include <vector>

namespace eng {

namespace {

using Work = std::vector<std::function<void()>>;

std::mutex s_mutex;
std::atomic<bool> s_waiting;

Work& queue() {
    // Never destroyed: worker threads may still hand over work while the process ends.
    static Work* queue = new Work;
    return *queue;
}

}  // namespace

void runOnMainThread(std::function<void()> work) {
    std::lock_guard lock(s_mutex);
    queue().push_back(std::move(work));
    s_waiting = true;
}

void runMainThreadWork() {
    if (!s_waiting) return;
    Work work;
    {
        std::lock_guard lock(s_mutex);
        work.swap(queue());
        s_waiting = false;
    }
    for (auto& step : work) step();
}

}  // namespace eng
