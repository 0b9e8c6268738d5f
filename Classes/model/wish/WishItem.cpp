/*
 * Compares VIP levels; reaching the slot's level exactly unlocks it.
 */
#include "model/wish/WishItem.h"

#include "model/user/UserModel.h"

bool wish::WishItem::isUnlocked() const {
    return player()->getVipLevel() >= m_vipLevel;
}
