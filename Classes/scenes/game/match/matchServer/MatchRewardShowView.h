#pragma once

#include "core/Array.h"
#include "scenes/game/common/Screen.h"

/// What the player can claim in the cup of all servers, and how often he has cheered.
class MatchRewardShowView : public DLayer, public LayoutOwner {
public:
    bool init() override;
    void onEnter() override;

private:
    void upDataView();

    /// As marchServer::RewardInfo.
    Ref<eng::Array> m_rewards = eng::Array::create();
    Ref<DList> m_list;

    Member<Node> m_pContainer{this, "m_pContainer"};
    /// Shown while there is nothing to be won yet.
    Member<Node> m_pTitle{this, "m_pTitle"};
    Member<Node> m_pZhuweiBox{this, "m_pZhuweiBox"};
    Member<BitmapLabel> m_pTimeTTF{this, "m_pTimeTTF"};
    Member<BitmapLabel> m_pNextTimeTTF{this, "m_pNextTimeTTF"};
    /// Belongs to the ranking of the other cup.
    Member<Node> m_pJifenBox{this, "m_pJifenBox"};
};
