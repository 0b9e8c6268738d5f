#pragma once

#include "model/equip/EquipCurInfo.h"
#include "scenes/game/common/Screen.h"
#include "scenes/game/common/gui/EquipTypeMark.h"
#include "scenes/game/common/gui/GradeFrames.h"
#include "scenes/game/equip/EquipDelegate.h"
#include "scenes/game/formation/FormationDelegate.h"
#include "utils/Json.h"

/// A page about one piece of equipment. It is drawn each time that it enters the scene, and whenever the
/// piece has changed. It belongs to a host of such pages or to the line-up, which goes first.
class EquipPage : public DLayer, public LayoutOwner {
public:
    void onEnter() override;

    void setEquip(equip::EquipCurInfo* piece);
    void setDelegate(EquipDelegate* delegate) { m_pEquipDelegate = delegate; }
    void setFormationInfo(FormationDelegate* delegate) { m_pFormationDelegate = delegate; }

protected:
    /// For pages whose layout depends on the piece.
    virtual void loadLayer() {}
    /// The tables know the piece, and its picture, name and level are shown already.
    virtual void updateEquipInfo() = 0;
    virtual const char* errorText() const { return "EquipInfoError"; }
    /// Whether the request has succeeded and the page is still there for the piece that it named.
    bool concerns(const Json::Value& request, const Json::Value& answer) const;
    /// Takes the page off and goes back to where it was opened.
    void close(EquipViewType view);

    /// What the piece raises, such as "+45" or "+9%", now or at another level.
    std::string propertyText(uint32_t level = 0) const;
    uint32_t starBonus(uint32_t star) const;
    /// What breaches bring, as the number of its mark.
    enum BreachKind : int { kRecovery = 8, kPierce = 14, kGuard = 15 };
    BreachKind breachKind() const;
    uint32_t breachBonus() const;

    Ref<equip::EquipCurInfo> m_equip;
    WeakRef<EquipDelegate> m_pEquipDelegate;
    WeakRef<FormationDelegate> m_pFormationDelegate;

    Member<Node> m_pContainer{this, "m_pContainer"};
    Member<WarriorGradeBg> m_pGrade{this, "m_pGrade"};
    Member<Label> m_pName{this, "m_pName"};
    Member<BitmapLabel> m_pLevel{this, "m_pLevel"};

private:
    void follow();
    void redraw();
};
