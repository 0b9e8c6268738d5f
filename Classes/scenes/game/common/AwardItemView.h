#pragma once

#include "model/drop/Drop.h"
#include "scenes/game/common/AwardPopup.h"
#include "scenes/game/common/gui/GradeFrames.h"

namespace item {
class ItemBase;
}

/// One reward in large, with its description.
class AwardItemView : public AwardPopup {
public:
    /// Null for what it cannot show: no reward, ling, a score, a record that the tables lack.
    static AwardItemView* create(drop::Drop* reward);
    using DPopup::init;
    virtual bool init(drop::Drop* reward);

    // A glow in the colour of the grade. White items and equipment have none.
    static sp::Armature* getAnimation(const warrior::WarriorCurInfo* warrior);
    static sp::Armature* getAnimation(const warrior::SoulInfo* soul);
    static sp::Armature* getAnimation(const equip::EquipCurInfo* piece);
    static sp::Armature* getAnimation(const item::ItemInfo* stack);
    static sp::Armature* getAnimation(const item::ItemBase* item);

private:
    Member<Node> m_pContainer{this, "m_pContainer"};
    Member<Label> m_pName{this, "m_pName"};
    Member<Label> m_pDesc{this, "m_pDesc"};
    Member<BitmapLabel> m_pItemNum{this, "m_pItemNum"};
    Member<DButton> m_pButton{this, "m_pButton"};
    Member<DButton> m_pCloseButton{this, "m_pCloseButton"};
    Member<WarriorGradeBg> m_pGradeBg{this, "m_pGradeBg"};
    Member<Node> m_pHunpo{this, "m_pHunpo"};
};
