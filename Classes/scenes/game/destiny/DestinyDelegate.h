#pragma once

#include "model/destiny/DestinyInfo.h"
#include "network/HttpRequest.h"
#include "scenes/game/common/InventoryDelegate.h"
#include "scenes/game/equip/EquipDelegate.h"

/// The screen around the views of destinies, by which they open one another and ask the server.
class DestinyDelegate : public InventoryDelegate, public EquipDelegate {
public:
    using EquipDelegate::closeInfoView;
    using EquipDelegate::showInfoView;
    using InventoryDelegate::closeInfoView;
    using InventoryDelegate::showInfoView;

    virtual void showDestinyInfoView(destiny::DestinyInfo* destiny) = 0;
    /// Lets the player choose what to give to one slot of the present level.
    virtual void showDestinyWarriorView(destiny::DestinyInfo* destiny, uint8_t slot) = 0;
    virtual void reward(uint32_t destinyId) = 0;
    /// Gives up the warriors, by their ids, and the souls, as `{"wid", "num"}`.
    virtual void improveDestinys(uint32_t destinyId, const Json::Value& warriors, const Json::Value& souls,
                                 const AnswerCallback& answer) = 0;
};
