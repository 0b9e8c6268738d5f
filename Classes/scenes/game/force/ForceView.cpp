/*
 * Runs the contest page from two things in the faction model: the phase, which decides what boxes
 * are shown, and the match, which fills them. FreshView resets the page for the phase and then
 * calls updateVsInfo, which goes on to the bet and the talent. The player sends a warrior and bets
 * on a side in two separate requests. Their answers are written to the model first, and the page
 * is redrawn from there.
 */
#include "scenes/game/force/ForceView.h"

#include "model/force/ForceModel.h"
#include "network/HttpClient.h"
#include "scenes/game/force/ForceFormation.h"
#include "scenes/game/warrior/WarriorSelectPopup.h"

using namespace Force;
using warrior::WarriorCurInfo;

namespace {

const VSInfo& match() {
    // The pointer is followed without a check, so a match must be present; updateVsInfo waits for
    // isSynced before coming here.
    return *factions()->getVsInfo();
}

/// The place of a side among two members, from 0; neither for no side.
int64_t placeOf(uint32_t side) {
    // Widened before subtracting, so 0 becomes -1, while 1 gives 0 and 2 gives 1.
    return int64_t(side) - 1;
}

std::string bonusText(const ForceBaseInfo& type, int32_t value) {
    return tr(type.getDes()) + std::to_string(value);
}

}  // namespace

bool ForceView::init() {
    if (!DLayer::init() || !addLayout(this, "SN_ui/ccb/sn_shili/SN_shili", {matchPlayLoader()})) return false;
    whenTapped(m_pBetBtns[0], this, &ForceView::onBetLeft);
    whenTapped(m_pBetBtns[1], this, &ForceView::onBetRight);
    whenTapped(m_pSendBtn, this, &ForceView::onSend);
    whenTapped(m_pHeroBox->getTouchEvent(), this, &ForceView::onIconClick);
    whenTapped(m_pTalentBtn, this, &ForceView::onTalentClick);
    whenTapped(m_pFormBtn, this, &ForceView::onShowForm);
    whenTapped(m_pLookBtn, this, &ForceView::onLook);
    whenTapped(m_pInstructionButton, this, &ForceView::showInstruction);
    whenTapped(m_pConfirmButton, this, &ForceView::hideBook);
    m_pHeroBox->updateBurnItem(nullptr);
    m_popups = addDetails(this);
    return true;
}

void ForceView::onEnter() {
    DLayer::onEnter();
    FreshView();
    factions()->listenOnScene(this, &ForceView::updateVsInfo, "force update vsinfo");
    factions()->listenOnScene(this, &ForceView::onDownTime, "force next hour");
    // Asked last, so the listeners are in place for events that the answer brings.
    if (!factions()->isUpToDate()) askForMatch();
}

void ForceView::onBackKey() {
    if (m_pBookPopup->isVisible()) return hideBook();
    if (!m_popups->close()) BackKeyInterface::onBackKey();
}

// --- the clock ---

void ForceView::onDownTime() {
    FreshView();
    if (factions()->getGurForceType() != kForceNone) askForMatch();
}

void ForceView::askForMatch() {
    gameServer()->influenceInfo();
}

// --- what is shown ---

void ForceView::FreshView() {
    // The model's time is a span, so it is added to the server's clock: 600 seconds left at 1000
    // end at 1600.
    showCountdown(m_pTime, serverTime() + uint32_t(factions()->getForceTime()));
    const ForceType phase = factions()->getGurForceType();
    // Preparation shows the countdown, the line-up button's box, the sending and the bet buttons.
    // The fight swaps all of these for the box to watch it, and the result keeps the countdown
    // alone.
    showEither({m_pMain, m_pAddBox, m_pBetAdd}, {m_pNoMatch}, phase != kForceNone);
    showIf(m_pTimeBox, phase != kForceFight);
    showIf({m_pFormBox, m_pSendBox, m_pBetBtnBox}, phase == kForcePrepare);
    showIf(m_pLookBox, phase == kForceFight);
    // What is known of the match adds these.
    hideAll(m_pWins);
    hideAll(m_pBeteds);
    showIf(m_pBet, false);
    // Has to follow the hiding above, which would undo what it shows.
    updateVsInfo();
}

void ForceView::updateVsInfo() {
    if (!factions()->isSynced) return;
    setLabel(m_pServerTTFs[0], match().lServerId);
    setLabel(m_pServerTTFs[1], match().rServerId);
    m_pPlays[0]->upDataView(match().lName, uint16_t(match().lLv), match().lHeadWid, false);
    m_pPlays[1]->upDataView(match().rName, uint16_t(match().rLv), match().rHeadWid, true);
    showIf(m_pNpc, match().lHeadWid == 0 && match().rHeadWid == 0);

    // A winner counts in the result phase alone; before that it is treated as no side, which keeps
    // the win marks and the outcome of the bet hidden.
    const uint32_t winner = factions()->getGurForceType() == kForceResult ? match().win : kSideNone;
    showOnly(m_pWins, placeOf(winner));
    showIf(m_pBet, winner != kSideNone && match().betState != kSideNone);
    showEither(m_pBetWin, m_pBetLose, match().betState == winner);
    updateBet();
    updateTalent();
}

