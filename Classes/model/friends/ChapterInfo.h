#pragma once

#include <string>

#include "model/ValueObjcet.h"

namespace friends {

/// One stage of a chapter.
class BattleInfo : public ValueObjcet {
public:
    void load(const TableRow& row);

    uint32_t getID() const { return m_id; }
    uint32_t getChapterID() const { return m_chapterId; }
    uint32_t getTurnOrder() const { return m_turnOrder; }
    uint32_t getSceneID() const { return m_sceneId; }
    uint32_t getEffect() const { return m_effect; }
    /// The warrior who leads the enemies.
    uint32_t getLeaderID() const { return m_leaderId; }

private:
    uint32_t m_id = 0, m_chapterId = 0, m_turnOrder = 0, m_sceneId = 0, m_effect = 0, m_leaderId = 0;
};

/// One reward that a chapter may give.
class DropInfo : public ValueObjcet {
public:
    void load(const TableRow& row);

    /// Shared by all rewards of a chapter.
    uint32_t getID() const { return m_id; }
    uint32_t getDropType() const { return m_dropType; }
    uint32_t getDropID() const { return m_dropId; }

private:
    uint32_t m_id = 0, m_dropType = 0, m_dropId = 0;
};

/// A chapter of the friends' dungeon.
class ChapterInfo : public ValueObjcet {
public:
    void load(const TableRow& row);

    uint32_t getID() const { return m_id; }
    const std::string& getName() const { return m_name; }
    /// The battles of a run.
    uint32_t getTurns() const { return m_turns; }
    /// Where the lent warrior stands, from 1.
    uint32_t getFriendPos() const { return m_friendPos; }
    uint32_t getUnlockChapter() const { return m_unlockChapter; }
    /// Who has cleared that chapter may sweep this one.
    uint32_t getRushChapter() const { return m_rushChapter; }
    // The main reward.
    uint32_t getDropType() const { return m_dropType; }
    uint32_t getDropID() const { return m_dropId; }
    uint32_t getDropDetailsID() const { return m_dropDetailsId; }
    uint32_t getSceneID() const { return m_sceneId; }
    eng::Array* getBattleList() const { return m_battles; }
    eng::Array* getDropList() const { return m_drops; }

    bool getIsUnlock() const { return m_isUnlock; }
    void unlock() { m_isUnlock = true; }
    bool getCanRush() const { return m_canRush; }
    void allowRush() { m_canRush = true; }
    /// Today.
    bool getIsDone() const { return m_isDone; }
    void setIsDone(bool isDone) { m_isDone = isDone; }

private:
    std::string m_name;
    uint32_t m_id = 0, m_turns = 0, m_friendPos = 0, m_unlockChapter = 0, m_rushChapter = 0;
    uint32_t m_dropType = 0, m_dropId = 0, m_dropDetailsId = 0, m_sceneId = 1;
    eng::Ref<eng::Array> m_battles = eng::Array::create(), m_drops = eng::Array::create();
    bool m_isUnlock = false, m_canRush = false, m_isDone = false;
};

}  // namespace friends
