/*
 * Builds the list of ranks and keeps it in step with the arena's model. Each update has fillList
 * merge the targets around the player with the best ranks and put empty places between them; the
 * table then asks countRows, sizeOfRow and showRow, which cut that sequence into rows of three.
 * All three count one place more than m_holders has, for the boss above rank 1. After the reload
 * the list scrolls to the player if his rank has changed, and a separate countdown runs to the
 * daily payout.
 */
#include "scenes/game/pvp/PvpView.h"

#include <algorithm>

#include "model/pvp/PvpModel.h"
#include "model/user/UserModel.h"
#include "network/HttpClient.h"

namespace {

using pvp::kTopTen;
/// The places that the gap below the best ranks takes.
constexpr size_t kGap = PvpViewCell::kFigures;
// A third of a row, 643 / 3 or about 214.3.
constexpr float kPlaceHeight = PvpViewCell::kHeight / PvpViewCell::kFigures;

}  // namespace

bool PvpView::init() {
    if (!DLayer::init() || !addLayout(this, "SN_ui/ccb/sn_lunjian/SN_lunjian_paihang")) return false;
    m_list = addList<PvpViewCell>(
        m_pContainer, [this](unsigned index) { return sizeOfRow(index); }, [this] { return countRows(); },
        [this](PvpViewCell* row, unsigned index) { showRow(row, index); });
    constexpr int kCloudOrder = 9999;
    m_cloud = addPicture(m_list->getContainer(), "SN_ui/lunjian/SN_lunjian_yun.png", {0, 0});
    m_cloud->setZOrder(kCloudOrder);
    return true;
}

void PvpView::onEnter() {
    DLayer::onEnter();
    // Forgets the rank on each visit, so that the next update scrolls to the player even if he has
    // not moved.
    m_followedRank = 0;
    arena()->observeOnScene(this, &PvpView::updateView, "update init", "update targetlist", "update pvpInfo");
    countDownToPayout();
}

void PvpView::updateView() {
    if (!arena()->isSynced) return;
    setLabel(m_pBMFRank, arena()->getChallengeInfo()->getRank());
    setLabel(m_pBMFPvpPoints, arena()->getChallengeInfo()->getPoint());
    fillList();
    m_list->reloadData();
    followPlayer();
}

// --- the list ---

bool PvpView::isListed(uint32_t rank) const {
    // Reads each holder without a check for null, so it may be called only before fillList adds
    // the gap.
    return std::ranges::any_of(m_holders, [=](auto& holder) { return holder->getRank() == rank; });
}

void PvpView::fillList() {
    eng::Array targets;
    eng::Dictionary top;
    arena()->getTarges(&targets);
    arena()->getTopRanks(&top);

    m_holders.clear();
    for (auto* target : targets.each<pvp::ChTargetInfo>()) m_holders.emplace_back(target);
    // The place is cut to the end of the list, so a short list is extended and not overrun.
    auto insert = [this](size_t place, size_t count, pvp::ChTargetInfo* holder) {
        m_holders.insert(m_holders.begin() + ptrdiff_t(std::min(place, m_holders.size())), count, holder);
    };
    // Going upwards from rank 1 puts each missing holder at index rank - 1, behind those already
    // in. If the targets begin at rank 9, ranks 1 to 8 are inserted before them, and 9 and 10 are
    // skipped as listed.
    for (uint32_t rank = 1, last = PvpModel::countTopRanks(); rank <= last; ++rank) {
        auto* holder = top.get<pvp::ChTargetInfo>(rank);
        if (holder && !isListed(rank)) insert(rank - 1, 1, holder);
    }
    // Heights count from the bottom of the list, so the cloud lies above all places below the gap.
    // With 10 best ranks and 5 others, 15 - 10 = 5 places put it at about 1072. This has to be
    // counted before the gap makes the list longer.
    const auto belowTheGap = float(m_holders.size()) - float(top.count());
    m_cloud->setPositionY(kPlaceHeight * belowTheGap);
    insert(kTopTen, kGap, nullptr);
}

