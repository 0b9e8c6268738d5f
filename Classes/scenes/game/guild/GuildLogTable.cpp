/*
 * Shows the guild's log as one row for each day, with a line of text for each entry. The model
 * holds an array of days, each an array of GuildLog; the list reads it through days() whenever it
 * needs a count, a height or a row, so an update only has to reload. lineOf turns an entry into
 * text by its type, and the cell joins the lines and sizes its frame by their number. The height
 * of a row is worked out apart from the cell's layout, so the two must be changed together.
 */
#include "scenes/game/guild/GuildLogTable.h"

#include "model/guild/GuildLog.h"
#include "model/guild/GuildModel.h"

using namespace guild;

namespace {

// Used for both the frame inside a cell and the height of its row.
constexpr float kLineHeight = 24;

// 7 becomes "07".
std::string twoDigits(int number) {
    return eng::format("%02d", number);
}

// Shared by the three entry types whose parameters are a GuildLogLevel; with others the cast would
// be wrong.
std::string levelLine(const char* key, const std::string& hour, const std::string& minute,
                      GuildLogBase* params) {
    return tr(key, hour, minute, static_cast<GuildLogLevel*>(params)->getnewlv());
}

/// Empty for an entry of an unknown type.
std::string lineOf(const GuildLog* entry) {
    const std::tm time = TimeUtil::splitUtc(entry->getTs());
    const std::string hour = twoDigits(time.tm_hour), minute = twoDigits(time.tm_min);
    GuildLogBase* params = entry->getParams();
    if (!params) return {};
    // The lines go into a rich label, so a name must not be read as markup.
    auto name = [](const std::string& text) { return eng::escapeMarkup(text); };
    // The type alone decides which class params is cast to, and the cast is unchecked. A new type
    // needs a case that matches its parameter class.
    switch (entry->getType()) {
        case kLogJoin:
            return tr("%s%s%sGuildJoin", hour, minute,
                      name(static_cast<GuildLogJoin*>(params)->getusername()));
        case kLogOut:
            return tr("%s%s%sGuildOut", hour, minute, name(static_cast<GuildLogOut*>(params)->getoutname()));
        case kLogKick: {
            auto kick = static_cast<GuildLogKick*>(params);
            // The arguments follow the placeholders in the key: first who acted, then who was put
            // out.
            return tr("%s%s%sGuild%sKick", hour, minute, name(kick->getactname()), name(kick->getoutname()));
        }
        case kLogChangeName: {
            auto change = static_cast<GuildLogChangeName*>(params);
            // The new name comes before the old one, as the key has it.
            return tr("%s%s%sGuild%sChangeName", hour, minute, name(change->getnewName()),
                      name(change->getoldName()));
        }
        case kLogDragon:
            return tr("%s%sGuild%dDragon", hour, minute, static_cast<GuildLogDragon*>(params)->getrank());
        case kLogUp:
            return levelLine("%s%sGuildUp%dLv", hour, minute, params);
        case kLogUpKing:
            return levelLine("%s%sGuild%dUpKing", hour, minute, params);
        case kLogUpKnight:
            return levelLine("%s%sGuild%dUpKnight", hour, minute, params);
    }
    return {};
}

eng::Array* days() {
    return guilds()->getGuildLog();
}

}  // namespace

// --- a day ---

bool GuildLogTableCell::init() {
    if (!TableCell::init() || !addLayout(this, "ui/ccb/guild/guildLogCell")) return false;
    // The layout's colour is that of the letters; marks still have their own.
    m_pText->setFontFillColor(m_pText->getColor());
    // Has to follow the line that copies the colour, which would otherwise read white. White
    // leaves the letters' own colours untinted.
    m_pText->setColor({255, 255, 255});
    return true;
}

void GuildLogTableCell::setData(eng::Array* day) {
    std::string lines;
    // An entry without text still adds an empty line, so the number of lines stays equal to the
    // count from which the height is taken.
    for (auto* entry : day->each<GuildLog>()) lines += lineOf(entry) + "\n";
    if (!lines.empty()) lines.pop_back();
    // The first entry dates the whole day. A day without entries falls back to time 0, which is 1
    // January 1970.
    const std::tm date = TimeUtil::splitUtc(day->count() ? day->at<GuildLog>(0)->getTs() : 0);
    m_pGuildName->setDimensions({});
    m_pGuildName->setString(tr("%dYear%dMonth%dDay", date.tm_year + 1900, date.tm_mon + 1, date.tm_mday));
    m_pText->setDimensions({});
    m_pText->setString(lines);

    // Three entries give 72, so the frame is 108 high and the text background sits at 114.
    const float height = float(day->count()) * kLineHeight;
    m_pSelfBj->setContentSize({580, height + 36});
    m_pTextBg->setPosition({-7, height + 42});
}

// --- the log ---

bool GuildLogTable::initWithSize(Size size) {
    if (!DLayer::init()) return false;
    ListHost host = static_cast<Node*>(this);
    host.size = size;
    m_days = addList<GuildLogTableCell>(
        host,
        [](unsigned i) {
            // The text height plus 76 for the rest of the row: three entries make 148. It must
            // keep up with the sizes that setData sets.
            return Size{640, float(days()->at<eng::Array>(i)->count()) * kLineHeight + 76};
        },
        [] { return days()->count(); },
        [](GuildLogTableCell* cell, unsigned i) { cell->setData(days()->at<eng::Array>(i)); });
    return true;
}

void GuildLogTable::onEnter() {
    DLayer::onEnter();
    guilds()->listenOnScene(this, &GuildLogTable::updateView, "guild get log");
}
