#pragma once

#include "core/Array.h"
#include "model/warrior/WarriorTypes.h"
#include "scenes/game/common/Screen.h"
#include "scenes/game/warrior/WarriorSelectDelegate.h"

class WarriorCell;

class WarriorSortDelegate {
public:
    virtual ~WarriorSortDelegate() = default;
    virtual void setSortList(warrior::WarriorSortType type) = 0;
};

/// How a row tells its list that the player has chosen it.
class WarriorListTableDelegate {
public:
    virtual ~WarriorListTableDelegate() = default;
    /// Null ends the choice. `keepOthers` leaves the former choice as it looks.
    virtual void setSelectedCell(WarriorCell* cell, WarriorCell* tapped, bool keepOthers) = 0;
};

/// A list of the player's warriors: those whom its filter lets through, the line-up first. A subclass makes
/// the rows, which are given anew whenever the warriors change.
class FiltableWarriorList : public DLayer, public WarriorListTableDelegate, public WarriorSortDelegate {
public:
    static constexpr Size kRowSize{640, 130};

    bool initWithSize(Size size) { return initWithRows(size, kRowSize); }
    void onEnter() override;
    void onExit() override;

    /// Counts from the next `updateView`. Null lets all through.
    void setFilter(WarriorFilterDelegate* filter) { m_filter = filter; }
    /// Also forgets the order that the player has chosen.
    void updateView();
    /// Fills the rows anew, and nothing else.
    void updateRows() { m_table->reloadData(); }
    void setSortList(warrior::WarriorSortType type) override;
    void setSelectedCell(WarriorCell* cell, WarriorCell* tapped, bool keepOthers) override;

    /// Turns round the order of equal warriors.
    bool m_bReverse = false;

protected:
    bool initWithRows(Size size, RowSize rowSize);
    virtual WarriorCell* rowFor(TableView* table, warrior::WarriorCurInfo* warrior) = 0;

    Ref<eng::Array> m_warriors = eng::Array::create();
    Ref<DList> m_table;

private:
    Ref<WarriorFilterDelegate> m_filter;
    Ref<WarriorCell> m_selectedCell;
};
