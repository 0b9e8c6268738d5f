/*
 * Fills the results of campaign battles, encounters and arena fights from the server's answers,
 * and adds up the results of a series. The loaders leave fields such as the reward key and the
 * target id to their callers.
 */
#include "model/settlement/SettlementInfo.h"

#include "core/Values.h"

namespace settlement {

void WonderInfo::load(JsonView wonder) {
    type = wonder["type"];
    id = wonder["id"];
    start = wonder["start"];
    end = wonder["end"];
    productId = wonder["product"]["id"];
    unit_price = wonder["product"]["unit_price"];
    itemId = wonder["item"]["itemId"];
    num = wonder["item"]["num"];
    exp = wonder["exp"];
    bossWarriorId = wonder["bossWarriorId"];
    bossLevel = wonder["bossLevel"];
}

void SettlementInfoPve::load(JsonView result) {
    exp = result["exp"];
    wExp = result["wExp"];
    coin = result["coin"];
    grade = result["grade"];
    battle = result["battle"];
    // Any grade above 0 counts as a win.
    won = grade != 0;
}

// Sums only exp, wExp and coin: 30 and then 20 exp give 50, while a grade of 3 followed by 0 ends
// as 0 and not won. The wonders and the map id stay those of this record.
void SettlementInfoPve::add(const SettlementInfoPve& later) {
    grade = later.grade;
    won = later.won;
    uuid = later.uuid;
    exp += later.exp;
    wExp += later.wExp;
    coin += later.coin;
    for (const auto& entry : *later.levelUps) {
        const auto* hasRisen = levelUps->get<eng::Bool>(entry.id);
        // A rise once noted is kept: true followed by false stays true, while false followed by
        // true becomes true.
        if (!hasRisen || !hasRisen->get()) levelUps->set(entry.id, entry.value);
    }
}

void SettlementInfoPvp::load(JsonView result) {
    selfName = result["selfName"].text();
    targetName = result["targetName"].text();
    selfFight = result["selfFight"];
    targetFight = result["targetFight"];
    endurance = result["endurance"];
    point = result["point"];
    rewardyb = result["rewardyb"];
    result["win"].to(win);
}

}  // namespace settlement
