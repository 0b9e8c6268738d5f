/*
 * Shows two lists in one popup, the rewards for assisting and the log of tombs, of which one is
 * visible at a time. On entering, it subscribes to both model events and then asks for both lists;
 * each answer refills the array behind its table and reloads it. Taking a reward only sends a
 * request to the server, and the rows stay as they are until the model announces the bonus list
 * again. Both the tab switch and the answers clear the model's "new" mark of the visible list.
 */
#include "scenes/game/kingtomb/KingTombHistory.h"

#include "model/drop/DropModel.h"
#include "model/kingtomb/KingTombModel.h"
#include "network/HttpClient.h"

using namespace kingTomb;

namespace {

// A type without a row in the tables gives an empty name, so the sentence around it can still be
// built.
std::string nameOf(uint32_t tombType) {
    const auto* row = tombs()->getTombTypeInfo(tombType);
    return row ? row->getName() : "";
}

/// "Silverx300,Promotion Stonex2"
std::string listOf(const eng::Array* rewards) {
    std::string list;
    if (!rewards) return list;
    // The comma goes in front of each reward but the first, so there is none at the end; one
    // reward gives just its own text.
    for (const auto* reward : rewards->each<drop::Drop>())
        list += (list.empty() ? "" : ",") + DropModel::dropContent(reward);
    return list;
}

}  // namespace

// --- rows ---

bool KingTombAssistBonusCell::init() {
    if (!TableCell::init() || !addLayout(this, "SN_ui/ccb/sn_banghui/sn_banghui_tanxian_jilu_jl"))
        return false;
    whenTapped(m_pBtnAdd, this, &KingTombAssistBonusCell::receiveCallBack);
    return true;
}

// The bonus is kept because a tap on the row's button later needs its id.
void KingTombAssistBonusCell::setAssistBonusInfo(AssistBonusInfo* bonus) {
    m_bonus = bonus;
    setLabel(m_pContent, tr("KingTomb%sAssist%sBonus%s", bonus->getAssistName(),
                            nameOf(bonus->getTreasureType()), listOf(bonus->getBonusData())));
}

void KingTombAssistBonusCell::receiveCallBack() {
    if (m_bonus) gameServer()->getAssistBonusDragonValley(m_bonus->getId());
}

bool KingTombLogCell::init() {
    return TableCell::init() && addLayout(this, "SN_ui/ccb/sn_banghui/sn_banghui_tanxian_jilu_wz");
}

void KingTombLogCell::setLogInfo(LogInfo* entry) {
    setLabel(m_pContent, tr("KingTomb%sBonus%sAnd%sLose%s", nameOf(entry->getTreasureType()),
                            entry->getName(), listOf(entry->getBonus()), listOf(entry->getLose())));
}

// --- the popup ---

bool KingTombHistory::init() {
    if (!DPopup::init() || !addLayout(this, "SN_ui/ccb/sn_banghui/sn_banghui_tanxian_jilu")) return false;
    // Both tables share one container and have to exist before rewardCallBack below, which shows
    // one and hides the other.
    m_bonusList = addList<KingTombAssistBonusCell>(m_pContainer, {575, 91}, m_bonuses,
                                                   &KingTombAssistBonusCell::setAssistBonusInfo);
    m_logList = addList<KingTombLogCell>(m_pContainer, {575, 100}, m_entries, &KingTombLogCell::setLogInfo);
    whenTapped(m_pBtnReward, this, &KingTombHistory::rewardCallBack);
    whenTapped(m_pBtnLog, this, &KingTombHistory::logCallBack);
    whenTapped(m_pBtnReceive, this, &KingTombHistory::receiveCallBack);
    for (DButton* button : {m_pBtnCancel.get(), m_pBtnCancel1.get(), m_pCloseButton.get()})
        closes(button, this);
    rewardCallBack();
    // The guild's popups stand on the screen's lower edge already.
    standWithParent();
    return true;
}

void KingTombHistory::onEnter() {
    DPopup::onEnter();
    // The observers are set before the requests, so that no answer can arrive unheard.
    tombs()->observeOnScene(this, &KingTombHistory::updateReward, "kingtomb get assist bonus list");
    tombs()->observeOnScene(this, &KingTombHistory::updateLog, "kingtomb get log");
    tombs()->syncAssistBonusList();
    tombs()->syncLog();
}

// Button, table and button row change together; index 0 is the reward tab and 1 the log tab.
void KingTombHistory::showTab(bool ofBonuses) {
    selectOnly(NodeList{m_pBtnReward, m_pBtnLog}, ofBonuses ? 0 : 1);
    showEither({m_bonusList, m_pBtnNodeReward}, {m_logList, m_pBtnNodeLog}, ofBonuses);
    markSeen();
}

// Visibility decides which mark is cleared. If the log arrives while the rewards are shown,
// updateLog ends here too, but the log stays marked as new until its tab is opened.
void KingTombHistory::markSeen() {
    m_bonusList->isVisible() ? tombs()->setHaveNewAssistBonus(false) : tombs()->setHaveNewLog(false);
}

void KingTombHistory::updateReward() {
    tombs()->getAssistBonusList(m_bonuses);
    m_bonusList->reloadData();
    // Taking all at once makes sense only while there is something to take, so the button follows
    // the fresh list.
    enableIf(m_pBtnReceive, !m_bonuses->empty());
    markSeen();
}

void KingTombHistory::updateLog() {
    tombs()->getLogList(m_entries);
    m_logList->reloadData();
    markSeen();
}

/// All at once.
void KingTombHistory::receiveCallBack() {
    gameServer()->getAllAssistBonusDragonValley();
}
