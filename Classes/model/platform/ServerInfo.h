/*
 * Takes one entry of the JSON server list, under the short keys that load reads, and keeps its two
 * numbers, name and status.
 */
#pragma once

#include "model/ValueObjcet.h"
#include "utils/Json.h"

namespace platform {

/// A game server.
class ServerInfo : public ValueObjcet {
public:
    static constexpr uint32_t kStatusMaintenance = 3;

    static ServerInfo* create() { return eng::create<ServerInfo>(); }
    void load(JsonView server) {
        m_id = server["id"];
        m_sid = server["sid"];
        m_name = server["name"].text();
        m_status = server["s"];
    }

    uint32_t getID() const { return m_id; }
    /// The number that players see.
    uint32_t getSID() const { return m_sid; }
    const std::string& getName() const { return m_name; }
    uint32_t getStatus() const { return m_status; }
    // Only the exact status 3 counts; every other value, also the 0 before load, reads as not
    // under maintenance.
    bool isUnderMaintenance() const { return m_status == kStatusMaintenance; }

private:
    uint32_t m_id = 0, m_sid = 0, m_status = 0;
    std::string m_name;
};

}  // namespace platform
