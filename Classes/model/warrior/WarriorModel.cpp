/*
 * Keeps the player's warriors and pets in rosters, picks lists from them for display and maintains
 * the picture collection. A new record passes the check for a known id, gets its table row and
 * only then goes into its roster, which takes no record without a row. Most changes to the lists
 * are announced with "update warriorList", which warriors and pets share. Training results are
 * kept by warrior id outside the roster, so removing a warrior has to drop its result as well.
 */
#include "model/warrior/WarriorModel.h"

#include "core/Log.h"
#include "managers/DataManager.h"
#include "model/formation/FormationModel.h"
#include "model/riravu/RiravuEngineerFModel.h"

using namespace warrior;

namespace {

/// Fills the given array, or a new one, with the records that pass the test.
template <class Record, class Test>
eng::Array* choose(const Roster<Record>& roster, eng::Array* chosen, Test test) {
    if (!chosen) chosen = eng::Array::create();
    chosen->refill<Record>(roster.list(), test);
    return chosen;
}

// Compares by id, so another record of a warrior that the player already has is refused too. Null
// is refused without a line in the log.
template <class Record>
bool checkNew(const Roster<Record>& roster, const Record* record) {
    if (!record) return false;
    bool isOwned = roster.holdsIdOf(record);
    if (isOwned) eng::log("错误，已经有该弟子！");
    return !isOwned;
}

}  // namespace

WarriorModel* warriors() {
    return models()->getWarriorModel();
}

bool WarriorModel::init() {
    loadWarriorLocalData();
    return Model::init();
}

// --- choosing ---

bool WarriorModel::isWarriorPlaced(uint32_t warriorId) const {
    return lineUp()->isWarriorBattle(warriorId) || models()->getRiravuEFModel()->isEgineerBattle(warriorId) ||
           lineUp()->isPetGundomBattle(warriorId);
}

// Looks at the line-up alone: a warrior in the engineer formation or supporting a pet still counts
// here, while getWarriorsUnBattle leaves it out.
bool WarriorModel::isHasWarriorsUnBattle() const {
    return getWarriors()->find<WarriorCurInfo>(
        [](WarriorCurInfo* warrior) { return !lineUp()->isWarriorBattle(warrior->getWid()); });
}

eng::Array* WarriorModel::getWarriorsUnBattle(eng::Array* warriors) const {
    return choose(m_warriors, warriors,
                  [&](WarriorCurInfo* warrior) { return !isWarriorPlaced(warrior->getWid()); });
}

eng::Array* WarriorModel::getPetUnBattle(eng::Array* pets) const {
    return choose(m_pets, pets, [](PetCurInfo* pet) { return !lineUp()->isPetBattle(pet->getNid()); });
}

eng::Array* WarriorModel::getWarriorsByWarriorLocationTypeLimitLv(WarriorLocationType role,
                                                                  eng::Array* warriors,
                                                                  uint32_t minLevel) const {
    return choose(m_warriors, warriors, [&](WarriorCurInfo* warrior) {
        // The row is read without a check because addWarriorInorder lets no record in without one.
        return (role == kLocationTypeAny || warrior->getBaseInfo()->getLocation() == role) &&
               warrior->getWarriorLv() >= minLevel;
    });
}

eng::Array* WarriorModel::getWarriorsIgnoreWID(uint32_t warriorId, eng::Array* warriors) const {
    // An id of 0 leaves nobody out.
    return choose(m_warriors, warriors,
                  [&](WarriorCurInfo* warrior) { return !warriorId || warrior->getWid() != warriorId; });
}

// --- changing the lists ---

bool WarriorModel::checkRow(const WarriorCurInfo& warrior) {
    if (!warrior.getBaseInfo()) eng::logError("error warrior!, id:%d", int(warrior.getWid()));
    return warrior.getBaseInfo();
}

bool WarriorModel::checkRow(const PetCurInfo& pet) {
    if (!pet.getBaseInfo()) eng::logError("error warrior!, id:%d", int(pet.getWid()));
    return pet.getBaseInfo();
}

void WarriorModel::addWarrior(WarriorCurInfo* warrior, bool) {
    if (!checkNew(m_warriors, warrior)) return;
    // The row has to be there first: applyDresses writes the values of the dresses into it, and
    // the roster sorts by its colour grade.
    warrior->setBaseInfo(getWarriorBaseByWID(warrior->getWid()));
    applyDresses(warrior);
    addWarriorInorder(warrior);
    postNotification("update warriorList");
}

void WarriorModel::addPet(PetCurInfo* pet, bool) {
    if (!checkNew(m_pets, pet)) return;
    pet->setBaseInfo(getPetBaseByWID(pet->getWid()));
    addPetInorder(pet);
    postNotification("update warriorList");
}

// Neither looks for a double id nor posts, unlike addWarrior, so the caller has to see to both.
void WarriorModel::addWarriorInorder(WarriorCurInfo* warrior) {
    if (warrior && checkRow(*warrior)) m_warriors.insert(warrior);
}

void WarriorModel::addPetInorder(PetCurInfo* pet) {
    if (pet && checkRow(*pet)) m_pets.insert(pet);
}

// Posts only if placeAgain returns true and the caller wants it, which spares a post for each
// record when many change at once.
void WarriorModel::checkWarriorOrder(WarriorCurInfo* warrior, bool notify) {
    if (m_warriors.placeAgain(warrior) && notify) postNotification("update warriorList");
}

void WarriorModel::checkPetOrder(PetCurInfo* pet, bool notify) {
    if (m_pets.placeAgain(pet) && notify) postNotification("update warriorList");
}

void WarriorModel::removeWarriors(const eng::Array* warriors) {
    if (!warriors || warriors->empty()) return;
    // Has to come before removeAll, as afterwards isMyWarrior would find none of them. It tests
    // the very record, so one made only for show does not cost the player's warrior of the same id
    // its training result.
    for (const auto* warrior : warriors->each<WarriorCurInfo>())
        if (isMyWarrior(warrior)) forgetPotBuff(warrior->getWid());
    m_warriors.removeAll(*warriors);
    postNotification("update warriorList");
}

void WarriorModel::removeWarrior(uint32_t warriorId) {
    m_warriors.remove(m_warriors.find(warriorId));
    // Done by id, even if the roster has no such warrior.
    forgetPotBuff(warriorId);
}

// --- the picture collection ---

WarriorHandBookInfo* WarriorModel::getWarriorHandBookInfoByWID(uint32_t warriorId) const {
    return m_handBookDic.get<WarriorHandBookInfo>(int32_t(warriorId));
}

// Sets every entry anew, so those of warriors that have gone turn dark again. The methods here
// that add or remove warriors do not call it.
void WarriorModel::refreshWarriorHandBookData() {
    for (auto entry : m_handBookDic.each<WarriorHandBookInfo>())
        entry->setIsLighted(isWarriorExist(entry->getWarrior_id()));
}

uint32_t WarriorModel::getNewCount() const {
    uint32_t count = 0;
    // Counts entries, not the sum of their numbers: 3, 0 and 1 give 2.
    for (auto entry : m_handBookDic.each<WarriorHandBookInfo>()) count += entry->getNum_new() != 0;
    return count;
}
