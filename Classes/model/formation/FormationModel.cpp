/*
 * Keeps the positions of the line-up and their support slots, and opens or locks positions by the
 * player's level. Positions and level may arrive in either order: parseFomations and
 * updateLockStatus both end in applyLevel, which does nothing until it has the two. m_unlocked
 * holds the same records as m_positions, so a change to a record shows in both, but which records
 * it holds is settled only in applyLevel. Listeners learn of changes through "update formation".
 */
#include "model/formation/FormationModel.h"

#include "core/Log.h"
#include "core/Values.h"
#include "managers/DataManager.h"
#include "model/KnownRecords.h"
#include "model/equip/EquipModel.h"
#include "model/warrior/WarriorModel.h"

using namespace formation;

namespace {

constexpr std::string_view kUpdated = "update formation";

warrior::WarriorCurInfo* findWarrior(uint32_t warriorId) {
    return warriors()->getWarriorCurInfoByWID(warriorId);
}

std::optional<equip::EquipType> findMissingEquip(const PositionInfo* position) {
    using namespace equip;
    // Gives the first type that is missing, in this order. Pieces are looked up by the position's
    // iId and not by its warrior.
    for (EquipType type : {kEquipTypeWeapon, kEquipTypeArmor, kEquipTypeOrnament, kEquipTypeTreasure})
        if (!equips()->getEquipedEquipByIdAndType(position->iId, type, kEquipToTypeHero)) return type;
    return {};
}

}  // namespace

FormationModel* lineUp() {
    return models()->getFormationModel();
}

bool FormationModel::init() {
    loadRecords<FormationUnLockConfig>("data/formation/formation_unlock", m_unlockConfigs,
                                       FormationUnLockConfig::kKeyColumn);
    return Model::init();
}

// --- what the player's level has opened ---

FormationUnLockConfig* FormationModel::getUnlockConfig(uint8_t posId) const {
    return m_unlockConfigs.get<FormationUnLockConfig>(posId);
}

uint32_t FormationModel::getUnlockLevel(uint8_t posId) const {
    auto* config = getUnlockConfig(posId);
    // A position that the table lacks gives 0 here, yet getPosIsUnlock counts it as locked. So 0
    // does not mean that it is open.
    return config ? config->iLevel : 0;
}

bool FormationModel::getPosIsUnlock(uint8_t posId, uint16_t level) const {
    auto* config = getUnlockConfig(posId);
    return config && level >= config->iLevel;
}

void FormationModel::updateLockStatus(uint16_t level) {
    // The level is kept even if there are no positions yet, so that parseFomations can apply it
    // later.
    m_level = level;
    if (applyLevel()) postNotification(kUpdated);
}

bool FormationModel::applyLevel() {
    if (!isSynced || m_level == 0) return false;
    // The leader's position keeps the status it came with, whatever the level.
    for (auto* position : m_positions->each<PositionInfo>())
        if (!position->isLeader())
            position->iStatus = getPosIsUnlock(position->iPosId, m_level) ? kPositionOpen : kPositionLocked;
    // A level opens positions or locks them, never both.
    const size_t before = m_unlocked.count();
    m_unlocked.refill<PositionInfo>(m_positions, &PositionInfo::isOpened);
    return m_unlocked.count() != before;
}

// --- positions ---

PositionInfo* FormationModel::getPositionInfoByIndex(uint8_t index) const {
    return m_positions->at<PositionInfo>(index);
}

PositionInfo* FormationModel::getUnlockedPositionInfoByIndex(uint8_t index) const {
    return m_unlocked.at<PositionInfo>(index);
}

PositionInfo* FormationModel::getPositionInfoByWid(uint32_t warriorId) const {
    return m_positions->find<PositionInfo>([=](auto* position) { return position->iWarriorId == warriorId; });
}

PositionInfo* FormationModel::getPositionInfoByPetNid(uint32_t petId) const {
    return m_positions->find<PositionInfo>([=](auto* position) { return position->iPetId == petId; });
}

PositionInfo* FormationModel::getPositionInfoByPosId(uint8_t posId) const {
    return m_positions->find<PositionInfo>([=](auto* position) { return position->iPosId == posId; });
}

PositionInfo* FormationModel::getPositionInfoById(uint32_t id) const {
    // iId belongs to the record and stays with it, while iPosId says where it stands and changes
    // hands in changeFormation. The two lookups are not interchangeable.
    return m_positions->find<PositionInfo>([=](auto* position) { return position->iId == id; });
}

// --- the warriors in open positions ---

void FormationModel::getBattleWarriors(eng::Array* warriorIds) const {
    if (!warriorIds) return;
    warriorIds->clear();
    for (auto* position : m_positions->each<PositionInfo>())
        if (position->isManned()) warriorIds->add(eng::Integer::create(int32_t(position->iWarriorId)));
}

uint32_t FormationModel::getFormationLeaderDressId() const {
    auto* leader = findWarrior(getFormationLeader());
    return leader ? leader->getAvatarId() : 0;
}

uint32_t FormationModel::getFormationTotalForce() const {
    uint32_t force = 0;
    // A position whose warrior is not found, or which is not open, adds nothing.
    for (auto* position : m_positions->each<PositionInfo>())
        if (auto* warrior = findWarrior(position->iWarriorId); warrior && position->isOpened())
            force += warrior->computeWarriorForce();
    return force;
}

bool FormationModel::isFormationFull() const {
    // While no position is open or manned this compares 0 with 0, so such a line-up counts as
    // full.
    return m_positions->countIf<PositionInfo>(&PositionInfo::isManned) >= m_unlocked.count();
}

