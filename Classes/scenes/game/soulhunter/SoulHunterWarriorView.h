#pragma once

#include "model/warrior/WarriorCurInfo.h"
#include "scenes/game/common/Screen.h"

/// One of the player's warriors with his souls, which it follows. Layouts with it are read with
/// `{loaderOf<SoulHunterWarriorView>("SoulHunterWarriorView")}`; whoever shows it wires its button.
class SoulHunterWarriorView : public Node, public LayoutOwner {
public:
    void onEnter() override;
    void onExit() override;
    /// Null for an empty place.
    void setData(warrior::WarriorCurInfo* warrior);
    MenuItem* getSnatchMenuItem() const { return m_pSnatchMenuItem; }

private:
    void updateView();

    Ref<warrior::WarriorCurInfo> m_warrior;

    Member<Sprite> m_pBgGrade{this, "m_pBgGrade"};
    Member<Sprite> m_pSoulNumBg{this, "m_pSoulNumBg"};
    Member<Node> m_pAvatorContainer{this, "m_pAvatorContainer"};
    Member<Label> m_pName{this, "m_pName"};
    Member<BitmapLabel> m_pSoulNum{this, "m_pSoulNum"};
    Member<BitmapLabel> m_pProtectLeftTime{this, "m_pProtectLeftTime"};
    Member<Node> m_pProtectOn{this, "m_pProtectOn"};
    Member<MenuItem> m_pSnatchMenuItem{this, "m_pSnatchMenuItem"};
    Member<Node> m_pEffectNode{this, "m_pEffectNode"};
};
