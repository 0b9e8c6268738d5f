#pragma once

#include "model/alchemy/AlchemyTables.h"
#include "model/equip/EquipTypes.h"
#include "scenes/game/common/Screen.h"

/// Names a property by one of its marks; by none for a kind that it has no mark for.
class EquipTypeMark : public Node, public LayoutOwner {
public:
    static constexpr uint32_t kDressQuality = 19, kDressSkill = 20;

    void setEquipType(equip::EquipPropType type) { showOnly(m_pMarks, type); }
    /// The two lines that only dresses have take the marks below their numbers.
    void setEquipType(equip::TreasurePropType type) {
        const bool isDressLine = type == kDressQuality || type == kDressSkill;
        showOnly(m_pMarks, isDressLine ? type - 1 : uint32_t(type));
    }

protected:
    Members<Node, 21> m_pMarks{this, "m_pEquipType?", 1};
};

/// The same for the first seven properties.
class EquipPropertyType : public Node, public LayoutOwner {
public:
    void setEquipType(equip::EquipPropType type) { showOnly(m_pMarks, type); }
    /// It has no marks for pills.
    void setAlchemyType(alchemy::AlchemyPropType) {}

private:
    Members<Sprite, 7> m_pMarks{this, "m_pPropertyType", 0};
};

using EquipTypeMarkLoader = eng::LoaderOf<EquipTypeMark>;

/// It is not among the shared loaders: `addLayout(this, name, {equipTypeMarkLoader()})`.
inline OwnLoader equipTypeMarkLoader() {
    return loaderOf<EquipTypeMark>("EquipTypeMark");
}
