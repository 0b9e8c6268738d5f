// The map and the chosen place; KingTombDeeds.cpp has what the buttons do.
#include "scenes/game/kingtomb/KingTomb.h"

#include <algorithm>

#include "model/ConfigModel.h"
#include "model/guild/GuildModel.h"
#include "model/kingtomb/KingTombModel.h"
#include "scenes/game/common/TapCatcher.h"

using namespace kingTomb;

namespace {

// Tomb types are ordered: those from this constant on yield equipment, and their main output is
// points instead of coins.
bool givesEquipment(const kingTombInfo* tomb) {
    return tomb->getMyInfo()->getType() >= kFirstEquipTombType;
}

/// What a win takes from whoever holds the tomb.
uint32_t shareOfWinner(uint32_t output) {
    // Three tenths, rounded down: 1005 gives 301. The product is taken in 64 bits because three
    // times a large output would overflow 32.
    return uint32_t(uint64_t(output) * 3 / 10);
}

uint32_t perHour(uint32_t amount, const kingTombBaseInfo* work) {
    // A speed-up doubles the rate, and any time stamp other than 0 means that one was bought.
    return work->getSpeedUpTs() ? 2 * amount : amount;
}

/// Null when the tables lack it.
drop::Drop* extraOutput(uint32_t tombType, const kingTombItemInfo* output) {
    // What this number means depends on the tomb. For equipment it is passed where the item case
    // passes its id, so it names the piece and the count is 1; otherwise it is an amount of items
    // or points.
    const uint32_t amount = output->getItemNum(tombType);
    if (tombType >= kFirstEquipTombType) return drop::Drop::create(drop::kDropTypeEquip, amount, 1);
    return output->getItemtype() == 1 ? drop::Drop::create(drop::kDropTypeItem, output->getItemid(), amount)
                                      : drop::Drop::createPoint(amount);
}

}  // namespace

bool KingTomb::init() {
    if (!DLayer::init() || !addLayout(this, "SN_ui/ccb/sn_banghui/sn_banghui_tanxian")) return false;
    m_map = DSlideView::create(eng::Rect(), {{}, hostSize(m_pContainer)});
    if (m_pContainer) m_pContainer->addChild(m_map);
    // There is one page for each place, in order, so page 0 belongs to place 1.
    for (Ref<KingTombMine>& page : m_pages) {
        page = eng::create<KingTombMine>();
        m_map->addSlideWithTab(page, "SN_ui/banghui/banghui_dt_bg.png", "", "");
    }
    m_map->getContentView()->setDelegate(this);
    m_map->getContentView()->setBounceable(false);

    m_tapCatcher = tapCatcher({this, &KingTomb::hideCallBack});
    addChild(m_tapCatcher, 1);
    bindButtons();
    hideCallBack();
    showIf(m_pAnimate, false);
    return true;
}

void KingTomb::onEnter() {
    DLayer::onEnter();
    tombs()->observeOnScene(this, &KingTomb::updateView, "kingtomblist_get");
    // It comes anew after midnight too.
    guilds()->observeOnScene(this, &KingTomb::syncTombs, "guild get");
    gameCenter()->listenOnScene(this, &KingTomb::updateView, "user viplevelup");
    gameCenter()->listenOnScene(this, &KingTomb::requestFailed, "request failed");
    timers()->scheduleOnScene(this, &KingTomb::onSecond, 1);
}

void KingTomb::onExit() {
    DLayer::onExit();
    // While a search counts as running, updateView returns at once, so the search is brought to
    // its end when the scene is left.
    if (isSearching()) animationOver();
}

void KingTomb::syncTombs() {
    tombs()->getModeData();
}

// --- the map ---

