#pragma once

#include <functional>
#include <string>

/// Measures a piece of work against the raw cost beneath it, both in one run. The setup makes the two:
///
///     const Comparison table("reading a table / finding its tabs", 4, [] {
///         auto text = ...;
///         return Sides{[=] { readTable(text); }, [=] { findTabs(text); }};
///     });
struct Sides {
    std::function<void()> first, second;
    /// What each of them finds ready, at no cost.
    std::function<void()> beforeFirst = [] {}, beforeSecond = [] {};
};

class Comparison {
public:
    enum class Cost {
        /// The processor's, on the calling thread: other programs hardly change it.
        Time,
        /// For work that waits for other threads, the disk or the network.
        ElapsedTime,
        Allocations,
        /// The allocations that are not freed again.
        Leftovers
    };

    /// The work should cost at most `aim` times as much.
    Comparison(std::string name, double aim, std::function<Sides()> setUp, Cost cost = Cost::Time);

    /// Runs those whose name holds the text.
    static void runAll(const std::string& text);

private:
    void run() const;

    std::string m_name;
    double m_aim;
    std::function<Sides()> m_setUp;
    Cost m_cost;
};

/// Keeps the compiler from dropping a result.
template <class T>
void keep(const T& value) {
    asm volatile("" : : "g"(&value) : "memory");
}
