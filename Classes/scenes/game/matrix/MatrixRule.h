#pragma once

#include "scenes/game/common/Screen.h"

/// The rules of battle arrays.
class MatrixRule : public DPopup, public LayoutOwner {
public:
    bool init() override;

private:
    Member<DButton> m_pDBtnClose{this, "m_pDBtnClose"};
};
