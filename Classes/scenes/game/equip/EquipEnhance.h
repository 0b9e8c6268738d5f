#pragma once

#include "scenes/game/equip/EnhancePage.h"
#include "utils/Json.h"

/// A weapon, armour or an ornament gains levels for coins.
class EquipEnhance : public EnhancePage {
public:
    bool init() override;
    void onEnter() override;
    void onExit() override;

private:
    void updateEquipInfo() override;
    void showCoins();

    void enhanceCallBack();
    void autoEnhanceCallBack();
    void doEnhanceEquipCallBack(const Json::Value& request, const Json::Value& answer);
    void doAutoEnhanceCallBack(const Json::Value& request, const Json::Value& answer);
    Point effectPlace() const { return m_pContainer->getPosition() - Point{0, 100}; }
    void playEffect(unsigned levels);
    void pauseCallBack();

    uint16_t m_levelBefore = 0;
    /// What a tap shows in place of the steps that are still to come.
    unsigned m_lastStep = 0;
    bool m_isShowingSteps = false;

    Member<DButton> m_pEnhanceButton{this, "m_pEnhanceButton"};
    Member<DButton> m_pAutoEnhanceButton{this, "m_pAutoEnhanceButton"};
    Member<BitmapLabel> m_pMyCoin{this, "m_pMyCoin"};
    Member<BitmapLabel> m_pItemNeed{this, "m_pItemNeed"};
    Member<Node> m_pPositionNode{this, "m_pPositionNode"};
    Member<Node> m_pTreasureNode{this, "m_pTreasureNode"};
};
