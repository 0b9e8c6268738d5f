/*
 * Queues work from a second thread and drains it on the test's own thread, checking its order, the
 * thread it runs on and the delay of work queued during a drain.
 */
#include "core/MainThread.h"

#include <gtest/gtest.h>

#include <thread>

using namespace eng;

TEST(MainThread, RunsTheWorkOfOtherThreadsInOrderAndNewWorkLater) {
    std::vector<int> ran;
    std::thread::id place;
    std::thread([&] {
        runOnMainThread([&] {
            ran.push_back(1);
            place = std::this_thread::get_id();
            // Queued while the queue is being drained, so it has to wait for the second call.
            runOnMainThread([&] { ran.push_back(3); });
        });
        runOnMainThread([&] { ran.push_back(2); });
    }).join();
    EXPECT_TRUE(ran.empty());

    runMainThreadWork();
    EXPECT_EQ(ran, (std::vector{1, 2}));
    EXPECT_EQ(place, std::this_thread::get_id());
    runMainThreadWork();
    EXPECT_EQ(ran, (std::vector{1, 2, 3}));
}
