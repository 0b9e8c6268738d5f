// Nothing here shows this; it stays for the phone.
#pragma once

#include "scenes/game/common/gui/GradeFrames.h"
#include "scenes/game/warrior/UnitPage.h"
#include "scenes/game/warrior/WarriorLook.h"

/// A pet's details, and the way to its level-up page.
class PetInfoView : public PetPage {
public:
    // Decides in `updateWarriorInfo` whether the `m_pOperate` node is shown: for `kTypeOperate` it
    // is, for `kTypeCloseOnly` it is hidden.
    enum PetInfoType : uint8_t { kTypeOperate, kTypeCloseOnly };

    static PetInfoView* create(PetInfoType type);
    // Set up without a type, the page keeps that node hidden.
    bool init() override { return init(kTypeCloseOnly); }
    virtual bool init(PetInfoType type);

    using PetPage::setWarrior;
    /// One that the player need not own.
    void setWarrior(warrior::PetBaseInfo* kind) { setWarrior(warrior::PetCurInfo::create(kind)); }

private:
    void updateWarriorInfo() override;
    void menuCallBack();
    void closeCallBack(Object*);

    // Set in `init` once the layout has loaded and read by `updateWarriorInfo`, so a change would
    // show only at the next update.
    PetInfoType m_type = kTypeCloseOnly;

    // Widgets are tied to the page by the string, so it has to stay as it is when a member is
    // renamed.
    Member<DButton> m_pCloseButton{this, "m_pCloseButton"};
    Member<eng::ScrollView> m_pScrollView{this, "m_pScrollView"};
    Member<Node> m_pWarriorSprite{this, "m_pWarriorSprite"};
    Member<WarriorGradeBg> m_pWarriorGradeBg{this, "m_pWarriorGradeBg"};
    Member<Label> m_pName{this, "m_pName"};
    Member<BitmapLabel> m_pLevel{this, "m_pLevel"};
    Member<BitmapLabel> m_pUpLevel{this, "m_pUpLevel"};
    GradeBars m_bars = gradeBars(this);
    Member<BitmapLabel> m_pFight{this, "m_pFight"};
    Member<BitmapLabel> m_pAttack{this, "m_pAttack"};
    Member<BitmapLabel> m_pDefence{this, "m_pDefence"};
    Member<BitmapLabel> m_pHp{this, "m_pHp"};
    Member<Node> m_pOperate{this, "m_pOperate"};
    Member<DButton> m_pStrengthen{this, "m_pStrengthen"};
    Callbacks m_callbacks{this, {{"closeCallBack", &PetInfoView::closeCallBack}}};
};
