/*
 * Runs the friends' dungeon: it builds the chapters from three tables, lays the server's state
 * over them and steers a run. `syncDungeon` asks for that state, and `parseDungeon` stores it,
 * restores the selected chapter, marks the chapters and posts the change. With a chapter and then
 * a friend selected, `friendGoAndResetIfNeeded` resets, sweeps or fights. The chapters must be
 * loaded before the first answer, because the marks are kept on them.
 */
#include "model/friends/FriendsModel.h"

#include <algorithm>

#include "core/Log.h"
#include "core/Values.h"
#include "managers/DataManager.h"
#include "model/ErrorTipModel.h"
#include "model/user/UserModel.h"
#include "model/warrior/WarriorModel.h"
#include "network/HttpClient.h"
#include "utils/Saturate.h"

using namespace friends;

namespace {

constexpr std::string_view kDungeonChanged = "friends_dungeon";

/// Players without a VIP level have the limits of level 1.
user_zelk::VipInfo* vipLimits() {
    return models()->getUserModel()->getVipInfoByVipLevel(std::max<uint32_t>(player()->getVipLevel(), 1));
}

}  // namespace

FriendsModel* friendsDungeon() {
    return models()->getFriendsModel();
}

bool FriendsModel::init() {
    loadChapters();
    return Model::init();
}

// The drops and battles are read into local lists, from which each chapter picks its own: drops by
// its details id, battles by its chapter id. The order of a chapter's battles matters, since
// `getBattleName` takes them by index.
void FriendsModel::loadChapters() {
    eng::Array drops, battles;
    loadRecords<DropInfo>("data/friend_dungeon/team_drop", drops);
    loadRecords<BattleInfo>("data/friend_dungeon/team_battle", battles);
    loadRecords<ChapterInfo>("data/friend_dungeon/team_chapter", m_chapters);
    for (auto* chapter : m_chapters.each<ChapterInfo>()) {
        chapter->getDropList()->refill<DropInfo>(
            &drops, [=](auto* drop) { return drop->getID() == chapter->getDropDetailsID(); });
        chapter->getBattleList()->refill<BattleInfo>(
            &battles, [=](auto* battle) { return battle->getChapterID() == chapter->getID(); });
    }
}

void FriendsModel::reset() {
    forgetDone();
    Model::reset();
}

void FriendsModel::forgetDone() {
    for (auto* chapter : m_chapters.each<ChapterInfo>()) chapter->setIsDone(false);
}

void FriendsModel::getChapters(eng::Array* list) const {
    copyRecords(m_chapters, list);
}

ChapterInfo* FriendsModel::getChapterByID(uint32_t id) const {
    return m_chapters.find<ChapterInfo>([=](auto* chapter) { return chapter->getID() == id; });
}

void FriendsModel::syncDungeon() {
    // Done marks and the reset count hold for one day, so a state from an earlier day is requested
    // anew.
    if (isDungeonOfToday()) return postNotification(kDungeonChanged);
    gameServer()->FriendDungeon();
}

uint32_t FriendsModel::getResetRest() const {
    uint32_t allowed = vipLimits() ? vipLimits()->getTeamResetMax() : 0;
    // With 3 resets allowed and 1 used, 2 are left.
    return excess(allowed, m_dungeon->getResetCount());
}

uint32_t FriendsModel::getFriendsMax() const {
    return vipLimits() ? vipLimits()->getFriendsMax() : 0;
}

bool FriendsModel::isFriendsFull() const {
    // Without limits `getFriendsMax` gives 0, which would make any count look full; the first test
    // prevents that.
    return vipLimits() && getFriendsCount() >= getFriendsMax();
}

// Also shows the tip when the list is full, so it suits a player's action rather than a silent
// check.
bool FriendsModel::lacksRoom() const {
    const bool isFull = isFriendsFull();
    if (isFull) models()->getErrorTipModel()->showErrorTips("4403");
    return isFull;
}

// --- a run ---

void FriendsModel::setSelectedChapter(ChapterInfo* chapter) {
    // The chapter is remembered when the selection ends, so that `getBattleName` can still name
    // the leader of its last battle.
    if (!chapter && m_selectedChapter) m_lastChapter = m_selectedChapter;
    m_selectedChapter = chapter;
    if (!chapter) return;
    // If the run already has a warrior at the friend's place, that one is taken as the lent
    // warrior again.
    if (auto* lent = m_dungeon->getWarriors()->get<DungeonWarrior>(chapter->getFriendPos()))
        m_dungeon->setFriendWarrior(lent);
}

uint32_t FriendsModel::getFriendIndex() const {
    uint32_t position = m_selectedChapter ? m_selectedChapter->getFriendPos() : 0;
    // Pairs the positions: 1 and 2 give 0, 3 and 4 give 1, 5 and 6 give 2. `getWarriorAtIndex`
    // then takes the front warrior for an odd index and the back one for an even index.
    return position / 2 + position % 2 - 1;
}

