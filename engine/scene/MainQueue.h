#pragma once

#include <functional>
#include <mutex>
#include <vector>

namespace eng {

/// Brings work from any thread to the main thread, where the next frame runs it in the order of posting.
class MainQueue {
public:
    using Work = std::function<void()>;

    static MainQueue& shared();

    void post(Work work);
    /// Runs what was posted so far; what that work posts waits for the next frame.
    void runPending();

private:
    std::mutex m_mutex;
    std::vector<Work> m_pending;
};

}  // namespace eng
