/*
 * Binds the answers to the GuildElite requests to the guild war model, and plays a replay by
 * setting battle type 0 before the battle starts.
 */
#include "model/battle/BattleModel.h"
#include "model/guildwar/GuildWarModel.h"
#include "network/answers/Answers.h"

using namespace answers;

namespace {

void replay() {
    battles()->setBattleType(0);
    startBattle();
}

const Rows rows{
    onRequest("GuildElite_rank", &GuildWarModel::onGuildRankList),
    onRequest("GuildElite_lastWeekBattleRank", &GuildWarModel::onReport),
    onRequest("GuildElite_match", &GuildWarModel::onMatch),
    onRequest("GuildElite_lookFormation", &GuildWarModel::onMatchDetail),
    onRequest("GuildElite_battle", replay),
};

}  // namespace
