#pragma once

#include "scenes/game/common/Screen.h"

/// The champion of all servers, whom the player worships once a day for a reward.
class MatchWorshipView : public DLayer, public LayoutOwner {
public:
    bool init() override;
    void upDataView();

private:
    void btnCallBack();

    Member<Label> m_pName{this, "m_pName"};
    Member<BitmapLabel> m_pLevel{this, "m_pLevel"};
    Member<Label> m_pServerTTF{this, "m_pServerTTF"};
    Member<Node> m_pOwn{this, "m_pOwn"};
    Member<Node> m_pContainer{this, "m_pContainer"};
    Member<DButton> m_pBtn{this, "m_pBtn"};
};
