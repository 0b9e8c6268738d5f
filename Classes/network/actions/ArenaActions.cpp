#include "network/actions/ArenaActions.h"

#include "model/worldboss/WorldBossModel.h"

void ArenaActions::worldBossPlay(Answer answer, bool save) {
    // The signature comes first: signing gives a game without hits its single 0.
    const std::string sign = worldBossModel()->getHurtSign();
    send("WorldBoss", "play", {{"damages", IntList(worldBossModel()->getHurtArr())}, {"sign", sign}}, answer,
         save);
}
