#pragma once

#include "model/tower/TowerInfo.h"

namespace otherFormation {
class FormationInfo;
}

/// The tower's root, as its pages and popups see it.
class TowerDelegate {
public:
    virtual ~TowerDelegate() = default;
    virtual void NavigateTo(tower::NavigationType target) = 0;
    virtual void ClosePopup() = 0;
    virtual void showOtherFormation(otherFormation::FormationInfo* formation) = 0;
};

class TowerChildDelegate {
public:
    virtual ~TowerChildDelegate() = default;
    virtual void SetDelegate(TowerDelegate* delegate) = 0;
};
