#include "network/actions/ArenaActions.h"

#include "managers/DataManager.h"
#include "model/worldboss/WorldBossModel.h"

void ArenaActions::worldBossPlay(Answer answer, bool save) {
    // The signature comes first: signing gives a game without hits its single 0.
    WorldBossModel* boss = models()->getWorldBossModel();
    const std::string sign = boss->getHurtSign();
    send("WorldBoss", "play", {{"damages", IntList(boss->getHurtArr())}, {"sign", sign}}, answer, save);
}
