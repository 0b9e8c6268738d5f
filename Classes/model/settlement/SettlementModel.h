#pragma once

#include "model/Model.h"
#include "model/settlement/SettlementInfo.h"

namespace match {
class MatchInfo;
class VSInfo;
}  // namespace match

/// What the latest battle of each kind has brought; null before the first.
class SettlementModel : public Model {
public:
    settlement::SettlementInfoPve* getSettlementInfoPve() const { return m_pve; }
    settlement::SettlementInfoMatch* getSettlementInfoMatch() const { return m_match; }
    settlement::SettlementInfoPvp* getSettlementInfoPvp() const { return m_pvp; }

    /// `wonders` is one encounter, a list of them or nothing.
    void setSettlementInfoPve(JsonView result, int32_t uuid, JsonView wonders, uint32_t mapId);
    /// Also changes the player's endurance, and tells the arena of a new best rank.
    void setSettlementInfoPvp(JsonView result, uint32_t targetId);
    /// One of the player's own matches, or one of the bracket. A match without a winner leaves no record.
    void setSettlementInfoMatch(const match::MatchInfo* own);
    void setSettlementInfoMatch(const match::VSInfo* pairing);

private:
    eng::Ref<settlement::SettlementInfoPve> m_pve;
    eng::Ref<settlement::SettlementInfoMatch> m_match;
    eng::Ref<settlement::SettlementInfoPvp> m_pvp;
};
