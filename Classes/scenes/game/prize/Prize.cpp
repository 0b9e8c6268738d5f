#include "scenes/game/prize/Prize.h"

#include "managers/DataManager.h"
#include "model/prize/PrizeModel.h"
#include "scenes/game/Game.h"

bool Prize::init() {
    if (models()->getPrizeModel()->isDone()) return false;
    if (!DLayer::init() || !addLayout(this, "ui/ccb/activity/getAward")) return false;
    whenTapped(m_pCloseButton, this, &Prize::closeCallBack);
    m_list = addList<PrizeCell>(
        m_pContainer, {640, 110}, [this] { return m_prizes->count(); },
        [this](PrizeCell* cell, unsigned i) { showRow(cell, i); });
    addChild(m_infoNode, 1);
    return true;
}

void Prize::onEnter() {
    DLayer::onEnter();
    PrizeModel* prizes = models()->getPrizeModel();
    prizes->syncFromServer();
    prizes->observeOnScene(this, &Prize::updateView, "prize init", "prize update");
}

void Prize::updateView() {
    const PrizeModel* prizes = models()->getPrizeModel();
    if (!prizes->isSynced) return;
    m_prizes = prizes->getNotDrawnPrizeList();
    m_list->reloadData();
}

void Prize::showRow(PrizeCell* cell, unsigned index) {
    cell->setDelegate(this);
    cell->setPrizeItem(m_prizes->at<prize::PrizeItem>(index));
}

void Prize::showInfoView(InventoryType, item::ItemInfo* item, Object*) {
    if (!createOnce(m_itemView)) return;
    m_itemView->setInventoryDelegate(this);
    m_itemView->setItemInfo(item);
    fill(m_infoNode, m_itemView);
}

void Prize::onBackKey() {
    if (m_infoNode->getChildrenCount() > 0) return fill(m_infoNode, nullptr);
    closeCallBack();
}

void Prize::closeCallBack(Object*) {
    game()->NavigateTo(navigation::kNavHome);
}
