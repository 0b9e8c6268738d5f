#pragma once

#include "model/alchemy/AlchemyCurInfo.h"
#include "scenes/game/common/Screen.h"

/// Names what a pill raises by one of its marks; by none for a property that no pill has.
class AlchemyPropertyType : public Node, public LayoutOwner {
public:
    void setAlchemyType(alchemy::AlchemyPropType type) { showOnly(m_pPropertyTypes, int64_t(type) - 1); }

private:
    Members<Sprite, 14> m_pPropertyTypes{this, "m_pPropertyType?", 0};
};

/// It is not among the shared loaders: `addLayout(this, name, {alchemyPropertyTypeLoader()})`.
inline OwnLoader alchemyPropertyTypeLoader() {
    return loaderOf<AlchemyPropertyType>("AlchemyPropertyType");
}

/// What a pill raises by its mark, and by how much, such as "+20" or "+1.50%".
void showPillProperty(AlchemyPropertyType* mark, Node* label, alchemy::AlchemyPropType type, float value);
/// The same for the pill's present level.
void showPillProperty(AlchemyPropertyType* mark, Node* label, const alchemy::AlchemyCurInfo* pill);

/// Red pills have neither a level nor a property that counts.
inline bool isRedPill(const alchemy::AlchemyCurInfo* pill) {
    constexpr uint32_t kRedPillGrade = 5;
    return pill->getGrade() == kRedPillGrade;
}
