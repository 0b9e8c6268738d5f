/*
 * Holds one match of the bracket and controls how much of it may be seen: the players, then the
 * result. Refreshing with a round code hides or reveals a match, and watching one uncovers its
 * winner in the next round. The marks of what was watched are kept in the settings with a time
 * stamp that limits them to one day.
 */
#include "model/match/VSInfo.h"

#include "files/Settings.h"
#include "managers/Shortcuts.h"

namespace match {

void OppDesp::load(JsonView player) {
    player["lid"].to(lid);
    player["ldid"].to(ldid);
    player["lv"].to(lv);
    player["name"].to(name);
}

void FormationInfo::load(JsonView warrior) {
    warrior["lv"].to(lv);
    warrior["pid"].to(pid);
    warrior["sid"].to(sid);
}

void VSPlayer::addWarriors(JsonView warriors) {
    for (JsonView warrior : warriors) formation->add(createRecord<FormationInfo>(warrior));
}

void VSInfo::parse(JsonView info) {
    info["finalNum"].to(finalNum);
    info["mid"].to(mid);
    info["winner"].to(winUser);
    info["same1"].to(same1);
    info["same2"].to(same2);
    info["self1"].to(self1);
    info["self2"].to(self2);
    info["server1"].to(server1);
    info["server2"].to(server2);
    info["odds1"].to(odds1);
    info["odds2"].to(odds2);
    info["odds1"].to(player1->rate);
    info["odds2"].to(player2->rate);
    player1->desp->load(info["disp1"]);
    player2->desp->load(info["disp2"]);
    player1->addWarriors(info["detail1"]);
    player2->addWarriors(info["detail2"]);
    // Shows the result at once, whatever the round or the marks say.
    showResult(winUser);
}

int32_t VSInfo::drawn(int32_t side) const {
    // Subtracting from the sum of both sides swaps them: the first becomes the second and the
    // reverse. No side stays no side.
    return m_isSwitched && side != kVSNone ? kVSFirst + kVSSecond - side : side;
}

VSPlayer* VSInfo::getPlayer(int32_t side) const {
    if (side == kVSFirst) return player1;
    if (side == kVSSecond) return player2;
    return nullptr;
}

void VSInfo::showResult(int32_t winner) {
    player1->isWin = player2->isLose = winner == kVSFirst;
    player2->isWin = player1->isLose = winner == kVSSecond;
}

void VSInfo::setWatched(bool isWatched) {
    // Hiding passes no winner, which clears the win and lose flags of both players while `winUser`
    // keeps the answer.
    showResult(isWatched ? winUser : kVSNone);
    const bool isNews = isWatched && !watched;
    watched = isWatched;
    if (isNews) postNotification("match replay");
}

void VSInfo::refreshWithFinalCat(uint32_t round) {
    const bool isFought = watched || finalNum > round;
    // Asked before `showPlayers` changes the answer, so the draw is announced once. A match
    // already fought is left to `setWatched` to announce.
    const bool isJustDrawn = !isFought && finalNum == round && !arePlayersShown();
    showPlayers(isFought || finalNum == round);
    setWatched(isFought);
    if (isJustDrawn) postNotification("match replay");
}

void VSInfo::showWinnerOf(uint32_t formerMid) {
    // An odd match feeds the first place and an even one the second, unless the server paired them
    // the other way round. Winner 3 goes first, or second when switched.
    const bool isFirst = (formerMid % 2 == 1) != m_isSwitched;
    (isFirst ? player1 : player2)->isShown = true;
}

void collectRound(const eng::Array* bracket, uint32_t finalNum, eng::Array* matches) {
    matches->refill<VSInfo>(bracket, [=](VSInfo* match) { return match->finalNum == finalNum; });
    matches->sort<VSInfo>([](VSInfo* a, VSInfo* b) { return a->mid < b->mid; });
}

VSInfo* revealWinner(const eng::Array* bracket, uint32_t finalNum, uint32_t mid) {
    // Matches 3 and 4 both lead to match 2, as (3 + 1) / 2 and (4 + 1) / 2 give 2 in whole
    // numbers.
    auto* next = findByMatch<VSInfo>(bracket, finalNum / 2, (mid + 1) / 2);
    if (next) next->showWinnerOf(mid);
    return next;
}

bool wasSavedToday(std::string_view timeKey) {
    const uint32_t time = readMarks(timeKey);
    // A stamp later than the server's time is refused as well as one from before today.
    return time > todayAt(0) && time <= serverTime();
}

uint32_t readMarks(std::string_view key) {
    return uint32_t(eng::Settings::shared().getInt(accountKey(key)));
}

void writeMarks(std::string_view key, uint32_t marks) {
    // The settings hold signed numbers; the casts here and in `readMarks` carry the 32 bits
    // through unchanged, the top one included.
    eng::Settings::shared().setInt(accountKey(key), int(marks));
}

void saveMarks(std::string_view timeKey) {
    writeMarks(timeKey, serverTime());
    eng::Settings::shared().flush();
}

}  // namespace match
