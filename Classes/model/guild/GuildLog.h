#pragma once

#include <string>

#include "model/ValueObjcet.h"
#include "utils/Json.h"

// The guild's log. Names stand here as the server sends them: escape them before they enter markup.
namespace guild {

enum GuildLogType : uint32_t {
    kLogJoin = 1,
    kLogOut,
    kLogKick,
    kLogUp,
    kLogChangeName,
    kLogDragon,
    kLogUpKing,
    kLogUpKnight,
};

class GuildLogBase : public ValueObjcet {
public:
    virtual void parse(JsonView values) = 0;
};

/// One entry.
class GuildLog : public GuildLogBase {
public:
    void parse(JsonView entry) override;

    uint32_t getId() const { return m_id; }
    uint32_t getTs() const { return m_ts; }
    /// See GuildLogType.
    uint32_t getType() const { return m_type; }
    /// Of the class that the type names; null for an unknown type.
    GuildLogBase* getParams() const { return m_params; }

private:
    eng::Ref<GuildLogBase> m_params;
    uint32_t m_id = 0, m_ts = 0, m_type = 0;
};

class GuildLogJoin : public GuildLogBase {
public:
    void parse(JsonView values) override { values["new"].to(m_userName); }
    const std::string& getusername() const { return m_userName; }

private:
    std::string m_userName;
};

class GuildLogOut : public GuildLogBase {
public:
    void parse(JsonView values) override { values["out"].to(m_outName); }
    const std::string& getoutname() const { return m_outName; }

private:
    std::string m_outName;
};

class GuildLogKick : public GuildLogBase {
public:
    void parse(JsonView values) override;
    const std::string& getoutname() const { return m_outName; }
    /// Who has expelled the other.
    const std::string& getactname() const { return m_actName; }

private:
    std::string m_outName, m_actName;
};

class GuildLogChangeName : public GuildLogBase {
public:
    void parse(JsonView values) override;
    const std::string& getoldName() const { return m_oldName; }
    const std::string& getnewName() const { return m_newName; }

private:
    std::string m_oldName, m_newName;
};

/// The guild's rank against the boss.
class GuildLogDragon : public GuildLogBase {
public:
    void parse(JsonView values) override { values["rank"].to(m_rank); }
    uint32_t getrank() const { return m_rank; }

private:
    uint32_t m_rank = 0;
};

/// Something has reached a new level.
class GuildLogLevel : public GuildLogBase {
public:
    void parse(JsonView values) override { values["newLv"].to(m_newLevel); }
    uint32_t getnewlv() const { return m_newLevel; }

private:
    uint32_t m_newLevel = 0;
};

/// The guild, its overlord tree, its chivalry tree.
class GuildLogUp : public GuildLogLevel {};
class GuildLogUpKing : public GuildLogLevel {};
class GuildLogUpKnight : public GuildLogLevel {};

}  // namespace guild
