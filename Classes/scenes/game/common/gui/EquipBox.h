#pragma once

#include "model/equip/EquipCurInfo.h"
#include "scenes/game/common/gui/GradeFrames.h"
#include "scenes/game/common/gui/IconBox.h"

/// The slot of a piece of equipment or a jiwu piece. Null empties it.
class EquipBox : public WornBox {
public:
    // A kind of piece, at level 0.
    void setEquipInfo(equip::EquipBaseInfo* kind);
    void setJwEquipInfo(equip::JiwuBaseInfo* kind);
    // What a warrior wears, with marks for what the player could do about it.
    void setEquipInfo(equip::EquipCurInfo* piece, unsigned warriorId, equip::EquipType type);
    void setJwEquipInfo(equip::JiwuCurInfo* piece, unsigned warriorId, equip::EquipType type);
    // A material, with the experience that it gives.
    void setTreasureInfo(equip::EquipCurInfo* piece);
    void setEquipUpStarInfo(equip::EquipCurInfo* piece, bool hidesEmpty = false);
    void reset();

    equip::EquipCurInfo* getEquipInfo() const { return m_equip; }
    equip::JiwuCurInfo* getJwEquipInfo() const { return m_jiwu; }
    equip::EquipType getEquipType() const { return m_type; }
    /// The bag holds a stronger piece.
    bool getChangeAble() const { return m_changeAble; }
    /// The bag holds a piece, no worse in grade, that completes a fate of the warrior.
    bool getFateAble() const { return m_fateAble; }
    /// The slot is free and the bag holds something for it.
    bool getAddAble() const { return m_addAble; }
    bool canChange() const { return m_changeAble || m_fateAble; }

    /// The placeholder of the empty slot, 0 to 3; any other number takes the general one.
    int getTypeNum() const { return m_typeNum; }
    void setTypeNum(int number) { m_typeNum = number; }
    bool getIsLock() const { return m_isLock; }
    void setLock(bool isLocked);

    Node* getEquipGrade1() const { return m_pEquipGrade; }
    Node* getUpLevel() const { return m_pEquipUpLevel; }
    Node* getNoEquip() const { return m_pNoEquip; }
    Node* getCanAdd() const { return m_pCanAdd; }
    WarriorHeadGradeBg* getEquipGradeBg() const { return m_pEquipGradeBg; }
    Node* getFateNode() const { return m_pFateNode; }
    Node* getEmpty() const { return m_pEmpty; }
    BitmapLabel* getProperty() const { return m_pProperty; }
    Node* getBottom() const { return m_pBottom; }

private:
    void showKind(const equip::PieceBase* kind, Sprite* icon);
    template <class Piece>
    void compareWithBag(const Piece* worn, equip::EquipType type);
    void showEmptySlot();
    void showMarks(const equip::Piece& worn);
    void showMaterial(equip::EquipCurInfo* piece, uint32_t exp, bool invites);

    Ref<equip::EquipCurInfo> m_equip;
    Ref<equip::JiwuCurInfo> m_jiwu;
    equip::EquipType m_type = equip::kEquipTypeALL;
    int m_typeNum = -1;
    bool m_changeAble = false, m_fateAble = false, m_addAble = false, m_isLock = false;

    Member<Node> m_pEquipGrade{this, "m_pEquipGrade?"};
    Member<Node> m_pEquipUpLevel{this, "m_pEquipUpLevel?"};
    Member<Node> m_pNoEquip{this, "m_pNoEquip?"};
    Member<Node> m_pCanAdd{this, "m_pCanAdd"};
    Member<WarriorHeadGradeBg> m_pEquipGradeBg{this, "m_pEquipGradeBg"};
    Members<Node, 4> m_pPlaceholders{this, "m_pBg?", 1};
    Member<Node> m_pFateNode{this, "m_pFateNode"};
    Member<Node> m_pEmpty{this, "m_pEmpty?"};
    Member<BitmapLabel> m_pProperty{this, "m_pProperty?"};
    Member<Node> m_pBottom{this, "m_pBottom?"};
    Member<Node> m_pTxtQianghua{this, "m_pTxtQianghua?"};
    Member<Node> m_pTxtJinjie{this, "m_pTxtJinjie?"};
    Member<Node> m_pNoOpen{this, "m_pNoOpen"};
};

using EquipBoxLoader = eng::LoaderOf<EquipBox>;
