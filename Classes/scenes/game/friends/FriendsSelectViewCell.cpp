/*
 * Draws a friend with a tick box and reports each tap on the box to the delegate.
 */
#include "scenes/game/friends/FriendsSelectViewCell.h"

bool FriendsSelectViewCell::init() {
    if (!TableCell::init() || !addLayout(this, kLayout)) return false;
    whenTapped(m_pBtnCheck, this, &FriendsSelectViewCell::callBackCheck);
    return true;
}

void FriendsSelectViewCell::setSelected(bool selected) {
    m_selected = selected;
    selectIf(m_pBtnCheck, selected);
}

void FriendsSelectViewCell::setData(friends::FriendInfo* info) {
    if (!info) return;
    setLabel(m_pTTFName, info->getName());
    setLabel(m_pBMFLevel, info->getLevel());
    fill(m_pNodeAvatorContainer, resources()->getWarriorIcon50PForList(int(info->getAvatarID())));
}

void FriendsSelectViewCell::callBackCheck() {
    // The tick flips before the delegate hears of it, so a reload there has the last word on what
    // is shown.
    setSelected(!m_selected);
    if (m_delegate) m_delegate->FriendsSelectViewCellSelected(this);
}
