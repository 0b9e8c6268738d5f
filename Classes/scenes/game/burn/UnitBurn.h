#pragma once

#include "scenes/game/burn/BurnScreen.h"

/// What refining warriors and refining pets have in common.
class UnitBurn : public BurnScreen {
protected:
    explicit UnitBurn(BurnModel::BurnType kind);
    bool init() override;

    /// Puts a warrior, a stack of souls or a pet into the slot, and into the selection.
    virtual void place(size_t slot, Object* unit) = 0;
    /// The first one goes into the slot that was tapped, the others into the empty ones.
    void placeInFreeSlots(const eng::Array* units);

    void updateView() override;
    void refine() override;
    void leave() override;

    Member<ImageMenuItem> m_pRebirthBtn{this, "m_pRebirthBtn"};
    Member<ImageMenuItem> m_pInheritBtn{this, "m_pInheritBtn"};
    Member<Node> m_pRebirthTxt{this, "m_pRebirthTxt"};
    Member<Node> m_pPetBtnBox{this, "m_pPetBtnBox"};

private:
    uint32_t itemOf(uint32_t gain) const;

    Member<Node> m_pTitleHero{this, "m_pTitleHero"};
    Member<Node> m_pPetTitle{this, "m_pPetTitle"};
    Member<Node> m_pTxtHeroDetail{this, "m_pTxtHeroDetail"};
    Member<Node> m_pTxtPetDetail{this, "m_pTxtPetDetail"};
    /// Treasures were once refined here too.
    Members<Node, 7> m_forTreasures{this,
                                    {"m_pMenuHero?", "m_pMenuTreasure?", "m_pTxtHero?", "m_pTxtTreasure?",
                                     "m_pTitleTreasure?", "m_pTxtTreasureDetail?", "m_pTreasureAwardList?"}};

    Members<ItemBox, 2> m_treasureGains{this, {"m_pBox11?", "m_pBox12?"}};

    Member<Node> m_pHeroAwardList{this, "m_pHeroAwardList"};
    Members<ItemBox, BurnModel::kGainCount> m_pBoxes{this, "m_pBox", 1};
};
