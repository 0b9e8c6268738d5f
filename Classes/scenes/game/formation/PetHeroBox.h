#pragma once

#include "model/warrior/WarriorCurInfo.h"
#include "scenes/game/common/gui/GradeFrames.h"
#include "scenes/game/common/gui/IconBox.h"

/// A slot in which a warrior supports a pet, with the part of his strength that he lends it.
class PetHeroBox : public WornBox {
public:
    static PetHeroBox* create() { return eng::create<PetHeroBox>(); }

    /// Empties the slot.
    void reset();
    void setWarriorInfo(warrior::WarriorBaseInfo* base);
    /// Without a warrior the slot asks for one.
    void setWarriorInfo(warrior::WarriorCurInfo* warrior, warrior::WarriorPropType slot);

    warrior::WarriorCurInfo* getEquipInfo() const { return m_warrior; }
    warrior::WarriorPropType getEquipType() const { return m_slot; }
    /// 0 to 3; picks the picture of the empty slot.
    int getTypeNum() const { return m_typeNum; }
    void setTypeNum(int number) { m_typeNum = number; }
    bool getIsLock() const { return m_isLocked; }
    void setLock(bool isLocked);
    /// The slot has nothing to recommend.
    bool canChange() const { return false; }

    Label* getAddTxt() const { return m_pAddTxt; }
    Node* getCanAdd() const { return m_pCanAdd; }
    Node* getNoEquip() const { return m_pNoEquip; }
    BitmapLabel* getUpLevel() const { return m_pUpLevel; }

private:
    Ref<warrior::WarriorCurInfo> m_warrior;
    warrior::WarriorPropType m_slot = warrior::kPropTypeAll;
    int m_typeNum = -1;
    bool m_isLocked = false;

    Member<BitmapLabel> m_pUpLevel{this, "m_pUpLevel"};
    Member<Node> m_pCanAdd{this, "m_pCanAdd"};
    /// There are no fates to be had here.
    Member<Node> m_pFateNode{this, "m_pFateNode"};
    Member<Node> m_pNoEquip{this, "m_pNoEquip"};
    Member<WarriorHeadGradeBg> m_pEquipGradeBg{this, "m_pEquipGradeBg"};
    Members<Node, 4> m_pPlaceholders{this, "m_pBg", 1};
    Member<Node> m_pNoOpen{this, "m_pNoOpen"};
    Member<Node> m_pTypeBox{this, "m_pTypeBox"};
    Member<Label> m_pAddTxt{this, "m_pAddTxt"};
    Member<Node> m_pUpLevelNode{this, "m_pUpLevelNode"};
};

using PetHeroBoxLoader = eng::LoaderOf<PetHeroBox>;

/// It is not among the shared loaders: `addLayout(this, name, {petHeroBoxLoader()})`.
inline OwnLoader petHeroBoxLoader() {
    return loaderOf<PetHeroBox>("PetHeroBox");
}
