#pragma once

#include <string>
#include <string_view>

#include "model/ValueObjcet.h"
#include "model/guild/GuildTypes.h"
#include "utils/Json.h"

namespace guild {

/// A line of the hall that tells what a member has done for the guild.
class GuildNotice : public ValueObjcet {
public:
    static GuildNotice* create() { return eng::create<GuildNotice>(); }
    void parse(JsonView notice);

    GuildNoticeType getType() const { return m_type; }
    const std::string& getUserName() const { return m_userName; }
    /// What the member has gained.
    uint32_t getContribution() const { return m_contribution; }
    /// What the member has given.
    uint32_t getItemNumber() const { return m_itemNumber; }
    /// The text to show, with markup.
    const std::string& getMarquee() const { return m_marquee; }
    /// Makes that text from the template of the notice's type.
    void fillMarquee(std::string_view pattern);

private:
    std::string m_userName, m_marquee;
    GuildNoticeType m_type = GuildNoticeTypeNone;
    uint32_t m_contribution = 0, m_itemNumber = 0;
};

}  // namespace guild
