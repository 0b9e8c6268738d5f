/*
 * Turns the bracket's matches and the line-ups of their fights into objects, and derives the
 * winner of a match from its fights. Both sides go through the same loader, told apart by a key
 * suffix or by their own JSON node.
 */
#include "model/guildwar/GuildWarInfo.h"

#include <algorithm>

#include "model/match/VSInfo.h"

namespace guildwar {

namespace {

MatchInfo::Fighter readFighter(JsonView fighter) {
    return {fighter["wid"], fighter["fight"], fighter["lv"], fighter["name"].text()};
}

}  // namespace

// The side is the suffix of each key, so "1" reads "userId1", "guildId1" and so on.
void MatchInfo::Guild::load(JsonView match, const std::string& side) {
    userId = match["userId" + side];
    id = match["guildId" + side];
    level = match["guildLv" + side];
    wid = match["guildWid" + side];
    fight = match["guildFight" + side];
    name = match["guildName" + side].text();
}

void MatchInfo::parse(JsonView match) {
    m_id = match["id"];
    m_matchId = match["matchId"];
    m_round = MatchRound(match["finalNum"].value<uint32_t>());
    m_left.load(match, "1");
    m_right.load(match, "2");
    // The fights come as parallel arrays, where one index picks the id, the winner and both
    // fighters.
    for (int i = 0; i < int(fights.size()); ++i)
        fights[i] = {match["mid"][i], match["win"][i], readFighter(match["leftUser"][i]),
                     readFighter(match["rightUser"][i])};
}

Winner MatchInfo::getUserWin() const {
    auto left = std::ranges::count(fights, Winner::Left, &Fight::winner);
    auto right = std::ranges::count(fights, Winner::Right, &Fight::winner);
    // An early lead isn't enough: two wins on the left with the third fight open still give None.
    // Once all three are decided, a tie is impossible.
    if (left + right < std::ssize(fights)) return Winner::None;
    return left > right ? Winner::Left : Winner::Right;
}

void MatchDetail::Side::load(JsonView side) {
    level = side["lv"];
    name = side["name"].text();
    for (JsonView warrior : side["formation"]) {
        auto* placed = createRecord<match::FormationInfo>(warrior);
        placed->sid = warrior["wid"];  // The guild war has its own name for it.
        formation->add(placed);
    }
}

void MatchDetail::load(JsonView sides) {
    m_left.load(sides["left"]);
    m_right.load(sides["right"]);
}

}  // namespace guildwar
