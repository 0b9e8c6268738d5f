#include "scene/MainQueue.h"

namespace eng {

MainQueue& MainQueue::shared() {
    // Never destroyed: worker threads may still post while the process ends.
    static MainQueue* queue = new MainQueue;
    return *queue;
}

void MainQueue::post(Work work) {
    std::lock_guard lock(m_mutex);
    m_pending.push_back(std::move(work));
}

void MainQueue::runPending() {
    std::vector<Work> works;
    {
        std::lock_guard lock(m_mutex);
        works.swap(m_pending);
    }
    for (auto& work : works) work();
}

}  // namespace eng
