/*
 * Lists the friends whose warrior could fill the friend's place of the selected chapter. When the
 * page is built, the player's own line-up is searched for the warriors he has and for those that
 * would complete a fate. Each "friends_get" event then compares the friends with these two sets,
 * writes the result as flags on the friend objects, sorts them and reloads the list. The rows read
 * the same flags, so they must be set before the reload. Choosing a friend stores him in the model
 * and goes back to the preparation page.
 */
#include "scenes/game/team/TeamFriends.h"

#include <algorithm>
#include <tuple>
#include <vector>

#include "model/formation/FormationModel.h"
#include "model/friends/FriendsModel.h"
#include "model/warrior/WarriorModel.h"

using namespace friends;

namespace {

constexpr const char* kRowLayout = "ui/ccb/team/teamFriendsListCell";

// Null if the friend has no warrior at the chapter's friend index; callers have to check.
const FriendWarrior* lentBy(const FriendInfo* info) {
    return info->getWarriorAtIndex(friendsDungeon()->getFriendIndex());
}

}  // namespace

// --- a row ---

bool TeamFriendsCell::init() {
    if (!TableCell::init() || !addLayout(this, kRowLayout)) return false;
    whenTapped(m_pBtnSelect, this, &TeamFriendsCell::callBackSelect);
    return true;
}

void TeamFriendsCell::setData(FriendInfo* info) {
    const FriendWarrior* lent = info ? lentBy(info) : nullptr;
    if (!lent) return;
    m_friend = info;
    auto* base = warriors()->getWarriorBaseByWID(lent->getWID());
    setLabel(m_pTTFName, info->getName());
    setLabel(m_pBMFFight, lent->getFight());
    fill(m_pNodeAvatorContainer, resources()->getWarriorIcon50PForList(int(lent->getAvatarID())));
    if (base) tint(m_pSpriteGrade, warriors()->getWarriorColorByColorGrade(base->getColorGrade()));
    m_pWarriorTypeMark->setWarriorInfo(base);

    // The states exclude one another in this order: tired, new, double. A friend who is both new
    // and double shows just the new mark, and the button works when none of the three applies.
    const bool isTired = info->getRanout(), isNew = !isTired && info->getNew();
    const bool isDouble = !isTired && !isNew && info->getDup();
    const bool isAvailable = !isTired && !info->getNew() && !info->getDup();
    showIf(m_pNodeNotDup, true);
    showIf(m_pNodeFate, info->getFate());
    showIf(m_pNodeRanout, isTired);
    showIf(m_pNodeNew, isNew);
    showIf(m_pNodeDup, isDouble);
    showIf(m_pNodeAvailable, isAvailable);
    enableIf(m_pBtnSelect, isAvailable);
}

// --- the list ---

bool TeamFriends::init() {
    if (!DLayer::init() || !addLayout(this, "ui/ccb/team/teamFriendsList")) return false;
    m_list = addList<TeamFriendsCell>(m_pNodeContainer, layoutSize(kRowLayout), m_friends,
                                      [this](TeamFriendsCell* cell, FriendInfo* info) {
                                          cell->setDelegate(this);
                                          cell->setData(info);
                                      });
    whenTapped(m_pDBtnCancel, this, &TeamFriends::callBackCancel);
    whenTapped(m_pBtnRule, this, &TeamFriends::callBackRule);
    // Fills both sets before onEnter asks for the friends, since updateView looks every lent
    // warrior up in them.
    collectWarriors();
    return true;
}

void TeamFriends::onEnter() {
    DLayer::onEnter();
    // Listens before it asks, so that the answer cannot come before the listener.
    friendsDungeon()->listenOnScene(this, &TeamFriends::updateView, "friends_get");
    friendsDungeon()->syncFriends();
}

/// Whoever stands in the friend's place stays at home.
void TeamFriends::collectWarriors() {
    constexpr uint8_t kPositions = 9;
    for (uint8_t i = 0; i < kPositions; ++i) {
        if (i == friendsDungeon()->getFriendIndex()) continue;
        const auto* position = lineUp()->getUnlockedPositionInfoByIndex(i);
        if (!position) continue;
        m_ownWarriors.insert(position->getWarriorId());
        // The id is noted in any case, but fates are looked up just for warriors the player
        // currently has information on.
        if (warriors()->getWarriorCurInfoByWID(position->getWarriorId()))
            collectFates(position->getWarriorId());
    }
}

// A friend lends a single warrior, so a fate counts only if exactly one partner is missing from
// the line-up. Of three partners with two in battle, the third is noted; with two missing, or
// none, nothing is.
void TeamFriends::collectFates(uint32_t warriorId) {
    eng::Array fates;
    warriors()->getWarriorFatesByWID(warriorId, &fates);
    for (const auto* fate : fates.each<warrior::FateInfo>()) {
        std::vector<uint32_t> missing;
        for (const auto* partner : fate->partnerIds->each<eng::Integer>())
            if (!lineUp()->isWarriorBattle(partner->getUnsigned())) missing.push_back(partner->getUnsigned());
        if (missing.size() == 1) m_fatePartners.insert(missing.front());
    }
}

void TeamFriends::updateView() {
    std::vector<FriendInfo*> rows;
    for (auto* info : friendsDungeon()->getFriends()->each<FriendInfo>()) {
        const FriendWarrior* lent = lentBy(info);
        // Friends without a warrior for this place get no row. The sort below relies on that, as
        // it reads the fight value of lentBy unchecked.
        if (!lent) continue;
        info->setFate(m_fatePartners.contains(lent->getWID()));
        info->setDup(m_ownWarriors.contains(lent->getWID()));
        info->setRanout(friendsDungeon()->isAssistToday(info));
        rows.push_back(info);
    }
    // Who can help, whose warrior the player has himself, new friends, and who has helped today.
    std::ranges::stable_sort(rows, {}, [](const FriendInfo* info) {
        // The lower tuple comes first, and false sorts before true, so a fate beats strength: in
        // group 0, a warrior of 300 with a fate gives (0, false, -300) and precedes one of 500
        // without, (0, true, -500). Group 1 ignores fates, and outside group 0 strength is 0, so
        // equal keys keep the model's order thanks to the stable sort.
        const int group = info->getRanout() ? 3 : info->getNew() ? 2 : info->getDup() ? 1 : 0;
        const int64_t fight = group == 0 ? int64_t(lentBy(info)->getFight()) : 0;
        return std::tuple(group, group != 1 && !info->getFate(), -fight);
    });
    // The list was built on this very array, so it is emptied and refilled, not replaced by a new
    // one.
    m_friends->clear();
    for (auto* info : rows) m_friends->add(info);
    showIf(m_pNodeNobody, rows.empty());
    m_list->reloadFromStart();
}

void TeamFriends::TeamFriendsCellSelected(TeamFriendsCell* cell) {
    // Stored before navigating, because the preparation page takes its friend from the model.
    friendsDungeon()->selectFriend(cell->getData());
    goTo(kTeamNavMake);
}

void TeamFriends::goTo(TeamNav target) {
    if (m_delegate) m_delegate->TeamNavigateTo(target);
}
