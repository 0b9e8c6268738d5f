/*
 * Keeps at most one pill of the list ticked and gives the result to the delegate. A tap changes
 * m_selected and reloads the table, whose rows compare their own pill with it. Both buttons end in
 * handOver: confirming passes the ticked pill, or null if there is none, and closing passes null.
 */
#include "scenes/game/alchemy/AlchemySelectView.h"

#include "model/alchemy/AlchemyModel.h"
#include "scenes/game/alchemy/AlchemyView.h"

using namespace alchemy;

bool AlchemySelectView::init() {
    if (!DLayer::init() || !addLayout(this, "SN_ui/ccb/sn_neidan/alchemyListSelect")) return false;
    whenTapped(m_pConfirmButton, this, &AlchemySelectView::menuCallback);
    whenTapped(m_pCloseButton, this, &AlchemySelectView::closeBtnCallBack);
    m_table = addList<AlchemySelectViewCell>(pillListHost(m_pContainer), {640, 125}, m_pills,
                                             [this](AlchemySelectViewCell* row, AlchemyCurInfo* pill) {
                                                 row->setListDelegate(this);
                                                 row->setAlchemyInfo(pill);
                                                 row->setSelected(pill == m_selected);
                                             });
    return true;
}

void AlchemySelectView::onEnter() {
    DLayer::onEnter();
    pills()->observeOnScene(this, &AlchemySelectView::updateAlchemyView, "update alchemyList");
    m_table->reloadFromStart();
}

void AlchemySelectView::updateAlchemyView() {
    // The new list may no longer hold the chosen pill.
    m_selected = nullptr;
    m_pills = pills()->getAlchemyList();
    m_table->reloadData();
}

void AlchemySelectView::setSelectedCell(AlchemySelectViewCell* cell) {
    AlchemyCurInfo* pill = cell->getAlchemyInfo();
    m_selected = m_selected == pill ? nullptr : pill;
    m_table->reloadData();
}

void AlchemySelectView::handOver(AlchemyCurInfo* pill) {
    // The delegate may take this view off during the call, so the view holds itself until the call
    // returns.
    Ref<AlchemySelectView> held(this);
    if (m_delegate) m_delegate->selectedAlchemy(Ref<AlchemyCurInfo>(pill));
}
