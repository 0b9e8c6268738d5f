#include "scenes/game/warrior/WarriorSelectPopup.h"

#include "managers/DataManager.h"
#include "model/skill/SkillModel.h"

using namespace warrior;

// --- a row ---

bool WarriorListCellSelect::init() {
    return WarriorCell::init() && addLayout(this, "SN_ui/ccb/sn_zhuanhun/SN_zhuanhun_liebiao_cell");
}

void WarriorListCellSelect::setSelected(bool selected) {
    m_isSelected = selected;
    selectIf(m_pSelect, selected);
}

void WarriorListCellSelect::onSelectClick() {
    const bool selects = !m_isSelected;
    // The tap has ended the look of a ticked box.
    selectIf(m_pSelect, m_isSelected);
    if (list()) list()->setSelectedCell(selects ? this : nullptr, this, selects);
}

void WarriorListCellSelect::setManorData(const ManorTask& task) {
    const SkillModel* skills = models()->getSkillModel();
    const WarriorBaseInfo* base = getWarrior()->getBaseInfo();
    const skill::Skill* skill = skills->getSkill(base->getSkillId());
    const uint32_t zone = skill ? skill->zone : 0;
    const skill::SkillZoneInfo* zoneInfo = skills->getSkillZoneInfo(zone);
    const int unmet = (task.zone && task.zone != zone) +
                      (task.location && task.location != base->getLocation()) +
                      (task.grade > base->getColorGrade());

    showIf(m_pFight->getParent(), false);
    showIf(m_pSkill->getParent(), true);
    setLabel(m_pSkill, zoneInfo ? zoneInfo->desc : "");
    setLabel(m_pChance, "%d%%", 100 - 20 * unmet);
}

// --- the list ---

WarriorCurInfo* WarriorListSelectTable::getSelectedWarrior() const {
    return m_warriors->contains(m_selected) ? m_selected.get() : nullptr;
}

WarriorCell* WarriorListSelectTable::rowFor(TableView* table, WarriorCurInfo* warrior) {
    auto row = table->reuseOrCreate<WarriorListCellSelect>();
    if (!row) return nullptr;
    row->setDelegate(this);
    row->setWarrior(warrior);
    if (m_manorTask) row->setManorData(*m_manorTask);
    if (warrior == m_selected)
        setSelectedCell(row, nullptr, false);
    else
        row->setSelected(false);
    return row;
}

void WarriorListSelectTable::setSelectedCell(WarriorCell* cell, WarriorCell* tapped, bool) {
    FiltableWarriorList::setSelectedCell(cell, tapped, false);
    m_selected = cell ? cell->getWarrior() : nullptr;
}

// --- the picker ---

bool WarriorSelectPopup::initWithFilter(WarriorFilterDelegate* filter) {
    if (!PickerScreen::init()) return false;
    m_list = WarriorListSelectTable::create(shortened(m_pContainer).size);
    m_list->setFilter(filter);
    m_pContainer->addChild(m_list);
    return true;
}

void WarriorSelectPopup::setManorData(int zone, int location, int grade, int) {
    if (zone < 0)
        m_list->setManorData(std::nullopt);
    else
        m_list->setManorData(ManorTask{uint32_t(zone), uint32_t(location), grade});
}

void WarriorSelectPopup::confirm() {
    if (m_delegate) m_delegate->setSelectedWarrior(m_list->getSelectedWarrior());
}

void WarriorSelectPopup::cancel() {
    if (m_delegate) m_delegate->setSelectedWarrior(nullptr);
}