bool FormationModel::isEquipFull() const {
    // Only manned positions are looked at. A gap matters only if an unworn piece of the missing
    // type is there to fill it, so a player who has nothing left to put on counts as fully
    // equipped.
    std::optional<equip::EquipType> missing;
    for (auto* position : m_positions->each<PositionInfo>())
        if (position->isManned())
            if (auto type = findMissingEquip(position)) missing = type;
    return !missing || !equips()->hasUnequipedByType(*missing);
}

void FormationModel::addWarriorsExpInFormation(uint32_t exp) {
    for (auto* position : m_positions->each<PositionInfo>())
        if (auto* warrior = findWarrior(position->iWarriorId); warrior && position->isOpened())
            warrior->addExp(exp);
}

// --- support slots ---

PetGundomPosInfo* FormationModel::getPetGundomPosInfoById(uint32_t id) const {
    return m_supportSlots.find<PetGundomPosInfo>([=](auto* slot) { return slot->iId == id; });
}

PetGundomPosInfo* FormationModel::getPetGundomPosInfoByPosType(uint32_t positionId, uint32_t type) const {
    // Position and type together pick out a slot, as one position can have slots of several types.
    return m_supportSlots.find<PetGundomPosInfo>(
        [=](auto* slot) { return slot->iPosId == positionId && slot->iType == type; });
}

eng::Dictionary* FormationModel::getPetGundomsPosInfoByPosId(uint32_t positionId) const {
    // The dictionary is new on each call, but the slots in it are the model's own, so changing one
    // changes the model. If two slots shared a type, the later one would take the key.
    auto* slots = eng::Dictionary::create();
    for (auto* slot : m_supportSlots.each<PetGundomPosInfo>())
        if (slot->iPosId == positionId) slots->set(slot->iType, slot);
    return slots;
}

bool FormationModel::isPetGundomBattle(uint32_t warriorId) const {
    return m_supportSlots.find<PetGundomPosInfo>([=](auto* slot) { return slot->iWarriorId == warriorId; });
}

// --- answers ---

PositionInfo* FormationModel::parseFomation(JsonView data, PositionInfo* position) {
    // Fills the record that is passed in, or a new one when there is none.
    if (!position) position = PositionInfo::create();
    position->load(data);
    return position;
}

void FormationModel::parseFomations(JsonView positions) {
    // Every position gets a new record below, so a PositionInfo from before this call is no longer
    // updated and should be looked up again.
    m_positions->clear();
    for (JsonView data : positions) {
        auto* position = parseFomation(data, nullptr);
        eng::log("pos %d", position->iPosId);
        m_positions->add(position);
    }
    // Has to be set before applyLevel, which otherwise returns at once.
    isSynced = true;
    // Sorting comes first because applyLevel refills m_unlocked from this array.
    sortPositions(*m_positions);
    // The result does not matter here, since the update is posted in any case.
    applyLevel();
    postNotification(kUpdated);
}

void FormationModel::parsePetGundoms(JsonView slots) {
    auto known = knownRecords<PetGundomPosInfo>(&m_supportSlots, &PetGundomPosInfo::iId);
    for (JsonView data : slots) {
        // This is a reference into the map, so a slot made below is entered there too, and a
        // second entry with the same id updates it instead of adding another. Slots that the
        // answer does not name stay as they are.
        auto*& slot = known[data["id"].value<uint32_t>()];
        if (!slot) m_supportSlots.add(slot = eng::create<PetGundomPosInfo>());
        slot->load(data);
        eng::log("PetGundoms pos %d", int(slot->iPosId));
    }
    postNotification(kUpdated);
}

void FormationModel::joinPetGundomFormation(JsonView data) {
    auto* slot = getPetGundomPosInfoById(data["id"]);
    // For an unknown id nothing is changed or posted. The other join methods do the same.
    if (!slot) return;
    slot->iPosId = data["posId"];
    slot->iWarriorId = data["warriorId"];
    slot->iType = data["type"];
    postNotification(kUpdated);
}

void FormationModel::joinFormation(JsonView request) {
    auto* position = getPositionInfoById(request["id"]);
    // A request names its position by iId, so it still finds the right record after positions have
    // been swapped.
    if (!position) return;
    position->iWarriorId = request["wid"];
    postJoined();
}

void FormationModel::joinPetFormation(JsonView request) {
    auto* position = getPositionInfoById(request["posId"]);
    if (!position) return;
    position->iPetId = request["petId"];
    postJoined();
}

void FormationModel::postJoined() {
    // The general update goes out first, then the one for joining alone. The record already holds
    // the new warrior or pet when either is heard.
    postNotification(kUpdated);
    postNotification("join formation");
}

void FormationModel::changeFormation(JsonView request) {
    auto* first = getPositionInfoById(request["id1"]);
    auto* second = getPositionInfoById(request["id2"]);
    if (!first || !second) return;
    // The records trade places but keep their iId, warrior and pet: one at place 2 and one at
    // place 5 end up at 5 and 2. The status goes along because it depends on the place and not on
    // who stands there.
    std::swap(first->iPosId, second->iPosId);
    std::swap(first->iStatus, second->iStatus);
    sortPositions(*m_positions);
    // m_unlocked has an order of its own, which sorting m_positions does not touch. Without this,
    // getUnlockedPositionInfoByIndex would still go by the old places.
    sortPositions(m_unlocked);
    postNotification(kUpdated);
}
