/*
 * Takes JSON objects into the player's warriors, pets, souls and potential buffs. For warriors,
 * pets and souls a receive method looks up the owned record, fills it or a new one, and reports
 * whether it is new. The parseOne methods then hand a new record to the matching add method, while
 * the list methods go through receiveAll, which settles the roster once and leaves the
 * notifications until afterwards. Where a list stands for all that the player has, unnamed picks
 * out the owned records it leaves out, so that they can be removed.
 */
#include <unordered_set>

#include "core/Format.h"
#include "core/Log.h"
#include "managers/AnalyticsManager.h"
#include "model/warrior/WarriorModel.h"
#include "network/HttpRequest.h"
#include "utils/Saturate.h"

using namespace warrior;

namespace {

// An owned record is loaded in place, so pointers to it held elsewhere stay good; a null one is
// replaced by a new record.
template <class Record>
Record* fill(Record* record, JsonView object) {
    if (!record) record = eng::create<Record>();
    record->load(object);
    return record;
}

/// The records whose ids no object has under the key; none when there is no list of objects.
template <class Record>
eng::Ref<eng::Array> unnamed(const eng::Array* records, uint32_t (Record::*id)() const, JsonView objects,
                             const char* key) {
    eng::Ref<eng::Array> gone = eng::Array::create();
    // A missing list must not pass for an empty one: an empty array names no record, so all the
    // owned ones would be returned and then removed.
    if (!objects.json().isArray()) return gone;
    std::unordered_set<uint32_t> named;
    for (JsonView object : objects) named.insert(object[key].value<uint32_t>());
    gone->refill<Record>(records, [&](Record* record) { return !named.contains((record->*id)()); });
    return gone;
}

}  // namespace

// Returns the records that were owned before, for the caller to notify once the roster is in
// order. New ones are left out, as nothing can be observing them under this call's list yet.
template <class Record>
std::vector<eng::Ref<Record>> WarriorModel::receiveAll(JsonView objects, Roster<Record>& roster,
                                                       Arrival<Record> (WarriorModel::*receive)(JsonView)) {
    eng::ReleasePool pool;
    std::vector<eng::Ref<Record>> updated;
    for (JsonView object : objects) {
        auto [record, isNew, hasNewRank] = (this->*receive)(object);
        // A new record gets a place only if checkRow accepts it; an owned one is placed again only
        // if its rank changed.
        if (isNew ? checkRow(*record) : hasNewRank) roster.placeLater(record);
        if (!isNew) updated.push_back(record);
    }
    roster.placeWaiting();
    return updated;
}

// --- warriors ---

WarriorCurInfo* WarriorModel::parseWarrior(JsonView object, WarriorCurInfo* warrior) {
    warrior = fill(warrior, object);
    // Dresses rewrite the skill and basic values in the base record, so they come before the
    // costed potential. That is computed here as well because changeWarriorBasicValueByDress
    // returns early for a dress without basic values.
    applyDresses(warrior);
    warrior->computeCostedPotential();
    return warrior;
}

WarriorModel::Arrival<WarriorCurInfo> WarriorModel::receiveWarrior(JsonView object) {
    WarriorCurInfo* owned = getWarriorCurInfoByWID(object["wid"]);
    // Read before parsing, which overwrites the same record. A warrior going from level 12 to 13
    // reports a new rank; compared afterwards, the two levels would always be equal.
    uint16_t formerLevel = owned ? owned->getWarriorLv() : 0;
    WarriorCurInfo* warrior = parseWarrior(object, owned);
    warrior->computeWarriorProps();
    if (owned) return {warrior, false, warrior->getWarriorLv() != formerLevel};

    warrior->isSynced = true;
    if (auto base = warrior->getBaseInfo()) analytics()->dropItem(base->getWarriorName(), 1);
    return {warrior, true};
}

void WarriorModel::parseOneWarrior(JsonView object, bool notify) {
    auto [warrior, isNew, hasNewRank] = receiveWarrior(object);
    if (isNew) return addWarrior(warrior, notify);
    warrior->postNotification("update warriorInfo");
    // The order depends on the level, so it is checked only when that has changed.
    if (hasNewRank) checkWarriorOrder(warrior, notify);
}

void WarriorModel::parseWarriors(JsonView objects) {
    for (auto& warrior : receiveAll(objects, m_warriors, &WarriorModel::receiveWarrior))
        warrior->postNotification("update warriorInfo");
    isSynced = true;
    postNotification("update warriorList");
}

void WarriorModel::onReborn(const Json::Value& request, const Json::Value& answer) {
    // The id comes from the request that was sent, not from the answer. The reference keeps the
    // warrior alive while the observers run.
    eng::Ref<WarriorCurInfo> warrior = getWarriorCurInfoByWID(JsonView(request)["wid"]);
    if (!warrior || !succeeded(answer)) return;
    // Set before the properties are computed, since computeBasicAddProps takes the reborn state
    // into account.
    warrior->setReborn(1);
    warrior->computeWarriorProps();
    postNotification("warrior reborn");
    warrior->postNotification("update warriorInfo");
}

