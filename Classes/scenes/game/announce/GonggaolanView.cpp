/*
 * Links a list of titles with a scrolling page that shows the picture and text of the chosen
 * entry. Taps, the opening and a changed list all go through select, which records the entry,
 * redraws the titles and lays out the page. A loaded image leads straight to updateInfo, as the
 * choice stays the same.
 */
#include "scenes/game/announce/GonggaolanView.h"

#include "managers/DataManager.h"
#include "model/announce/AnnounceModel.h"

using announce::AnnounceInfo;

namespace {

constexpr float kPageWidth = 320, kRoomBelow = 300, kPictureGap = 10;

eng::Array* bulletins() {
    return models()->getAnnounceModel()->getAnnounceNewList();
}

AnnounceInfo* bulletin(unsigned row) {
    return bulletins()->at<AnnounceInfo>(row);
}

}  // namespace

bool GonggaolanCell::init() {
    if (!TableCell::init() || !addLayout(this, "SN_ui/ccb/sn_gonggaolan/sn_gonggaolan_cell")) return false;
    // Taps are the list's.
    enableIf(m_pBtn, false);
    return true;
}

bool GonggaolanView::init() {
    if (!DPopup::init() || !addLayout(this, "SN_ui/ccb/sn_gonggaolan/sn_gonggaolan")) return false;
    m_titles = addList<GonggaolanCell>(
        m_pContainer, {183, 64}, [] { return bulletins()->count(); },
        [this](GonggaolanCell* cell, unsigned row) {
            cell->setAnnounce(bulletin(row));
            cell->setSelected(bulletin(row) == m_selected);
        });
    m_titles->setPosition(10, 0);
    m_titles->whenRowTapped([this](unsigned row) { select(bulletin(row)); });
    closes(m_pCloseButton, this);
    setLabel(m_pInfo, "");
    showIf(m_pArrow, false);
    selectFirst();
    return true;
}

void GonggaolanView::onEnter() {
    DPopup::onEnter();
    gameCenter()->listenOnScene(this, &GonggaolanView::imgUpdate, "imageLoaderComplete");
    // If the first entry of the updated list is the one already shown, select changes nothing.
    models()->getAnnounceModel()->listenOnScene(this, &GonggaolanView::selectFirst, "update announces");
}

void GonggaolanView::selectFirst() {
    select(bulletin(0));
}

void GonggaolanView::select(AnnounceInfo* entry) {
    if (entry == m_selected) return;
    m_selected = entry;
    // Rows compare themselves with m_selected as they are filled, so it must be set before this
    // reload moves the highlight.
    m_titles->reloadData();
    updateInfo(entry);
}

void GonggaolanView::imgUpdate(Object*) {
    // Lays the page out again, because the picture's height decides the height of the scrolled
    // content.
    if (m_selected) updateInfo(m_selected);
}

void GonggaolanView::updateInfo(const AnnounceInfo* entry) {
    if (!entry) {
        fill(m_pImageContainer, nullptr);
        return setLabel(m_pInfo, "");
    }
    Node* picture = entry->getPic();
    // Anchored at its bottom centre, the picture extends upward from the position set below.
    picture->setAnchorPoint({0.5f, 0});
    fill(m_pImageContainer, picture);
    m_pInfo->setDimensions({kPageWidth, 0});
    setLabel(m_pInfo, entry->getContent());

    // Heights count from the bottom: text 400 high has its top at 700, the picture stands at 710,
    // and a picture 200 high makes the content 910 high.
    const float textTop = m_pInfo->getContentSize().height + kRoomBelow;
    m_pInfo->setPositionY(textTop);
    m_pImageContainer->setPositionY(textTop + kPictureGap);
    m_pScrollView->setContentSize({kPageWidth, textTop + kPictureGap + picture->getContentSize().height});
    // With y pointing up, the lowest offset shows the top of the page.
    m_pScrollView->setContentOffset(m_pScrollView->minContainerOffset());
}
