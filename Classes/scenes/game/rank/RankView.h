/*
 * Declares a leaderboard page and its row. The page hands its delegate on to each row it fills,
 * and both hold it weakly, so neither keeps the screen behind it alive.
 */
#pragma once

#include "core/Array.h"
#include "model/rank/RankModel.h"
#include "scenes/game/common/Screen.h"
#include "scenes/game/rank/RankDelegate.h"

// Holds on to the entry it was last filled with, so that a tap can tell whose line-up is wanted.
class RankCell : public TableCell, public LayoutOwner {
public:
    bool init() override;
    void setDelegate(RankDelegate* delegate) { m_delegate = delegate; }
    void setRankInfo(rank::UserRankInfo* entry);

private:
    void menuCallback();

    WeakRef<RankDelegate> m_delegate;
    // Null until the row is first filled; a tap before that does nothing.
    Ref<rank::UserRankInfo> m_entry;

    Members<Node, 3> m_pLevels{this, "m_pLevel", 0};
    Member<Node> m_pNormal{this, "m_pNormal"};
    Member<Label> m_pName{this, "m_pName"};
    Member<BitmapLabel> m_pLevelVal{this, "m_pLevelVal"};
    Member<BitmapLabel> m_pRankVal{this, "m_pRankVal"};
    Member<BitmapLabel> m_pVipLevel{this, "m_pVipLevel"};
    Member<BitmapLabel> m_pServerId{this, "m_pServerId"};
    Members<Node, 2> m_pTypeLabels{this, "m_pTypeLabel", 0};
    Callbacks m_callbacks{this, {{"menuCallback", &RankCell::menuCallback}}};
};

/// One of the leaderboards.
class RankView : public DLayer {
public:
    // The way to make a page, as the init with a type is private. The delegate is set afterwards.
    static RankView* create(rank::RankType type, Size size) {
        return eng::create<RankView>(&RankView::initWithType, type, size);
    }
    void onEnter() override;
    void setDelegate(RankDelegate* delegate) { m_delegate = delegate; }

private:
    bool initWithType(rank::RankType type, Size size);
    void updateRankList() { m_list->reloadData(); }

    WeakRef<RankDelegate> m_delegate;
    Ref<RankModel> m_model;
    // Shared with the list, which reads it again at each update.
    Ref<eng::Array> m_entries;
    Ref<DList> m_list;
};
