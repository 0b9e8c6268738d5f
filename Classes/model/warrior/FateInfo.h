#pragma once

#include "model/ValueObjcet.h"
#include "model/warrior/WarriorTypes.h"

namespace warrior {

/// A bonus that a warrior has while its partners are placed too, or while it wears a certain equipment.
class FateInfo : public ValueObjcet {
public:
    void load(const TableRow& row);

    uint32_t fateId = 0;
    uint32_t fateType = kFateTypeWarrior;
    std::string fateName;
    uint32_t warriorId = 0;
    /// Up to four `eng::Integer`s.
    eng::Ref<eng::Array> partnerIds = eng::Array::create();
    uint32_t equipId = 0;
    /// In percent of the warrior's stored properties.
    uint32_t attackRate = 0, defenceRate = 0, hpRate = 0;
};

/// A gift that promotion unlocks: more of a property, or an effect in battle, which the server applies.
class TalentInfo : public ValueObjcet {
public:
    void load(const TableRow& row);

    uint32_t talentId = 0;
    std::string talentName, talentDesc;
    WarriorTalentType talentType{};
    uint32_t buffId = 0;
    uint32_t talentParam1 = 0, talentParam2 = 0;
    /// What it adds to its property.
    uint32_t talentValue = 0;
    /// The number in the description of an attack buff.
    uint32_t talentValue2 = 0;
};

}  // namespace warrior
