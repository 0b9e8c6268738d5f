// The knock-out bracket, as both cups have it.
#pragma once

#include <string>

#include "model/ValueObjcet.h"
#include "model/warrior/AvatarId.h"
#include "utils/Json.h"

namespace match {

/// A round goes by the number of its players, so a larger code is an earlier round.
enum MatchFinalCat : uint32_t {
    kMatchOver = 1,
    kMatchFinal = 2,
    kMatchLastFour = 4,
    kMatchLastEight = 8,
    kMatchNotStarted = 0x10000,
};

/// A side of a match.
enum VS : int32_t { kVSNone = 0, kVSFirst = 1, kVSSecond = 2 };

/// The first record of a list that belongs to this match, or null.
template <class Record>
Record* findByMatch(const eng::Array* records, uint32_t finalNum, uint32_t mid) {
    return records->find<Record>([=](Record* r) { return r->finalNum == finalNum && r->mid == mid; });
}

/// How a player is shown.
class OppDesp : public ValueObjcet {
public:
    void load(JsonView player);
    /// The number of the leader's pictures, dressed as it is.
    uint32_t getAvatarId() const { return warrior::dressedAvatarId(lid, ldid); }

    /// The leading warrior and its dress.
    uint32_t lid = 0, ldid = 0;
    uint16_t lv = 0;
    std::string name;
};

/// One warrior of a shown line-up.
class FormationInfo : public ValueObjcet {
public:
    void load(JsonView warrior);

    uint16_t lv = 0;
    /// The position.
    uint8_t pid = 0;
    /// The warrior.
    uint32_t sid = 0;
};

/// One side of a match.
class VSPlayer : public ValueObjcet {
public:
    void addWarriors(JsonView warriors);

    bool isWin = false, isLose = false;
    /// Showing the player gives away no result that is still hidden.
    bool isShown = false;
    /// The odds.
    uint32_t rate = 0;
    const eng::Ref<OppDesp> desp = eng::create<OppDesp>();
    /// As FormationInfo.
    const eng::Ref<eng::Array> formation = eng::Array::create();
};

/// One match of a bracket. Its winner plays in match (mid + 1) / 2 of round finalNum / 2.
///
/// Posts "match replay" when more of it may be shown.
class VSInfo : public ValueObjcet {
public:
    /// Reads a match of the cross-server cup.
    void parse(JsonView info);

    /// The first side is not the winner of the first of the two matches before.
    bool getIsSwitched() const { return m_isSwitched; }
    void setIsSwitched(bool isSwitched) { m_isSwitched = isSwitched; }
    /// A switched match is drawn with its sides exchanged. Gives the side that is drawn in a place, and just
    /// as well the place of a side.
    int32_t drawn(int32_t side) const;
    /// Null for no side.
    VSPlayer* getPlayer(int32_t side) const;
    /// Null while the match is not decided.
    VSPlayer* getWinner() const { return getPlayer(winUser); }

    /// Shows or hides the result.
    void setWatched(bool isWatched);
    void showPlayers(bool areShown = true) { player1->isShown = player2->isShown = areShown; }
    bool arePlayersShown() const { return player1->isShown && player2->isShown; }
    /// Shows what is known while that round is the one in force.
    void refreshWithFinalCat(uint32_t round);
    /// Shows the side that comes from this match of the round before.
    void showWinnerOf(uint32_t formerMid);
    /// Shows the sides whose match of the round before has been watched: `isMarked` gets its `watchedBit`.
    void showWatchedWinners(auto isMarked);

    uint32_t finalNum = 0, mid = 1;
    /// See VS.
    int32_t winUser = kVSNone;
    const eng::Ref<VSPlayer> player1 = eng::create<VSPlayer>(), player2 = eng::create<VSPlayer>();
    /// The result may be shown.
    bool watched = false;

    const std::string& getServer(int32_t side) const { return side == kVSFirst ? server1 : server2; }
    bool isFromHere(int32_t side) const { return side == kVSFirst ? same1 : same2; }
    double getOdds(int32_t side) const { return side == kVSFirst ? odds1 : odds2; }

    // Only in the cross-server cup:
    /// The side is from the player's own server.
    bool same1 = false, same2 = false;
    /// The side is the player.
    bool self1 = false, self2 = false;
    std::string server1, server2;
    double odds1 = 0, odds2 = 0;

private:
    void showResult(int32_t winner);

    bool m_isSwitched = false;
};

/// Fills a list with the VSInfo of one round, by their numbers.
void collectRound(const eng::Array* bracket, uint32_t finalNum, eng::Array* matches);
/// Shows the winner of a match in the next round. Gives the match there, or null.
VSInfo* revealWinner(const eng::Array* bracket, uint32_t finalNum, uint32_t mid);

// --- which replays have been watched is kept for the day, a bit for each match ---

/// 0 to 3 for the last eight, 4 and 5 for the semi-finals, 6 for the final; negative for earlier rounds.
constexpr int64_t watchedBit(int64_t finalNum, int64_t mid) {
    return mid + 7 - finalNum;
}
/// Whether the time under this setting of the account is one of today.
bool wasSavedToday(std::string_view timeKey);
uint32_t readMarks(std::string_view key);
void writeMarks(std::string_view key, uint32_t marks);
/// Dates what was written and saves it at once.
void saveMarks(std::string_view timeKey);

void VSInfo::showWatchedWinners(auto isMarked) {
    const int64_t firstBit = watchedBit(2 * int64_t(finalNum), 2 * int64_t(mid) - 1);
    if (isMarked(firstBit)) showWinnerOf(2 * mid - 1);
    if (isMarked(firstBit + 1)) showWinnerOf(2 * mid);
}

}  // namespace match
