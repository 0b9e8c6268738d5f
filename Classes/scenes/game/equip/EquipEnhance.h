#pragma once

#include "scenes/game/BackKeyInterface.h"
#include "scenes/game/common/DetailHolder.h"
#include "scenes/game/equip/EquipPage.h"
#include "scenes/game/equip/EquipSelectDelegates.h"
#include "scenes/game/equip/MaterialBoxes.h"
#include "scenes/game/equip/TreasurePanel.h"

/// A piece gains levels: a treasure by other treasures that are fed to it, any other for coins.
class EquipEnhance : public EquipPage, public TreasureSelectDelegate, public BackKeyInterface {
public:
    EquipEnhance();
    void onEnter() override;
    void onExit() override;
    /// Closes the list of treasures first, if it is open, and then the page.
    void onBackKey() override;

    void setSelectedTreasureList(eng::Array* treasures) override;

private:
    void loadLayer() override;
    void updateEquipInfo() override;
    void closeCallBack() { close(kEquipEnhance); }

    // For coins.
    void enhanceCallBack();
    void autoEnhanceCallBack();
    void doEnhanceEquipCallBack(const Json::Value& request, const Json::Value& answer);
    void doAutoEnhanceCallBack(const Json::Value& request, const Json::Value& answer);
    unsigned levelsGained(JsonView data) const;
    Point effectPlace() const { return m_pContainer->getPosition() - Point{0, 100}; }
    void playEffect(unsigned levels);
    void pauseCallBack();

    // By feeding.
    bool isFullyGrown() const;
    void touchCallBack(Object* box);
    void treasureAutoCallBack();
    void treasureBurnCallBack();
    void onAutoList();
    void updatePreview();
    void showNextLevel(uint32_t level);
    void doShine(uint32_t level);
    void shining(float opacity);

    uint16_t m_levelBefore = 0;
    /// What a tap shows in place of the steps that are still to come.
    unsigned m_lastStep = 0;
    bool m_isShowingSteps = false;

    Member<DButton> m_pCloseButton{this, "m_pCloseButton"};
    Member<EquipTypeMark> m_pTypeLeft{this, "m_pTypeLeft"};
    Member<BitmapLabel> m_pProperty{this, "m_pProperty"};
    Member<EquipTypeMark> m_pTypeRight{this, "m_pTypeRight"};
    Member<BitmapLabel> m_pPropertyResult{this, "m_pPropertyResult"};
    Member<Node> m_pDiscountNode{this, "m_pDiscountNode?"};

    Member<DButton> m_pEnhanceButton{this, "m_pEnhanceButton?"};
    Member<DButton> m_pAutoEnhanceButton{this, "m_pAutoEnhanceButton?"};
    Member<BitmapLabel> m_pMyCoin{this, "m_pMyCoin?"};
    Member<BitmapLabel> m_pItemNeed{this, "m_pItemNeed?"};
    Member<Node> m_pPositionNode{this, "m_pPositionNode?"};
    Member<Node> m_pTreasureNode{this, "m_pTreasureNode?"};

    MaterialBoxes m_boxes;
    /// Holds the list of the treasures that may be fed.
    Ref<DetailHolder> m_picker = eng::create<DetailHolder>();
    Member<DButton> m_pButtonLeft{this, "m_pButtonLeft?"};
    Member<DButton> m_pButtonMiddle{this, "m_pButtonMiddle?"};
    Member<DButton> m_pButtonRight{this, "m_pButtonRight?"};
    Member<BitmapLabel> m_pResistResult{this, "m_pResistResult?"};
    Member<BitmapLabel> m_pLevelShine{this, "m_pLevelShine?"};
    TreasurePanel m_treasure{this, -20};

    Callbacks m_callbacks{this, {{"closeCallBack", &EquipEnhance::closeCallBack}}};
};
