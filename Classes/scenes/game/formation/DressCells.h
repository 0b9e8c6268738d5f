#pragma once

#include "model/avatar/AvatarInfo.h"
#include "model/avatar/AvatarPropertyInfo.h"
#include "scenes/game/common/Screen.h"
#include "scenes/game/common/gui/EquipTypeMark.h"

/// One of a warrior's dresses, with its state, its main bonus and its price.
class DressViewCell : public TableCell, public LayoutOwner {
public:
    bool init() override;
    void setAvatarInfo(avatar::AvatarBaseInfo* dress);

private:
    void showPrice(const avatar::AvatarBaseInfo& dress);
    void showBonus(const avatar::AvatarBaseInfo& dress);

    Member<Node> m_pContainer{this, "m_pContainer"};
    Member<Label> m_pName{this, "m_pName"};
    Members<Node, 5> m_pMarkTypes{this, "m_pMarkType", 1};
    Member<EquipTypeMark> m_pMark{this, "m_pMark"};
    Member<BitmapLabel> m_pValue{this, "m_pValue"};
    // Around the one that he wears.
    Member<Node> m_pBoard{this, "m_pBoard"};
    Member<Node> m_pShining{this, "m_pShining"};
    Member<Node> m_pShow{this, "m_pShow"};
    Member<Node> m_pHave{this, "m_pHave"};
    Member<Node> m_pWillBuy{this, "m_pWillBuy"};
    Member<Node> m_pPriceNode{this, "m_pPriceNode"};
    Member<BitmapLabel> m_pPrice{this, "m_pPrice"};
};

/// A line of what all owned dresses give.
class DressPropertyCell : public TableCell, public LayoutOwner {
public:
    bool init() override;
    void setPropertyInfo(avatar::AvatarPropertyInfo* bonus);

private:
    Members<Node, 20> m_pEquipTypes{this, "m_pEquipType?", 1};
    Member<BitmapLabel> m_pValue{this, "m_pValue"};
};
