#pragma once

#include "model/drop/Drop.h"
#include "scenes/game/common/Screen.h"

/// One of the rewards that come with a mail.
class AttachmentCell : public TableCell, public LayoutOwner {
public:
    bool init() override;
    void setReward(drop::Drop* reward);

private:
    Member<Node> m_pIconContainer{this, "m_pIconContainer"};
    Member<Node> m_pCountNode{this, "m_pCountNode"};
    Member<Label> m_pCountLabel{this, "m_pCountLabel"};
};
