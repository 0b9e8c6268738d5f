#pragma once

#include <array>

#include "model/ValueObjcet.h"
#include "utils/Json.h"

namespace guildwar {

/// A stage of the bracket, by the guilds that are still in it.
enum MatchRound : uint32_t { kRoundNone = 0, kRoundFinal = 2, kRoundOf4 = 4, kRoundOf8 = 8, kRoundOf16 = 16 };
constexpr std::array kRounds{kRoundOf16, kRoundOf8, kRoundOf4, kRoundFinal};

/// The prizes of those who fought, and of all members.
enum PrizeType : int32_t { kPrizeSoldier, kPrizeMember };

enum class Winner : int32_t { None, Left, Right };

/// The rewards of the ranks from one to another.
class PrizeInfo : public ValueObjcet {
public:
    PrizeInfo(uint32_t rankFrom, uint32_t rankTo) : m_rankFrom(rankFrom), m_rankTo(rankTo) {}

    uint32_t getRankFrom() const { return m_rankFrom; }
    uint32_t getrankTo() const { return m_rankTo; }
    eng::Array* getAwardArray() const { return m_awards; }

private:
    uint32_t m_rankFrom, m_rankTo;
    eng::Ref<eng::Array> m_awards = eng::Array::create();
};

/// Two guilds that meet in the bracket, for three fights. 1 is the left side, 2 the right.
class MatchInfo : public ValueObjcet {
public:
    struct Fighter {
        uint32_t wid = 0, fight = 0, level = 0;
        std::string name;
    };
    struct Fight {
        /// The key of its line-ups and of its replay.
        uint32_t id = 0;
        Winner winner = Winner::None;
        Fighter left, right;
    };

    void parse(JsonView match);

    uint32_t getId() const { return m_id; }
    MatchRound getRound() const { return m_round; }
    uint32_t getMatchId() const { return m_matchId; }
    uint32_t getUserId1() const { return m_left.userId; }
    uint32_t getGuildId1() const { return m_left.id; }
    uint32_t getGuildLv1() const { return m_left.level; }
    uint32_t getGuildWid1() const { return m_left.wid; }
    const std::string& getGuildName1() const { return m_left.name; }
    void setGuildName1(std::string value) { m_left.name = std::move(value); }
    uint32_t getGuildFight1() const { return m_left.fight; }
    uint32_t getUserId2() const { return m_right.userId; }
    uint32_t getGuildId2() const { return m_right.id; }
    uint32_t getGuildLv2() const { return m_right.level; }
    uint32_t getGuildWid2() const { return m_right.wid; }
    const std::string& getGuildName2() const { return m_right.name; }
    void setGuildName2(std::string value) { m_right.name = std::move(value); }
    uint32_t getGuildFight2() const { return m_right.fight; }
    /// None until all three fights are decided.
    Winner getUserWin() const;

    std::array<Fight, 3> fights;

private:
    struct Guild {
        void load(JsonView match, const std::string& side);

        uint32_t userId = 0, id = 0, level = 0, wid = 0, fight = 0;
        std::string name;
    };

    uint32_t m_id = 0, m_matchId = 0;
    MatchRound m_round = kRoundNone;
    Guild m_left, m_right;
};

/// The line-ups of one fight, of match::FormationInfo. 1 is the left side, 2 the right.
class MatchDetail : public ValueObjcet {
public:
    void load(JsonView sides);

    uint32_t getLevel1() const { return m_left.level; }
    const std::string& getName1() const { return m_left.name; }
    void setName1(std::string value) { m_left.name = std::move(value); }
    eng::Array* getFormation1() const { return m_left.formation; }
    uint32_t getLevel2() const { return m_right.level; }
    const std::string& getName2() const { return m_right.name; }
    void setName2(std::string value) { m_right.name = std::move(value); }
    eng::Array* getFormation2() const { return m_right.formation; }

private:
    struct Side {
        void load(JsonView side);

        uint32_t level = 0;
        std::string name;
        eng::Ref<eng::Array> formation = eng::Array::create();
    };

    Side m_left, m_right;
};

}  // namespace guildwar
