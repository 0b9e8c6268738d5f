/*
 * Declares the layer that shows a jiwu piece, whether owned or only a kind. A kind is wrapped in a
 * fresh record, so both take the same path through setEquip and the redraw. The piece may be set
 * before or after the layer enters the scene, and may be exchanged while it runs. Drawing,
 * confirmation and request all work on the one piece held here.
 */
#pragma once

#include "model/equip/EquipCurInfo.h"
#include "scenes/game/common/Screen.h"
#include "scenes/game/common/gui/EquipTypeMark.h"
#include "scenes/game/common/gui/ItemBox.h"
#include "scenes/game/common/gui/WarriorHeads.h"
#include "scenes/game/equip/JiwuEnhanceDelegate.h"

/// All about a jiwu piece, which rises here level by level. Every tenth one is celebrated.
class JiwuInfoView : public DLayer, public LayoutOwner {
public:
    /// Where it was opened.
    enum EquipInfoType { kInBag, kOnWarrior, kInfoOnly };
    static JiwuInfoView* create(EquipInfoType type = kInfoOnly);

    /// Hears of each level that is gained.
    void setJiwuEnhanceDelegate(JiwuEnhanceDelegate* delegate) { m_delegate = delegate; }
    // The piece already held is passed over; another one ends the observation of the former and
    // takes down its flash.
    void setEquip(equip::JiwuCurInfo* piece);
    /// One that nobody owns.
    void setEquip(equip::JiwuBaseInfo* kind) { setEquip(equip::JiwuCurInfo::create(kind)); }
    void onEnter() override;
    void onExit() override;

private:
    bool initWithType(EquipInfoType type);
    void binding();
    void updateEquipInfo();
    void updateProperty();
    void updateThreeProperties();
    void updateCost();
    // Level 0 is used for the value the piece has now, any other for what it would have at that
    // level.
    uint32_t valueOf(equip::EquipPropType property, uint32_t level = 0) const;

    void enhanceCallBack();
    void onenHanceCall(MessageType type, DMessageBox* box);
    void onJiwuUpBack(const Json::Value& request, const Json::Value& answer);
    void playFont();
    void stopFlash();
    void closeCallBack() { removeFromParent(); }

    Ref<equip::JiwuCurInfo> m_piece;
    WeakRef<JiwuEnhanceDelegate> m_delegate;
    // Held here because stopFlash takes it off its parent, which could otherwise free it. It may
    // be null.
    Ref<sp::Armature> m_flash;

    Member<DButton> m_pCloseButton{this, "m_pCloseButton"};
    Member<Node> m_pContainer{this, "m_pContainer"};
    Member<WarriorGradeBg> m_pGrade{this, "m_pGrade"};
    Member<Label> m_pName{this, "m_pName"};
    Members<Node, 8> m_pEquipMarks{this, "m_pEquipMark?", 1};
    /// How many levels it has come since the last tenth one.
    Members<Node, 10> m_pBreaches{this, "m_pBreach", 0};
    // What the levels 10, 20 and 30 bring.
    Members<Label, 3> m_pDescs{this, {"m_pDesc5", "m_pDesc10", "m_pDesc15"}};
    // Named 5, 10 and 15, but lit by the level divided by ten, so the first comes at 10.
    Members<Node, 3> m_pActives{this, {"m_pActive5", "m_pActive10", "m_pActive15"}};

    // A piece raises one property, or three.
    Member<Node> m_pInfo1{this, "m_pInfo1"};
    Member<EquipTypeMark> m_pTypeLeft{this, "m_pTypeLeft"};
    Member<BitmapLabel> m_pProperty{this, "m_pProperty"};
    // Hidden at the last level, when there is no next value.
    Member<Node> m_pTypeRightBox{this, "m_pTypeRightBox"};
    Member<EquipTypeMark> m_pTypeRight{this, "m_pTypeRight"};
    Member<BitmapLabel> m_pPropertyResult{this, "m_pPropertyResult"};
    Member<Node> m_pInfo2{this, "m_pInfo2"};
    Members<BitmapLabel, 3> m_pValues{this, {"m_pAttack", "m_pDefence", "m_pHp"}};
    // What the next level adds, not what it comes to.
    Members<BitmapLabel, 3> m_pGains{this, {"m_pAddAttack", "m_pAddDefence", "m_pAddHp"}};

    Member<Node> m_pEnhanceNode{this, "m_pEnhanceNode"};
    Member<DButton> m_pEnhanceButton{this, "m_pEnhanceButton"};
    Member<Node> m_pCostBox{this, "m_pCostBox"};
    Member<BitmapLabel> m_pCost{this, "m_pCost"};
    Member<ItemBox> m_pItemBox{this, "m_pItemBox"};

    Callbacks m_callbacks{this, {{"closeCallBack", &JiwuInfoView::closeCallBack}}};
};
