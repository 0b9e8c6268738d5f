/*
 * Dresses the shared list layout for a box: it is read first, and then its nodes can be wired,
 * blanked or hidden.
 */
#include "scenes/game/common/BoxPreviewView.h"

BoxPreviewView* BoxPreviewView::create(eng::Array* rewards) {
    return eng::create<BoxPreviewView>([&](BoxPreviewView* view) { return view->init(rewards); });
}

void BoxPreviewView::addChildrenBeforeList() {
    addLayout(this, kListLayout);
    closeWith({m_pConfirmButton, m_pCloseButton});
    setAwardName("");
    hideAll({m_pButtonUse, m_pUse, m_pAmount});
}

void BoxPreviewView::showLabel(BoxViewLabelType type) {
    showIf(m_pTitleCommon, type == kCongretulation);
    // For kShowTips the check title shows as well, with the tips in addition.
    showIf(m_pCheck, type == kCheck || type == kShowTips);
    if (type == kShowTips) showIf(m_pTips, true);
}
