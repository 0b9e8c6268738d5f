#pragma once

#include "model/TodayCount.h"
#include "model/ValueObjcet.h"
#include "model/drop/ExchangeOffer.h"
#include "utils/Json.h"

namespace expedition {

constexpr uint32_t kStageCount = 9;
/// Hit points are in percent.
constexpr uint32_t kFullHp = 100;

/// One of the player's warriors on the expedition.
class ExMyWarriorInfo : public ValueObjcet {
public:
    /// 0 until it is placed on the board.
    uint32_t getPosId() const { return m_posId; }
    void setPosId(uint32_t value) { m_posId = value; }
    /// The revives that it has used.
    uint32_t getRelive() const { return m_revives; }
    void setRelive(uint32_t value) { m_revives = value; }
    uint32_t getWid() const { return m_wid; }
    void setWid(uint32_t value) { m_wid = value; }
    uint32_t getRestHp() const { return m_restHp; }
    void setRestHp(uint32_t value) { m_restHp = value; }
    /// It has fallen.
    bool getState() const { return m_fallen; }
    void setState(bool value) { m_fallen = value; }

    void restore() {
        m_restHp = kFullHp;
        m_fallen = false;
    }

private:
    uint32_t m_posId = 0, m_revives = 0, m_wid = 0, m_restHp = 0;
    bool m_fallen = true;
};

/// One enemy of a stage.
class ExWarriorInfo : public ValueObjcet {
public:
    uint32_t getPosId() const { return m_posId; }
    void setPosId(uint32_t value) { m_posId = value; }
    uint32_t getWid() const { return m_wid; }
    void setWid(uint32_t value) { m_wid = value; }
    uint32_t getHp() const { return m_hp; }
    void setHp(uint32_t value) { m_hp = value; }
    bool getState() const { return m_state; }
    void setState(bool value) { m_state = value; }

private:
    uint32_t m_posId = 0, m_wid = 0, m_hp = 0;
    bool m_state = true;
};

/// A stage.
class ExMatchInfo : public ValueObjcet {
public:
    /// All but the line-up; what the server does not name stays.
    void load(JsonView stage) {
        stage["matchId"].to(m_matchId);
        stage["name"].to(m_name);
        stage["level"].to(m_level);
        stage["fight"].to(m_fight);
        stage["state"].to(m_state);
        stage["award"].to(m_rewardTaken);
    }

    uint32_t getMatchId() const { return m_matchId; }
    void setMatchId(uint32_t value) { m_matchId = value; }
    const std::string& getName() const { return m_name; }
    void setName(std::string value) { m_name = std::move(value); }
    uint32_t getLevel() const { return m_level; }
    void setLevel(uint32_t value) { m_level = value; }
    uint32_t getFight() const { return m_fight; }
    void setFight(uint32_t value) { m_fight = value; }
    /// Its box has been opened.
    bool getReward() const { return m_rewardTaken; }
    void setReward(bool value) { m_rewardTaken = value; }
    bool getState() const { return m_state; }
    void setState(bool value) { m_state = value; }
    /// The ExWarriorInfo that guard it, by their positions.
    eng::Array* getWarriorInfos() const { return m_warriors; }
    void setWarriorInfos(eng::Array* value) { m_warriors = value; }

private:
    std::string m_name;
    uint32_t m_matchId = 0, m_level = 1, m_fight = 0;
    bool m_rewardTaken = false, m_state = false;
    eng::Ref<eng::Array> m_warriors = eng::Array::create();
};

class ExpeditionExchangeInfo : public drop::ExchangeOffer {};

/// The revives that one warrior has used today.
class ExpeditionReliveInfo : public ValueObjcet {
public:
    void load(JsonView revives) {
        m_wid = revives["wid"];
        m_reliveNum = revives["num"];
    }

    uint32_t getWid() const { return m_wid; }
    uint32_t getReliveNum() const { return m_reliveNum; }

private:
    uint32_t m_wid = 0;
    TodayCount m_reliveNum;
};

/// The revives and resets that a VIP level allows.
class ExpeditionVipCount : public ValueObjcet {
public:
    static constexpr size_t kVipColumn = 1;

    void load(const TableRow& row) {
        m_vip = row[kVipColumn];
        m_reliveCount = row[2];
        m_resetCount = row[3];
    }

    uint32_t getVip() const { return m_vip; }
    uint32_t getReliveCount() const { return m_reliveCount; }
    uint32_t getResetCount() const { return m_resetCount; }

private:
    uint32_t m_vip = 0, m_reliveCount = 0, m_resetCount = 0;
};

}  // namespace expedition
