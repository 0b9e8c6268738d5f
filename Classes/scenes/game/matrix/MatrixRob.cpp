/*
 * Lists the holders of arrays that the player can fight for stones, with the stones held and the
 * attempts left. Entering the scene subscribes to the model; its "matrix_rob_list" event then
 * redraws the rows, attempts and countdown together. Rows are read straight from the model's list,
 * so it must be reloaded whenever that list changes. A tapped row sends its holder's rank to the
 * server.
 */
#include "scenes/game/matrix/MatrixRob.h"

#include "core/Log.h"
#include "managers/DataManager.h"
#include "model/ConfigModel.h"
#include "model/item/ItemModel.h"
#include "model/matrix/MatrixModel.h"
#include "network/HttpClient.h"
#include "scenes/game/matrix/MatrixTypeMark.h"

namespace {

// The ids of the stones follow one another from here, which showStones relies on.
constexpr uint32_t kFirstStone = 60001;

/// Below 0 once the day's number has been lowered.
int timesLeft() {
    // Both numbers become signed before the subtraction: a limit of 5 with 7 used gives -2, where
    // unsigned numbers would wrap to a huge count and let the check in fightCallBack pass.
    return int(configUnsigned("MAGICARRAY_ROB")) - int(battleArrays()->getChallengeTimes());
}

}  // namespace

// --- a row ---

bool MatrixRobCell::init() {
    constexpr const char* kLayout = "SN_ui/ccb/sn_zhenfa/SN_zhenfa_liebiao_cell";
    if (!TableCell::init() || !addLayout(this, kLayout, {matrixTypeMarkLoader()})) return false;
    whenTapped(m_pFight, this, &MatrixRobCell::fightCallBack);
    return true;
}

void MatrixRobCell::setInfo(const matrix::MatrixUserInfo* holder) {
    // Cleared first, so a reused row without a holder does not keep the former portrait.
    fill(m_pContainer, nullptr);
    if (!holder) return;
    setLabel(m_pName, holder->getName());
    setLabel(m_pLevel, "Lv.%d", holder->getLevel());
    // The button carries the rank, which fightCallBack reads back from the sender.
    m_pFight->setTag(int(holder->getRank()));
    fill(m_pContainer, resources()->getWarriorIcon50PForList(int(holder->getAvatarId())));
}

void MatrixRobCell::fightCallBack(Object* sender) {
    const int rank = tagOf(sender);
    eng::log("%d", rank);
    if (timesLeft() <= 0) return tip("MagicArrayCantRob");
    gameServer()->matrixFight(unsigned(rank));
}

// --- the list ---

bool MatrixRob::init() {
    if (!DLayer::init() || !addLayout(this, "SN_ui/ccb/sn_zhenfa/SN_zhenfa_liebiao")) return false;
    whenTapped(m_pCloseButton, this, &MatrixRob::closeCallBack);
    whenTapped(m_pLeftButton, this, &MatrixRob::backCallBack);
    whenTapped(m_pRightButton, this, &MatrixRob::refreshCallBack);
    m_list = addList<MatrixRobCell>(
        shortened(m_pTableContainer), {614, 131}, [] { return battleArrays()->getMatrixUser()->count(); },
        [](MatrixRobCell* cell, unsigned i) {
            cell->setInfo(battleArrays()->getMatrixUser()->get<matrix::MatrixUserInfo>(int32_t(i)));
        });
    m_list->setVerticalFillOrder(eng::FillOrder::BottomUp);
    return true;
}

void MatrixRob::onEnter() {
    DLayer::onEnter();
    battleArrays()->listenOnScene(this, &MatrixRob::updateView, "matrix_rob_list");
    models()->getItemModel()->observeOnScene(this, &MatrixRob::showStones, "update itemNum");
    gameCenter()->observeOnScene(this, &MatrixRob::fetchHolders, "fetched anew");
    // The attempts left do not depend on the list, so they are shown without waiting for it.
    showTimes();
}

void MatrixRob::fetchHolders() {
    // False here, true from the refresh button: this tells the model whether the player asked for
    // a new list.
    battleArrays()->getMatrixRobList(false);
}

void MatrixRob::showTimes() {
    setLabel(m_pTimes, timesLeft());
}

void MatrixRob::showStones() {
    // The counter moves on with each label, so the labels must stand in the order of the stone
    // ids: 60001, 60002 and so on.
    for (uint32_t stone = kFirstStone; BitmapLabel * count : m_pCounts) setLabel(count, itemsHeld(stone++));
}

void MatrixRob::updateView() {
    showTimes();
    startCountDown();
    m_list->reloadData();
}

/// The list can be refreshed at its end.
void MatrixRob::startCountDown() {
    // A list refreshed at 1000 with a wait of 600 ends at 1600; at 1500 the button is off and 100
    // seconds remain.
    const uint32_t end = battleArrays()->getRefreshTs() + configUnsigned("MAGICARRAY_REFRESH_CD");
    const bool isWaiting = secondsUntil(end) > 0;
    // Hiding the parent also hides whatever stands beside the time in it.
    showIf(m_pTime->getParent(), isWaiting);
    enableIf(m_pRightButton, !isWaiting);
    // At the end this runs once more, finds no time left, hides the countdown and enables the
    // button.
    if (isWaiting) showCountdown(m_pTime, end, [this] { startCountDown(); });
}

void MatrixRob::refreshCallBack() {
    battleArrays()->getMatrixRobList(true);
}

void MatrixRob::backCallBack() {
    if (m_delegate) m_delegate->navigateTo(kMatrixPageInfo);
}

void MatrixRob::closeCallBack() {
    if (m_delegate) m_delegate->close();
}
