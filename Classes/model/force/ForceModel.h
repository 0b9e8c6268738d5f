#pragma once

#include "model/AnswerTime.h"
#include "model/Model.h"
#include "model/force/ForceInfo.h"
#include "utils/OwnedTimer.h"

/// The contest of the factions: two sides fight four times a day, and the player backs one with a warrior.
///
/// Posts "force update vsinfo", and "force next hour" when what `getForceTime` has read is over.
class ForceModel : public Model {
public:
    bool init() override;
    void reset() override;

    /// Never null.
    Force::VSInfo* getVsInfo() const { return m_vsInfo; }
    /// Force::ForceBaseInfo by type of talent.
    eng::Dictionary* getForceBaseInfoMap() const { return m_talentTypes; }
    /// Null for an unknown type.
    Force::ForceBaseInfo* getBaseInfoByGemId(uint32_t typeId) const;
    /// The Force::ForceTalentInfo of the warrior whom the player has sent.
    eng::Array* getForeceHeroTalent() const { return m_heroTalents; }
    /// How often that warrior has each type of talent, as eng::Integer.
    eng::Dictionary* getBetHeroAddTimes() const { return m_heroTalentTimes; }

    /// Reads the phase and both countdowns from the clock. Gives the seconds to the next fight, 0 during one.
    int32_t getForceTime();
    int32_t getForceDownTime() const { return m_secondsToFight; }
    /// The seconds to the next full hour.
    int32_t getForceSetTime() const { return m_secondsToHour; }
    Force::ForceType getGurForceType() const { return m_phase; }
    /// The match is known as it stands in this hour; at night it does not change.
    bool isUpToDate() const;

    Force::VSInfo* parseVSForce(JsonView data);
    /// Reads the warrior whom the player has sent.
    void parseBet(JsonView influence);
    void updateBet(int32_t betState, uint32_t warriorId);

private:
    void onNextHour(float);

    eng::Ref<Force::VSInfo> m_vsInfo = eng::create<Force::VSInfo>();
    eng::Ref<eng::Dictionary> m_talentTypes = eng::Dictionary::create();
    eng::Ref<eng::Dictionary> m_heroTalentTimes = eng::Dictionary::create();
    eng::Ref<eng::Array> m_heroTalents = eng::Array::create();
    Force::ForceType m_phase = Force::kForceNone;
    int32_t m_secondsToFight = 0, m_secondsToHour = 0;
    AnswerTime m_matchTime;
    OwnedTimer m_hourTimer;
};

ForceModel* factions();