// --- pets ---

PetCurInfo* WarriorModel::parsePet(JsonView object, PetCurInfo* pet) {
    return fill(pet, object);
}

// Works like receiveWarrior, but a pet is found by its own "id", and neither dresses nor analytics
// are involved.
WarriorModel::Arrival<PetCurInfo> WarriorModel::receivePet(JsonView object) {
    PetCurInfo* owned = getPetCurInfoByNID(object["id"]);
    uint16_t formerLevel = owned ? owned->getWarriorLv() : 0;
    PetCurInfo* pet = parsePet(object, owned);
    pet->computeWarriorProps();
    if (owned) return {pet, false, pet->getWarriorLv() != formerLevel};

    pet->isSynced = true;
    return {pet, true};
}

void WarriorModel::parseOnePet(JsonView object, bool notify) {
    auto [pet, isNew, hasNewRank] = receivePet(object);
    if (isNew) return addPet(pet, notify);
    pet->postNotification("update warriorInfo");
    if (hasNewRank) checkPetOrder(pet, notify);
}

void WarriorModel::parsePets(JsonView objects) {
    // Pets share the warriors' notification names, so observers of those hear of both.
    for (auto& pet : receiveAll(objects, m_pets, &WarriorModel::receivePet))
        pet->postNotification("update warriorInfo");
    isSynced = true;
    postNotification("update warriorList");
}

// --- souls ---

SoulInfo* WarriorModel::parseSoul(JsonView object, SoulInfo* soul) {
    return fill(soul, object);
}

WarriorModel::Arrival<SoulInfo> WarriorModel::receiveSoul(JsonView object) {
    SoulInfo* owned = getSoulInfoByWID(object["wid"]);
    // Signed and wide, so that a falling count gives a negative change: from 30 to 12 is reported
    // as -18. A new soul counts from 0.
    int64_t formerCount = owned ? owned->getNum() : 0;
    SoulInfo* soul = parseSoul(object, owned);
    if (!owned) soul->isSynced = true;
    if (auto base = soul->getBaseInfo())
        analytics()->changeItem(eng::format("soul_%s", base->getWarriorName()),
                                saturate<int>(soul->getNum() - formerCount));
    return {soul, !owned};
}

void WarriorModel::parseOneSoul(JsonView object, bool notify) {
    auto arrival = receiveSoul(object);
    if (arrival.isNew)
        addSoul(arrival.record, notify);
    else
        notifySoulInfoUpdate(arrival.record);
}

void WarriorModel::parseSouls(JsonView objects) {
    for (auto& soul : receiveAll(objects, m_souls, &WarriorModel::receiveSoul)) notifySoulInfoUpdate(soul);
    postNotification("update soulList");
    isSynced = true;
}

// Takes the objects as the full list. Stacks it does not name go first, then the rest are
// received; if it is no array, nothing is removed.
void WarriorModel::updateSouls(JsonView objects) {
    removeSouls(unnamed(getSouls(), &SoulInfo::getWid, objects, "wid"));
    parseSouls(objects);
}

bool WarriorModel::hasSoul(JsonView objects, uint32_t warriorId) const {
    for (JsonView object : objects)
        if (object["wid"].value<uint32_t>() == warriorId) return true;
    return false;
}

void WarriorModel::dropUnnamed(JsonView player) {
    removeWarriors(unnamed(getWarriors(), &WarriorCurInfo::getWid, player["warriors"], "wid"));
    removeSouls(unnamed(getSouls(), &SoulInfo::getWid, player["souls"], "wid"));
    const eng::Ref<eng::Array> lostPets = unnamed(getPets(), &PetCurInfo::getNid, player["pets"], "id");
    for (const PetCurInfo* pet : lostPets->each<PetCurInfo>()) removePet(pet->getNid());
    if (!lostPets->empty()) postNotification("update warriorList");
    // The buffs are replaced only along with a list of warriors; without one the present buffs
    // stay.
    if (!player["warriors"].json().isArray()) return;
    // parsePotBuffs sets entries but removes none, so without this the buffs of earlier answers
    // would linger.
    m_potBuffDic.clear();
    parsePotBuffs(player["potBuffs"]);
}

// --- results of training ---

PotBuff* WarriorModel::parsePotBuff(JsonView object, PotBuff* buff) {
    return fill(buff, object);
}

void WarriorModel::parseOnePotBuff(JsonView object) {
    // Loads into the buff already kept for this warrior, if there is one, whereas parsePotBuffs
    // makes a new record for each object.
    PotBuff* buff = parsePotBuff(object, m_potBuffDic.get<PotBuff>(object["wid"].key()));
    m_potBuffDic.set(int32_t(buff->wid), buff);
}

void WarriorModel::parsePotBuffs(JsonView objects) {
    for (JsonView object : objects) {
        PotBuff* buff = parsePotBuff(object);
        eng::log("Warrior with pot buffs:%u", buff->wid);
        m_potBuffDic.set(int32_t(buff->wid), buff);
    }
}
