/*
 * Applies the answers of improving a destiny and of taking its reward. Improving uses up warriors
 * and souls, which the request lists: they are collected, reported to the analytics and then
 * removed in one call for each kind. A warrior must also leave the places that refer to him, among
 * partners and pet supporters, and lose his jiwueds.
 */
#include "managers/AnalyticsManager.h"
#include "model/destiny/DestinyModel.h"
#include "model/equip/EquipModel.h"
#include "model/formation/FormationModel.h"
#include "model/riravu/RiravuEngineerFModel.h"
#include "model/warrior/WarriorModel.h"
#include "network/HttpClient.h"
#include "network/answers/Answers.h"

using namespace answers;

namespace {

/// A partner, or who supports a pet, can be given up too.
void freePlaces(uint32_t warriorId) {
    auto* partners = models()->getRiravuEFModel();
    if (auto* place = partners->getPosInfoByWid(warriorId)) {
        place->iWarriorId = 0;
        partners->postNotification("D_EVENT_RIRAVU_E_FORMATION_UPDATE");
    }
    // The walk ends at the first index without a position, so the number of places need not be
    // known here.
    for (uint8_t i = 0; auto* position = lineUp()->getPositionInfoByIndex(i); ++i)
        for (auto* support :
             lineUp()->getPetGundomsPosInfoByPosId(position->iId)->each<formation::PetGundomPosInfo>())
            if (support->iWarriorId == warriorId) support->iWarriorId = 0;
}

void giveUpWarriors(JsonView warriorIds) {
    auto* given = eng::Array::create();
    for (JsonView warriorId : warriorIds) {
        auto* warrior = warriors()->getWarriorCurInfoByWID(warriorId);
        // Ids that are no longer among the warriors are skipped, so nothing is freed or reported
        // for them.
        if (!warrior) continue;
        given->add(warrior);
        equips()->removeJiwuedsByWid(warriorId);
        freePlaces(warriorId);
        analytics()->useItem(warrior->getBaseInfo()->getWarriorName(), 1);
    }
    // Removed only after the loop, which still needs each warrior for his name and looks the next
    // ones up by id.
    warriors()->removeWarriors(given);
}

void giveUpSouls(JsonView souls) {
    auto* given = eng::Array::create();
    for (JsonView data : souls) {
        auto* soul = warriors()->parseSoul(data, nullptr);
        // The base info gives the name for the analytics, so a soul without it is neither reported
        // nor removed.
        if (!soul || !soul->getBaseInfo()) continue;
        given->add(soul);
        analytics()->useItem("soul_" + soul->getBaseInfo()->getWarriorName(), int(soul->getNum()));
    }
    warriors()->removeSouls(given);
}

void improveDestiny(JsonView request, JsonView data) {
    models()->getDestinyModel()->updateDestiny(data["destiny"]);
    giveUpWarriors(request["warriors"]);
    giveUpSouls(request["souls"]);
    // Read after giveUpSouls, so the soul data of the answer has the last word over the local
    // removal.
    warriors()->parseSouls(data["souls"]);
    gameServer()->getHttpHandler()->parseMember("activeness", request, data["activeness"]);
    analytics()->logEventWithMsg("Destiny", "improve");
}

void rewardDestiny(JsonView request, JsonView) {
    models()->getDestinyModel()->rewardDestiny(request["id"], answerTime());
    showDrops(request);
    analytics()->logEventWithMsg("Destiny", "reward");
}

const Rows rows{
    onData("destinies", &DestinyModel::updateDestinys),
    onRequest("Destiny_improve", improveDestiny),
    onRequest("Destiny_getReward", rewardDestiny),
};

}  // namespace
