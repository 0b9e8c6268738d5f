/*
 * Sends requests to change a warrior's dress and works the dresses' values into the warrior's base
 * record. Both dressUp methods rely on findWearer to pass over warriors who are not owned or
 * already wear the dress. The values go through changeWarriorBasicValueByDress into
 * WarriorBaseInfo, not into the player's own warrior, and stay there until another dress
 * overwrites them or setWarriorDefaultBasicData restores the defaults.
 */
#include "core/Log.h"
#include "managers/DataManager.h"
#include "model/avatar/AvatarModel.h"
#include "model/warrior/WarriorModel.h"
#include "network/HttpClient.h"

using namespace warrior;

void WarriorModel::dressUp(const avatar::AvatarInfo* dress, bool showBusy) {
    WarriorCurInfo* wearer = dress ? findWearer(dress->getBaseInfo()) : nullptr;
    if (!wearer) return;
    eng::log("pWarrior->getWid() = %d,pAvatar->getId() = %d", int(wearer->getWid()), int(dress->getId()));
    dressUp(dress->getBaseInfo(), showBusy);
}

// Only sends the request; the warrior's dress id is not touched here.
void WarriorModel::dressUp(const avatar::AvatarBaseInfo* dress, bool showBusy) {
    if (auto wearer = findWearer(dress))
        gameServer()->setDress(wearer->getWid(), dress->getId(), {}, true, showBusy);
}

WarriorCurInfo* WarriorModel::findWearer(const avatar::AvatarBaseInfo* dress) const {
    WarriorCurInfo* warrior = dress ? getWarriorCurInfoByWID(dress->getWarriorId()) : nullptr;
    return warrior && warrior->getDressId() != dress->getId() ? warrior : nullptr;
}

void WarriorModel::changeWarriorBasicValueByDress(WarriorCurInfo* warrior, uint32_t dressId) {
    auto dress = models()->getAvatarModel()->getAvatarBaseInfoById(dressId);
    WarriorBaseInfo* base = warrior ? warrior->getBaseInfo() : nullptr;
    if (!dress || !base) return;
    // The skill is taken over even from a dress that leaves the basic values alone.
    if (dress->getDressSkillId()) base->setSkillId(dress->getDressSkillId());
    if (!dress->getIsChangeBasicData()) return;
    base->setBasicValues({dress->getBasicHp(), dress->getBasicHpAdd(), dress->getBasicAttack(),
                          dress->getBasicAttackAdd(), dress->getBasicDefence(), dress->getBasicDefenceAdd(),
                          dress->getBasicSpeed()});
    warrior->computeWarriorProps();
    // The server's free potential stays, however much more there is in all.
    warrior->computeCostedPotential();
}

void WarriorModel::applyDresses(WarriorCurInfo* warrior) {
    if (!warrior) return;
    const eng::Array* owned = models()->getAvatarModel()->findAvatarForWarrior(warrior->getWid());
    for (auto* dress : owned->each<avatar::AvatarInfo>())
        changeWarriorBasicValueByDress(warrior, dress->getId());
    // The worn dress comes last so that its values win over those of the other owned dresses set
    // in the loop.
    changeWarriorBasicValueByDress(warrior, warrior->getDressId());
}

// Also true when there is no warrior, no dress on, or no row for the dress.
bool WarriorModel::isWarriorDefaultData(const WarriorCurInfo* warrior) const {
    if (!warrior || !warrior->getDressId()) return true;
    auto dress = models()->getAvatarModel()->getAvatarBaseInfoById(warrior->getDressId());
    return !dress || !dress->getIsChangeBasicData();
}

void WarriorModel::setWarriorDefaultBasicData(WarriorCurInfo* warrior) {
    if (warrior && warrior->getBaseInfo()) warrior->getBaseInfo()->restoreDefaults();
}
