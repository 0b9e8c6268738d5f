#include "managers/GamePosts.h"

#include "core/Values.h"
#include "managers/Shortcuts.h"

void startBattle(BattleKind kind) {
    postToGame("start battle", eng::Integer::create(int(kind)));
}

void startBattle() {
    postToGame("start battle");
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
