/*
 * Carries out the actions that use pieces up: raising stars, breaching, selling and decomposing.
 * Each checks the choice, reduces the pieces to ids and sends them to the server; where the player
 * is asked first, the message box keeps what its callback will need. The star functions share
 * `m_materials`, which stays filled until `parseEquipUpStar` takes out the pieces that the request
 * named. `doEquipUpStar` has to run before `sendUpStar`, since it stores the callback for the
 * answer.
 */
#include <algorithm>

#include "components/DMessageBox.h"
#include "core/Values.h"
#include "managers/GamePosts.h"
#include "managers/Shortcuts.h"
#include "model/burn/BurnModel.h"
#include "model/equip/EquipModel.h"
#include "model/equip/PieceIds.h"
#include "network/HttpClient.h"

using namespace equip;

namespace {

/// What a box that was answered with yes has been given to keep.
template <class T>
T* confirmed(MessageType type, DMessageBox* box) {
    return type == kMessageTypeOk && box ? eng::as<T>(box->getUserObject()) : nullptr;
}

/// Takes the list of pieces out of such a box.
eng::Ref<eng::Array> takeConfirmedPieces(MessageType type, DMessageBox* box) {
    // The reference is taken before the box lets go of the list, which might otherwise be freed
    // here. Since the box is emptied, a second yes from it finds no pieces.
    eng::Ref pieces = confirmed<eng::Array>(type, box);
    if (type == kMessageTypeOk && box) box->setUserObject(nullptr);
    return pieces;
}

// An empty list gets a tip, a missing one fails silently.
bool checkSomeChosen(const eng::Array* pieces) {
    if (pieces && pieces->empty()) tip("EquipDecomposeNoSelect");
    return pieces && !pieces->empty();
}

}  // namespace

// --- stars ---

void EquipModel::makeEquipUpStarAutoList(EquipType type, uint32_t targetId, uint32_t targetEquipId,
                                         bool breach) {
    eng::Array candidates;
    if (breach)
        getEquipListByEquipId(targetEquipId, &candidates, targetId);
    else
        getEquipListByTypeIgnoreID(type, 0, &candidates, kEquipGradeRed, true);
    // Turned round so that the weakest are used first and the stronger ones are left over.
    candidates.reverse();

    const int32_t keys = breach ? 1 : kUpStarMaterials;
    // The first key that holds the piece, or with null the first free one; `keys` when there is none.
    auto keyOf = [&](const eng::Object* piece) {
        // With keys 0 and 2 taken, a search for null stops at 1. A piece that is not chosen runs
        // through to `keys`.
        int32_t key = 0;
        while (key < keys && m_materials->get(key) != piece) ++key;
        return key;
    };
    for (auto piece : candidates.each<EquipCurInfo>()) {
        // While fewer than `keys` are taken, a free one exists, so the null search below cannot
        // run past the end. Choices the player made earlier are kept.
        if (m_materials->count() >= size_t(keys)) break;
        if (piece->getId() != targetId && !piece->isEquiped() && keyOf(piece) == keys)
            m_materials->set(keyOf(nullptr), piece);
    }
    postNotification("equip upstar autolist");
    if (m_materials->empty()) tip("Staruptips1");
}

void EquipModel::doEquipUpStar(uint32_t targetId, bool breach, const Answer& answer) {
    if (m_materials->empty()) return tip("Staruptips2");
    // Stored rather than passed on, because a box may delay the sending until after this call has
    // returned.
    m_upStarSelector = answer;
    // One material with stars is enough to ask; the box then decides whether anything is sent.
    for (auto piece : m_materials->each<EquipCurInfo>())
        if (piece && piece->getStar()) return askBeforeUpStar(targetId, breach);
    sendUpStar(targetId, breach);
}

void EquipModel::askBeforeUpStar(uint32_t targetId, bool breach) {
    // The box can hold only the target's id, so the choice between breach and star raise lies in
    // which callback it gets.
    auto box =
        DMessageBox::showMessageBox(tr(breach ? "Staruptips4" : "Staruptips3"),
                                    {this, breach ? &EquipModel::confirmBreach : &EquipModel::confirmUpStar});
    if (box) box->setUserObject(eng::Integer::create(int32_t(targetId)));
}

void EquipModel::confirmUpStar(MessageType type, DMessageBox* box) {
    if (auto target = confirmed<eng::Integer>(type, box)) sendUpStar(target->getUnsigned(), false);
}

void EquipModel::confirmBreach(MessageType type, DMessageBox* box) {
    if (auto target = confirmed<eng::Integer>(type, box)) sendUpStar(target->getUnsigned(), true);
}

void EquipModel::sendUpStar(uint32_t targetId, bool breach) {
    // Read at the moment of sending, so a choice that changed while the box was open counts as it
    // is now.
    Json::Value ids = idsOf(*m_materials);
    if (ids.empty()) return;
    // A breach uses up a single piece, so just one id goes out.
    if (breach)
        gameServer()->equipUpBreach(targetId, ids[ids.size() - 1].asUInt(), m_upStarSelector);
    else
        gameServer()->equipUpStar(targetId, ids, m_upStarSelector);
}

/// The answer may come late, when other pieces are chosen.
void EquipModel::parseEquipUpStar(JsonView request, JsonView) {
    auto useUp = [this](uint32_t id) {
        // Goes over the fixed keys instead of the dictionary's entries, because it removes some on
        // the way.
        for (int32_t key = 0; key < int32_t(kUpStarMaterials); ++key)
            if (auto chosen = m_materials->get<EquipCurInfo>(key); chosen && chosen->getId() == id)
                m_materials->remove(key);
        if (isEquipExist(id)) removeEquip(id);
    };
    for (JsonView id : request["equips"]) useUp(id);
    // Both fields are read whichever request it was; an id that is neither chosen nor owned
    // changes nothing.
    useUp(request["breachEquipId"]);
}

// --- selling and decomposing ---

void EquipModel::sellEquip(eng::Array* pieces) {
    if (checkSomeChosen(pieces)) doSellEquip(pieces);
}

// Also reached from the box, where a refusal arrives as null and ends here without a tip.
void EquipModel::doSellEquip(eng::Array* pieces) {
    if (!pieces) return;
    Json::Value ids = idsOf(*pieces);
    if (!ids.empty()) gameServer()->sellEquips(ids, {this, &EquipModel::sellEquipCallBack});
}

void EquipModel::confirmSellEquip(MessageType type, DMessageBox* box) {
    doSellEquip(takeConfirmedPieces(type, box));
}

void EquipModel::sellEquipCallBack(const Json::Value& request, const Json::Value& answer) {
    if (!succeeded(answer)) return;
    JsonView data = JsonView(answer)["data"];
    // Both numbers are set before the notification, so whoever listens already reads the new ones.
    refinery()->setCoinShowNum(data["coin_change"]);
    refinery()->setItemShowNum(data["refinery_cost_change"]);
    refinery()->postNotification("burn_icon_update");
    showDrops(request);
}

void EquipModel::decomposeEquip(eng::Array* pieces) {
    if (checkSomeChosen(pieces)) doDecomposeEquip(pieces);
}

void EquipModel::doDecomposeEquip(eng::Array* pieces) {
    if (!pieces) return;
    Json::Value ids = idsOf(*pieces);
    // Unlike a sale, this passes no callback along.
    if (!ids.empty()) gameServer()->decomposeEquip(ids);
}

void EquipModel::confirmDecomposeEquip(MessageType type, DMessageBox* box) {
    doDecomposeEquip(takeConfirmedPieces(type, box));
}
