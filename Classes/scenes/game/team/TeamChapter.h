/*
 * Declares the row and the list of the chapter page. A row keeps its chapter and turns the two
 * taps of its layout into calls on its delegate, with itself as the argument. The list is that
 * delegate: it gives a row its delegate and data as the row is shown, and passes the player's
 * choice to its own delegate as a navigation target. Both links upwards are weak, while the links
 * to data and list are counted.
 */
#pragma once

#include "model/friends/ChapterInfo.h"
#include "scenes/game/common/Screen.h"
#include "scenes/game/team/TeamViewDelegate.h"

class TeamChapterCell;

// The receiver gets the cell rather than the chapter, since it needs the row index as well as the
// data.
class TeamChapterCellDelegate {
public:
    virtual ~TeamChapterCellDelegate() = default;
    virtual void TeamChapterCellSelected(TeamChapterCell* cell) = 0;
    virtual void TeamChapterCellViewItem(TeamChapterCell* cell) = 0;
};

/// A chapter with its main reward.
class TeamChapterCell : public TableCell, public LayoutOwner {
public:
    bool init() override;
    void setDelegate(TeamChapterCellDelegate* delegate) { m_delegate = delegate; }
    void setData(friends::ChapterInfo* chapter);
    // Null until setData has been given a chapter; the handlers in TeamChapter read it without a
    // check.
    friends::ChapterInfo* getData() const { return m_chapter; }
    void setNew(bool isNew) { showIf(m_pNodeNew, isNew); }

private:
    void showDrop();
    // Calls the delegate unchecked, so setDelegate must come before the first tap.
    // TeamChapter::showRow does that before it sets the data.
    void callBackTouch() { m_delegate->TeamChapterCellSelected(this); }
    void callBackView() { m_delegate->TeamChapterCellViewItem(this); }

    // Weak because the delegate is the page that holds the list with these cells; a counted
    // reference would close a ring.
    WeakRef<TeamChapterCellDelegate> m_delegate;
    Ref<friends::ChapterInfo> m_chapter;

    Member<Node> m_pNodeBG{this, "m_pNodeBG"};
    Member<RichLabelTTF> m_pTTFName{this, "m_pTTFName"};
    Member<Node> m_pNodeDropContainer{this, "m_pNodeDropContainer"};
    Member<Node> m_pRgbaColor{this, "m_pRgbaColor"};
    Member<Node> m_pNodeFree{this, "m_pNodeFree"};
    Member<Node> m_pNodePayed{this, "m_pNodePayed"};
    Member<Node> m_pNodeNew{this, "m_pNodeNew"};
    Callbacks m_callbacks{this,
                          {{"callBackTouch", &TeamChapterCell::callBackTouch},
                           {"callBackView", &TeamChapterCell::callBackView}}};
};

/// The chapters from the first, at the bottom, to the one after the last that the player has cleared.
class TeamChapter : public DLayer, public LayoutOwner, public TeamChapterCellDelegate {
public:
    bool init() override;
    void onEnter() override;
    void setDelegate(TeamViewDelegate* delegate) { m_delegate = delegate; }

    void TeamChapterCellSelected(TeamChapterCell* cell) override;
    void TeamChapterCellViewItem(TeamChapterCell* cell) override;

private:
    // Needs m_chapters to be filled and the dungeon to be there, as it reads both at each call.
    // Thus a newly cleared chapter gains its successor's row at the next reload.
    size_t countRows() const;
    void showRow(TeamChapterCell* cell, unsigned index);
    void updateView();

    WeakRef<TeamViewDelegate> m_delegate;
    Ref<eng::Array> m_chapters = eng::Array::create();
    Ref<DList> m_list;
    Size m_rowSize;
    /// Of the chapter that was tapped last, or -1.
    int m_selectedRow = -1;

    Member<Node> m_pNodeContainer{this, "m_pNodeContainer"};
};
