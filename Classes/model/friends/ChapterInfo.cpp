/*
 * Copies table rows into the records of the friends' dungeon by column number, so the order of the
 * columns is fixed here.
 */
#include "model/friends/ChapterInfo.h"

namespace friends {

void BattleInfo::load(const TableRow& row) {
    m_id = row[0];
    m_chapterId = row[1];
    m_turnOrder = row[2];
    m_effect = row[3];
    m_sceneId = row[4];
    m_leaderId = row[5];
}

void DropInfo::load(const TableRow& row) {
    m_id = row[0];
    m_dropType = row[1];
    m_dropId = row[2];
}

// The battle and drop lists stay empty at this point; `FriendsModel::loadChapters` fills them by
// id.
void ChapterInfo::load(const TableRow& row) {
    m_id = row[0];
    m_name = row[1].text();
    m_turns = row[2];
    m_friendPos = row[3];
    m_unlockChapter = row[4];
    m_rushChapter = row[5];
    m_dropType = row[6];
    m_dropId = row[7];
    m_dropDetailsId = row[8];
    m_sceneId = row[9];
}

}  // namespace friends
