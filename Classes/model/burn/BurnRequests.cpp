/*
 * Sends what is selected to the server and brings the player's models up to date once it has been
 * refined. Requests carry ids only. The handlers of the answers take the spent units and pieces
 * out of WarriorModel and EquipModel, empty the selection concerned and then notify the screens. A
 * refused hero, pet or battle array request changes nothing, so the selection can be sent again.
 */
#include "components/DMessageBox.h"
#include "core/Log.h"
#include "core/Values.h"
#include "managers/GamePosts.h"
#include "managers/Shortcuts.h"
#include "model/burn/BurnModel.h"
#include "model/equip/EquipModel.h"
#include "model/equip/PieceIds.h"
#include "model/warrior/WarriorModel.h"
#include "network/HttpClient.h"

using namespace equip;
using namespace warrior;

namespace {

// Posted last by each handler, so that observers find the models and the selection already
// changed.
constexpr std::string_view kRefined = "burn_icon_update";

void removePieces(JsonView ids) {
    for (JsonView id : ids) equips()->removeEquip(id);
}

/// Takes as many souls as recruiting that warrior would.
void spendSouls(uint32_t warriorId) {
    // A selected stack is not used up as a whole, which agrees with setBurnGain, where it counts
    // as one new warrior.
    warriors()->removeSoul(SoulInfo::create(warriorId, warriors()->getSoulsToRecruit(warriorId)));
}

}  // namespace

// Equipment is taken from the ids in m_treasureList, not from m_equipList. The battle array kind
// does nothing here.
void BurnModel::doBurn(BurnType kind) {
    if (kind == kBurnTypeHero)
        gameServer()->burn(m_burnDict->keys(), m_soulDict->keys(), {this, &BurnModel::parseBurnHero});
    else if (kind == kBurnTypePet)
        gameServer()->burnPet(m_petDict->keys(), {this, &BurnModel::parseBurnPet});
    else if (kind == kBurnTypeEquip)
        decomposeListed();
}

// The ids are looked up only now, so a piece that the player no longer owns is logged and left out
// while the others go ahead.
void BurnModel::decomposeListed() {
    auto* pieces = eng::Array::create();
    for (auto* id : m_treasureList->each<eng::Integer>()) {
        if (auto* piece = id ? equips()->getEquipCurInfoByID(id->getUnsigned()) : nullptr)
            pieces->add(piece);
        else
            eng::log("WRONG : BurnModel::doBurn");
    }
    equips()->decomposeEquip(pieces);
}

void BurnModel::doPetUpBurn(uint32_t petId) {
    // The pet that is fed is no part of the selection; only the eaten ones are removed afterwards.
    gameServer()->petUp(petId, m_petDict->keys(), {this, &BurnModel::parseBurnPetUp});
}

void BurnModel::doMatrixBurn() {
    if (m_equipList->empty()) return tip("TreasureTips1");
    gameServer()->matrixBurn(idsOf(*m_equipList), {this, &BurnModel::onMatrixBurn});
}

void BurnModel::doTreasureBurn(uint32_t fedId) {
    if (m_treasureDict->empty()) return tip("TreasureTips1");
    bool isPrecious = false;
    for (auto* treasure : m_treasureDict->each<EquipCurInfo>())
        isPrecious |= treasure && treasure->getEquipGrade() == kEquipGradeRed;
    if (!isPrecious) return sendTreasures(fedId);
    // The message box hands back just the answer and itself, so the id of the fed treasure travels
    // with it as its user object.
    if (auto* box = DMessageBox::showMessageBox(tr("TreasureTips5"), {this, &BurnModel::confirmBurn}))
        box->setUserObject(eng::Integer::create(int32_t(fedId)));
}

// Any answer but cancel goes ahead. The slots are read when the player confirms, not when he was
// asked.
void BurnModel::confirmBurn(MessageType answer, DMessageBox* box) {
    if (answer == kMessageTypeCancel || !box) return;
    if (auto* fedId = eng::as<eng::Integer>(box->getUserObject())) sendTreasures(fedId->getUnsigned());
}

void BurnModel::sendTreasures(uint32_t fedId) {
    const Json::Value ids = idsOf(*m_treasureDict);
    // The slots may have been emptied while the question was open.
    if (!ids.empty()) gameServer()->treasureBurn(fedId, ids);
}

// --- answers: the request tells what is gone, whatever is selected by now ---

void BurnModel::parseBurnHero(const Json::Value& request, const Json::Value& answer) {
    if (!succeeded(answer)) return;
    showDrops(request);
    // The names are ids and the values hero types: {"12": 1, "30": 2} removes warrior 12 and takes
    // souls of warrior 30. Whatever is not a soul is treated as a warrior.
    for (JsonView choice : JsonView(request)["wids"]) {
        for (const auto& name : choice.names()) {
            const uint32_t id = Cell(name), heroType = choice[name];
            if (heroType == kHeroSoul) {
                spendSouls(id);
            } else {
                equips()->removeJiwuedsByWid(id);
                warriors()->removeWarrior(id);
            }
        }
    }
    m_burnDict->clear();
    m_soulDict->clear();
    postNotification(kRefined);
}

void BurnModel::parseBurnPet(const Json::Value& request, const Json::Value& answer) {
    if (!succeeded(answer)) return;
    showDrops(request);
    finishPetBurn(request["pets"]);
}

// Feeding shows no drops, and its request names the pets in another field than refining does.
void BurnModel::parseBurnPetUp(const Json::Value& request, const Json::Value& answer) {
    if (succeeded(answer)) finishPetBurn(request["upPetIds"]);
}

void BurnModel::finishPetBurn(JsonView ids) {
    for (JsonView id : ids) warriors()->removePet(id);
    m_petDict->clear();
    postNotification(kRefined);
}

void BurnModel::onMatrixBurn(const Json::Value& request, const Json::Value& answer) {
    if (!succeeded(answer)) return;
    showDrops(request);
    removePieces(request["costId"]);
    // Clears more than the battle arrays: the selected heroes, pets and pieces to decompose go as
    // well.
    reset();
    postNotification(kRefined);
}

// Does not check for success itself, so it must be called for successful answers only.
void BurnModel::parseTreasureBurn(JsonView request, JsonView) {
    removePieces(request["items"]);
    m_treasureDict->clear();
    postNotification(kRefined);
}

// Only forgets the ids; the pieces themselves are not removed here.
void BurnModel::parseBurnTreasure(JsonView, JsonView) {
    m_treasureList->clear();
    postNotification(kRefined);
}
