/*
 * Fills the two sides of a cell, for a tomb or for a guild war. Both uses meet in showFighter,
 * which sets name, level and head; the tomb's calls reach it through place, which adds the default
 * face and the mark of the dead, while showNobody resets a side. A tap on the add button goes to
 * the delegate with the cell's index.
 */
#include "scenes/game/kingtomb/KingTombfightCell.h"

#include "graphics/ShaderCache.h"
#include "model/formation/FormationModel.h"
#include "model/user/UserInfo.h"
#include "model/user/UserModel.h"

namespace {

Sprite* headOf(uint32_t avatarId) {
    // An avatar id of 0 means that there is no head, and callers must cope with null.
    return avatarId ? resources()->getWarriorIcon50PForDetail(int(avatarId)) : nullptr;
}

}  // namespace

void KingTombfightCell::showFighter(Side side, std::string_view name, uint32_t level, Sprite* head) {
    setLabel(m_names[side], name);
    setLabel(m_levels[side], level);
    fill(m_heads[side], head);
}

// --- a place for a tomb ---

void KingTombfightCell::place(Side side, std::string_view name, uint32_t level, uint32_t avatarId,
                              bool isDead) {
    Sprite* head = headOf(avatarId);
    // The two look at each other.
    if (head && side == kEnemy) head->setScaleX(-head->getScaleX());
    // The dead keep their picture, only in grey, and get the mark below as well.
    if (head && isDead)
        head->setShaderProgram(eng::ShaderCache::sharedShaderCache()->programForKey("shader_mask_gray"));
    showFighter(side, name, level, head);
    // The default face fills the gap when there is no head to show.
    showIf(m_faces[side], !head);
    showIf(m_winMarks[side], isDead);
}

void KingTombfightCell::place(Side side, const kingTomb::userData& fighter) {
    place(side, fighter.getName(), fighter.getLv(), fighter.getSid(), fighter.getDie());
}

void KingTombfightCell::showNobody(Side side) {
    setLabel(m_names[side], "");
    setLabel(m_levels[side], "");
    fill(m_heads[side], nullptr);
    showIf(m_faces[side], true);
    showIf(m_winMarks[side], false);
}

void KingTombfightCell::setMyData() {
    place(kOwn, player()->getUserName(), player()->getUserLv(), lineUp()->getFormationLeaderDressId());
    // The player's own place can't be given to somebody else.
    enableIf(m_pAddFriendBtn, false);
    showIf(m_pClickImg, false);
}

void KingTombfightCell::setAttackData(const kingTomb::userData* fighter, bool mayChange) {
    // No fighter means an open place: isActivate clears the side and offers the button.
    if (!fighter) return isActivate(true);
    place(kOwn, *fighter);
    enableIf(m_pAddFriendBtn, mayChange);
    showIf(m_pClickImg, false);
}

void KingTombfightCell::isActivate(bool enable) {
    // Clears the side whether the place opens or closes, so a caller that wants a fighter here
    // must set him afterwards.
    showNobody(kOwn);
    enableIf(m_pAddFriendBtn, enable);
    showIf({m_pAddFriendBtn, m_pClickImg}, enable);
}

void KingTombfightCell::setEnemyData(const kingTomb::userData* fighter) {
    fighter ? place(kEnemy, *fighter) : showNobody(kEnemy);
}

void KingTombfightCell::addFriendCallBack() {
    if (m_delegate) m_delegate->addAttack(m_index);
}

// --- a fight of the guild war ---

void KingTombfightCell::setFight(const guildwar::MatchInfo::Fight& fight) {
    using guildwar::Winner;
    showFighter(kOwn, fight.left.name, fight.left.level, headOf(fight.left.wid));
    showFighter(kEnemy, fight.right.name, fight.right.level, headOf(fight.right.wid));
    // A win on the left shows the left win mark and the right lose mark, and the next line does
    // the reverse. With any other result all four stay hidden.
    showIf({m_winMarks[kOwn], m_pEnemyLoseImg}, fight.winner == Winner::Left);
    showIf({m_winMarks[kEnemy], m_pLoseImg}, fight.winner == Winner::Right);
}