// Select the chapter first, because its friend position decides which of the two warriors is
// borrowed. Null clears both the friend and the warrior.
void FriendsModel::selectFriend(const FriendInfo* info) {
    m_dungeon->setFriendID(info ? info->getFriendID() : 0);
    m_dungeon->setFriendWarrior(info ? info->getWarriorAtIndex(getFriendIndex()) : nullptr);
    postNotification(kDungeonChanged);
}

bool FriendsModel::isAssistToday(const FriendInfo* info) const {
    return info && m_dungeon->hasAssistedToday(info->getFriendID());
}

void FriendsModel::friendGo() {
    auto* lent = m_dungeon->getFriendWarrior();
    if (!lent || !m_selectedChapter) return;
    std::vector<Json::Value> buffs;
    // A warrior without items adds a null entry, so there is one entry for each warrior.
    for (auto* warrior : m_dungeon->getWarriors()->each<DungeonWarrior>())
        buffs.push_back(warrior->getBuffJson());
    gameServer()->goFriendDungeonBattle(m_selectedChapter->getID(), m_dungeon->getFriendID(),
                                        int(lent->getWID()), buffs);
}

void FriendsModel::friendGoAndResetIfNeeded() {
    // Left behind when the server refused a battle of an earlier run.
    m_buffItems.clear();
    if (!m_dungeon->getFriendWarrior() || !m_selectedChapter) return;
    // Done comes before sweeping: a finished chapter has to be reset first, even if it may be
    // swept. With no resets left nothing is sent. After a reset, `resetDungeon` calls this method
    // again.
    if (m_selectedChapter->getIsDone()) {
        if (getResetRest() > 0) gameServer()->resetFriendDungeon(m_selectedChapter->getID());
    } else if (m_selectedChapter->getCanRush()) {
        gameServer()->rushFriendDungeonBattle(m_selectedChapter->getID(), m_dungeon->getFriendID());
    } else {
        friendGo();
    }
}

std::string FriendsModel::getBattleName() const {
    if (!m_isInTeam) return "";
    BattleInfo* battle = nullptr;
    // Progress counts from 1, so stage 1 is index 0. Once the run is over and nothing is selected,
    // the last battle of the remembered chapter is used.
    if (m_selectedChapter)
        battle = m_selectedChapter->getBattleList()->at<BattleInfo>(m_dungeon->getOngoingProgress() - 1);
    else if (m_lastChapter)
        battle = eng::as<BattleInfo>(m_lastChapter->getBattleList()->last());
    auto* leader = battle ? warriors()->getWarriorBaseByWID(battle->getLeaderID()) : nullptr;
    return leader ? leader->getWarriorName() : "";
}

// --- answers ---

void FriendsModel::parseDungeon(JsonView dungeon) {
    // Clears the marks of an earlier day before `markChapters` sets today's. The test has to come
    // before the new time is noted below.
    if (!isDungeonOfToday()) forgetDone();
    m_dungeon->load(dungeon);
    // Id 0 means that no run is under way. An id that the table lacks leaves the selection alone.
    if (m_dungeon->getOngoingID() == 0)
        setSelectedChapter(nullptr);
    else if (auto* chapter = getChapterByID(m_dungeon->getOngoingID()))
        setSelectedChapter(chapter);
    // Comes after the selection, which may have set a lent warrior from the run.
    if (m_dungeon->getFriendID() == 0) m_dungeon->setFriendWarrior(nullptr);
    markChapters();
    m_dungeonTime.note();
    postNotification(kDungeonChanged);
}

void FriendsModel::markChapters() {
    // Held in 64 bits so that adding 1 cannot wrap to 0.
    uint64_t cleared = m_dungeon->getMaxClear();
    for (auto* chapter : m_chapters.each<ChapterInfo>()) {
        // With 5 as the highest cleared chapter, those up to 6 open, and those whose rush chapter
        // is at most 5 may be swept. With nothing cleared, only the first chapter in the table
        // opens.
        if (cleared ? chapter->getID() <= cleared + 1 : chapter == m_chapters.first()) chapter->unlock();
        if (cleared && chapter->getRushChapter() <= cleared) chapter->allowRush();
    }
    for (auto* id : m_dungeon->getTodayList()->each<eng::Integer>())
        if (auto* chapter = getChapterByID(id->getUnsigned())) chapter->setIsDone(true);
}

void FriendsModel::resetDungeon(JsonView request) {
    auto* chapter = getChapterByID(request["id"]);
    if (chapter) chapter->setIsDone(false);
    // The run that follows may be refused: this one is paid.
    m_dungeon->countReset();
    postNotification(kDungeonChanged);
    // If another chapter was selected meanwhile, the reset still counts but no battle starts.
    if (!chapter || m_selectedChapter != chapter) return eng::log("chapter id mismatch");
    // The done mark is gone by now, so this goes on to a sweep or a battle instead of another
    // reset.
    friendGoAndResetIfNeeded();
}
