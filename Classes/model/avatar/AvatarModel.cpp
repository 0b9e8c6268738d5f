/*
 * Holds the dress table and the player's dresses, both keyed by dress id, and answers what a
 * warrior has or could buy. Dresses become owned through own, which also has the warrior's dresses
 * applied again. Ownership marks sit on the shared table records and are refreshed only when a
 * warrior's shop list is built, which getPropertyList does before it reads them.
 */
#include "model/avatar/AvatarModel.h"

#include "model/mall/MallModel.h"
#include "model/warrior/WarriorModel.h"

using namespace avatar;

uint32_t avatar::qualityRaise(const AvatarBaseInfo* dress) {
    auto* warrior = warriors()->getWarriorBaseByWID(dress->getWarriorId());
    uint32_t quality = warrior ? warrior->getQuality() : 0;
    // Taking the larger value first keeps the unsigned subtraction from wrapping: grade 5 over
    // quality 3 gives 2, grade 3 over quality 5 gives 0. For an unknown warrior the whole grade
    // counts.
    return std::max(dress->getDressGrade(), quality) - quality;
}

bool AvatarModel::init() {
    loadRecords<AvatarBaseInfo>("data/dress/dress", m_bases);
    return Model::init();
}

AvatarBaseInfo* AvatarModel::getAvatarBaseInfoById(uint32_t dressId) const {
    return m_bases.get<AvatarBaseInfo>(dressId);
}

AvatarInfo* AvatarModel::getAvatarInfoById(uint32_t dressId) const {
    return m_owned.get<AvatarInfo>(dressId);
}

bool AvatarModel::hasAvatarOfWarrior(uint32_t warriorId) const {
    return !findAvatarForWarrior(warriorId)->empty();
}

eng::Array* AvatarModel::findAvatarForWarrior(uint32_t warriorId) const {
    auto* dresses = eng::Array::create();
    for (auto* dress : m_owned.each<AvatarInfo>()) {
        auto* base = dress->getBaseInfo();
        if (base && base->getWarriorId() == warriorId) dresses->add(dress);
    }
    return dresses;
}

eng::Array* AvatarModel::findAvatarInfoForWarrior(uint32_t warriorId) const {
    auto* dresses = eng::Array::create();
    for (auto* dress : m_bases.each<AvatarBaseInfo>()) {
        if (dress->getWarriorId() != warriorId) continue;
        // A dress that the shop lacks is left out even when it is owned, so it adds nothing to
        // getPropertyList either.
        if (!shop()->getProductByItemId(dress->getId())) continue;
        dress->setIsOwn(getAvatarInfoById(dress->getId()) != nullptr);
        dresses->add(dress);
    }
    dresses->sort<AvatarBaseInfo>([](auto* a, auto* b) { return a->getIsOwn() > b->getIsOwn(); });
    return dresses;
}

eng::Array* AvatarModel::getPropertyList(uint32_t warriorId) const {
    auto* lines = eng::Array::create();
    for (auto* dress : findAvatarInfoForWarrior(warriorId)->each<AvatarBaseInfo>()) {
        if (!dress->getIsOwn()) continue;
        uint32_t type = dress->getDressType();
        auto isOfType = [=](auto* line) { return line->getPropertyType() == type; };
        // Dresses with the same bonus code share one line: values of 50 and 30 show as 80.
        if (auto* line = lines->find<AvatarPropertyInfo>(isOfType)) {
            line->setPropertyValue(line->getPropertyValue() + dress->getDressValue());
            continue;
        }
        if (dress->getIsChangeBasicData())
            lines->add(AvatarPropertyInfo::create(kPropertyQualityRaise, qualityRaise(dress)));
        if (dress->getDressSkillId() != 0) lines->add(AvatarPropertyInfo::create(kPropertyDressSkill));
        if (type != 0) lines->add(AvatarPropertyInfo::create(type, dress->getDressValue()));
    }
    return lines;
}

void AvatarModel::addAvatar(AvatarInfo* dress) {
    if (dress && !getAvatarInfoById(dress->getId())) own(dress);
}

// The dress is stored before the warrior's dresses are applied, so a lookup during that call
// already finds it. One without a description is stored but applied to nobody.
void AvatarModel::own(AvatarInfo* dress) {
    m_owned.set(dress->getId(), dress);
    if (auto* base = dress->getBaseInfo())
        warriors()->applyDresses(warriors()->getWarriorCurInfoByWID(base->getWarriorId()));
}

// Only fills the record. It becomes owned when it is passed to addAvatar or own.
AvatarInfo* AvatarModel::parseDress(JsonView data, AvatarInfo* dress) {
    if (!dress) dress = AvatarInfo::create();
    dress->parseInfo(data);
    return dress;
}

// Clearing first drops the dresses that the answer no longer names. Those unknown to the table are
// skipped, and isSynced is set before the notification so that listeners already see it.
void AvatarModel::parseDresses(JsonView dresses) {
    m_owned.clear();
    for (JsonView data : dresses)
        if (auto* dress = parseDress(data); dress->getBaseInfo()) own(dress);
    isSynced = true;
    postNotification("D_EVENT_AVATAR_LIST_UPDATE");
}
