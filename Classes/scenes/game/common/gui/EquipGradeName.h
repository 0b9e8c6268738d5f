// Nothing here shows this; it stays for the phone.
#pragma once

#include "scenes/game/common/Screen.h"

/// The name and level of a piece of equipment beside the colour of its grade. A screen that places it brings
/// a loader for it.
class EquipGradeName : public Node, public LayoutOwner {
public:
    void setInfo(std::string_view name, uint16_t level, eng::Color3 color) {
        setLabel(m_pName, name);
        setLabel(m_pLevel, level);
        tint(m_pGrade, color);
    }

private:
    Member<Sprite> m_pGrade{this, "m_pGrade"};
    Member<Label> m_pName{this, "m_pName"};
    Member<BitmapLabel> m_pLevel{this, "m_pLevel"};
};
