#pragma once

#include "model/ValueObjcet.h"
#include "utils/Json.h"

namespace kingTomb {

enum TombState : uint32_t { kTombRobbed = 1, kTombEnded, kTombWorking, kTombFound };

/// The work of one player on a tomb. Time after a speed-up counts twice.
class kingTombBaseInfo : public ValueObjcet {
public:
    void parse(JsonView work);

    uint32_t getType() const { return m_type; }
    void setType(uint32_t value) { m_type = value; }
    /// Coins in a second.
    double getCoinOutput() const { return m_coinOutput; }
    void setCoinOutput(double value) { m_coinOutput = value; }
    /// 0 while nobody works.
    uint32_t getOccupyTs() const { return m_occupyTs; }
    void setOccupyTs(uint32_t value) { m_occupyTs = value; }
    /// The key of a kingTombItemInfo.
    uint32_t getExtraOutputType() const { return m_extraOutputType; }
    void setExtraOutputType(uint32_t value) { m_extraOutputType = value; }
    uint32_t getSpeedUpTs() const { return m_speedUpTs; }
    void setSpeedUpTs(uint32_t value) { m_speedUpTs = value; }
    uint32_t getEndTs() const { return m_endTs; }
    void setEndTs(uint32_t value) { m_endTs = value; }

    /// The coins and the items made so far. Work without an end time ends at the first of these calls.
    uint32_t getOutputNum();
    uint32_t getOutputItemNum();
    /// Coins in an hour, without a speed-up.
    uint32_t getSpeedNum() const;

private:
    /// The seconds worked before and after the speed-up.
    struct Work {
        uint32_t plain = 0, spedUp = 0;
    };
    Work workSoFar();

    double m_coinOutput = 0;
    uint32_t m_type = 0, m_occupyTs = 0, m_extraOutputType = 0, m_speedUpTs = 0, m_endTs = 0;
};

/// A fighter of a tomb fight.
class userData : public ValueObjcet {
public:
    void parse(JsonView fighter);

    const std::string& getName() const { return m_name; }
    void setName(std::string value) { m_name = std::move(value); }
    /// The warrior whose picture stands for the fighter.
    uint32_t getSid() const { return m_sid; }
    void setSid(uint32_t value) { m_sid = value; }
    uint32_t getLv() const { return m_level; }
    void setLv(uint32_t value) { m_level = value; }
    bool getDie() const { return m_knockedOut; }
    void setDie(bool value) { m_knockedOut = value; }
    uint32_t getID() const { return m_userId; }
    void setID(uint32_t value) { m_userId = value; }

private:
    std::string m_name;
    uint32_t m_sid = 0, m_level = 0, m_userId = 0;
    bool m_knockedOut = false;
};

/// The tomb in one of the player's places.
class kingTombInfo : public ValueObjcet {
public:
    void parse(JsonView tomb);

    /// The number of the place.
    uint32_t getId() const { return m_place; }
    void setId(uint32_t value) { m_place = value; }
    uint32_t getSearchTs() const { return m_searchTs; }
    void setSearchTs(uint32_t value) { m_searchTs = value; }
    uint32_t getEndTs() const { return m_endTs; }
    void setEndTs(uint32_t value) { m_endTs = value; }
    uint32_t getOccupyId() const { return m_occupyId; }
    void setOccupyId(uint32_t value) { m_occupyId = value; }
    bool getisRob() const { return m_robbed; }
    void setisRob(bool value) { m_robbed = value; }
    /// The userData of each side; the player attacks, with the assistants.
    eng::Array* getdefendUserData() const { return m_defenders; }
    eng::Array* getattackUserData() const { return m_attackers; }
    eng::Array* getBonus() const { return m_bonus; }
    /// The fight has begun: somebody is knocked out.
    bool getIsFight() const { return m_isFight; }
    void setIsFight(bool value) { m_isFight = value; }
    /// The work of the player, and of the other player who occupies the tomb.
    kingTombBaseInfo* getMyInfo() const { return m_myInfo; }
    kingTombBaseInfo* getOtherInfo() const { return m_otherInfo; }

