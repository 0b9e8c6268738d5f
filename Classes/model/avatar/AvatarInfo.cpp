/*
 * Fills a dress's table description and the player's record of an owned dress. The owned record
 * finds its description through AvatarModel by id, so the dress table has to be loaded first.
 */
#include "model/avatar/AvatarInfo.h"

#include "managers/DataManager.h"
#include "model/avatar/AvatarModel.h"

namespace avatar {

void AvatarBaseInfo::load(const TableRow& row) {
    m_id = row[0];
    m_name = row[1].text();
    m_warriorId = row[2];
    m_dressType = row[3];
    m_dressValue = row[4];
    // Columns 5 to 8 are not read.
    m_desc = row[9].text();
    m_dressMark = row[10];
    m_changesBasicData = row[11].value<int>() != 0;
    m_dressGrade = row[12];
    m_hp = row[13];
    m_hpGrowth = row[14];
    m_attack = row[15];
    m_attackGrowth = row[16];
    m_defence = row[17];
    m_defenceGrowth = row[18];
    m_speed = row[19];
    m_skillId = row[20];
}

AvatarInfo* AvatarInfo::create(uint32_t dressId) {
    auto* dress = create();
    dress->m_id = dressId;
    dress->m_base = models()->getAvatarModel()->getAvatarBaseInfoById(dressId);
    return dress;
}

void AvatarInfo::parseInfo(JsonView dress) {
    dress["id"].to(m_id);
    dress["lv"].to(m_level);
    // The lookup follows the id, so a record that is filled again gets the description of its new
    // dress.
    m_base = models()->getAvatarModel()->getAvatarBaseInfoById(m_id);
}

}  // namespace avatar
