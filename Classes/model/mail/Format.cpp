/*
 * Builds a mail's text from the template of its kind. Format::load prepares the template, and
 * Format::apply hands it as a Draft to compose, which puts in the sender, then the values that the
 * kind calls for. Values go in by position, so the order of the fills has to match the order of
 * the placeholders in the table. The result replaces the mail's content, which some kinds use as a
 * value of their own.
 */
#include "core/Format.h"

#include <algorithm>

#include "core/Text.h"
#include "managers/Shortcuts.h"
#include "model/drop/Drop.h"
#include "model/friends/FriendsModel.h"
#include "model/guild/GuildModel.h"
#include "model/mail/MailInfo.h"
#include "model/warrior/WarriorModel.h"

namespace mail {

namespace {

/// A template on its way to a mail's text. It is formatted several times, so the percent signs of what has
/// been put in are hidden until the end: no name or message can bring placeholders of its own.
class Draft {
public:
    explicit Draft(std::string text) : m_text(std::move(text)) {}

    /// Fills the next placeholder.
    void fill(const auto& value) {
        // Format::load has doubled the signs, and this opens the first one only: "%%s: %%s"
        // becomes "%s: %%s", which leaves the second placeholder out of this value's reach.
        if (size_t at = m_text.find("%%"); at != m_text.npos) m_text.erase(at, 1);
        m_text = eng::format(m_text, hidden(value));
    }
    // An empty text uses up no placeholder, so the next value takes its place: without a sender,
    // the first placeholder goes to whatever follows.
    void fillUnlessEmpty(const std::string& text) {
        if (!text.empty()) fill(text);
    }
    /// Elements in their order, members by descending name.
    void fillEach(JsonView value) {
        // {"level": 5, "user": "x"} fills "x" first, then 5. Templates that go through here depend
        // on this order.
        if (value.json().isObject()) {
            auto names = value.names();
            for (auto name = names.rbegin(); name != names.rend(); ++name) fillEach(value[*name]);
        } else if (value.json().isArray()) {
            for (JsonView element : value) fillEach(element);
        } else if (value.json().isString()) {
            fillUnlessEmpty(value.text());
        } else if (value.exists()) {
            // Unlike an empty string, a 0 does take a placeholder.
            fill(value.value<int64_t>());
        }
    }

    /// The text, with the values in the placeholders that are left. Without values they stay.
    std::string finish(const auto&... values) const {
        // Works on a copy. Where no fill has run, the signs are still doubled, and "%%s" becomes
        // "%s" here, ready for the values.
        std::string text = eng::replaceAll(m_text, "%%", "%");
        if constexpr (sizeof...(values) > 0) text = eng::format(text, hidden(values)...);
        // Has to follow the last format; earlier, a "%d" inside a player's message would be taken
        // for a placeholder.
        std::ranges::replace(text, kHiddenPercent, '%');
        return text;
    }

private:
    /// No UTF-8 text has this byte.
    static constexpr char kHiddenPercent = '\xFF';

    // A number holds no percent sign. Narrower integers are widened to this type too, so they
    // reach the format in one width.
    static int64_t hidden(int64_t number) { return number; }
    static std::string hidden(std::string text) {
        std::ranges::replace(text, '%', kHiddenPercent);
        return text;
    }

