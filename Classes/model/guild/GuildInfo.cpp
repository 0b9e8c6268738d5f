/*
 * Reads guilds and the guild's shop from server records and answers questions of rank and stock
 * from them. A full guild is read on top of the basics that a listed guild has. Ranks are not
 * stored here but worked out from the leader's id and the assistants' slots.
 */
#include "model/guild/GuildInfo.h"

#include <algorithm>

#include "core/Values.h"
#include "managers/Shortcuts.h"

namespace guild {

void GuildBasics::parse(JsonView guild) {
    guild["id"].to(m_guildID);
    guild["name"].to(m_name);
    guild["lv"].to(m_level);
    guild["num"].to(m_userCount);
    // A fresh record drops the mark, so it has to be set after parsing.
    m_isApplied = false;
}

void GuildInfo::load(JsonView guild) {
    parse(guild);
    guild["founder_id"].to(m_founderID);
    guild["leader_id"].to(m_leaderID);
    guild["con_value"].to(m_contribution);
    guild["announcement"].to(m_announcement);
    guild["assis_1"].to(m_assistants[0]);
    guild["assis_2"].to(m_assistants[1]);
    guild["assis_3"].to(m_assistants[2]);
}

bool GuildInfo::isAssistant(uint32_t userId) const {
    // Without the first test, user id 0 would match any empty slot.
    return userId && std::ranges::count(m_assistants, userId);
}

void GuildInfo::replaceAssistant(uint32_t former, uint32_t next) {
    // A former of 0 fills the first empty slot: 7, 0, 0 with former 0 and next 9 becomes 7, 9, 0.
    // Without a match nothing changes.
    if (auto slot = std::ranges::find(m_assistants, former); slot != m_assistants.end()) *slot = next;
}

GuildPosition GuildInfo::getPositionOf(uint32_t userId) const {
    if (userId && userId == m_leaderID) return GuildPositionPresident;
    return isAssistant(userId) ? GuildPositionAssistant : GuildPositionMember;
}

bool GuildInfo::getIsCreatedToday() const {
    return getGuildID() && todayAt(0) < m_createTs;
}

GuildTree* GuildTree::create(uint32_t kind) {
    auto* tree = eng::create<GuildTree>();
    tree->m_kind = kind;
    return tree;
}

void GuildMall::parse(JsonView mall) {
    m_answerTime.note();
    if (!mall.exists()) return;
    // A missing count keeps the old one, and a negative one becomes 0.
    m_refreshCount = std::max(0, mall["refresh_count"].value(m_refreshCount));
    m_goodIds->clear();
    for (uint32_t id : mall["items"]) m_goodIds->add(eng::String::create(std::to_string(id)));
    m_exchangedIds->clear();
    for (int cell : mall["exchange_members"]) addExchanged(cell);
}

void GuildMall::addExchanged(int cell) {
    m_exchangedIds->add(eng::String::create(std::to_string(cell)));
}

bool GuildMall::isExchanged(int cell) const {
    return m_exchangedIds->find<eng::String>([&](auto* id) { return id->intValue() == cell; });
}

}  // namespace guild
