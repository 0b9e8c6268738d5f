// What the boxes of items, equipment and pills have in common. Their layouts have those members that they
// want, and the getters give null for the others.
#pragma once

#include "scenes/game/common/Screen.h"

/// A square with an icon and a name, which the owner can make answer to taps.
class IconBox : public Node, public LayoutOwner {
public:
    Node* getGrade() const { return m_pGrade; }
    Node* getContainer() const { return m_pContainer; }
    MenuItem* getTouchEvent() const { return m_pTouchEvent; }
    MenuItem* getTouchMenu() const { return m_pTouchEvent; }
    Label* getName() const { return m_pName; }
    Node* getNameBg() const { return m_pNameBg; }

protected:
    Member<Node> m_pGrade{this, "m_pGrade?"};
    Member<Node> m_pContainer{this, "m_pContainer"};
    Member<MenuItem> m_pTouchEvent{this, "m_pTouchEvent?"};
    Member<Label> m_pName{this, "m_pName?"};
    Member<Node> m_pNameBg{this, "m_pNameBg?"};
};

/// The slot of something that a warrior wears, which has a level and can be enhanced.
class WornBox : public IconBox {
public:
    BitmapLabel* getLevel() const { return m_pLevel; }
    Node* getLevelContainer() const { return m_pLevelContainer; }
    Node* getCanEnhance() const { return m_pCanEnhance; }
    MenuItem* getEquipOnMenu() const { return m_pEquipOnMenu; }

    /// Off for what the player may only look at. Counts from the next filling on.
    bool getShowCanEnhance() const { return m_showCanEnhance; }
    void setShowCanEnhance(bool show) { m_showCanEnhance = show; }

protected:
    void showContent(Node* icon, std::string_view name) {
        showIf({m_pContainer, m_pName, m_pLevel}, true);
        fill(m_pContainer, icon);
        setLabel(m_pName, name);
        setLabel(m_pLevel, 0);
    }
    void showLevel(unsigned level) {
        showIf({m_pLevelContainer, m_pLevel}, true);
        setLabel(m_pLevel, level);
    }
    void hideContent() {
        showIf({m_pGrade, m_pContainer, m_pName, m_pNameBg, m_pLevel, m_pLevelContainer, m_pCanEnhance},
               false);
    }

    bool m_showCanEnhance = true;

    Member<BitmapLabel> m_pLevel{this, "m_pLevel?"};
    Member<Node> m_pLevelContainer{this, "m_pLevelContainer?"};
    Member<Node> m_pCanEnhance{this, "m_pCanEnhance?"};
    Member<MenuItem> m_pEquipOnMenu{this, "m_pEquipOnMenu?"};
};
