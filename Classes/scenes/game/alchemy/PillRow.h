#pragma once

#include "scenes/game/alchemy/AlchemyPropertyType.h"

/// What every list of the player's pills shows of one; a list's own row adds its buttons.
class PillRow : public TableCell, public LayoutOwner {
public:
    alchemy::AlchemyCurInfo* getAlchemyInfo() const { return m_pill; }
    /// Shown anew each time, since another warrior may wear the same pill by now.
    void setAlchemyInfo(alchemy::AlchemyCurInfo* pill);
    void updateCellView();

protected:
    bool initWithLayout(const char* layout);
    virtual const char* errorText() const = 0;
    /// The tables know the pill.
    virtual void showButtons() {}
    /// A worn pill may name a position that is gone.
    virtual bool isMarkedAsWorn(bool hasPosition) const { return hasPosition; }

    Ref<alchemy::AlchemyCurInfo> m_pill;

private:
    void showWearer();

    Member<Node> m_pContainer{this, "m_pContainer"};
    Member<Label> m_pName{this, "m_pName"};
    Member<Node> m_pLevelNode{this, "m_pLevelNode"};
    Member<BitmapLabel> m_pLevel{this, "m_pLevel"};
    Member<AlchemyPropertyType> m_pAlchemyPropertyType{this, "m_pAlchemyPropertyType"};
    Member<BitmapLabel> m_pProperty{this, "m_pProperty"};
    Member<Node> m_pEquiped{this, "m_pEquiped"};
    Member<Label> m_pEquipedOn{this, "m_pEquipedOn"};
    Member<Node> m_pUnEquip{this, "m_pUnEquip"};
    Members<Node, 5> m_pGradeBgs{
        this, {"m_pGradeGreenBg", "m_pGradeBlueBg", "m_pGradePurpleBg", "m_pGradeOrangeBg", "m_pGradeRedBg"}};
};
