/*
 * Shows a running series of sweeps as an animation, a progress bar and a list that grows by one
 * line per report.
 */
#include "scenes/game/common/RushProgressView.h"

bool RushProgressView::init() {
    if (!DPopup::init() || !addLayout(this, "SN_ui/ccb/sn_map/SN_map_saodang")) return false;
    lodge(m_pAniContainer, resources()->getUIAnimate("rush"));
    // The cells read m_lines by index, so a new line appears only after reloadData.
    m_list = addList<RushProgressViewCell>(
        m_pContainer, {494, 45}, [this] { return m_lines.size(); },
        [this](RushProgressViewCell* cell, unsigned index) { cell->setInfo(m_lines[index]); });
    closes(m_pCancel, this);
    return true;
}

void RushProgressView::onEnter() {
    setProgress(0);
    DPopup::onEnter();
}

void RushProgressView::appendRushInfo(std::string line) {
    m_lines.push_back(std::move(line));
    m_list->reloadData();
}

void RushProgressView::closePopup() {
    // Keeps the popup alive while the delegate stops the sweeps and the base closes it.
    Ref<RushProgressView> hold(this);
    if (m_delegate) m_delegate->stopRush();
    DPopup::closePopup();
}
