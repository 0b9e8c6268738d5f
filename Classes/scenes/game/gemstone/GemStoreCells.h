#pragma once

#include "model/item/ItemInfo.h"
#include "model/warrior/WarriorCurInfo.h"
#include "scenes/game/common/Screen.h"
#include "scenes/game/common/gui/EquipTypeMark.h"

class GemStoreView;

/// A position of the line-up with its warrior and its gems. A tap brings it onto the screen.
class GemStoreViewCell : public TableCell, public LayoutOwner {
public:
    bool init() override;
    void setDelegate(GemStoreView* screen) { m_screen = screen; }
    /// Null for a position without a warrior.
    void setFormationWarriorInfo(warrior::WarriorCurInfo* warrior, uint32_t positionId);
    void setSelected(bool selected) { showIf(m_pSelected, selected); }

private:
    void updateCellView();
    void selectCallBack();

    GemStoreView* m_screen = nullptr;
    Ref<warrior::WarriorCurInfo> m_warrior;
    uint32_t m_positionId = 0;

    Member<Label> m_pName{this, "m_pName"};
    Member<Node> m_pContainer{this, "m_pContainer"};
    Member<MenuItem> m_pClickMenu{this, "m_pClickMenu"};
    Member<Node> m_pSelected{this, "m_pSelected"};
    Members<Node, 3> m_pIcons{this, "m_pIcon", 1};
    Members<Node, 5> m_grades{this, {"gradeGreen", "gradeBlue", "gradePurple", "gradeOrange", "gradeRed"}};
};

/// A gem that the player owns. A tap takes it for composing.
class GemStoreViewGemCell : public TableCell, public LayoutOwner {
public:
    bool init() override;
    void setDelegate(GemStoreView* screen) { m_screen = screen; }
    void setGem(item::ItemInfo* gem);
    void setSelected(bool selected) { showIf(m_pSelected, selected); }

private:
    void selectCallBack();

    GemStoreView* m_screen = nullptr;
    uint32_t m_gemId = 0;

    Member<Label> m_pName{this, "m_pName"};
    Member<Node> m_pContainer{this, "m_pContainer"};
    Member<EquipTypeMark> m_pType{this, "m_pType"};
    Member<BitmapLabel> m_pValue{this, "m_pValue"};
    Member<BitmapLabel> m_pNum{this, "m_pNum"};
    Member<MenuItem> m_pClickMenu{this, "m_pClickMenu"};
    Member<Node> m_pSelected{this, "m_pSelected"};
    Callbacks m_callbacks{this, {{"selectCallBack", &GemStoreViewGemCell::selectCallBack}}};
};
