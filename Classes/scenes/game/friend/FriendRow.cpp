/*
 * Fills the labels that friend rows share from one player's record, putting his offline time into
 * words through `FriendModel`.
 */
#include "scenes/game/friend/FriendRow.h"

#include "model/partner/FriendModel.h"

void FriendRow::showPlayer(const partner::FriendBasic& player) {
    setLabel(m_pName, player.getName());
    setLabel(m_pLevel, player.getLevel());
    setLabel(m_pFight, player.getFight());
    setLabel(m_pTime, FriendModel::getStateString(player.getOffTime()));
}
