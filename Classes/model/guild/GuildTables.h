#pragma once

#include <string>

#include "model/ValueObjcet.h"

// The rows of the tables under data/guild.
namespace guild {

/// A level of the guild or of a tree.
struct GuildLevel : ValueObjcet {
    static GuildLevel* create() { return eng::create<GuildLevel>(); }
    void load(const TableRow& row);

    uint32_t level = 0;
    /// The contribution from this level to the next, and the total at which it begins.
    uint64_t nextExp = 0, totalExp = 0;
};

struct GuildKnighthoodLevel : GuildLevel {
    static GuildKnighthoodLevel* create() { return eng::create<GuildKnighthoodLevel>(); }
    void load(const TableRow& row);

    std::string name;
};

/// What a member's gift of that number to the overlord tree costs and brings.
struct GuildCoins : ValueObjcet {
    static GuildCoins* create() { return eng::create<GuildCoins>(); }
    void load(const TableRow& row);

    uint32_t times = 0, coins = 0, contribution = 0;
};

/// What a level of a tree gives to the members of a knighthood.
struct GuildTreeSkill : ValueObjcet {
    static GuildTreeSkill* create() { return eng::create<GuildTreeSkill>(); }
    void load(const TableRow& row);

    uint32_t level = 0, skillID = 0;
    float skillValue = 0;
    uint32_t knighthood = 0;
    std::string text;
};

struct GuildQuestion : ValueObjcet {
    static GuildQuestion* create() { return eng::create<GuildQuestion>(); }
    void load(const TableRow& row);

    uint32_t questionID = 0, rightAnswer = 0;
    std::string questionStr, answer1Str, answer2Str;
};

/// The words for a member who has been away for at least so long.
struct GuildLastLoginDesc : ValueObjcet {
    void load(const TableRow& row);

    uint32_t seconds = 0;
    std::string desc;
};

struct GuildMallGoods : ValueObjcet {
    void load(const TableRow& row);

    /// The price is contribution, the type a kind of reward.
    uint32_t id = 0, price = 0, itemId = 0, type = 0, count = 0;
};

}  // namespace guild