    bool theKingTombIsUser() const { return m_occupyId != 0; }
    bool theKingTombIsWork() const { return m_myInfo->getOccupyTs() != 0; }
    TombState getState() const;
    /// It was found too long ago to be occupied.
    bool isTimeLimit() const;
    /// The price of a speed-up in points, by the started hours that are left.
    uint32_t getSpeedUpYuan() const;

private:
    uint32_t m_place = 0, m_searchTs = 0, m_endTs = 0, m_occupyId = 0;
    bool m_robbed = false, m_isFight = false;
    eng::Ref<eng::Array> m_defenders = eng::Array::create(), m_attackers = eng::Array::create();
    eng::Ref<eng::Array> m_bonus = eng::Array::create();
    eng::Ref<kingTombBaseInfo> m_myInfo = eng::create<kingTombBaseInfo>();
    eng::Ref<kingTombBaseInfo> m_otherInfo = eng::create<kingTombBaseInfo>();
};

/// A reward for having assisted a member of the guild.
class AssistBonusInfo : public ValueObjcet {
public:
    void parse(JsonView bonus);

    uint32_t getAssistLv() const { return m_assistLv; }
    void setAssistLv(uint32_t value) { m_assistLv = value; }
    const std::string& getAssistName() const { return m_assistName; }
    void setAssistName(std::string value) { m_assistName = std::move(value); }
    uint32_t getTreasureType() const { return m_treasureType; }
    void setTreasureType(uint32_t value) { m_treasureType = value; }
    uint32_t getAddTs() const { return m_addTs; }
    void setAddTs(uint32_t value) { m_addTs = value; }
    uint32_t getId() const { return m_id; }
    void setId(uint32_t value) { m_id = value; }
    /// Null when the server has named no rewards.
    eng::Array* getBonusData() const { return m_bonusData; }

private:
    std::string m_assistName;
    uint32_t m_assistLv = 0, m_treasureType = 0, m_addTs = 0, m_id = 0;
    eng::Ref<eng::Array> m_bonusData;
};

/// What the player has won from another player, or lost.
class LogInfo : public ValueObjcet {
public:
    void parse(JsonView entry);

    uint32_t getTreasureType() const { return m_treasureType; }
    void setTreasureType(uint32_t value) { m_treasureType = value; }
    const std::string& getName() const { return m_name; }
    void setName(std::string value) { m_name = std::move(value); }
    uint32_t getLv() const { return m_level; }
    void setLv(uint32_t value) { m_level = value; }
    eng::Array* getBonus() const { return m_bonus; }
    eng::Array* getLose() const { return m_lose; }
    uint32_t getAddTs() const { return m_addTs; }
    void setAddTs(uint32_t value) { m_addTs = value; }

private:
    std::string m_name;
    uint32_t m_treasureType = 0, m_level = 0, m_addTs = 0;
    eng::Ref<eng::Array> m_bonus = eng::Array::create(), m_lose = eng::Array::create();
};

/// A member or a guild in a ranking.
class kingTombRankInfo : public ValueObjcet {
public:
    void parse(JsonView row);

    const std::string& getName() const { return m_name; }
    void setName(std::string value) { m_name = std::move(value); }
    uint32_t getLevel() const { return m_level; }
    void setLevel(uint32_t value) { m_level = value; }
    uint32_t getFight() const { return m_fight; }
    void setFight(uint32_t value) { m_fight = value; }
    /// The tombs occupied.
    uint32_t getCount() const { return m_count; }
    void setCount(uint32_t value) { m_count = value; }

private:
    std::string m_name;
    uint32_t m_level = 0, m_fight = 0, m_count = 0;
};

}  // namespace kingTomb
