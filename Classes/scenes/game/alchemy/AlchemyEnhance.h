#pragma once

#include "scenes/game/alchemy/PillPage.h"
#include "scenes/game/common/gui/ItemBox.h"

/// One of the player's pills gains levels for chi and coins:
///
///     auto page = eng::create<AlchemyEnhance>();
///     page->setAlchemy(pill);
///     addChild(page);
///
/// It takes itself off when it is closed.
class AlchemyEnhance : public PillPage {
public:
    bool init() override;
    void onEnter() override;

private:
    /// What a level takes, and what the player has of that.
    enum Cost : uint8_t { kChi, kCoins, kCosts };

    void showPill() override;
    const char* errorText() const override { return "EquipInfoError"; }
    void showCost(Cost cost, const char* item, uint64_t held, uint32_t needed);

    void enhanceCallBack();
    void doEnhanceAlchemyCallBack(const Json::Value& request, const Json::Value& answer);
    void closeCallBack() { removeFromParent(); }

    Ref<sp::Armature> m_effect;

    Member<DButton> m_pEnhanceButton{this, "m_pEnhanceButton"};
    Member<DButton> m_pCloseButton{this, "m_pCloseButton"};
    Member<DButton> m_pCancleButton{this, "m_pCancleButton"};
    Member<BitmapLabel> m_pCurUpLevel{this, "m_pCurUpLevel"};
    Member<BitmapLabel> m_pToUpLevel{this, "m_pToUpLevel"};
    Member<AlchemyPropertyType> m_pCurPropertyType{this, "m_pCurPropertyType"};
    Member<AlchemyPropertyType> m_pNextPropertyType{this, "m_pNextPropertyType"};
    Member<BitmapLabel> m_pCurrentFight{this, "m_pCurrentFight"};
    Member<BitmapLabel> m_pNextFight{this, "m_pNextFight"};
    Member<Node> m_pNextLv{this, "m_pNextLv"};
    Member<Node> m_pMaxLv{this, "m_pMaxLv"};
    Members<ItemBox, kCosts> m_pItemBoxes{this, "m_pItemBox", 1};
    Members<Label, kCosts> m_pItemNeeds{this, "m_pItemNeed", 1};
    Members<Label, kCosts> m_pItemCounts{this, "m_pItemCount", 1};
    Member<Node> m_pEffectNode{this, "m_pEffectNode"};
};
