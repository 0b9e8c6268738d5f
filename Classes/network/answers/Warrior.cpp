/*
 * Keeps warriors, pets, souls and potBuffs in step with the server. Data rows parse what the
 * answer carries, while several request rows work out here what the request implies, such as the
 * souls spent on a recruit, a warrior's reset or a raised level. Recruiting, inheriting and
 * promoting log their event even when no warrior is found for the id.
 */
#include "core/Log.h"
#include "managers/AnalyticsManager.h"
#include "model/warrior/WarriorModel.h"
#include "network/answers/Answers.h"

using namespace answers;
using namespace warrior;

namespace {

void pets(JsonView list) {
    eng::log("HttpHandler::pets");
    warriors()->parsePets(list);
}

void recruitSoul(JsonView request, JsonView) {
    uint32_t warriorId = request["wid"];
    if (auto warrior = WarriorCurInfo::create(warriorId)) {
        warriors()->addWarrior(warrior, true);
        // Asked once, so that the souls removed and the souls reported are the same number.
        const uint32_t souls = warriors()->getSoulsToRecruit(warriorId);
        warriors()->removeSoul(SoulInfo::create(warriorId, souls), true);
        warriors()->postNotification("finish recruit", warrior);
        analytics()->useItem("soul_" + warrior->getBaseInfo()->getWarriorName(), souls);
    }
    analytics()->logEventWithMsg("Soul", "recruit");
}

/// The warrior that has passed its growth on starts anew.
void inheritWarrior(JsonView request, JsonView) {
    // The reference holds the giver while the model is changed around it.
    if (eng::Ref<WarriorCurInfo> giver = warriors()->getWarriorCurInfoByWID(request["fid"])) {
        warriors()->forgetPotBuff(giver->getWid());
        giver->resetWarriorCurInfo();
        // The order is checked after the reset, so that the warrior is placed by its new state.
        warriors()->checkWarriorOrder(giver, true);
    }
    analytics()->logEventWithMsg("Warrior", "inherit");
}

void confirmDevWarrior(JsonView request, JsonView) {
    // An `act` of 2 passes `true`, any other value `false`.
    constexpr int kKeep = 2;
    warriors()->dealWithPotBuff(warriors()->getWarriorCurInfoByWID(request["wid"]),
                                request["act"].value<int>() == kKeep);
    analytics()->logEventWithMsg("Warrior", "develop");
}

void promoteWarrior(JsonView request, JsonView) {
    if (eng::Ref<WarriorCurInfo> warrior = warriors()->getWarriorCurInfoByWID(request["wid"])) {
        // The price is asked before `addUpLevel`, while the warrior still has the level it is
        // promoted from.
        warriors()->removeSoul(SoulInfo::create(warrior->getWid(), warriors()->getWarriorUpSoul(warrior)),
                               true);
        warrior->addUpLevel();
    }
    analytics()->logEventWithMsg("Warrior", "promote");
}

void onBurnSoulList(JsonView request, JsonView data) {
    // An entry with `wid` 7 and `num` 3 becomes one `SoulInfo` made from 7 and 3. All are removed
    // in one call, and an empty list gives an empty array.
    auto burnt = eng::Array::create();
    for (JsonView soul : data["delsouls"]) burnt->add(SoulInfo::create(soul["wid"], soul["num"]));
    warriors()->removeSouls(burnt);
    showDrops(request);
}

const Rows rows{
    onData("warrior", [](JsonView warrior) { warriors()->parseOneWarrior(warrior, true); }),
    onData("warriors", &WarriorModel::parseWarriors),
    onData("pet", [](JsonView pet) { warriors()->parseOnePet(pet, true); }),
    onData("pets", pets),
    onData("soul", [](JsonView soul) { warriors()->parseOneSoul(soul, true); }),
    onData("souls", &WarriorModel::parseSouls),
    onData("potBuff", &WarriorModel::parseOnePotBuff),
    onData("potBuffs", &WarriorModel::parsePotBuffs),
    onRequest("Soul_get", "souls", &WarriorModel::updateSouls),
    onRequest("Soul_recruit", recruitSoul),
    onRequest("Warrior_inherit", inheritWarrior),
    onRequest("Warrior_confirmDev", confirmDevWarrior),
    onRequest("Warrior_up", promoteWarrior),
    onRequest("RefiningNew_onkeyRefine", onBurnSoulList),
};

}  // namespace
