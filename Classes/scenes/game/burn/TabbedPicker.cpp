/*
 * Gives pickers their tabbed equipment lists and an optional popup that refines all of one colour.
 * A derived picker hands offerColours() its question and its two functions; a tap then leads
 * through burnCallBack() and the message box to doConfirm(). The choice is not stored: it is read
 * from whichever mark is visible.
 */
#include "scenes/game/burn/TabbedPicker.h"

#include "scenes/game/equip/EquipMultiSelectView.h"

using namespace equip;

void TabbedPicker::onExit() {
    // Otherwise the popup would still stand open if the same picker were shown again.
    closeCallBack();
    PickerScreen::onExit();
}

std::vector<Tab> TabbedPicker::equipmentTabs(const char* treasures) const {
    const std::pair<EquipType, const char*> kTypes[] = {{kEquipTypeWeapon, "wuqi"},
                                                        {kEquipTypeArmor, "kuijia"},
                                                        {kEquipTypeOrnament, "shoushi"},
                                                        {kEquipTypeTreasure, treasures}};
    std::vector<Tab> tabs;
    for (auto [type, title] : kTypes)
        tabs.push_back({EquipMultiSelectView::create(type, pageSize()),
                        eng::format("SN_ui/beibao/sn_bb_btn_wenzi_%s.png", title)});
    return tabs;
}

// --- all of one colour ---

void TabbedPicker::offerColours(Node* button, OneColour offer) {
    m_offer = std::move(offer);
    whenTapped(button, this, &TabbedPicker::showCallBack);
    whenTapped(m_pCloseButton, this, &TabbedPicker::closeCallBack);
    whenTapped(m_pBtnBurn, this, &TabbedPicker::burnCallBack);
}

uint32_t TabbedPicker::chosenColour() const {
    // Colours count from 1 in the order of the marks: the second one visible means 2. A missing
    // mark still counts, so the rest keep their numbers.
    for (uint32_t colour = 1; Node * mark : m_pSelecteds) {
        if (mark && mark->isVisible()) return colour;
        ++colour;
    }
    return 0;
}

void TabbedPicker::burnCallBack() {
    const uint32_t colour = chosenColour();
    if (!colour) return;
    if (!m_offer.hasAny(colour)) return tip(m_offer.nothing);
    DMessageBox::showMessageBox(tr(m_offer.question), {this, &TabbedPicker::doConfirm});
}

void TabbedPicker::doConfirm(MessageType answer, DMessageBox*) {
    // Checked again, because the picker may have closed before the answer.
    if (answer == kMessageTypeOk && isRunning() && chosenColour()) m_offer.refine(chosenColour());
}
