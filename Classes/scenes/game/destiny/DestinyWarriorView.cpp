/*
 * Lets the player put his warrior and souls into one slot and sends both as one offer. The destiny
 * must be set before onEnter, which creates the two data objects and then listens to them and to
 * the models. Each piece put in leads to updateView, where takeOffer trims the souls before the
 * counts, the full effect and the submit button are set. A change in the models goes through
 * updateCanCollectStatus, which reads again what the player owns.
 */
#include "scenes/game/destiny/DestinyWarriorView.h"

#include "core/Log.h"
#include "model/formation/FormationModel.h"
#include "model/warrior/WarriorModel.h"
#include "scenes/game/destiny/DestinyLook.h"

bool DestinyWarriorView::init() {
    if (!DLayer::init() || !addLayout(this, "ui/ccb/destiny/destinyWarriorView",
                                      {destinyWarriorHeadLoader(), destinyWarriorIconLoader()}))
        return false;
    whenTapped(m_pGiveup, this, &DestinyWarriorView::closeCallBack);
    whenTapped(m_pSubmit, this, &DestinyWarriorView::submitCallBack);
    // The icon only shows the warrior here, so its button takes no taps.
    enableIf(m_pWarriorIcon->getMenuItem(), false);
    return true;
}

void DestinyWarriorView::setDestinyInfo(destiny::DestinyInfo* destiny, uint8_t slot) {
    if (m_destiny) m_destiny->removeAllObservers(this);
    m_destiny = destiny;
    m_slot = destiny->getDestinySlotByIndex(slot);
}

void DestinyWarriorView::onEnter() {
    DLayer::onEnter();
    if (!eng::check(m_slot, "no slot to fill")) return;
    // Must come before the listening: it creates the data objects that the loop below subscribes
    // to and that the status update writes to.
    updateSlotInfo();
    warriors()->observeOnScene(this, &DestinyWarriorView::updateCanCollectStatus, "update warriorList",
                               "update soulList");
    lineUp()->listenOnScene(this, &DestinyWarriorView::updateCanCollectStatus, "update formation");
    m_destiny->listenOnScene(this, &DestinyWarriorView::updateView, "destiny updated");
    // Only "add" is heard. takeOffer calls fixAdd, which posts "update", and hearing that too
    // would lead updateView back into itself.
    for (DestinyWarriorData* data : {m_warrior.get(), m_souls.get()})
        data->listenOnScene(this, &DestinyWarriorView::updateView, "destiny warrior add");
}

void DestinyWarriorView::onExit() {
    showFull(false);
    DLayer::onExit();
}

// --- what is shown ---

void DestinyWarriorView::updateSlotInfo() {
    auto* base = warriors()->getWarriorBaseByWID(m_slot->getWarriorID());
    m_pWarriorIcon->setWarriorId(m_slot->getWarriorID());
    m_warrior = DestinyWarriorData::create(base);
    m_souls = DestinyWarriorData::create(base, false);
    m_pWarriorHead->setData(m_warrior);
    m_pSoulHead->setData(m_souls);
}

/// What was put in is taken back, for it may be gone.
void DestinyWarriorView::updateCanCollectStatus() {
    const uint32_t warriorId = m_slot->getWarriorID();
    const bool isOwned = warriors()->isWarriorExist(warriorId);
    // The truth value serves as the count, so at most one warrior can be put in.
    m_warrior->setCount(isOwned);
    // A warrior still owned stays put in; the souls below are reset each time.
    if (!isOwned) m_warrior->fixAdd(0);
    m_souls->setCount(warriors()->getSoulCount(warriorId));
    m_souls->fixAdd(0);
    updateView();
}

void DestinyWarriorView::updateView() {
    // takeOffer may lower the souls put in, so it is called once and its result reused.
    const int64_t offer = takeOffer(), count = m_slot->getCurrentNum() + offer;
    setLabel(m_pCompleteCount, count);
    setLabel(m_pNeedCount, m_slot->getUpgradeNum());
    showFull(count >= m_slot->getUpgradeNum());
    enableIf(m_pSubmit, offer > 0);
}

int64_t DestinyWarriorView::takeOffer() {
    const int64_t soulsOfWarrior = warriors()->getSoulsToRecruit(m_slot->getWarriorID());
    const int64_t missing = int64_t(m_slot->getUpgradeNum()) - m_slot->getCurrentNum();
    // Slot at 10 of 50, so 40 are missing: a warrior worth 30 and 15 souls make 45, which is 5 too
    // many. The souls are set to 10 and 40 is returned.
    const int64_t offer = m_souls->getAdded() + m_warrior->getAdded() * soulsOfWarrior;
    if (offer <= missing) return offer;
    // Only souls can be trimmed. With 20 missing, a warrior worth 30 and 5 souls are 15 too many;
    // the souls stop at 0 and the warrior counts for just 20.
    m_souls->fixAdd(int32_t(std::max<int64_t>(0, m_souls->getAdded() - (offer - missing))));
    return missing;
}

void DestinyWarriorView::showFull(bool isFull) {
    showIf(m_pWarriorIcon->getHighLight(), isFull);
    showEffect(m_pWarriorIcon->getFullEffect(), isFull, "destinyfull", 0.7f);
}

// --- taps ---

void DestinyWarriorView::closeCallBack() {
    if (m_delegate) m_delegate->showDestinyInfoView(m_destiny);
}

void DestinyWarriorView::submitCallBack() {
    auto candidates = eng::Array::create();
    candidates->add(m_warrior);
    candidates->add(m_souls);
    // Whichever of the two has nothing put in is left out of the offer.
    const DestinyOffer offer(candidates);
    if (m_delegate)
        m_delegate->improveDestinys(m_destiny->getID(), offer.warriors, offer.souls,
                                    {this, &DestinyWarriorView::improveCallBack});
}

void DestinyWarriorView::improveCallBack(const Json::Value&, const Json::Value& answer) {
    // The answer may come after the view has left the scene, and then it must not switch views.
    // After a failure the view stays open.
    if (succeeded(answer) && isRunning()) closeCallBack();
}
