/*
 * Shows a single pill and offers the actions that fit its owner and the place it was opened from.
 * The type chosen at creation and the ownership checked in showPill select the group of buttons.
 * Enhancing opens a page on top of this view, while changing and closing are passed to the line-up
 * if one was set.
 */
#include "scenes/game/alchemy/AlchemyInfoView.h"

#include "model/alchemy/AlchemyModel.h"
#include "scenes/game/alchemy/AlchemyEnhance.h"

AlchemyInfoView* AlchemyInfoView::create(AlchemyInfoType type) {
    // init is overloaded, so the cast names the version that takes a type.
    return eng::create<AlchemyInfoView>(
        static_cast<bool (AlchemyInfoView::*)(AlchemyInfoType)>(&AlchemyInfoView::init), type);
}

bool AlchemyInfoView::init(AlchemyInfoType type) {
    m_type = type;
    if (!initWithLayout("SN_ui/ccb/sn_neidan/sn_neidan_xinxi")) return false;
    whenTapped(m_pCloseButton, this, &AlchemyInfoView::closeCallBack);
    for (Node* button : NodeList{m_pEnhanceButton0, m_pEnhanceButton})
        whenTapped(button, this, &AlchemyInfoView::enhanceCallBack);
    whenTapped(m_pChangeButton, this, &AlchemyInfoView::changeCallBack);
    // Without a pill it can only be closed.
    showOnly({m_pCloseOnly, m_pEnhanceOnly, m_pEhanceAndChange}, 0);
    return true;
}

void AlchemyInfoView::onExit() {
    // The page may have removed itself already, which is why it is held weakly and tested.
    if (m_enhancing) m_enhancing->removeFromParent();
    PillPage::onExit();
}

void AlchemyInfoView::showPill() {
    const bool isMine = pills()->isMyAlchemy(m_pill), isRed = isRedPill(m_pill);
    showPillProperty(m_pAlchemyPropertyType, m_pProperty, m_pill);
    showIf(m_pAmountNode, !isRed);
    showIf(m_pCloseOnly, !isMine);
    showIf(m_pEnhanceOnly, isMine && m_type == kTypeEnhanceOnly && !isRed);
    // A red pill of the player keeps this group, with enhancing disabled, so that it can still be
    // exchanged for another.
    showIf(m_pEhanceAndChange, isMine && m_type == kTypeEnhanceAndChange);
    for (Node* button : NodeList{m_pEnhanceButton0, m_pEnhanceButton})
        enableIf(button, m_pill->isCanEnhance() && !isRed);
}

void AlchemyInfoView::enhanceCallBack() {
    if (!m_pill->isCanEnhance()) return tip("AlchemyMaxLevel");
    auto page = eng::create<AlchemyEnhance>();
    page->setAlchemy(m_pill);
    page->setPositionY(-heightShortfall() / 7);
    addChild(page);
    m_enhancing = page;
}

void AlchemyInfoView::changeCallBack() {
    // Changing needs a position to put the other pill in as well as the line-up.
    if (m_pFormationDelegate && m_position) m_pFormationDelegate->showAlchemySelectView(nullptr);
}

void AlchemyInfoView::closeCallBack() {
    // Being taken off may drop the last reference, yet m_pAlchemyDelegate is still read after
    // removeFromParent.
    Ref<AlchemyInfoView> held(this);
    // The line-up takes the view off itself, so nothing is removed here.
    if (m_pFormationDelegate) return m_pFormationDelegate->showFormationView();
    removeFromParent();
    if (m_pAlchemyDelegate) m_pAlchemyDelegate->closeInfoView(kAlchemyInfoView);
}
