/*
 * Looks up the rewards of a VIP package by its item id and shows them as an award list.
 */
#include "scenes/game/common/PkgInfoView.h"

#include "managers/DataManager.h"
#include "model/item/ItemModel.h"

void PkgInfoView::addChildrenBeforeList() {
    addLayout(this, kListLayout);
    showOnly({m_pTitlePackage, m_pTitleCommon}, 0);
}

void PkgInfoView::setItemInfo(const item::ItemBase* package) {
    m_rewards = models()->getItemModel()->getVipPkgInfo(package->getItemId());
    updateAwardListView();
}
