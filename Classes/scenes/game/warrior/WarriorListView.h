#pragma once

#include "scenes/game/warrior/WarriorCell.h"
#include "scenes/game/warrior/WarriorDelegate.h"

/// One of the player's warriors. His head leads to his details; the row opens for what makes him stronger.
class WarriorListCell : public WarriorCell {
public:
    static constexpr float kExplodedHeight = 210;

    bool init() override;
    void updateView() override;
    /// Who shows the views that the row leads to.
    void setHost(WarriorDelegate* host) { m_host = host; }
    bool getExploded() const { return m_isExploded; }
    void setExploded(bool exploded);

private:
    void open(WarriorViewType view);
    void onAvatarClick() { open(kWarriorInfo); }
    void onTransferClick() { open(kUpgradeView); }
    void onPromoteClick() { open(kPromotionView); }
    void onDevelopClick();
    void onExplodeClick();

    eng::WeakRef<WarriorDelegate> m_host;
    bool m_isExploded = false;

    Member<Node> m_pRoot{this, "m_pRoot"};
    Member<MenuItem> m_pAvatarButton{this, "m_pAvatarButton"};
    Member<MenuItem> m_pExplodeButton{this, "m_pExplodeButton"};
    Member<Node> m_pUpAvailable{this, "m_pUpAvailable"};
    Member<Node> m_pExplodeContainer{this, "m_pExplodeContainer"};
    Member<DButton> m_pStrengthen{this, "m_pStrengthen"};
    Member<DButton> m_pDevelop{this, "m_pDevelop"};
    Member<DButton> m_pPromote{this, "m_pPromote"};
    Member<Node> m_pFontUp{this, "m_pFontUp"};
    Member<Node> m_pFontReborn{this, "m_pFontReborn"};
};

/// The player's warriors, of whom one row at most is open.
class WarriorListTable : public FiltableWarriorList {
public:
    static WarriorListTable* create(Size size, WarriorDelegate* host) {
        return eng::create<WarriorListTable>(&WarriorListTable::initWithHost, size, host);
    }
    bool initWithHost(Size size, WarriorDelegate* host);
    void setSelectedCell(WarriorCell* cell, WarriorCell* tapped, bool keepOthers) override;

private:
    WarriorCell* rowFor(TableView* table, warrior::WarriorCurInfo* warrior) override;

    eng::WeakRef<WarriorDelegate> m_host;
    Ref<warrior::WarriorCurInfo> m_exploded;
};

/// The page with the player's warriors.
class WarriorListView : public DLayer, public WarriorSortDelegate {
public:
    /// The filter may be null.
    static WarriorListView* create(WarriorDelegate* host, WarriorFilterDelegate* filter, Size size) {
        return eng::create<WarriorListView>(&WarriorListView::initWithHost, host, filter, size);
    }
    bool initWithHost(WarriorDelegate* host, WarriorFilterDelegate* filter, Size size);
    void setSortList(warrior::WarriorSortType type) override { m_list->setSortList(type); }
    /// For what a row tells of more than its warrior, such as the items that his promotion takes.
    void updateRows() { m_list->updateRows(); }

private:
    Ref<WarriorListTable> m_list;
};
