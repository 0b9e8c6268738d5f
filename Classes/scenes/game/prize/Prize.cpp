/*
 * Lists the prizes still to be drawn and opens the details of their rewards on top of the list.
 * The model's events lead to updateView, which fetches a new list and reloads the rows; the cells
 * call back through the showInfoView overloads, which share one detail holder.
 */
#include "scenes/game/prize/Prize.h"

#include "managers/DataManager.h"
#include "model/prize/PrizeModel.h"
#include "scenes/game/Game.h"

bool Prize::init() {
    // Checked before anything is built, so that a screen without prizes fails to be created.
    if (models()->getPrizeModel()->isDone()) return false;
    if (!DLayer::init() || !addLayout(this, "ui/ccb/activity/getAward")) return false;
    whenTapped(m_pCloseButton, this, &Prize::closeCallBack);
    // Both lambdas read m_prizes anew at each call, so updateView can replace the array and just
    // reload.
    m_list = addList<PrizeCell>(
        m_pContainer, {640, 110}, [this] { return m_prizes->count(); },
        [this](PrizeCell* cell, unsigned i) { showRow(cell, i); });
    return true;
}

void Prize::onEnter() {
    DLayer::onEnter();
    PrizeModel* prizes = models()->getPrizeModel();
    prizes->syncFromServer();
    prizes->observeOnScene(this, &Prize::updateView, "prize init", "prize update");
    gameCenter()->listenOnScene(this, &Prize::updateView, "user levelup");
}

void Prize::updateView() {
    const PrizeModel* prizes = models()->getPrizeModel();
    // Until the first answer of the server has arrived, the list stays as it was.
    if (!prizes->isSynced) return;
    m_prizes = prizes->getNotDrawnPrizeList();
    m_list->reloadData();
}

void Prize::showRow(PrizeCell* cell, unsigned index) {
    cell->setDelegate(this);
    cell->setPrizeItem(m_prizes->at<prize::PrizeItem>(index));
}

void Prize::showInfoView(InventoryType, item::ItemInfo* item, Object*) {
    showDetails(m_details, this, item);
}

void Prize::showInfoView(EquipViewType type, equip::EquipCurInfo* piece, Object*) {
    if (type == kEquipInfo) showDetails(m_details, this, piece);
}

void Prize::showInfoView(WarriorViewType type, warrior::WarriorCurInfo* warrior, Object* object) {
    if (type != kWarriorInfo && type != kSkillInfoView) return;
    WarriorDelegate::showInfoView(type, warrior, object);
    type == kWarriorInfo ? showDetails(m_details, this, warrior)
                         : showDetails(m_details, this, warrior, object);
}

void Prize::closeInfoView(WarriorViewType type) {
    // The details of a skill lead back to those of its warrior.
    if (type == kSkillInfoView && m_previousViewType == kWarriorInfo) {
        // A reference of its own keeps the warrior alive, and the argument valid, while
        // showInfoView changes what is remembered as shown.
        const Ref<warrior::WarriorCurInfo> warrior = m_shownWarrior;
        return showInfoView(kWarriorInfo, warrior, nullptr);
    }
    WarriorDelegate::closeInfoView(type);
    m_details->close();
}

void Prize::onBackKey() {
    // The first press closes open details; only when there are none to close does the key leave
    // the screen.
    if (!m_details->close()) closeCallBack();
}

void Prize::closeCallBack() {
    game()->NavigateTo(navigation::kNavHome);
}
