#pragma once

#include "model/activeness/ActivenessInfo.h"
#include "scenes/game/common/Screen.h"

/// A task of the day: what to do, how far the player is, and the way to where it is done.
class ActivenessCell : public TableCell, public LayoutOwner {
public:
    bool init() override;
    /// The progress is null for a task of which the server has told nothing.
    void setActivenessInfo(activeness::ActivenessInfo* task, activeness::UserActiveness* progress);

private:
    void updateView();
    void onGotoClick();

    Ref<activeness::ActivenessInfo> m_task;
    Ref<activeness::UserActiveness> m_progress;
    Ref<RichLabelTTF> m_title;

    Member<Sprite> m_pCompletedLabel{this, "m_pCompletedLabel"};
    Member<BitmapLabel> m_pPoint{this, "m_pPoint"};
    Member<BitmapLabel> m_pProgress{this, "m_pProgress"};
    Member<MenuItem> m_pButton{this, "m_pButton"};
    Member<Label> m_pTitle{this, "m_pTitle"};
    Member<Node> m_pBgGray{this, "m_pBgGray"};
    Member<Node> m_pBgActive{this, "m_pBgActive"};
};

/// The list of the day's tasks.
class ActivenessTableView : public DLayer {
public:
    static ActivenessTableView* create(Size size);
    using DLayer::init;
    bool init(Size size);
    void onEnter() override;

private:
    void updateView();

    Ref<eng::Array> m_tasks;
    Ref<DList> m_list;
};