void ForceView::updateBet() {
    const uint32_t bet = match().betState;
    const bool isOpen = bet == kSideNone;
    // Must come before the loop: it enables both buttons, and the loop disables them again if a
    // bet stands. It also drops a side that was picked but not yet sent.
    chooseSide(kSideNone);
    for (Node* button : m_pBetBtns) enableIf(button, isOpen);
    enableIf(m_pSendBtn, isOpen);
    // Without a bet both stay.
    const int64_t shown = placeOf(bet);
    // After a bet on side 2, shown is 1: the right button and text stay and the left ones go.
    for (int64_t place : {0, 1}) showIf({m_pBetBtns[place], m_pBetTxts[place]}, isOpen || place == shown);
    showOnly(m_pBeteds, factions()->getGurForceType() == kForceFight ? shown : placeOf(kSideNone));
    showWarrior(match().betWid);
}

void ForceView::updateTalent() {
    const ForceBaseInfo* type = factions()->getBaseInfoByGemId(match().addType);
    const bool isSent = type && match().betWid != 0;
    auto* times = type ? factions()->getBetHeroAddTimes()->get<eng::Integer>(type->getID()) : nullptr;
    setLabel(m_pBetAddTxt, type ? bonusText(*type, type->getBase()) : "");
    // The present bonus needs a sent warrior and a recorded count for this type; lacking either,
    // the label is emptied.
    setLabel(m_pAddTxt, isSent && times ? bonusText(*type, type->getValue(times->getUnsigned())) : "");
    setLabel(m_pAddMax, isSent ? bonusText(*type, type->getMaxRate()) : "");
}

/// Without one the box is empty.
void ForceView::showWarrior(uint32_t warriorId) {
    // The object at hand is kept if its id matches, so the warrior that setSelectedWarrior has
    // just stored isn't created anew.
    if (warriorId == 0)
        m_selectedWarrior = nullptr;
    else if (!m_selectedWarrior || m_selectedWarrior->getWid() != warriorId)
        m_selectedWarrior = WarriorCurInfo::create(warriorId);
    m_pHeroBox->updateBurnItem(m_selectedWarrior ? drop::Drop::create(m_selectedWarrior) : nullptr);
}

// --- the player's warrior ---

void ForceView::onIconClick() {
    if (match().todayId == 0) return tip("force_no_fight");
    if (match().betState != kSideNone) return;
    if (factions()->getGurForceType() != kForcePrepare) return tip("force_unbet_time");
    if (!m_selectedWarrior) return showWarriorSelectList();
    // A tap on a filled box takes the warrior out, in the model as well as on the page. The next
    // tap then opens the list.
    factions()->updateBet(kSideNone, 0);
    showWarrior(0);
    updateTalent();
}

void ForceView::showWarriorSelectList() {
    auto picker = WarriorSelectPopup::create();
    picker->m_delegate = this;
    m_popups->show(picker);
}

void ForceView::setSelectedWarrior(WarriorCurInfo* warrior) {
    m_selectedWarrior = warrior;
    if (!warrior) return;
    // Shown before the server has agreed; onHeroChange empties the box again if it refuses.
    showWarrior(warrior->getWid());
    gameServer()->addHeroInfluence(warrior->getWid(), {this, &ForceView::onHeroChange});
}

void ForceView::onHeroChange(const Json::Value&, const Json::Value& answer) {
    if (!succeeded(answer)) return showWarrior(0);
    factions()->parseBet(JsonView(answer)["data"]["influence"]);
    updateTalent();
}

void ForceView::onTalentClick() {
    if (!m_selectedWarrior) return tip("force_no_hero");
    // The view is made once and used again, so its talents are reloaded at each opening.
    createOnce(m_talentView)->updateView();
    m_popups->show(m_talentView);
}

// --- the bet ---

void ForceView::chooseSide(Side side) {
    m_betSide = side;
    enableIf(m_pBetBtns[0], side != kSideLeft);
    enableIf(m_pBetBtns[1], side != kSideRight);
}

void ForceView::onSend() {
    if (m_betSide == kSideNone) return tip("force_no_bet");
    if (!m_selectedWarrior) return tip("force_no_hero");
    DMessageBox::showMessageForMoney(tr("ForceBetSpendTip"), {this, &ForceView::onSpendCall});
}

/// The next contest may have begun while the player was asked, and the page may have gone.
void ForceView::onSpendCall(MessageType answer, DMessageBox*) {
    // updateBet resets m_betSide, so a match update that arrived during the question cancels the
    // bet here.
    if (answer != kMessageTypeOk || !isRunning() || m_betSide == kSideNone || !m_selectedWarrior) return;
    gameServer()->influenceBet(m_betSide, m_selectedWarrior->getWid(), {this, &ForceView::onBetCallBack});
}

void ForceView::onBetCallBack(const Json::Value& request, const Json::Value& answer) {
    if (!succeeded(answer)) return;
    // Side and warrior come from the request, because the choice on the page may have changed
    // before the answer came.
    factions()->updateBet(request["winner"].asInt(), request["wid"].asUInt());
    updateBet();
}

// --- the fight ---

void ForceView::onLook() {
    if (match().todayId == 0) return tip("force_no_fight");
    gameServer()->influenceWatching();
}

void ForceView::onShowForm() {
    if (match().todayId == 0) return tip("force_no_fight");
    auto lineUps = eng::create<ForceFormation>();
    lineUps->setData(match());
    m_popups->show(lineUps);
}
