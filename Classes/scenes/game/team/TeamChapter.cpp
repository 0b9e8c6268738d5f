/*
 * Shows the chapters of the friends' dungeon as a list that grows upwards, and passes taps on a
 * row to the screen that owns it. The chapters are read once, in init; how many of them get a row
 * depends on the progress in the dungeon model and is worked out afresh whenever it is asked for.
 * Entering the page requests the dungeon's state, and the "friends_dungeon" event then reloads the
 * rows. A tap stores the chapter in the shared model before it navigates, because the next page
 * reads it from there.
 */
#include "scenes/game/team/TeamChapter.h"

#include <algorithm>

#include "managers/DataManager.h"
#include "model/ErrorTipModel.h"
#include "model/friends/FriendsModel.h"
#include "scenes/game/common/gui/RewardLook.h"

using friends::ChapterInfo;

namespace {

constexpr const char* kRowLayout = "ui/ccb/team/teamChapterCell";

// Souls share the icons of warriors, and packages those of items. A type without a case gives
// null, which showDrop hands on to fill.
Sprite* iconOf(uint32_t dropType, int id) {
    switch (dropType) {
        case drop::kDropTypeItem:
        case drop::kDropTypePkg:
            return resources()->getItemIcon50P(id);
        case drop::kDropTypeEquip:
            return resources()->getEquipIcon50P(id);
        case drop::kDropTypeSoul:
        case drop::kDropTypeWarrior:
            return resources()->getWarriorIcon40PForDestiny(id);
        case drop::kDropTypePet:
            return resources()->getPetIcon40PForDestiny(id);
        default:
            return nullptr;
    }
}

}  // namespace

// --- a row ---

bool TeamChapterCell::init() {
    return TableCell::init() && addLayout(this, kRowLayout);
}

void TeamChapterCell::setData(ChapterInfo* chapter) {
    if (!chapter) return;
    m_chapter = chapter;
    setLabel(m_pTTFName, chapter->getName());
    fill(m_pNodeBG, resources()->getSceneThumbIconForTeam(int(chapter->getSceneID())));
    showEither(m_pNodePayed, m_pNodeFree, chapter->getIsDone());
    showDrop();
}

void TeamChapterCell::showDrop() {
    const uint32_t type = m_chapter->getDropType(), id = m_chapter->getDropID();
    fill(m_pNodeDropContainer, iconOf(type, int(id)));
    // The amount of 1 merely completes the drop for the look-up and is not shown. Both the look
    // and its colour may be missing, so both are tested before the colour is read.
    const auto look = RewardLook::of(drop::Drop::create(type, id, 1));
    const bool isGraded = look && look->color && type != drop::kDropTypePet;
    // White is set explicitly, since otherwise a cell that gets a second chapter would keep the
    // tint of the first.
    tint(m_pRgbaColor, isGraded ? *look->color : eng::Color3{255, 255, 255});
}

// --- the list ---

bool TeamChapter::init() {
    if (!DLayer::init() || !addLayout(this, "ui/ccb/team/teamChapter")) return false;
    friendsDungeon()->getChapters(m_chapters);
    // Has to be known before the list is built, and updateView uses it again to work out the
    // offset.
    m_rowSize = layoutSize(kRowLayout);
    m_list = addList<TeamChapterCell>(
        m_pNodeContainer, m_rowSize, [this] { return countRows(); },
        [this](TeamChapterCell* cell, unsigned index) { showRow(cell, index); });
    m_list->setVerticalFillOrder(eng::FillOrder::BottomUp);
    return true;
}

void TeamChapter::onEnter() {
    DLayer::onEnter();
    friendsDungeon()->listenOnScene(this, &TeamChapter::updateView, "friends_dungeon");
    friendsDungeon()->syncDungeon();
}

size_t TeamChapter::countRows() const {
    // One row more than the chapters cleared, up to the number there are: with 10 chapters, 3
    // cleared give 4 rows, and 10 cleared give 10 rather than 11.
    return std::min<size_t>(m_chapters->count(), size_t(friendsDungeon()->getDungeon()->getMaxClear()) + 1);
}

void TeamChapter::showRow(TeamChapterCell* cell, unsigned index) {
    cell->setDelegate(this);
    cell->setData(m_chapters->at<ChapterInfo>(index));
    cell->setNew(index + 1 == countRows());
}

/// Keeps the chapter that the player was about in view.
void TeamChapter::updateView() {
    m_list->reloadData();
    // Before the first tap this is the row after the last cleared chapter: 3 cleared chapters fill
    // rows 0 to 2, so row 3 is meant. With everything cleared the number lies past the end, and
    // the clamping below brings the offset back into range.
    const int row = m_selectedRow >= 0 ? m_selectedRow : int(friendsDungeon()->getDungeon()->getMaxClear());
    // Leaves one row visible beneath the chosen one: for row 3 and a height of 100 the offset is
    // -200, which puts the row's lower edge, at 300 in the content, 100 above the bottom.
    m_list->setContentOffset(m_list->clampedOffset({0, float(1 - row) * m_rowSize.height}));
}

// The row is remembered after the lock check, so a tap on a locked chapter does not move the list
// at the next update. The friend is cleared because he was picked for an earlier choice of
// chapter.
void TeamChapter::TeamChapterCellSelected(TeamChapterCell* cell) {
    if (!cell->getData()->getIsUnlock()) return models()->getErrorTipModel()->showErrorTips("4301");
    m_selectedRow = int(cell->getIdx());
    if (!m_delegate) return;
    friendsDungeon()->setSelectedChapter(cell->getData());
    friendsDungeon()->selectFriend(nullptr);
    m_delegate->TeamNavigateTo(kTeamNavMake);
}

// Unlike a selection, this works for a locked chapter too, and it leaves both the remembered row
// and the selected friend as they are.
void TeamChapter::TeamChapterCellViewItem(TeamChapterCell* cell) {
    if (!m_delegate) return;
    friendsDungeon()->setSelectedChapter(cell->getData());
    m_delegate->TeamNavigateTo(kTeamNavTreasure);
}
