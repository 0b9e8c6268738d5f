/*
 * Turns a gift into a reward look and copies its name, count and icon into a box.
 */
#include "scenes/game/account/FirstRechargeGift.h"

#include "model/user/UserTables.h"
#include "scenes/game/common/gui/ItemBox.h"
#include "scenes/game/common/gui/RewardLook.h"

using Picture = RewardLook::Picture;

std::optional<int> showFirstRechargeGift(ItemBox* box, const user_zelk::FirstPunchInfo* gift) {
    if (!box || !gift) return {};
    // Every early return comes before the box is touched, and gives no grade.
    if (gift->getType() != drop::kDropTypeItem && gift->getType() != drop::kDropTypeEquip) return {};
    auto look = RewardLook::of(drop::Drop::create(gift->getType(), gift->getID(), gift->getNum()));
    if (!look) return {};

    setLabel(box->getName(), look->name);
    setLabel(box->getCount(), gift->getNum());
    showIf(box->getPieceIcon(), look->picture == Picture::Fragment);
    // Whatever is not an item takes the equipment icon, fragments included; those also get the
    // piece mark above.
    fill(box->getContainer(), look->picture == Picture::Item ? resources()->getItemIcon30P(look->pictureId)
                                                             : resources()->getEquipIcon30P(look->pictureId));
    return look->grade;
}
