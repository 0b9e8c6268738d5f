/*
 * Fills fates and talents from table rows by fixed column numbers, and makes a talent's
 * description by putting its values into the text of column 3.
 */
#include "model/warrior/FateInfo.h"

#include "core/Format.h"
#include "core/Values.h"
#include "utils/Lang.h"

namespace warrior {

void FateInfo::load(const TableRow& row) {
    fateId = row[0];
    fateType = row[1];
    fateName = row[2].text();
    warriorId = row[3];
    // A partner number of 0 is an empty place and is left out, so the list may hold fewer than
    // four.
    for (size_t column : {4, 5, 6, 7})
        if (int32_t partner = row[column].key()) partnerIds->add(eng::Integer::create(partner));
    equipId = row[8];
    attackRate = row[9];
    defenceRate = row[10];
    hpRate = row[11];
}

void TalentInfo::load(const TableRow& row) {
    talentId = row[1];
    talentName = row[2].text();
    talentType = WarriorTalentType(row[4].value<int32_t>());
    buffId = row[5];
    talentParam1 = row[6];
    talentParam2 = row[7];
    talentValue = row[8];
    talentValue2 = row[9];

    // Called only for the two types that name a buff, and after buffId is read: with buffId 12 it
    // looks up "$buffname12".
    auto buffName = [&] { return Lang::getLocalString(eng::format("$buffname%d", buffId)); };
    if (talentType == kTalentTypeAttackBuff)
        talentDesc = eng::format(row[3], talentValue2, buffName());
    else if (talentType == kTalentTypeDebuffImmunity)
        talentDesc = eng::format(row[3], buffName());
    else
        talentDesc = eng::format(row[3], talentValue);
    // One that does not fit its values comes back as it was.
    if (talentDesc == row[3].text() && talentDesc.find('%') != std::string::npos) talentDesc.clear();
}

}  // namespace warrior
