/*
 * Offers share targets as a row of icons in a popup and shares the given text and link through the
 * one that is tapped. A row index is also the index into m_targets, so the array must keep its
 * order while the popup is open.
 */
#include "scenes/game/account/ShareAward.h"

#include "managers/ShareManager.h"
#include "model/share/ShareInfo.h"

using share::ShareInfo;

ShareAward* ShareAward::create(const std::string& text, const std::string& link, eng::Array* targets) {
    return eng::create<ShareAward>(&ShareAward::initWithTargets, text, link, targets);
}

bool ShareAward::initWithTargets(const std::string& text, const std::string& link, eng::Array* targets) {
    if (!DPopup::init() || !addLayout(this, "ui/ccb/account/shareAward")) return false;
    m_text = text;
    m_link = link;
    // Null becomes an empty array, which lets the row count its targets without a test.
    m_targets = targets ? targets : eng::Array::create();

    DList* row = addList<TableCell>(
        m_pContainer, {130, 110}, [this] { return m_targets->count(); },
        [this](TableCell* cell, unsigned index) { showTarget(cell, index); });
    row->setDirection(eng::ScrollDirection::Horizontal);
    row->reloadFromStart();
    row->whenRowTapped([this](unsigned index) { shareOn(index); });
    return true;
}

void ShareAward::showTarget(TableCell* cell, unsigned index) {
    Sprite* icon = Sprite::create(m_targets->at<ShareInfo>(index)->getIconPath());
    if (icon) icon->setAnchorPoint({0, 0});
    fill(cell, icon);
}

void ShareAward::shareOn(unsigned index) {
    ShareManager::sharedShareManager()->doShare(m_targets->at<ShareInfo>(index)->getKey(), m_text, m_link);
    // Closes right after the request, without waiting to learn how the sharing went.
    closePopup();
}
