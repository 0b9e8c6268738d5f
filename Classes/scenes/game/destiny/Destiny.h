#pragma once

#include "components/DTabView.h"
#include "scenes/game/BackKeyInterface.h"
#include "scenes/game/common/DetailHolder.h"
#include "scenes/game/common/Screen.h"
#include "scenes/game/destiny/DestinyDelegate.h"

/// The player's destinies, which he raises by giving up warriors and souls. The page of one, or the choice of
/// what to give, lies over the list, and the details of a reward over both.
class Destiny : public DLayer, public DestinyDelegate, public BackKeyInterface {
public:
    bool init() override;
    void onEnter() override;

    void showDestinyInfoView(destiny::DestinyInfo* destiny) override;
    void showDestinyWarriorView(destiny::DestinyInfo* destiny, uint8_t slot) override;
    void reward(uint32_t destinyId) override;
    void improveDestinys(uint32_t destinyId, const Json::Value& warriors, const Json::Value& souls,
                         const AnswerCallback& answer) override;

    void showInfoView(InventoryType type, item::ItemInfo* item, Object* sender) override;
    void closeInfoView(InventoryType) override { m_rewardDetails->close(); }
    void showInfoView(EquipViewType type, equip::EquipCurInfo* equip, Object* object) override;
    void closeInfoView(EquipViewType) override { m_rewardDetails->close(); }

    void onBackKey() override;

private:
    /// Lets all that is shown look again whether the player has something to give.
    void updateCanCollectStatus();

    Ref<DetailHolder> m_details, m_rewardDetails;
};