    std::string m_text;
};

// Coins and points put the count before the name, the countable things behind it, and warriors and
// pets go without one. Other kinds give an empty text, which listAttachments leaves out.
std::string describe(const drop::Drop& reward) {
    switch (reward.getType()) {
        case drop::kDropTypeItem:
        case drop::kDropTypePkg:
        case drop::kDropTypeEquip:
        case drop::kDropTypeAvatar:
        case drop::kDropTypeJw:
            return reward.getName() + tr("%dGetNum", reward.getCount());
        case drop::kDropTypeSoul:
            return tr("%sSoul", reward.getName()) + tr("%dGetNum", reward.getCount());
        case drop::kDropTypeWarrior:
        case drop::kDropTypePet:
            return reward.getName();
        case drop::kDropTypeCoin:
        case drop::kDropTypePoint:
            return std::to_string(reward.getCount()) + reward.getName();
        default:
            return "";
    }
}

std::string listAttachments(const MailInfo& mail) {
    std::string list;
    for (auto* reward : mail.attachments->each<drop::Drop>())
        if (std::string text = describe(*reward); !text.empty()) list += list.empty() ? text : ", " + text;
    return list;
}

// 16 players put 16 and 8 into the name of the stage; 8 players give "QualFinal", 4 "SemiFinal",
// and other numbers below 8 "Final".
std::string describeMatch(JsonView params) {
    uint32_t players = params["finalNum"];
    std::string stage = players > 8 ? tr("%dFinalNum%d", players, players / 2)
                                    : tr(players == 8   ? "QualFinal"
                                         : players == 4 ? "SemiFinal"
                                                        : "Final");
    return eng::format("%sVS%s(%s)", params["user1"].text(), params["user2"].text(), stage);
}

// An unknown id gives an empty name. Passed to finish it still takes its placeholder, so the
// values behind it stay in their places.
std::string warriorName(uint32_t id) {
    auto* base = warriors()->getWarriorBaseByWID(id);
    return base ? base->getWarriorName() : "";
}

std::string chapterName(uint32_t id) {
    auto* chapter = friendsDungeon()->getChapterByID(id);
    return chapter ? chapter->getName() : "";
}

std::string positionName(uint32_t position) {
    return guilds()->getPositionByType(guild::GuildPosition(position));
}

std::string compose(Draft draft, const MailInfo& mail, JsonView params) {
    draft.fillUnlessEmpty(mail.sendUser);
    std::string rewards = listAttachments(mail);
    // Without the number its placeholder stays visible in the text. The kinds that use this do not
    // list their rewards.
    auto withNumber = [&](JsonView number) {
        return number.exists() ? draft.finish(number.value<uint32_t>()) : draft.finish();
    };

    switch (mail.mailType) {
        case kMailTypePlain:
            return draft.finish();
        case kMailTypeCupMatch:
            return draft.finish(describeMatch(params), rewards);
        case kMailTypeGuild:
            draft.fillUnlessEmpty(mail.content);
            return draft.finish(rewards);
        case kMailTypeSoulRobbed:
            return draft.finish(warriorName(params["wid"]), params["attacker"].text(), rewards);
        case kMailTypeGuildPosition:
            return draft.finish(positionName(params["new_pos"]), rewards);
        case kMailTypeDungeonHelp:
            return draft.finish(chapterName(params["dungeonId"]), rewards);
        case kMailTypeLevel:
            return withNumber(params["lv"]);
        case kMailTypeRank:
        case kMailTypeOtherRank:
            return withNumber(params["rank"]);
        case kMailTypeBossRank:
            // The three values are positional, so a lack of one leaves the whole template unfilled
            // instead of shifting the others.
            if (!params.has("name") || !params.has("bossId") || !params.has("rank")) return draft.finish();
            return draft.finish(params["name"].text(), warriorName(params["bossId"]),
                                params["rank"].value<uint32_t>());
        default:
            // Other kinds take their parameters first, then the server's text, then the list of
            // rewards.
            draft.fillEach(params);
            draft.fillUnlessEmpty(mail.content);
            return draft.finish(rewards);
    }
}

}  // namespace

void Format::load(const TableRow& row) {
    type = row[0];
    // The table spells a line break as a backslash and an "n". Doubling turns "%s" into "%%s",
    // which Draft opens again one at a time.
    text = eng::replaceAll(eng::replaceAll(row[1].text(), "\\n", "\n"), "%", "%%");
}

void Format::apply(MailInfo& mail, JsonView params) const {
    // For a guild mail the sender's id comes with the parameters and takes the place of the one
    // that was loaded.
    if (mail.mailType == kMailTypeGuild) params["send_id"].to(mail.sendId);
    // compose still reads the old content, so a second call without a new load would put the
    // finished text into the template once more.
    mail.content = compose(Draft(text), mail, params);
}

}  // namespace mail
