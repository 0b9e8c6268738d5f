/*
 * Declares the pages of warriors to hunt for. SoulHunterView is both source and delegate of its
 * table and keeps the sorted list; a page keeps just the six warriors it shows. The
 * SoulHunterDelegate is handed down from the view to a page whenever the table asks for one.
 */
#pragma once

#include "components/DPageDot.h"
#include "scenes/game/soulhunter/SoulHunterDelegate.h"
#include "scenes/game/soulhunter/SoulHunterWarriorView.h"

/// Six warriors.
class SoulHunterPageView : public TableCell, public LayoutOwner {
public:
    static constexpr size_t kSlots = 6;

    bool init() override;
    void setDelegate(SoulHunterDelegate* delegate) { m_delegate = delegate; }
    /// The page's first warrior is at that place in the list.
    void setData(const eng::Array* warriors, size_t first);

private:
    void SnatchCallBack(Object* sender);

    WeakRef<SoulHunterDelegate> m_delegate;
    // Kept by reference, so that a tap still finds its warrior after the view has refilled its
    // list. Null marks an empty place.
    std::array<Ref<warrior::WarriorCurInfo>, kSlots> m_warriors;

    Members<SoulHunterWarriorView, kSlots> m_slots{this, "SoulHunterNode", 1};
};

/// All warriors of the player on pages that turn.
class SoulHunterView : public DLayer,
                       public LayoutOwner,
                       public eng::TableViewDataSource,
                       public eng::TableViewDelegate {
public:
    bool init() override;
    void onEnter() override;
    void setTransferDelegate(SoulHunterDelegate* delegate) { m_delegate = delegate; }

    unsigned numberOfCellsInTableView(TableView*) override;
    // A page is as large as the container, so one fills the visible area.
    Size cellSizeForTable(TableView*) override { return m_pContainer->getContentSize(); }
    TableCell* tableCellAtIndex(TableView* table, unsigned index) override;
    void scrollViewDidScroll(eng::ScrollView*) override;

private:
    void updateView();

    // Weak, since the root holds this view by a strong reference and the two would otherwise keep
    // each other alive.
    WeakRef<SoulHunterDelegate> m_delegate;
    Ref<eng::Array> m_warriors = eng::Array::create();
    Ref<DStepTableView> m_pages;
    Ref<DPageDot> m_dots;

    Member<Node> m_pContainer{this, "m_pContainer"};
    Member<Node> m_pDotContainer{this, "m_pDotContainer"};
};
