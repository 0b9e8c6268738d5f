#pragma once

#include "scenes/game/common/Screen.h"

/// What a position gains when all of its gems have reached a level.
class GemMasterView : public DLayer, public LayoutOwner {
public:
    bool init() override;
    /// Marks the bonuses that this master level gives.
    void setFillInfo(uint32_t masterLevel);

private:
    void closeCallback() { removeFromParent(); }

    Member<DButton> m_pCloseButton{this, "m_pCloseButton"};
    Members<Node, 8> m_pActives{this, "m_pActive", 1};
    Members<Label, 8> m_pDescs{this, "m_pDesc", 1};
};
