#pragma once

#include "scenes/game/common/PickerScreen.h"
#include "scenes/game/warrior/WarriorCell.h"

/// What the manor asks of a warrior; 0 asks for nothing.
struct ManorTask {
    uint32_t zone = 0, location = 0;
    int grade = 0;
};

/// A warrior with a box to tick. For the manor it tells his chance in place of his force.
class WarriorListCellSelect : public WarriorCell {
public:
    bool init() override;
    void setSelected(bool selected) override;
    void setManorData(const ManorTask& task);

private:
    void onSelectClick();

    bool m_isSelected = false;
    Member<MenuItem> m_pSelect{this, "m_pSelect"};
    Member<Label> m_pSkill{this, "m_pSkill"};
    Member<BitmapLabel> m_pChance{this, "m_pChance"};
    Callbacks m_callbacks{this, {{"onSelectClick", &WarriorListCellSelect::onSelectClick}}};
};

/// A list of which the player ticks one warrior.
class WarriorListSelectTable : public FiltableWarriorList {
public:
    static WarriorListSelectTable* create(Size size) {
        return eng::create<WarriorListSelectTable>(&WarriorListSelectTable::initWithSize, size);
    }

    /// Null also when the one that was ticked is no longer listed.
    warrior::WarriorCurInfo* getSelectedWarrior() const;
    void setSelectedWarrior(warrior::WarriorCurInfo* warrior) { m_selected = warrior; }
    void setManorData(std::optional<ManorTask> task) { m_manorTask = task; }
    void setSelectedCell(WarriorCell* cell, WarriorCell* tapped, bool keepOthers) override;

private:
    WarriorCell* rowFor(TableView* table, warrior::WarriorCurInfo* warrior) override;

    Ref<warrior::WarriorCurInfo> m_selected;
    std::optional<ManorTask> m_manorTask;
};

/// Lets the player pick one of his warriors:
///
///     auto picker = WarriorSelectPopup::create(eng::make<WishWarriorFilter>());
///     picker->m_delegate = this;
///     addChild(picker);
///
/// The answer comes once; it is null when he goes back or ticks nobody. The picker may be kept for later.
class WarriorSelectPopup : public PickerScreen {
public:
    /// Without a filter all warriors are offered.
    static WarriorSelectPopup* create(WarriorFilterDelegate* filter = nullptr) {
        return eng::create<WarriorSelectPopup>(&WarriorSelectPopup::initWithFilter, filter);
    }
    bool initWithFilter(WarriorFilterDelegate* filter);

    void setFilter(WarriorFilterDelegate* filter) { m_list->setFilter(filter); }
    /// Ticks him from the start.
    void setSelectedWarrior(warrior::WarriorCurInfo* warrior) { m_list->setSelectedWarrior(warrior); }
    /// The rows tell the chance of each warrior, unless the zone is below 0. The last number is not used.
    void setManorData(int zone, int location, int grade, int);

    eng::WeakRef<WarriorSelectDelegate> m_delegate;

private:
    void confirm() override;
    void cancel() override;

    Ref<WarriorListSelectTable> m_list;
};
