#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <thread>

#include "server/Rules.h"

namespace httplib {
class Server;
}

/// Stands in for the version, account and game servers, on a free port of the loopback address, from its
/// making to its end.
class Servers {
public:
    /// Where the shipped configuration expects the servers.
    static constexpr std::string_view kShippedAddress = "http://127.0.0.1:8080";

    /// The tables are read from the packed `resources`; accounts and players are kept in `data`. Null, with a
    /// line on the error output, when the rules cannot be read or no port is free.
    static std::unique_ptr<Servers> start(const std::string& resources, const std::string& data);
    ~Servers();

    /// "http://127.0.0.1:" and the port.
    const std::string& address() const { return m_address; }
    /// Makes `folder` a resource root for the game: the shipped files, with a configuration that leads here.
    bool installResources(const std::string& folder) const;
    Rules& rules() { return m_rules; }
    /// Lets the servers' clock run on from the next such moment in their time zone: "Sat 20:05". False for a
    /// text of another form.
    bool startClockAt(const std::string& moment);

private:
    Servers(const std::string& resources, const std::string& data);
    bool listen();

    std::string m_resources;
    std::string m_address;
    Rules m_rules;
    std::unique_ptr<httplib::Server> m_front;
    std::thread m_thread;
};
