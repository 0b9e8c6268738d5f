#pragma once

#include "scenes/game/alchemy/AlchemyPropertyType.h"
#include "scenes/game/common/gui/GradeFrames.h"

/// A page about one pill. It is drawn each time that it enters the scene, and whenever the pill has changed.
class PillPage : public DLayer, public LayoutOwner {
public:
    void onEnter() override;
    void setAlchemy(alchemy::AlchemyCurInfo* pill);

protected:
    /// Nothing beneath the page gets touches.
    bool initWithLayout(const char* layout);
    /// The tables know the pill, and its picture, name, level and grade are shown already.
    virtual void showPill() = 0;
    virtual const char* errorText() const = 0;
    void updateAlchemyInfo();

    Ref<alchemy::AlchemyCurInfo> m_pill;

private:
    void follow();

    Member<Node> m_pContainer{this, "m_pContainer"};
    Member<Label> m_pName{this, "m_pName"};
    Member<BitmapLabel> m_pLevel{this, "m_pLevel"};
    Member<WarriorGradeBg> m_pWarriorGradeBg{this, "m_pWarriorGradeBg"};
    Member<Sprite> m_pGrade{this, "m_pGrade"};
    Members<Node, 5> m_pColorGrades{this, "m_pColorGrade", 1};
};
