#pragma once

#include "scenes/game/BackKeyInterface.h"
#include "scenes/game/common/DetailHolder.h"
#include "scenes/game/equip/EquipPage.h"
#include "scenes/game/equip/EquipSelectDelegates.h"
#include "scenes/game/equip/MaterialBoxes.h"

/// A piece gains stars by others of its type that are used up. On the way it must break through, which takes
/// copies of itself, one at a time.
class EquipUpStarView : public EquipPage, public EquipUpStarSelectDelegate, public BackKeyInterface {
public:
    static constexpr uint32_t kMaxStar = 9;

    EquipUpStarView();
    bool init() override;
    void onEnter() override;
    void onExit() override;
    /// Closes the list of materials first, if it is open, and then the page.
    void onBackKey() override;

    void setSelectedEquipList(eng::Array* pieces) override;

private:
    void updateEquipInfo() override;
    const char* errorText() const override { return "WarriorInfoError"; }
    void updateProgress();
    void updateBoxes();
    bool isAtTop() const { return m_equip->getStar() >= kMaxStar; }
    std::string breachText() const;

    void closeCallBack() { close(kEquipUpStar); }
    void openBookCallBack();
    void touchCallBack(Object* box);
    void doOneKeyAdd();
    void onAutoList() { m_boxes.showChosen(); }
    void equipUpStarCallBack();
    void upStarCallBack(const Json::Value& request, const Json::Value& answer);
    void upBreachCallBack(const Json::Value& request, const Json::Value& answer);
    void playStar();
    void animateEnd();

    bool m_isBreach = false;
    /// Up to which star the effect has been shown.
    uint32_t m_shownStar = 0;
    Ref<sp::Armature> m_starEffect, m_breachEffect;
    /// Holds the list of materials.
    Ref<DetailHolder> m_picker = addDetails(this);

    Member<DButton> m_pCloseButton{this, "m_pCloseButton"};
    Member<MenuItem> m_pMenuBook{this, "m_pMenuBook"};
    /// What the book says, with its button.
    Member<Node> m_pHideNode{this, "m_pHideNode"};
    Member<DButton> m_pConfirmButton{this, "m_pConfirmButton"};

    Member<BitmapLabel> m_pFight{this, "m_pFight"};
    Members<Node, 9> m_pStars{this, "m_pStar", 1};
    Members<Node, 2> m_pBreaches{this, "m_pBreach", 1};
    Members<EquipTypeMark, 2> m_pTypes{this, {"m_pTypeLeft", "m_pTypeRight"}};
    Member<BitmapLabel> m_pPropertyLeft{this, "m_pPropertyLeft"};
    Member<Node> m_pJianTouNode{this, "m_pJianTouNode"};
    Member<BitmapLabel> m_pPropertyRight{this, "m_pPropertyRight"};
    Member<Label> m_pProText{this, "m_pProText"};
    Member<DProgressBar> m_pProgress{this, "m_pProgress"};
    Member<BitmapLabel> m_pProgressValue{this, "m_pProgressValue"};

    MaterialBoxes m_boxes;
    Member<Node> m_pUpStarNode{this, "m_pUpStarNode"};
    Member<Node> m_pBrNode{this, "m_pBrNode"};
    Member<DButton> m_pAutoAddBtn{this, "m_pAutoAddBtn"};
    Member<DButton> m_pUpStarBtn{this, "m_pUpStarBtn"};
    Member<Node> m_pAniContainer{this, "m_pAniContainer"};
};
