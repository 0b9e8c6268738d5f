/*
 * Keeps the number the player owns apart from the number he has put in, and tells observers when
 * either changes. The factories for a warrior and for souls build on the one for a base record and
 * then set what differs. A listener can tell one more piece from a corrected number, since the two
 * post different notifications. In the end DestinyOffer turns the numbers into JSON.
 */
#include "scenes/game/destiny/DestinyWarriorData.h"

#include "managers/Shortcuts.h"
#include "model/formation/FormationModel.h"
#include "model/warrior/WarriorModel.h"

using namespace warrior;

DestinyWarriorData* DestinyWarriorData::create(WarriorBaseInfo* base, bool isWarrior) {
    auto data = eng::create<DestinyWarriorData>();
    data->m_isWarrior = isWarrior;
    // Without a base record the id and the count stay 0, so add() does nothing until a count is
    // set.
    if (!base) return data;
    data->m_id = base->getWarriorId();
    data->m_name = base->getWarriorName();
    data->m_grade = base->getColorGrade();
    data->m_color = warriors()->getWarriorColorByWid(data->m_id);
    data->m_avatarId = avatarIdOf(base, 0);
    return data;
}

DestinyWarriorData* DestinyWarriorData::create(WarriorCurInfo* warrior) {
    auto data = create(warrior->getBaseInfo());
    data->m_avatarId = warrior->getAvatarId();
    data->m_count = 1;
    return data;
}

DestinyWarriorData* DestinyWarriorData::create(SoulInfo* souls) {
    auto data = create(souls->getBaseInfo(), false);
    data->m_count = souls->getNum();
    return data;
}

void DestinyWarriorData::setCount(uint32_t count) {
    m_count = count;
    postNotification("destiny warrior update");
}

void DestinyWarriorData::fixAdd(int32_t added) {
    m_added = added;
    postNotification("destiny warrior update");
}

void DestinyWarriorData::add() {
    // With 3 owned and 3 put in nothing remains, and no notification is posted.
    if (getRemain() <= 0) return;
    if (m_isWarrior && lineUp()->isWarriorBattle(m_id)) return tip("DestinyEnrolledUnitError");
    ++m_added;
    postNotification("destiny warrior add");
}

DestinyOffer::DestinyOffer(const eng::Array* candidates) {
    for (auto* data : candidates->each<DestinyWarriorData>()) {
        if (data->getAdded() <= 0) continue;
        if (data->getIsWarrior()) {
            // A warrior goes in by id alone, while souls need their number: 5 souls of warrior 12
            // become {"wid": 12, "num": 5}.
            warriors.append(data->getID());
        } else {
            Json::Value stack;
            stack["wid"] = data->getID();
            stack["num"] = data->getAdded();
            souls.append(stack);
        }
    }
}
