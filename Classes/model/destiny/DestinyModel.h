#pragma once

#include "model/Model.h"
#include "model/destiny/DestinyInfo.h"

/// The destinies and the player's progress in them. Look-ups give null when nothing fits.
class DestinyModel : public Model {
public:
    bool init() override;
    void loadData();

    /// In the order of the table; never null.
    eng::Array* getDestinyListByRequireType(destiny::DestinyRequireType type);
    unsigned getDestinyCount(destiny::DestinyRequireType type);
    destiny::DestinyInfo* getDestinyInfoByIndex(destiny::DestinyRequireType type, unsigned index);
    destiny::DestinyInfo* getDestinyInfoByID(uint32_t id) const;
    /// The place in the list of its type; 0 for an unknown one too.
    unsigned getDestinyIndexByDid(uint32_t id);
    destiny::DestinyColorConfig* getDestinyColorConfig(uint32_t grade) const;
    /// Black for an unknown grade.
    eng::Color3 getDestinyColorByGrade(uint32_t grade) const;

    /// What destinies add to this warrior::WarriorPropType of every warrior.
    uint32_t destinyAddProps(int property) const;

    void updateDestinys(JsonView destinies);
    void updateDestiny(JsonView progress);
    void rewardDestiny(uint32_t id, uint32_t time);

private:
    eng::Dictionary m_destinies, m_listsByType, m_colors;
};
