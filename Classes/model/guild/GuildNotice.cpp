/*
 * Reads a guild notice and builds its text to show. `parse` has to run before `fillMarquee`, which
 * works from the fields it sets.
 */
#include "model/guild/GuildNotice.h"

#include "core/Format.h"
#include "core/Text.h"
#include "model/ConfigModel.h"

namespace guild {

void GuildNotice::parse(JsonView notice) {
    m_type = notice["type"].value<GuildNoticeType>();
    notice["name"].to(m_userName);
    notice["args"]["value"].to(m_contribution);
    if (notice["args"]["num"].to(m_itemNumber) && m_type == GuildNoticeTypeOverlord) {
        // Whole division: 250 with a divisor of 100 gives 2. A divisor of 0 gives 0 instead of a
        // division by zero.
        uint32_t divisor = configUnsigned("GUILD_OVERLORD_COINS_DIVISOR");
        m_itemNumber = divisor ? m_itemNumber / divisor : 0;
    }
}

void GuildNotice::fillMarquee(std::string_view pattern) {
    // Escaped so that a player's name cannot act as markup in the text.
    std::string name = eng::escapeMarkup(m_userName);
    // Templates for answers and signing take two values, the others three, with the number given
    // in between.
    bool isGift = m_type != GuildNoticeTypeAnswer && m_type != GuildNoticeTypeSign;
    m_marquee = isGift ? eng::format(pattern, name, m_itemNumber, m_contribution)
                       : eng::format(pattern, name, m_contribution);
}

}  // namespace guild
