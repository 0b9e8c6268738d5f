/*
 * Runs the registered comparisons and prints how the cost of each compares with its aim.
 * Constructing a `Comparison` puts it on a list; `runAll` forks a child for each match, and `run`
 * measures both sides there. The replaced global `new` and `delete` feed the two counters that
 * `spent` reads for allocations and leftovers.
 */
#include "Comparison.h"

#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <atomic>
#include <cstdio>
#include <cstdlib>
#include <ctime>
#include <limits>
#include <new>
#include <vector>

namespace {

constexpr int kLeastTimedTurns = 5;

// Counted for each thread, so allocations on other threads do not enter a measurement.
thread_local size_t allocations = 0;
/// Of all threads: what a loader allocates, the main thread frees.
std::atomic<long> unfreed = 0;

// A static inside a function exists by the first call, whichever file's global comparisons are
// constructed first.
std::vector<const Comparison*>& all() {
    static std::vector<const Comparison*> comparisons;
    return comparisons;
}

double seconds(clockid_t clock = CLOCK_MONOTONIC) {
    timespec time;
    clock_gettime(clock, &time);
    return double(time.tv_sec) + double(time.tv_nsec) / 1e9;
}

double spent(Comparison::Cost cost) {
    using enum Comparison::Cost;
    switch (cost) {
        case Time:
            return seconds(CLOCK_THREAD_CPUTIME_ID);
        case ElapsedTime:
            return seconds();
        case Allocations:
            return double(allocations);
        case Leftovers:
            return double(unfreed);
    }
}

}  // namespace

// The standard array forms forward to these operators, so they are counted too.
void* operator new(size_t size) {
    ++allocations;
    unfreed.fetch_add(1, std::memory_order_relaxed);
    if (void* memory = std::malloc(size)) return memory;
    throw std::bad_alloc();
}
void* operator new(size_t size, const std::nothrow_t&) noexcept {
    ++allocations;
    unfreed.fetch_add(1, std::memory_order_relaxed);
    return std::malloc(size);
}
void operator delete(void* memory) noexcept {
    if (memory) unfreed.fetch_sub(1, std::memory_order_relaxed);
    std::free(memory);
}
void operator delete(void* memory, size_t) noexcept {
    if (memory) unfreed.fetch_sub(1, std::memory_order_relaxed);
    std::free(memory);
}

Comparison::Comparison(std::string name, double aim, std::function<Sides()> setUp, Cost cost)
    : m_name(std::move(name)), m_aim(aim), m_setUp(std::move(setUp)), m_cost(cost) {
    // The list keeps the address, so a comparison must neither move nor die before `runAll`.
    all().push_back(this);
}

void Comparison::runAll(const std::string& text) {
    for (auto comparison : all()) {
        if (comparison->m_name.find(text) == text.npos) continue;
        // Each in a process of its own: the heap that one leaves behind would slow the next.
        if (fork() == 0) {
            comparison->run();
            std::exit(0);
        }
        int status = -1;
        wait(&status);
        if (status != 0) std::printf("  FAILED  %s\n", comparison->m_name.c_str());
        // Flushing before the next fork keeps buffered text from being copied into the child and
        // printed twice.
        std::fflush(stdout);
    }
}

void Comparison::run() const {
    auto measure = [&](const std::function<void()>& before, const std::function<void()>& work, double& best) {
        // The preparation comes before the first reading, so it stays out of the cost.
        before();
        double start = spent(m_cost);
        work();
        best = std::min(best, spent(m_cost) - start);
    };
    Sides sides = m_setUp();
    double work = std::numeric_limits<double>::max(), raw = work;
    // The sides take turns, so that a busy machine slows both; the best turn of each counts.
    const bool isTimed = m_cost == Cost::Time || m_cost == Cost::ElapsedTime;
    // The second starts after the setup. Timed work gets at least five turns even if they take
    // longer; counted work stops after one turn if it cost nothing.
    const double end = seconds() + 1;
    // Nothing is less than no cost.
    for (int turn = 0; turn < (isTimed ? kLeastTimedTurns : 1) || (work > 0 && seconds() < end); ++turn) {
        measure(sides.beforeFirst, sides.first, work);
        measure(sides.beforeSecond, sides.second, raw);
    }
    // With 9 ms against 2 ms the ratio is 4.5, which misses an aim of 4. An aim of 0 is missed by
    // any cost above zero.
    double ratio = work / raw;
    std::printf("%8.2f  (aim %.2f%s)  %s", ratio, m_aim, ratio > m_aim ? ", MISSED" : "", m_name.c_str());
    if (isTimed) std::printf("  [%.3f / %.3f ms]", work * 1000, raw * 1000);
    std::puts("");
}
