// The widgets that show one warrior. Their layouts have those members that they want, and the getters give
// null for the others.
#pragma once

#include "model/warrior/WarriorCurInfo.h"
#include "scenes/game/common/gui/GradeFrames.h"

namespace warrior {
class WarriorHandBookInfo;
}

/// A small figure on the ground of its grade, with its name, a count and marks.
class WarriorHead : public WarriorGradeBg {
public:
    void setWarriorBaseInfo(warrior::WarriorBaseInfo* base);
    virtual void updateView();
    /// The head alone takes the figure's place.
    void showHead(uint32_t warriorId) { fill(m_pIconSprite, createHead(warriorId)); }
    /// 0 is not shown.
    void setNum(uint32_t count);
    void setIsSoul(bool isSoul) { showIf(m_pSoulMark, isSoul); }
    virtual void setReborn(bool isReborn) { showIf(m_pRebornMark, isReborn); }
    /// The ground for a grade of equipment, which has no red one.
    void setColor(uint32_t equipGrade);

    Node* getIconSprite() const { return m_pIconSprite; }

protected:
    /// Lies by its lower-left corner.
    static Sprite* createHead(uint32_t warriorId);
    void showWarrior(const warrior::WarriorBaseInfo& base, Sprite* picture);

private:
    Ref<warrior::WarriorBaseInfo> m_base;

    Member<Node> m_pIconSprite{this, "m_pIconSprite"};
    Member<Label> m_pItemName{this, "m_pItemName"};
    Member<Node> m_pSoulMark{this, "m_pSoulMark?"};
    Member<BitmapLabel> m_pBMFNum{this, "m_pBMFNum?"};
    Member<Node> m_pRebornMark{this, "m_pRebornMark"};
};

/// A head in the frame of its grade, as line-ups and lists show it. Null shows the empty slot.
class WarriorHeadSmall : public Node, public LayoutOwner {
public:
    /// Dressed as it is.
    void setWarriorInfo(warrior::WarriorCurInfo* warrior);
    void setWarriorInfo(warrior::WarriorBaseInfo* base);
    /// The picture shows also without a record.
    void setWarriorInfo(warrior::WarriorBaseInfo* base, uint32_t pictureId);
    /// As a slot of the refinery.
    void setWarriorInfoOnBurn(warrior::WarriorCurInfo* warrior);
    /// All but the picture.
    void updateWarriorInfo(warrior::WarriorBaseInfo* base);
    void resetWarriorInfo();

    Node* getHeadContainer() const { return m_pContainer; }
    Node* getBorder() const { return m_pBorder; }
    Node* getHead() const { return m_pHead; }
    Sprite* getDefault() const { return m_pDefault; }
    Label* getName() const { return m_pName; }
    Sprite* getNotInBattle() const { return m_pNotInBattle; }
    void setNotInBattle(Sprite* mark) { m_pNotInBattle = mark; }
    Sprite* getTouchToChange() const { return m_pTouchToChange; }
    void setTouchToChange(Sprite* mark) { m_pTouchToChange = mark; }
    MenuItem* getMenuItem() const { return m_pMenuItem; }
    Node* getAddBurn() const { return m_pAddBurn; }
    WarriorHeadGradeBg* getGrade() const { return m_pGrade; }

    // Scripts may ask for these, but no layout gives them.
    Node* getBorderHighLight() const { return nullptr; }
    Node* getStars() const { return nullptr; }
    Node* getTfLevel() const { return nullptr; }
    Node* getLevelBg() const { return nullptr; }
    Node* getLevel() const { return nullptr; }
    Node* getUpLevel() const { return nullptr; }
    Node* getHas() const { return nullptr; }

private:
    Member<Node> m_pContainer{this, "m_pContainer"};
    Member<Node> m_pBorder{this, "m_pBorder"};
    Member<Sprite> m_pDefault{this, "m_pDefault"};
    Member<Node> m_pHead{this, "m_pHead"};
    Member<Sprite> m_pNotInBattle{this, "m_pNotInBattle?"};
    Member<Sprite> m_pTouchToChange{this, "m_pTouchToChange"};
    Member<Label> m_pName{this, "m_pName?"};
    Member<MenuItem> m_pMenuItem{this, "m_pMenuItem"};
    Member<Node> m_pAddBurn{this, "m_pAddBurn"};
    Member<WarriorHeadGradeBg> m_pGrade{this, "m_pGrade"};
};

/// A small head with its name and promotion level.
class WarriorHeadUpLevel : public Node, public LayoutOwner {
public:
    void setWarriorInfo(warrior::WarriorBaseInfo* base);
    void setWarriorInfo(warrior::WarriorCurInfo* warrior);
    void resetWarriorInfo();
    void setNotInBattleTipVisible(bool visible);
    /// Another picture in place of the head.
    void setHeadSprite(Sprite* picture);

    WarriorHeadSmall* get_WarriorHeadSmall() const { return m_pWarriorHeadSmall; }
    BitmapLabel* getUpLevel() const { return m_pUpLevel; }
    Label* getName() const { return m_pName; }

private:
    Member<WarriorHeadSmall> m_pWarriorHeadSmall{this, "m_pWarriorHeadSmall"};
    Member<Label> m_pName{this, "m_pName?"};
    Member<BitmapLabel> m_pUpLevel{this, "m_pUpLevel"};
};

/// A warrior's role in battle.
class WarriorTypeMark : public Node, public LayoutOwner {
public:
    /// 1 defends, 2 attacks, 3 supports; any other number has no mark.
    void setLocation(int location) { showOnly(m_pMarks, int64_t(location) - 1); }
    void setWarriorInfo(warrior::WarriorBaseInfo* base) { setLocation(base ? int(base->getLocation()) : 0); }
    void setWarriorInfobyHandBook(warrior::WarriorHandBookInfo* entry);
    void reset() { setLocation(0); }

    Sprite* getTypeT() const { return m_pMarks[0]; }
    Sprite* getTypeDPS() const { return m_pMarks[1]; }
    Sprite* getTypeAssist() const { return m_pMarks[2]; }

private:
    Members<Sprite, 3> m_pMarks{this, {"m_pT", "m_pDPS", "m_pAssist"}};
};

using WarriorTypeMarkLoader = eng::LoaderOf<WarriorTypeMark>;
using WarriorHeadSmallLoader = eng::LoaderOf<WarriorHeadSmall>;
using WarriorHeadUpLevelLoader = eng::LoaderOf<WarriorHeadUpLevel>;

/// It is not among the shared loaders: `addLayout(this, name, {warriorHeadLoader()})`.
inline OwnLoader warriorHeadLoader() {
    return loaderOf<WarriorHead>("WarriorHead");
}
