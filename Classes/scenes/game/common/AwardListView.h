#pragma once

#include "core/Array.h"
#include "scenes/game/common/AwardPopup.h"
#include "scenes/game/common/gui/AwardItemSmall.h"

/// A row of up to five rewards.
class AwardListViewCell : public TableCell, public LayoutOwner {
public:
    static constexpr size_t kSlots = 5;

    static AwardListViewCell* create(LayoutSource layout);
    using TableCell::init;
    bool init(LayoutSource layout) { return TableCell::init() && addLayout(this, layout); }

    /// Of `drop::Drop`s.
    void setAwardItems(eng::Array* rewards);

private:
    Ref<eng::Array> m_rewards;

    Members<AwardItemSmall, kSlots> m_pItems{this, "m_pItem%dNode?", 1};
};

/// A popup that lists rewards in rows of five. A subclass brings the layout around the list.
class BaseAwardListView : public AwardPopup, public eng::TableViewDataSource {
public:
    using DPopup::init;
    /// Of `drop::Drop`s. Fails without an array or a layout.
    virtual bool init(eng::Array* rewards);
    void onEnter() override;
    virtual void updateAwardListView() { m_table->reloadData(); }

    unsigned numberOfCellsInTableView(TableView*) override;
    Size cellSizeForTable(TableView*) override { return {640, 140}; }
    TableCell* tableCellAtIndex(TableView* table, unsigned index) override;

protected:
    /// The one that most subclasses share.
    static constexpr const char* kListLayout = "SN_ui/ccb/sn_beibao/SN_beibao_tankuang_shiliankai";

    /// Reads a layout that has `m_pContainer`. The rewards are known by then.
    virtual void addChildrenBeforeList() = 0;

    Ref<eng::Array> m_rewards;
    Ref<DTableView> m_table;

    Member<Node> m_pContainer{this, "m_pContainer"};

private:
    Ref<eng::Data> m_rowLayout;
};

/// The rewards that the player has just received.
class AwardListView : public BaseAwardListView {
public:
    static AwardListView* create(eng::Array* rewards);
    using BaseAwardListView::init;
    bool init(eng::Array* rewards) override;

private:
    void addChildrenBeforeList() override;

    Member<DButton> m_pCloseButton{this, "m_pCloseButton"};
    Member<DButton> m_pConfirmButton{this, "m_pConfirmButton"};
    Member<Node> m_pEffectNode{this, "m_pEffectNode"};
    Member<Sprite> m_pTitleCommon{this, "m_pTitleCommon"};
    Member<Sprite> m_pTitleSoul{this, "m_pTitleSoul"};
};

class AwardViewFactory {
public:
    /// The popup for one reward or for several; null when there is nothing that it could show.
    static DPopup* create(eng::Array* rewards);
};