/// The table also asks while it scrolls, and the scenery follows.
size_t PvpView::countRows() {
    constexpr int kSlower = 30;
    // m_list is still null while init creates the list, so a call from there moves nothing.
    if (m_delegate && m_list) m_delegate->slideBackGround(float(int(m_list->getContentOffset().y) / kSlower));
    // The place above rank 1 is the boss's.
    return (m_holders.size() + 1 + PvpViewCell::kFigures - 1) / PvpViewCell::kFigures;
}

Size PvpView::sizeOfRow(unsigned index) const {
    // The last row is only as high as its places: of 19 places, row 6 has 19 - 18 = 1 left and is
    // one third as high.
    const size_t before = index * PvpViewCell::kFigures, left = m_holders.size() + 1 - before;
    return {PvpViewCell::kWidth, kPlaceHeight * float(std::min<size_t>(left, PvpViewCell::kFigures))};
}

void PvpView::showRow(PvpViewCell* row, unsigned index) {
    const size_t place = index * PvpViewCell::kFigures;
    // The boss's place shifts everything by one: row 0 shows null and holders 0 and 1, row 1 shows
    // holders 2 to 4. Past the end holderAt gives null.
    pvp::ChTargetInfo* holders[] = {place > 0 ? holderAt(place - 1) : nullptr, holderAt(place),
                                    holderAt(place + 1)};
    row->setDelegate(m_delegate);
    row->setTargetInfo(holders[0], holders[1], holders[2], place + 1 >= m_holders.size());
    row->setBossVisible(std::ranges::any_of(
        holders, [](const pvp::ChTargetInfo* holder) { return holder && holder->getRank() == 1; }));
}

void PvpView::followPlayer() {
    const uint32_t rank = arena()->getChallengeInfo()->getRank();
    // A new rank is told before the list that has the player there.
    const bool isThere = std::ranges::any_of(m_holders, [=](auto& holder) {
        // The gap's places are null and have to be skipped.
        return holder && holder->getRank() == rank && holder->getUserId() == player()->getUserId();
    });
    if (!isThere || m_followedRank == rank) return;
    scrollToPlayer();
    // Another answer loads the list again, which stops it on its way.
    callAfter(this, 1, [this, rank] { m_followedRank = rank; });
}

void PvpView::scrollToPlayer() {
    constexpr int kPlace = 214;
    constexpr float kSeconds = 0.8f, kPeek = 0.7f * kPlace;
    const bool isBelowTheGap = arena()->getChallengeInfo()->getRank() > kTopTen;
    // Below the gap, the ten best and the three empty places come before the player's index among
    // the targets: index 7 becomes place 20.
    const int place = int(arena()->getUserIndex() + (isBelowTheGap ? kTopTen + kGap : 0));
    const int visible = int(m_list->getViewSize().height) / kPlace;

    const Point start = m_list->minContainerOffset();
    Point target = start;
    // The list starts at its top and moves only if the player is not well in view. With 4 visible
    // places, place 2 stays, while place 20 moves it by (20 - 4 + 3) * 214 - 149.8 = 3916.2.
    if (visible <= place + 1) target.y += float((place - visible + 3) * kPlace) - kPeek;
    // Clears the flag as it reads it, so only the first call is animated and later ones jump.
    if (!std::exchange(m_isFirstScroll, false)) return m_list->setContentOffset(target);
    m_list->setContentOffset(start);
    m_list->setContentOffsetInDuration(target, kSeconds);
}

// --- the payout ---

/// Shows "00:00:00" for the second of the payout, and then the player's new points and the time to the next
/// day's.
void PvpView::countDownToPayout() {
    constexpr uint32_t kDay = 24 * 3600;
    uint32_t payout = todayAt(0) + arena()->getPrizeTime();
    // Strictly later, so that in the very second of the payout the countdown still belongs to
    // today.
    if (serverTime() > payout) payout += kDay;
    // Runs one second longer than the time to the payout and shows one less: 5 seconds left show
    // as 4, and the last one as zero.
    showCountdown(
        m_pTTFCountDown, payout + 1,
        [this] {
            gameServer()->initPvpInfo();
            // The payout has passed by now, so this starts the count to the next day's.
            countDownToPayout();
        },
        [](uint32_t seconds) { return TimeUtil::getSeconds2String(int32_t(seconds) - 1); });
}
