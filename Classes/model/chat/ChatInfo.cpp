/*
 * Turns the server's chat data into messages ready to be shown. A player's message takes over its
 * name and text as sent, while a system message gets both from a ChatFormat, whose wording is
 * filled with the details.
 */
#include "model/chat/ChatInfo.h"

#include "core/Format.h"
#include "core/Text.h"
#include "model/warrior/WarriorModel.h"

namespace chat {

void ChatFormat::load(const TableRow& row) {
    m_type = row[0];
    m_sender = row[2].text();
    // The table writes a line break as a backslash and an n, which become one real line break
    // here.
    m_text = eng::replaceAll(row[3].text(), "\\n", "\n");
}

std::string ChatFormat::fill(JsonView details) const {
    // The wording may contain markup, so names are escaped lest they be read as markup too.
    std::string name = eng::escapeMarkup(details["name"].text());
    // The type decides which values the wording receives, so its placeholders must fit the type.
    // An unlisted type returns the text unfilled.
    switch (m_type) {
        case 1:
        case 2:
            return eng::format(m_text, name, getCardWarriorName(details["wids"]));
        case 3:
        case 6:
        case 7:
            return eng::format(m_text, name, eng::escapeMarkup(details["guildName"].text()));
        case 4:
        case 5:
            return eng::format(m_text, name);
        default:
            return m_text;
    }
}

ChatInfo* ChatInfo::create(JsonView data, ChatChannel channel, const ChatFormat* format) {
    auto* message = eng::create<ChatInfo>();
    message->m_id = data["id"];
    message->m_uid = data["uid"];
    message->m_ts = data["ts"];
    if (channel == kChannelKafu) message->m_sid = data["sid"];
    message->m_name = format ? format->getSender() : data["name"].text();
    message->m_msg = format ? format->fill(data["msg"]) : data["msg"].text();
    return message;
}

}  // namespace chat

// Unknown ids are passed over. The count of ids still to come keeps a comma from following the
// last one: two known warriors give "A,B".
std::string getCardWarriorName(JsonView warriorIds) {
    std::string names;
    size_t left = warriorIds.size();
    for (JsonView id : warriorIds) {
        --left;
        if (auto* base = warriors()->getWarriorBaseByWID(id))
            names += base->getWarriorName() + (left ? "," : "");
    }
    return names;
}
