/*
 * Turns a type, id and count into a name, icon and optional colour by building a drop, reading its
 * RewardLook and letting the type choose the icon lookup.
 */
#include "scenes/game/common/gui/ListedReward.h"

#include "managers/ResourceManager.h"
#include "managers/Shortcuts.h"
#include "scenes/game/common/gui/RewardLook.h"

using namespace drop;

ListedReward ListedReward::of(uint32_t type, uint32_t id, uint32_t count) {
    const Drop* reward = Drop::create(type, id, count);
    const std::optional<RewardLook> look = RewardLook::of(reward);
    if (!look) return {};
    switch (type) {
        case kDropTypeItem:
        case kDropTypePkg:
            // A fragment is drawn as the item that it is.
            return {look->name, resources()->getItemIcon50PForList(int(id)), look->color};
        case kDropTypeEquip:
        case kDropTypeSoul:
        case kDropTypeWarrior:
            return {look->name, look->listIcon(), look->color};
        case kDropTypeCoin:
        case kDropTypePoint:
            // The name is the drop's own, but the picture is that of the item standing for the
            // amount.
            return {reward->getName(), resources()->getItemIcon50P(look->pictureId)};
        case kDropTypeVip:
        case kDropTypeAvatar:
        case kDropTypePet:
            // A pet's look does have a colour; it is left out here.
            return {look->name, look->listIcon()};
        default:
            // Other kinds stay empty even when they have a look, such as chi.
            return {};
    }
}
