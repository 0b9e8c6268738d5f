/*
 * Applies changes of equipment: enhancing, selling, decomposing and refining, along with lists of
 * equips, jws and gems. Pieces that are used up leave the equip model through removePieces(), and
 * the refinery is then reset, given the answer or cleared of the pieces it had selected. Enhancing
 * also settles coins, items and activeness.
 */
#include <algorithm>

#include "managers/AnalyticsManager.h"
#include "model/burn/BurnModel.h"
#include "model/equip/EquipModel.h"
#include "model/gemstone/GemStoreModel.h"
#include "model/item/ItemModel.h"
#include "model/user/UserModel.h"
#include "network/HttpClient.h"
#include "network/answers/Answers.h"

using namespace answers;

namespace {

void removePieces(JsonView ids, bool notify) {
    for (JsonView id : ids) equips()->removeEquip(uint32_t(id.key()), notify);
}

void equipChanged(JsonView record) {
    equips()->parseOneEquip(record, true);
}

void enhanceEquip(JsonView request, JsonView data) {
    // The numbers change when the screen's effect has been seen.
    constexpr float kDelay = 0.5f;
    // The old sum is read before updateCoins replaces it; an answer without coins leaves it as it
    // is.
    uint64_t before = player()->getCoins(), after = data["user"]["coin"].value(before);
    player()->updateCoins(after, kDelay);
    equips()->parseOneEquip(data["equip"], true, kDelay);
    if (data.has("item")) models()->getItemModel()->parseOneItem(data["item"]);
    gameServer()->getHttpHandler()->parseMember("activeness", request, data["activeness"]);
    // Going from 1000 coins to 400 reports 600. If the sum has grown to 1200, the inner minimum
    // makes it 0 instead of wrapping around, and the outer one keeps the value within int.
    analytics()->useItem("coin", int(std::min<uint64_t>(before - std::min(before, after), INT32_MAX)));
    analytics()->logEventWithMsg("Equip", "enhance");
}

void sellEquips(JsonView request, JsonView) {
    removePieces(request["ids"], true);
    analytics()->logEventWithMsg("Equip", "sell");
    refinery()->reset();
}

void decomposeEquip(JsonView request, JsonView data) {
    removePieces(request["ids"], true);
    showDrops(request);
    refinery()->parseBurnTreasure(request, data);
}

void onBurnEquipList(JsonView request, JsonView data) {
    // The pieces are taken from the answer, not the request, and removed without notice; a single
    // "update equipList" follows at the end.
    removePieces(data["eq_id"], false);
    // A piece may still be selected for burning, and must leave that list as well.
    for (uint32_t id : data["eq_id"])
        if (refinery()->isSelected(id, BurnModel::kBurnTypeEquip))
            refinery()->removeFromList(id, BurnModel::kBurnTypeEquip);
    showDrops(request);
    equips()->postNotification("update equipList");
}

const Rows rows{
    onData("equip", equipChanged),
    onData("equips", &EquipModel::parseEquips),
    onData("jws", &EquipModel::parseJiwus),
    onData("gem", &GemStoreModel::parseGems),
    onRequest("Equip_auto", enhanceEquip),
    onRequest("Equip_strengthen", enhanceEquip),
    onRequest("Equip_batchSell", sellEquips),
    onRequest("Equip_treasureDevour", &BurnModel::parseTreasureBurn),
    onRequest("Equip_upStar", &EquipModel::parseEquipUpStar),
    onRequest("Equip_upbreach", &EquipModel::parseEquipUpStar),
    onRequest("Equip_decompose", decomposeEquip),
    onRequest("Equip_onkeyRefine", onBurnEquipList),
};

}  // namespace
