/*
 * Declares the bar over another player's line-up and its cell. Both hold the shared record by
 * reference and read it when they draw, so the bar has to be given its record before it has
 * anything to list.
 */
#pragma once

#include "model/otherformation/FormationInfo.h"
#include "scenes/game/formation/PositionBar.h"

/// A place of another player's line-up.
class FriendFormationListViewCell : public PositionCell {
public:
    void setWarriorInfo(otherFormation::WarriorPropInfo* warrior);

private:
    void updateView();

    // Null for an empty place and for the three entries after the positions.
    Ref<otherFormation::WarriorPropInfo> m_warrior;
};

/// The bar over another player's line-up.
class FriendFormationListView : public PositionBar {
public:
    bool init() override;

    otherFormation::FormationInfo* getFormationInfo() const { return m_formation; }
    void setFormationInfo(otherFormation::FormationInfo* formation) { m_formation = formation; }

private:
    unsigned positions() const { return m_formation ? unsigned(m_formation->getPositions().count()) : 0; }
    // Without a record the bar is empty. With one, three entries follow the positions, so 6
    // positions give 9 cells; kindAt relies on the same 3.
    unsigned count() const override { return m_formation ? positions() + 3 : 0; }
    Kind kindAt(unsigned index) const override;
    PositionCell* cellFor(TableView* table, Kind kind, unsigned index) override;
    void openMatrix() override { getDelegate()->showMatrixView(); }
    void openPosition(unsigned index) override;

    Ref<otherFormation::FormationInfo> m_formation;
};
