/*
 * Wraps what others ask of the game scene into named posts with one integer, so that callers need
 * not know the event names.
 */
#include "managers/GamePosts.h"

#include "core/Values.h"
#include "managers/Shortcuts.h"

void startBattle(battle::SkipBattleType skipping) {
    postToGame("start battle", eng::Integer::create(skipping));
}

void showDrops(JsonView request) {
    showDrops(request["uuid"].key());
}

void showDrops(int32_t uuid) {
    postToGame("show drops", eng::Integer::create(uuid));
}

void removeDrops(JsonView request) {
    postToGame("remove drops", eng::Integer::create(request["uuid"].key()));
}
