#pragma once

#include "model/Model.h"
#include "model/avatar/AvatarInfo.h"
#include "model/avatar/AvatarPropertyInfo.h"

namespace avatar {

/// By how much a dress with values of its own makes its warrior better.
uint32_t qualityRaise(const AvatarBaseInfo* dress);

}  // namespace avatar

/// The dresses that exist and those that the player owns. Which one a warrior wears is the warrior's matter.
class AvatarModel : public Model {
public:
    bool init() override;

    /// Null for an unknown dress.
    avatar::AvatarBaseInfo* getAvatarBaseInfoById(uint32_t dressId) const;
    /// Null unless the player owns it.
    avatar::AvatarInfo* getAvatarInfoById(uint32_t dressId) const;
    bool hasAvatarOfWarrior(uint32_t warriorId) const;
    /// A new list of the warrior's owned dresses, as AvatarInfo.
    eng::Array* findAvatarForWarrior(uint32_t warriorId) const;
    /// A new list of the warrior's dresses in the shop, as AvatarBaseInfo; owned ones first, and marked.
    eng::Array* findAvatarInfoForWarrior(uint32_t warriorId) const;
    /// A new list of what the owned ones of those give, as AvatarPropertyInfo.
    eng::Array* getPropertyList(uint32_t warriorId) const;

    /// Keeps the record of a dress that is owned already.
    void addAvatar(avatar::AvatarInfo* dress);
    /// Fills the record, or a new one when it is null.
    avatar::AvatarInfo* parseDress(JsonView data, avatar::AvatarInfo* dress = nullptr);
    /// Replaces the owned dresses and applies each to its warrior.
    void parseDresses(JsonView dresses);

private:
    /// It counts for its warrior from now on, worn or not.
    void own(avatar::AvatarInfo* dress);

    eng::Dictionary m_owned, m_bases;
};