/// The two pictures behind the places follow at their own speeds.
void KingTomb::scrollViewDidScroll(eng::ScrollView* map) {
    const float x = map->getContentOffset().x, last = map->minContainerOffset().x;
    const float room = m_pContainer->getContentSize().width - m_pKingTombFore->getContentSize().width;
    // Both offsets are negative or 0. With x at -300 of -1200 and a room of -400, the front
    // picture moves to -100 and the back one to -40. When the map cannot scroll or the picture is
    // no wider than the container, the place is 0, which also avoids dividing by 0.
    const float place = last < 0 && room < 0 ? std::clamp(x / last, 0.f, 1.f) * room : 0;
    m_pKingTombFore->setPositionX(place);
    m_pKingTombBack->setPositionX(0.4f * place);

    if (map->isDragging()) {
        // At either end the panels stay, as no other place is coming into view.
        if (x <= last || x >= 0) return;
        upDataViewIsNone();
        m_isDragged = true;
    } else if (m_isDragged) {
        // The first scroll after the finger lifts settles the choice; choose clears the flag, so
        // it happens once for each drag.
        choose(m_map->getSelectedSlideIdx());
    }
}

/// Tag 0 leads to the place before, any other one to the next.
void KingTomb::pageCallBack(Object* sender) {
    const int page = m_map->getSelectedSlideIdx() + (tagOf(sender) == 0 ? -1 : 1);
    // Stepping past the first or last place does nothing, and a running search holds the map where
    // it is.
    if (page < 0 || page >= int(kPlaces) || isSearching()) return;
    m_map->selectedTab(uint16_t(page), true);
    choose(unsigned(page));
}

void KingTomb::choose(unsigned page) {
    // Pages count from 0, but places, as the model knows them, from 1.
    m_place = page + 1;
    m_isDragged = false;
    updateView();
}

// --- the chosen place ---

/// Every answer replaces the record.
kingTombInfo* KingTomb::chosenTomb() const {
    return tombs()->getKingTombInfoByPos(m_place);
}

void KingTomb::updateView() {
    // A search shows what it has found when it ends.
    if (isSearching()) return;
    upDataAimView();
    // Nobody has fought for it in time. Its removal comes back here.
    if (chosenTomb() && chosenTomb()->isTimeLimit()) return tombs()->removeKingTombInfoByPos(m_place, true);
    for (unsigned place = 1; KingTombMine * page : m_pages) {
        const auto* found = tombs()->getKingTombInfoByPos(place++);
        // Type 0 tells the page that no tomb has been found there.
        page->setData(found ? int(found->getMyInfo()->getType()) : 0);
    }
    showPlaceMark();
    upDataBtnView();
    showPlace();
}

void KingTomb::showPlaceMark() {
    selectOnly(m_pD, m_place - 1);
}

/// A tomb at work makes more and more, and with each hour its speed-up grows cheaper.
void KingTomb::onSecond(float) {
    const kingTombInfo* tomb = chosenTomb();
    // A drag has hidden the panels, and showTomb would bring some of them back too early.
    if (!tomb || tomb->getState() != kTombWorking || m_isDragged) return;
    // Rounded up, so 61 seconds count as 2 minutes and 60 as 1. The tomb is redrawn only when this
    // number changes, not every second.
    const uint32_t minutesLeft = (secondsUntil(tomb->getEndTs()) + 59) / 60;
    if (std::exchange(m_minutesLeft, minutesLeft) != minutesLeft) showTomb(tomb);
}

/// The result stays until a tap; the popup of the fight forgets that there was one.
void KingTomb::upDataAimView() {
    if (!tombs()->getDragonEnd()) return;
    const bool isWon = tombs()->getDragonWin();
    showIf(m_tapCatcher, true);
    // The flag serves as the index: 0 is the picture for a defeat, 1 the one for a win.
    showOnly(m_results, isWon);
    m_results[isWon]->playAtIndex(0);
}

