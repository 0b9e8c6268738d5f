#pragma once

#include "core/Array.h"

namespace warrior {
class PetCurInfo;
}

/// Gets the pets that were picked to be refined or fed to another.
class BurnPetSelectDelegate {
public:
    virtual ~BurnPetSelectDelegate() = default;
    /// Null when the list was left without a choice.
    virtual void setSelectedWarrior(warrior::PetCurInfo* pet) = 0;
    /// In the order in which they were ticked. The receiver may take pets off the array.
    virtual void setSelectedWarriorMore(eng::Array* pets) = 0;
};
