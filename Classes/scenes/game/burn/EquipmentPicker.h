#pragma once

#include "scenes/game/common/PickerScreen.h"

/// The frame of a picker whose lists lie under tabs.
class EquipmentPicker : public PickerScreen {
public:
    bool init() override;

protected:
    /// Of a list.
    Size pageSize() const { return shortened(m_pContainer).size; }
    /// The player's equipment, a tab for each kind. The picker says how it titles the treasures.
    std::vector<Tab> equipmentTabs(const char* treasures) const;
    void addPages(const std::vector<Tab>& pages);

private:
    Member<Node> m_pTabContainer{this, "m_pTabContainer"};
    Member<Node> m_pTitleHero{this, "m_pTitleHero"};
};
