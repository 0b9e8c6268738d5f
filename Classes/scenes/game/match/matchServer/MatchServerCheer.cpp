/*
 * Sends the player's cheers for a match and shows what both sides have gathered. It needs setData
 * before the first event or tap, as the handlers read m_match. The cup model holds the number of
 * cheers under way; when a cheer is confirmed, updateCheerTime adds that number to the counts at
 * hand, clears it and draws. Counts that come from the server are drawn by updateView alone, with
 * nothing added.
 */
#include "scenes/game/match/matchServer/MatchServerCheer.h"

#include <algorithm>

#include "model/ConfigModel.h"
#include "model/item/ItemModel.h"
#include "model/matchserver/MatchServerModel.h"
#include "scenes/game/match/matchServer/MatchRewardView.h"
#include "scenes/game/match/matchServer/MatchServerBet.h"

namespace {

constexpr uint32_t kCheersPerPercent = 1000;

// Gives the name of the item, an X and the configured number, so a cost of 5 ends in X5.
std::string costText(const char* key) {
    return eng::format("%sX%u", tr("matchItemNAME2"), configUnsigned(key));
}

/// The most that cheers add in that round.
uint32_t limitPercent(uint32_t finalNum) {
    // The limit is a fraction: 0.25 becomes 25, and the cast drops anything behind the point.
    const float percent = crossCup()->getLimitByF(finalNum) * 100;
    return uint32_t(percent);
}

}  // namespace

bool MatchServerCheer::init() {
    if (!DLayer::init() || !addLayout(this, "SN_ui/ccb/sn_beisai/SN_kfbeisai_zhuwei", {matchPlayLoader()}))
        return false;
    whenTapped(m_pHelpButton, this, &MatchServerCheer::helpOneClick);
    whenTapped(m_pHelpTenButton, this, &MatchServerCheer::helpTenClick);
    whenTapped(m_pFomBtn, this, &MatchServerCheer::lookBtnCallBack);
    whenTapped(m_pCloseBtn, this, &MatchServerCheer::closeCallBack);
    setLabel(m_ItemTTFs[0], costText("MATCH_CHEERONE"));
    setLabel(m_ItemTTFs[1], costText("MATCH_CHEERTEN"));
    return true;
}

void MatchServerCheer::onEnter() {
    DLayer::onEnter();
    crossCup()->listenOnScene(this, &MatchServerCheer::updateView, "d_event_match_server_cheerInfo_update");
    crossCup()->listenOnScene(this, &MatchServerCheer::updateCheerTime,
                              "d_event_match_parsecrosscupcheer_ok");
    crossCup()->listenOnScene(this, &MatchServerCheer::updateMatch, "d_event_match_server_data_update");
}

/// The cup has gone on, and its matches have new records.
void MatchServerCheer::updateMatch() {
    match::VSInfo* match = crossCup()->getMatchInfo(m_match->finalNum, m_match->mid);
    // If the cup does not find the match, the old record stays, so m_match is not lost while the
    // view is open.
    if (!match) return;
    m_match = match;
    showPlayers();
}

void MatchServerCheer::setData(match::VSInfo* match) {
    if (match == m_match) return;
    m_match = match;
    showPlayers();
    // Cheering needs a player from this server on at least one side; otherwise both buttons are
    // off.
    const bool isOurs = match->same1 || match->same2;
    enableIf(m_pHelpButton, isOurs);
    enableIf(m_pHelpTenButton, isOurs);
    setLabel(m_pLimitTTF, "%u%%", limitPercent(match->finalNum));
    crossCup()->getHttpCheerInfo(match->finalNum, match->mid);
    // A cheer that was refused is not to be counted here.
    crossCup()->setTimes(0);
    // With the number just set to 0 this adds nothing. It draws the counts at hand until the
    // request is answered.
    updateCheerTime();
}

void MatchServerCheer::showPlayers() const {
    for (int32_t side : {match::kVSFirst, match::kVSSecond}) {
        // The sides count from 1 and the widgets from 0.
        const size_t place = size_t(side) - 1;
        const match::VSPlayer& player = *m_match->getPlayer(side);
        showIf(m_pOwns[place], player.isShown && m_match->isFromHere(side));
        setLabel(m_pServerTTFs[place], player.isShown ? m_match->getServer(side) : "");
        // A hidden player leaves the place without name, server or own mark, since they could give
        // away an earlier result.
        if (player.isShown)
            m_pPlays[place]->upDataView(player.desp->name, player.desp->lv, player.desp->lid,
                                        side == match::kVSSecond);
        else
            m_pPlays[place]->showNobody();
    }
}

void MatchServerCheer::updateView() {
    const auto* cheers = crossCup()->getChaeerInfoByFandMid(m_match->finalNum, m_match->mid);
    // While the cup has no counts for this match, both sides read 0.
    const uint32_t counts[] = {cheers ? cheers->cheerNum1 : 0, cheers ? cheers->cheerNum2 : 0};
    for (size_t i = 0; uint32_t count : counts) {
        setLabel(m_pPOPTTFs[i], count);
        // Only whole thousands count, up to the limit of the round: 2999 cheers add 2 percent, and
        // with a limit of 5 percent 9000 cheers add 5. The index moves on here, after its last use
        // for this side.
        setLabel(m_pAddTTFs[i++], "+%u%%",
                 std::min(count / kCheersPerPercent, limitPercent(m_match->finalNum)));
    }
}

/// Adds the cheers that were just sent, to both sides if both are from here.
void MatchServerCheer::updateCheerTime() {
    // The sum goes into the cup's own record, so later drawings have it too. If 10 were sent and
    // both sides are from here, each gains 10. Without a record there is nothing to add to.
    if (auto* cheers = crossCup()->getChaeerInfoByFandMid(m_match->finalNum, m_match->mid)) {
        if (m_match->same1) cheers->cheerNum1 += crossCup()->getTimes();
        if (m_match->same2) cheers->cheerNum2 += crossCup()->getTimes();
    }
    // Cleared at once, or the next call would add the same cheers again.
    crossCup()->setTimes(0);
    setLabel(m_pTimeTTf, crossCup()->getmCrossUser() ? crossCup()->getmCrossUser()->cheerNum : 0);
    updateView();
}

// Checks the stock against the configured cost before the server is asked. Holding none is refused
// even at a cost of 0, and the game is then told which item is lacking.
void MatchServerCheer::cheer(uint32_t times, const char* costKey) {
    const uint32_t drum = configUnsigned("MATCH_CHEERITEMID");
    const uint32_t held = itemsHeld(drum);
    if (held == 0 || held < configUnsigned(costKey))
        return postToGame("not enough items", eng::Integer::create(int32_t(drum)));
    crossCup()->getHttpCrossCupCheer(m_match->finalNum, m_match->mid, times);
}

void MatchServerCheer::lookItemBtnCallBack() {
    auto rewards = eng::create<MatchRewardView>();
    // This reloads the list that init has made, so it can only follow the creation.
    rewards->updateView(crossCup()->getCheerRewardInfoByFand(m_match->finalNum));
    addChild(rewards);
}

void MatchServerCheer::lookBtnCallBack() {
    auto lineUps = eng::create<MatchServerBet>();
    // The match has to be set before addChild, because entering the scene without one registers no
    // listeners.
    lineUps->hideBets();
    lineUps->setData(m_match);
    addChild(lineUps);
}