void KingTomb::upDataBtnView() {
    const auto* row = tombs()->getTombVipInfo(m_place);
    const bool isOpen = tombs()->isOpenTombByPos(m_place);
    const uint32_t free = tombs()->getFreeFindNum(), price = tombs()->getFindYuan();
    showIf(m_pVip, !isOpen);
    setLabel(m_pVipBmTf, row ? row->getVip() : 0);
    for (size_t i = 0; i < m_searchButtons.size(); i++) {
        enableIf(m_searchButtons[i], isOpen);
        // While free searches remain their number is shown, and the price takes its place when
        // they run out.
        showEither({m_pFont_free[i], m_freeFinds[i]}, {m_pFindYuan[i]}, free > 0);
        setLabel(m_freeFinds[i], free);
        setLabel(m_pYuanBMFindTf[i], price);
    }
}

void KingTomb::showPlace() {
    const kingTombInfo* tomb = chosenTomb();
    showIf({m_pInfos, m_pReward}, tomb);
    showIf(m_BtnStateFriest, !tomb && tombs()->isOpenTombByPos(m_place));
    const int state = tomb ? tomb->getState() : 0;
    showIf(m_BtnState, state == kTombFound);
    showIf(m_pSpeedUp, state == kTombWorking);
    showIf(m_pFisish, state == kTombEnded || state == kTombRobbed);
    showIf(m_pIsOkImg, state == kTombEnded);
    showIf(m_pSnatch, state == kTombRobbed);
    if (tomb) return showTomb(tomb);
    // The countdown of the tomb shown before must not run on, since it would call updateView at
    // its end.
    stopCountdown(m_pTimeBmTf);
    setLabel(m_pAwardName, "");
    hideAll({m_fightItemImg, p_pOutPut});
}

void KingTomb::showTomb(const kingTombInfo* tomb) {
    const auto* type = tombs()->getTombTypeInfo(tomb->getMyInfo()->getType());
    setLabel(m_pAwardName, type ? type->getName() : "");
    showEither(m_pDoneTip, m_punOpenTip, tomb->theKingTombIsWork());
    showTimeLeft(tomb);
    upDataItemView(tomb);
    upDataOutPutView(tomb);
    upDataSpeedNumView(tomb->getMyInfo());
    showIf(m_pRightSpeedNode, !givesEquipment(tomb));
    if (tomb->getState() == kTombWorking) upDataSpeedBtnView(tomb);
    // This has to come after the output methods, because it overwrites the amounts they have just
    // set.
    if (tomb->getState() == kTombRobbed) showLeftovers(tomb);
}

void KingTomb::showTimeLeft(const kingTombInfo* tomb) {
    const bool isFound = tomb->getState() == kTombFound;
    const bool isShown = isFound || tomb->getState() == kTombWorking;
    showIf(m_pTimeBmTf->getParent(), isShown);
    if (!isShown) return stopCountdown(m_pTimeBmTf);
    // A found tomb is still there in its last second, which reads 0.
    const uint32_t lastSecond = isFound ? 1 : 0;
    // A found tomb lapses a fixed time after its search, and the extra second is added here and
    // taken off again in the label. A working tomb counts to its own end without it.
    const uint32_t end =
        isFound ? tomb->getSearchTs() + configUnsigned("TOMBS_TIMELIMIT") + lastSecond : tomb->getEndTs();
    showCountdown(
        m_pTimeBmTf, end, [this] { updateView(); },
        [=](uint32_t left) {
            // With one second left a found tomb reads 0. Taking the smaller of the two keeps an
            // unsigned 0 from wrapping below zero.
            return TimeUtil::getSeconds2String(int32_t(left - std::min(left, lastSecond)));
        });
}

// --- what the tomb makes ---

