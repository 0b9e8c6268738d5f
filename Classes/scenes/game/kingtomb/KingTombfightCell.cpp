#include "scenes/game/kingtomb/KingTombfightCell.h"

#include "graphics/ShaderCache.h"
#include "managers/DataManager.h"
#include "model/formation/FormationModel.h"
#include "model/user/UserInfo.h"
#include "model/user/UserModel.h"

// --- either side ---

void KingTombfightCell::showFighter(Side side, const std::string& name, uint32_t level, uint32_t avatarId,
                                    bool isDead) {
    setLabel(m_names[side], name);
    setLabel(m_levels[side], level);
    showLevel(side, true);
    Sprite* head = avatarId ? resources()->getWarriorIcon50PForDetail(int(avatarId)) : nullptr;
    // The two look at each other.
    if (head && side == kEnemy) head->setScaleX(-head->getScaleX());
    if (head && isDead)
        head->setShaderProgram(eng::ShaderCache::sharedShaderCache()->programForKey("shader_mask_gray"));
    fill(m_heads[side], head);
    showIf(m_faces[side], !head);
    showIf(m_winMarks[side], isDead);
}

/// With its caption.
void KingTombfightCell::showLevel(Side side, bool shown) {
    if (m_levels[side]) showIf(m_levels[side]->getParent(), shown);
}

void KingTombfightCell::showFighter(Side side, const kingTomb::userData& fighter) {
    showFighter(side, fighter.getName(), fighter.getLv(), fighter.getSid(), fighter.getDie());
}

void KingTombfightCell::showNobody(Side side) {
    setLabel(m_names[side], "");
    showLevel(side, false);
    fill(m_heads[side], nullptr);
    showIf(m_faces[side], true);
    showIf(m_winMarks[side], false);
}

// --- a place for a tomb ---

void KingTombfightCell::setMyData() {
    showFighter(kOwn, player()->getUserName(), player()->getUserLv(),
                models()->getFormationModel()->getFormationLeaderDressId(), false);
    offerChange(false, false);
}

void KingTombfightCell::setAttackData(const kingTomb::userData* fighter, bool mayChange) {
    if (!fighter) return isActivate(true);
    showFighter(kOwn, *fighter);
    offerChange(false, mayChange);
}

void KingTombfightCell::isActivate(bool enable) {
    showNobody(kOwn);
    offerChange(true, enable);
}

void KingTombfightCell::setEnemyData(const kingTomb::userData* fighter) {
    fighter ? showFighter(kEnemy, *fighter) : showNobody(kEnemy);
}

void KingTombfightCell::offerChange(bool isEmpty, bool mayChange) {
    showIf(m_pAddFriendBtn, mayChange);
    enableIf(m_pAddFriendBtn, mayChange);
    showIf(m_pClickImg, isEmpty && mayChange);
}

void KingTombfightCell::addFriendCallBack() {
    if (m_delegate) m_delegate->addAttack(m_index);
}

// --- a fight of the guild war ---

void KingTombfightCell::setFight(const guildwar::MatchInfo::Fight& fight) {
    using guildwar::Winner;
    showFighter(kOwn, fight.left.name, fight.left.level, fight.left.wid, false);
    showFighter(kEnemy, fight.right.name, fight.right.level, fight.right.wid, false);
    showIf({m_winMarks[kOwn], m_pEnemyLoseImg}, fight.winner == Winner::Left);
    showIf({m_winMarks[kEnemy], m_pLoseImg}, fight.winner == Winner::Right);
}
