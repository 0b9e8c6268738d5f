#pragma once

#include "scenes/game/common/gui/WarriorHeads.h"

/// The nodes by which every page about a warrior's growth tells who he is, as a part of the layout's owner.
class WarriorCard {
public:
    explicit WarriorCard(LayoutOwner* owner)
        : m_pContainer(owner, "m_pContainer"),
          m_pGrade(owner, "m_pGrade"),
          m_pName(owner, "m_pName"),
          m_pLevel(owner, "m_pLevel"),
          m_pWarriorTypeMark(owner, "m_pWarriorTypeMark") {}

    /// The picture or figure may be null.
    void show(const warrior::WarriorCurInfo* warrior, Node* picture);
    /// Shows nobody.
    void reset();

private:
    Member<Node> m_pContainer;
    Member<Node> m_pGrade;
    Member<Label> m_pName;
    Member<BitmapLabel> m_pLevel;
    Member<WarriorTypeMark> m_pWarriorTypeMark;
};