void KingTomb::upDataItemView(const kingTombInfo* tomb) {
    const kingTombBaseInfo* work = tomb->getMyInfo();
    const auto* output = tombs()->getTombItemInfo(work->getExtraOutputType());
    // 0 stands for no extra output, whether the table lacks the row or has nothing for this type.
    // The right box is then hidden and the left one moves to the middle.
    const uint32_t hourly = output ? output->getItemNum(work->getType()) : 0;
    // The main output stands in the middle when it is alone.
    constexpr float kMiddle = 110;
    showIf(m_pBoxNodeRight, hourly > 0);
    m_pBoxNodeLeft->setPositionX(hourly ? 0 : kMiddle);
    setLabel(m_pItemSpeed, perHour(hourly, work));
    if (!hourly) return m_pItemIcon->updateTombItem(nullptr);

    const bool isRivals = tomb->theKingTombIsUser();
    // For a tomb held by a rival the amount is what a win would bring, so 1000 made by him shows
    // as 300; for the player's own it is the full output.
    uint32_t amount = isRivals ? shareOfWinner(tomb->getOtherInfo()->getOutputItemNum())
                               : tomb->getMyInfo()->getOutputItemNum();
    if (givesEquipment(tomb)) amount = 1;
    m_pItemIcon->updateTombItem(extraOutput(work->getType(), output), int(amount));
    // A tomb just found has made nothing yet, so only the kind of output is shown. A rival's keeps
    // its amount, as that can be won.
    if (!isRivals && tomb->getState() == kTombFound) showIf(m_pItemIcon->getAmountNode(), false);
}

void KingTomb::upDataOutPutView(const kingTombInfo* tomb) {
    const bool isRivals = tomb->theKingTombIsUser(), isFound = tomb->getState() == kTombFound;
    showEither(m_fightItemImg, p_pOutPut, isRivals);
    if (isRivals) return setOutPutNumBmTf(tomb, shareOfWinner(tomb->getOtherInfo()->getOutputNum()));
    setOutPutNumBmTf(tomb, isFound ? 0 : tomb->getMyInfo()->getOutputNum());
    if (isFound) showIf(m_pItemIconLeft->getAmountNode(), false);
}

void KingTomb::setOutPutNumBmTf(const kingTombInfo* tomb, uint32_t amount) {
    // The drop of 1 only chooses the icon, points or coins; the amount to show is passed
    // separately.
    m_pItemIconLeft->updateTombItem(
        givesEquipment(tomb) ? drop::Drop::createPoint(1) : drop::Drop::createCoin(1), int(amount));
}

void KingTomb::upDataSpeedNumView(const kingTombBaseInfo* work) {
    setLabel(m_pSpeedNumBmTf, perHour(work->getSpeedNum(), work));
}

/// Once is enough.
void KingTomb::upDataSpeedBtnView(const kingTombInfo* tomb) {
    // A second speed-up is not offered: once the stamp is set, the button is disabled and the
    // price hidden.
    const bool isOffered = !tomb->getMyInfo()->getSpeedUpTs();
    enableIf(m_pSpeedUpBtn, isOffered);
    showIf({m_pYuanBMTf, m_pSpeedYuan}, isOffered);
    setLabel(m_pYuanBMTf, tomb->getSpeedUpYuan());
}

/// Robbers have taken the rest.
void KingTomb::showLeftovers(const kingTombInfo* tomb) {
    const drop::DropType main = givesEquipment(tomb) ? drop::kDropTypePoint : drop::kDropTypeCoin;
    for (const auto* reward : tomb->getBonus()->each<drop::Drop>()) {
        // Rewards are told apart by type alone: the main one goes to the left box, and any other
        // to the label on the right.
        if (reward->getType() == main)
            setOutPutNumBmTf(tomb, reward->getCount());
        else
            setLabel(m_pItemIcon->getCount(), reward->getCount());
    }
}

void KingTomb::upDataViewIsNone() {
    // Used during a drag, when the chosen place is about to change; choose then calls updateView,
    // which shows again what the new place needs.
    hideAll({m_fightItemImg, p_pOutPut, m_pInfos, m_pSnatch, m_pIsOkImg, m_pReward});
}
