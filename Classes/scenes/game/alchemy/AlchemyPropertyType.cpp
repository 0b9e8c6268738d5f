/*
 * Shows a property's mark and writes its value in the form that the type calls for; the overload
 * for a pill gets the value from the model first.
 */
#include "scenes/game/alchemy/AlchemyPropertyType.h"

#include "model/alchemy/AlchemyModel.h"

using namespace alchemy;

void showPillProperty(AlchemyPropertyType* mark, Node* label, AlchemyPropType type, float value) {
    constexpr AlchemyPropType kLastAmount = 4, kLastRate = 10, kLastType = 14;
    if (mark) mark->setAlchemyType(type);
    showIf({mark, label}, type <= kLastType);
    // Type 3 with 20 gives "+20", type 6 with 1.5 gives "+1.50%".
    if (type >= 1 && type <= kLastAmount) setLabel(label, "+%d", eng::toUnsigned(value));
    if ((type > kLastAmount && type <= kLastRate) || type == kLastType) setLabel(label, "+%.2f%%", value);
}

void showPillProperty(AlchemyPropertyType* mark, Node* label, const AlchemyCurInfo* pill) {
    float value = 0;
    pills()->getAlchemyProp(pill, value);
    showPillProperty(mark, label, pill->getBaseInfo()->getAlchemyPropType(), value);
}
