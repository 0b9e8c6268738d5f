#pragma once

#include <cstdint>
#include <filesystem>
#include <functional>
#include <map>
#include <mutex>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

struct lua_State;

/// Runs the scripts of rules/, one request at a time, and gives them the table `front`: clock, files and
/// hashes. May be called on every thread.
class Rules {
public:
    struct Request {
        std::string path;
        std::map<std::string, std::string> query;
        std::string cookie;
    };
    struct Answer {
        int status = 500;
        std::string body;
        /// "name=value", when one is to be set.
        std::string cookie;
    };

    Rules(std::filesystem::path resources, std::filesystem::path data);
    ~Rules();
    Rules(const Rules&) = delete;
    Rules& operator=(const Rules&) = delete;

    bool load();
    /// A fault in the rules is logged and gives status 500.
    Answer answer(const Request& request);

    /// Stops the clock at that time; until then it is the machine's.
    void setTime(uint32_t seconds);
    /// The same for a clock that somebody else moves. It is asked on the servers' threads.
    void setClock(std::function<uint32_t()> clock);
    /// The faults in the rules and the unknown actions that were logged since the last call.
    std::vector<std::string> takeComplaints();
    /// The resources that the version server offers; until then the shipped ones.
    void publish(std::filesystem::path folder);
    /// Runs a script among the rules, to look at or change what they keep. What it returns, as a text; none
    /// when it fails.
    std::optional<std::string> run(std::string_view script);

private:
    bool call(int arguments, int results);
    void openFront();
    void complain(std::string complaint);

    std::mutex m_mutex;
    std::filesystem::path m_resources, m_published, m_data;
    std::function<uint32_t()> m_clock;
    std::vector<std::string> m_complaints;
    lua_State* m_state;
};
