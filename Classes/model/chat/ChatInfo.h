#pragma once

#include <string>

#include "model/ValueObjcet.h"
#include "utils/Json.h"

namespace chat {

/// Kafu is the channel across the servers.
enum ChatChannel : uint32_t { kChannelWorld, kChannelGuild, kChannelKafu, kChannelCount };
/// The kind of a system message.
using ChatType = uint32_t;
/// 0 when the server has nothing new.
using ChatCheckType = uint32_t;

/// The wording of one kind of system message.
class ChatFormat : public ValueObjcet {
public:
    void load(const TableRow& row);

    int32_t getType() const { return m_type; }
    const std::string& getSender() const { return m_sender; }
    const std::string& getText() const { return m_text; }
    /// The marked-up text of a message with these details.
    std::string fill(JsonView details) const;

private:
    int32_t m_type = 0;
    std::string m_sender, m_text;
};

/// One message.
class ChatInfo : public ValueObjcet {
public:
    /// A system message needs its format.
    static ChatInfo* create(JsonView data, ChatChannel channel, const ChatFormat* format = nullptr);

    uint32_t getId() const { return m_id; }
    /// 0 for a system message.
    uint32_t getUid() const { return m_uid; }
    const std::string& getName() const { return m_name; }
    /// A player's words are as they were written: neither filtered nor escaped.
    const std::string& getMsg() const { return m_msg; }
    uint32_t getTs() const { return m_ts; }
    /// The sender's server; 0 outside the channel across the servers.
    uint32_t getSid() const { return m_sid; }

private:
    uint32_t m_id = 0, m_uid = 0, m_ts = 0, m_sid = 0;
    std::string m_name, m_msg;
};

}  // namespace chat

/// The names of the known ones among these warriors, with commas.
std::string getCardWarriorName(JsonView warriorIds);
