/*
 * Fills the player's table records from rows by column position, so the order of the columns in
 * the data files is fixed by the indices here. Privileges and the campaign event also take server
 * data: a privilege gets its id, text and type bits from the table and becomes enabled only
 * through grant.
 */
#include "model/user/UserTables.h"

#include "core/Geometry.h"
#include "core/Text.h"

namespace user_zelk {

void UserBase::load(const TableRow& row) {
    m_userLv = row[0];
    m_maxExp = row[1];
    m_totalExp = row[2];
    m_maxPower = row[3];
    m_maxEndu = row[4];
}

void UserUpAward::load(const TableRow& row) {
    m_userLv = row[0];
    m_coins = row[1];
    m_points = row[2];
    m_unlockPosNum = row[3];
}

void VipInfo::load(const TableRow& row) {
    // Keeps a product with the ratio from falling just short of a whole number.
    constexpr double kRatioMargin = 1e-7f;
    // The short form of the table ends with the price.
    constexpr size_t kColumnsWithPrice = 9;

    m_vipLv = row[0];
    m_point = row[1];
    // The table holds a backslash and an "n" as two characters where the text breaks.
    m_vipDesc = eng::replaceAll(row[2], "\\n", "\n");
    // Without a price column ten points count as one unit of money: 300 points give 30.
    m_rmb =
        row.size() == kColumnsWithPrice ? row[8].value<uint32_t>() : eng::toUnsigned(float(m_point) * 0.1f);
    m_addPowerCountMax = row[3];
    m_prestigeRatio = float(row[4].value<double>() + kRatioMargin);
    m_vipItemId = row[5];
    m_vipBoxId = row[6];
    m_pvpMax = row[7];
    m_practiseMax = row[8];
    m_friendsMax = row[9];
    m_teamResetMax = row[10];
}

void FirstPunchInfo::load(const TableRow& row) {
    m_index = row[0];
    m_type = row[1];
    m_id = row[2];
    m_num = row[3];
}

void Privilege::load(const TableRow& row) {
    m_id = row[0];
    m_content = row[1].text();
    size_t column = 2;
    // Columns 2 to 5 are flags in exactly this order; 1, 0, 1, 0 gives 1 | 4 = 5.
    for (auto type : {kPrivilegeAutoEnhance, kPrivilegeRush, kPrivilegeOnceMore, kPrivilegeBattleSpeed})
        if (row[column++].value<int>()) m_type |= type;
}

void Privilege::grant(JsonView privilege) {
    m_enabled = true;
    privilege["endTs"].to(m_endTs);
}

void ExporeActivityInfo::load(JsonView activity) {
    activity["exploreActivityId"].to(m_id);
    activity["activityMid"].to(m_mapId);
    activity["isGetAward"].to(m_awardState);
    activity["startTs"].to(m_startTs);
    activity["endTs"].to(m_endTs);
}

// Replaces all five values, whereas load goes by the members of the JSON object.
void ExporeActivityInfo::set(int32_t id, uint32_t mapId, uint32_t awardState, uint32_t startTs,
                             uint32_t endTs) {
    m_id = id;
    m_mapId = mapId;
    m_awardState = awardState;
    m_startTs = startTs;
    m_endTs = endTs;
}

}  // namespace user_zelk
