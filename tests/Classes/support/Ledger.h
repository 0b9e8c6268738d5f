#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <set>
#include <string>

/// Compares what the game believes the player to have with what the servers have noted.
class Ledger {
public:
    /// Runs Lua on the servers' record of the player, `player`, and gives what it returns.
    using Ask = std::function<std::string(const std::string& script)>;
    explicit Ledger(Ask askServers) : m_askServers(std::move(askServers)) {}
    /// Fails the test, with a line for each amount that differs.
    void compare() const;
    /// Only one side hears of this change: the records that it touches are left out from now on.
    void leaveOut(const std::function<void()>& change);
    /// At a login the game is told everything.
    void startAnew() { m_leftOut.clear(); }

private:
    /// By record and member, such as "silver" and "warrior 104 lv"; what is missing is 0.
    using Amounts = std::map<std::string, int64_t>;
    static Amounts inGame();
    Amounts onServers() const;
    void leaveOutChanges(const Amounts& before, const Amounts& after);

    Ask m_askServers;
    /// The records, such as "warrior 104".
    std::set<std::string> m_leftOut;
};
