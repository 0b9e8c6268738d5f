/*
 * Declares the rebirth screen, which is at once a layer, the owner of its layout, a handler of the
 * back key and the receiver of the warrior picker's choice. The methods fall into three groups:
 * choosing and showing a warrior, the steps of the rebirth, and the rules with the way out. Server
 * answers arrive in getDropItem() and onBirthBack(), both of which get the request back and use
 * its wid to tell whom they concern.
 */
#pragma once

#include "scenes/game/BackKeyInterface.h"
#include "scenes/game/common/DetailHolder.h"
#include "scenes/game/common/Screen.h"
#include "scenes/game/common/gui/GradeFrames.h"
#include "scenes/game/common/gui/ItemBox.h"
#include "scenes/game/common/gui/WarriorHeads.h"
#include "scenes/game/warrior/WarriorLook.h"
#include "scenes/game/warrior/WarriorSelectPopup.h"

/// A warrior starts anew, and the player gets back what he has put into him. The server says beforehand what
/// that is.
class RebirthView : public DLayer, public LayoutOwner, public BackKeyInterface, public WarriorSelectDelegate {
public:
    bool init() override;
    void onEnter() override;
    void onBackKey() override;

    void setSelectedWarrior(warrior::WarriorCurInfo* warrior) override;
    // This screen takes one warrior at a time, so a choice of several has no effect.
    void setSelectedWarriorMore(eng::Array*, uint8_t) override {}

private:
    // The number of reward boxes. showGains() moves the row by 42 for each unused one: three gains
    // give (7 - 3) * 42 = 168, and seven or more give 0.
    static constexpr size_t kGains = 7;

    // Has to run after each change of m_warrior, since the boxes, the gains and the button depend
    // on it.
    void setState();
    // Needs a warrior: it reads m_warrior without a check, and setState() returns before calling
    // it when there is none.
    void updateInfo();
    void showWarriorSelectList();
    void getDropItem(const Json::Value& request, const Json::Value& answer);

    void onRebirth();
    void confirmBirth(MessageType answer, DMessageBox* box);
    void animateEnd();
    void onBirthBack(const Json::Value& request, const Json::Value& answer);
    void setMenuTouchEnable(bool enabled);

    void onBookClick();
    void onOpenBurn();

    // Null while no one is chosen. The reference keeps him alive between the choice and the
    // server's answers.
    Ref<warrior::WarriorCurInfo> m_warrior;
    // Null until init() has added it; holds the picker and closes it for the back key.
    DetailHolder* m_details = nullptr;
    Ref<sp::Armature> m_furnace;

    Member<DButton> m_pSelectBtn{this, "m_pSelectBtn"};
    Member<DButton> m_pBtnBurn{this, "m_pBtnBurn"};
    Member<MenuItem> m_pMenuHero{this, "m_pMenuHero"};
    Member<Node> m_pAnimation{this, "m_pAnimation"};
    /// The rules, with the buttons that open and close them.
    Member<Node> m_pHideNode{this, "m_pHideNode"};
    Member<MenuItem> m_pBook{this, "m_pBook"};
    Member<DButton> m_pConfirmButton{this, "m_pConfirmButton"};

    // With a warrior, and without one.
    Member<Node> m_pHeroBox{this, "m_pHeroBox"};
    Member<Node> m_pReselectTxt{this, "m_pReselectTxt"};
    Member<Node> m_pNoneBox{this, "m_pNoneBox"};
    Member<Node> m_pSelectTxt{this, "m_pSelectTxt"};

    // A place for the icon, which updateInfo() fills anew for each warrior.
    Member<Node> m_pWarriorSprite{this, "m_pWarriorSprite"};
    Member<WarriorGradeBg> m_pWarriorGradeBg{this, "m_pWarriorGradeBg"};
    Member<WarriorTypeMark> m_pWarriorTypeMark{this, "m_pWarriorTypeMark"};
    Member<Label> m_pName{this, "m_pName"};
    Member<BitmapLabel> m_pLevel{this, "m_pLevel"};
    Member<BitmapLabel> m_pFight{this, "m_pFight"};
    Member<BitmapLabel> m_pZizhiNum{this, "m_pZizhiNum?"};
    Member<BitmapLabel> m_pUpLevel{this, "m_pUpLevel"};
    Member<BitmapLabel> m_pRebornUpLevel{this, "m_pRebornUpLevel"};
    GradeBars m_bars = gradeBars(this);

    /// What he would bring.
    Member<Node> m_pHeroAwardList{this, "m_pHeroAwardList"};
    Members<ItemBox, kGains> m_pBoxes{this, "m_pBox", 1};
};
