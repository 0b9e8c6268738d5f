// Only the older friends screen shows this, which nothing here opens.
#pragma once

#include "model/otherformation/PropInfo.h"
#include "scenes/game/common/Screen.h"
#include "scenes/game/common/gui/WarriorHeads.h"

/// One warrior of another player: its figure, name, level and experience.
class OtherFormationWarriorInfoView : public Node, public LayoutOwner {
public:
    /// For that index of the line-up, empty at first.
    static OtherFormationWarriorInfoView* create(unsigned index);

    void setWarriorInfo(otherFormation::WarriorPropInfo* warrior);
    uint32_t getWid() const { return m_warrior ? m_warrior->getWid() : 0; }
    unsigned getPid() const { return m_index; }

private:
    bool initWithIndex(unsigned index);
    void updateView();
    void showExperience();

    Ref<otherFormation::WarriorPropInfo> m_warrior;
    unsigned m_index = 0;

    Member<Node> m_pDefault{this, "m_pDefault"};
    Member<Node> m_pWarrior{this, "m_pWarrior"};
    Member<Node> m_pContainer{this, "m_pContainer"};
    Member<Label> m_pName{this, "m_pName"};
    Member<Sprite> m_pGrade{this, "m_pGrade"};
    Member<WarriorTypeMark> m_pWarriorTypeMark{this, "m_pWarriorTypeMark"};
    Member<BitmapLabel> m_pLevel{this, "m_pLevel"};
    Member<BitmapLabel> m_pExp{this, "m_pExp"};
    Member<DProgressBar> m_pExpBar{this, "m_pExpBar"};
};
