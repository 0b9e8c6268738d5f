/*
 * Turns a server record into a log entry with a params object that fits its type. The type has to
 * be read first, because it chooses the class whose own `parse` then reads the nested values.
 */
#include "model/guild/GuildLog.h"

namespace guild {

namespace {

// A new type needs a case here besides its class. Without one the result is null, and a fresh
// entry carries only its id, time and type.
GuildLogBase* createParams(uint32_t type) {
    switch (type) {
        case kLogJoin:
            return eng::create<GuildLogJoin>();
        case kLogOut:
            return eng::create<GuildLogOut>();
        case kLogKick:
            return eng::create<GuildLogKick>();
        case kLogUp:
            return eng::create<GuildLogUp>();
        case kLogChangeName:
            return eng::create<GuildLogChangeName>();
        case kLogDragon:
            return eng::create<GuildLogDragon>();
        case kLogUpKing:
            return eng::create<GuildLogUpKing>();
        case kLogUpKnight:
            return eng::create<GuildLogUpKnight>();
        default:
            return nullptr;
    }
}

}  // namespace

void GuildLog::parse(JsonView entry) {
    entry["id"].to(m_id);
    entry["ts"].to(m_ts);
    entry["type"].to(m_type);
    if (auto* params = createParams(m_type)) m_params = params;
    if (m_params) m_params->parse(entry["params"]);
}

void GuildLogKick::parse(JsonView values) {
    values["out"].to(m_outName);
    values["act"].to(m_actName);
}

void GuildLogChangeName::parse(JsonView values) {
    values["old"].to(m_oldName);
    values["new"].to(m_newName);
}

}  // namespace guild
