#pragma once

#include "model/Model.h"
#include "model/gemstone/GemStoreInfo.h"

/// The kinds of gems, the gems that are inlaid in the positions of the line-up, and the master bonuses.
///
/// Posts "update gemFillInfo".
class GemStoreModel : public Model {
public:
    bool init() override;

    /// Positions that the list does not name stay as they are.
    void parseGems(JsonView records);
    void parseOneGem(JsonView record);

    /// Null for an unknown gem.
    GemStore::GemStoreBaseInfo* getGemBaseInfoByGemId(uint32_t gemId) const;
    /// Null when the server has said nothing of the position.
    GemStore::GemStoreFormationInfo* getGemStoreFormationInfoByFormationId(uint32_t positionId) const;
    /// The lowest level among the position's gems; 0 while a slot is empty.
    uint32_t getGemMasterLevel(uint32_t positionId) const;
    /// A new list of the bonuses of that master level and of all below it.
    eng::Array* getGemMasterDicByLvl(uint32_t level) const;
    /// Every bonus by its level.
    eng::Dictionary* getGemMasterInfoVec() const { return m_masters; }

private:
    void loadGemStoreData();

    eng::Dictionary m_gems, m_inlays;
    eng::Ref<eng::Dictionary> m_masters = eng::Dictionary::create();
};

GemStoreModel* gems();
