#pragma once

#include "scenes/game/common/Screen.h"

/// The ranking of the cup of one server.
class MatchRankView : public DLayer, public LayoutOwner {
public:
    bool init() override;
    void onEnter() override;

private:
    void fetch();
    void updateView();

    Ref<DList> m_list;

    Member<Node> m_pContainer{this, "m_pContainer"};
    /// Shown while nobody is ranked.
    Member<Node> m_pTitle{this, "m_pTitle"};
    Member<Node> m_pJifenBox{this, "m_pJifenBox"};
    Member<BitmapLabel> m_pIntegralTTF{this, "m_pIntegralTTF"};
    // What belongs to the rewards of the other cup.
    Member<Node> m_pZhuweiBox{this, "m_pZhuweiBox"};
    Member<Node> m_pBg{this, "m_pBg"};
};
