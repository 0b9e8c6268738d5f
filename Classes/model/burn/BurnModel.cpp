/*
 * Loads the refining tables and keeps the selections, whether made by hand or automatically.
 * Whatever changes the selected heroes, pets, equipment or battle arrays is followed by
 * changeItem, so that the expected output fits the selection. The treasure slots are filled
 * separately and have no such output. The automatic choice of heroes comes from the server and is
 * taken over when its answer arrives; the others are made at once from what the player owns.
 */
#include "model/burn/BurnModel.h"

#include <algorithm>

#include "core/Values.h"
#include "managers/DataManager.h"
#include "managers/Shortcuts.h"
#include "model/equip/EquipModel.h"
#include "model/matrix/MatrixModel.h"
#include "model/warrior/WarriorModel.h"
#include "network/HttpClient.h"

using namespace equip;
using namespace warrior;

namespace {

// Grade 1 has no column of its own and gets a 0, so the entry for a grade lies at grade - 1. A row
// of 5, 100, 200, 300 becomes the list 0, 100, 200, 300 under level 5, where grade 2 finds 100.
void loadTreasureLevels(const std::vector<TableRow>& rows, eng::Dictionary* levels) {
    for (auto& row : rows) {
        auto* byGrade = eng::Array::create();
        byGrade->add(eng::Integer::create(0));
        for (size_t column : {1, 2, 3}) byGrade->add(eng::Integer::create(row[column]));
        levels->set(row[0].key(), byGrade);
    }
}

// Rests on the order of the grades: whatever comes after purple is precious. An empty selection is
// not.
template <class Unit>
bool holdsPrecious(const eng::Dictionary* units) {
    for (auto* unit : units->each<Unit>())
        if (unit && unit->getColorGrade() > kWarGradePurple) return true;
    return false;
}

/// The player's pieces of a type: those that are not worn first, the lowest grade first.
eng::Array* cheapestFirst(EquipType type, uint32_t ignoredId = 0) {
    auto* pieces = eng::Array::create();
    equips()->getEquipListByTypeIgnoreID(type, ignoredId, pieces);
    // Nothing is sorted here: the order is that of EquipModel, turned round. The array is a new
    // one, so callers may filter it and take from it.
    pieces->reverse();
    return pieces;
}

}  // namespace

BurnModel* refinery() {
    return models()->getBurnModel();
}

bool BurnModel::init() {
    LoadBurnData(CSVDecoder::create("data/warrior/warrior_lianhua")->getData());
    LoadTreasureInitData(CSVDecoder::create("data/treasure_level/BaseEatExp")->getData());
    LoadTreasureLevelData(CSVDecoder::create("data/treasure_level/LevelUpExp")->getData());
    LoadTreasureResistData(CSVDecoder::create("data/treasure_level/LevelUpGrow")->getData());
    LoadPetBurnData(CSVDecoder::create("data/pet/pet_reburn")->getData());
    return Model::init();
}

// Only the first row counts. Its columns from 1 on are read in groups of five, one column for each
// grade: coins in 1 to 5, experience items in 6 to 10, upgrade items in 11 to 15, soul rates in 16
// to 20. The upgrade items of grade 2 are thus in column 12. The order of the groups in the loop
// must match the table.
void BurnModel::LoadBurnData(const Rows& rows) {
    if (rows.empty()) return;
    size_t column = 1;
    for (ByGrade* group : {&m_coinBase, &m_expItemBase, &m_itemBase, &m_soulItemRate})
        for (int32_t& value : group->values) value = rows[0][column++];
}

void BurnModel::LoadTreasureInitData(const Rows& rows) {
    if (rows.empty()) return;
    // Grade 1 gets 0 and columns 1 to 3 go to grades 2 to 4; the fifth place is left at 0.
    m_treasureBaseExp.values = {0, rows[0][1], rows[0][2], rows[0][3]};
}

void BurnModel::LoadTreasureLevelData(const Rows& rows) {
    loadTreasureLevels(rows, m_treasureLevel);
}

void BurnModel::LoadTreasureResistData(const Rows& rows) {
    loadTreasureLevels(rows, m_treasureResistForLevel);
}

void BurnModel::LoadPetBurnData(const Rows& rows) {
    // One row for each grade, starting with grade 1. The limit keeps a longer table from writing
    // past the array, which has five places. Deep red needs no row, as setBurnPetGain leaves it
    // out.
    for (size_t i = 0; i < std::min<size_t>(rows.size(), kWarGradeRed); ++i)
        m_petReburnBase.values[i] = rows[i][0];
}

// Also runs after battle arrays have been refined, so it drops the selections of the other kinds
// too.
void BurnModel::reset() {
    for (auto& selection : {m_burnDict, m_soulDict, m_petDict, m_equipPreview}) selection->clear();
    m_equipList->clear();
    m_treasureList->clear();
    burnGain = {};
    Model::reset();
}

// --- selecting by hand ---

EquipCurInfo* BurnModel::findEquip(uint32_t id) const {
    for (auto* piece : m_equipList->each<EquipCurInfo>())
        if (piece && piece->getId() == id) return piece;
    return nullptr;
}

// Any kind but hero and pet goes to the equipment list. A dictionary holds an id once by its
// nature; the list needs the search to keep a piece from being entered twice. The number of slots
// is not checked here.
void BurnModel::addToList(uint32_t id, BurnType kind) {
    if (kind == kBurnTypeHero) {
        if (auto* warrior = warriors()->getWarriorCurInfoByWID(id)) m_burnDict->set(id, warrior);
    } else if (kind == kBurnTypePet) {
        if (auto* pet = warriors()->getPetCurInfoByNID(id)) m_petDict->set(id, pet);
    } else if (!findEquip(id)) {
        if (auto* piece = equips()->getEquipCurInfoByID(id)) m_equipList->add(piece);
    }
    changeItem(kind);
}

// Souls are kept apart from warriors under the same sort of id, so a warrior and his souls can be
// selected together.
void BurnModel::addToSoul(uint32_t warriorId) {
    if (auto* soul = warriors()->getSoulInfoByWID(warriorId)) m_soulDict->set(warriorId, soul);
    changeItem(kBurnTypeHero);
}

// For heroes the type must be given: with the default of 0 neither dictionary is touched.
void BurnModel::removeFromList(uint32_t id, BurnType kind, uint8_t heroType) {
    if (kind == kBurnTypeHero) {
        if (heroType == kHeroWarrior) m_burnDict->remove(id);
        if (heroType == kHeroSoul) m_soulDict->remove(id);
    } else if (kind == kBurnTypePet) {
        m_petDict->remove(id);
    } else if (auto* piece = findEquip(id)) {
        m_equipList->remove(piece);
    }
    changeItem(kind);
}

// For heroes this looks at warriors only; isSoulSelected answers for souls.
bool BurnModel::isSelected(uint32_t id, BurnType kind) const {
    if (kind == kBurnTypeHero) return m_burnDict->get(id);
    if (kind == kBurnTypePet) return m_petDict->get(id);
    return findEquip(id);
}

// Heroes and pets count as precious from above purple, equipment only when it is red.
bool BurnModel::willShowConfirm(BurnType kind) const {
    if (kind == kBurnTypeHero)
        return holdsPrecious<WarriorCurInfo>(m_burnDict) || holdsPrecious<SoulInfo>(m_soulDict);
    if (kind == kBurnTypePet) return holdsPrecious<PetCurInfo>(m_petDict);
    return m_equipList->find<EquipCurInfo>(
        [](auto* piece) { return piece->getEquipGrade() == kEquipGradeRed; });
}

// --- selecting automatically ---

void BurnModel::getAutoList() {
    gameServer()->getAutoList(kSlots, {this, &BurnModel::parseAutoList});
}

// A refused answer leaves the present selection as it is.
void BurnModel::parseAutoList(const Json::Value&, const Json::Value& answer) {
    if (!succeeded(answer)) return;
    m_burnDict->clear();
    m_soulDict->clear();
    // A choice has warrior ids as its names and hero types as its values: {"12": 2} selects the
    // souls of warrior 12.
    for (JsonView choice : JsonView(answer)["data"]["wids"]) {
        auto names = choice.names();
        for (auto name = names.rbegin(); name != names.rend(); ++name) {
            uint32_t id = Cell(*name), heroType = choice[*name];
            if (heroType == kHeroWarrior) addToList(id, kBurnTypeHero);
            if (heroType == kHeroSoul) addToSoul(id);
        }
    }
    // Without this, an empty choice would leave the output of the former selection standing, since
    // only adding something works it out anew.
    if (getBurnNum() == 0) changeItem(kBurnTypeHero);
    postNotification("burn_autolist");
}

void BurnModel::getAutoPetList(uint8_t count, uint32_t fedId) {
    m_petDict->clear();
    eng::Array* pets = warriors()->getPetUnBattle();
    pets->refill<PetCurInfo>(pets, [=](auto* pet) { return pet->getNid() != fedId; });
    if (pets->empty()) return;
    // The pets are taken from the end of WarriorModel's list.
    pets->reverse();
    for (size_t i = 0; i < std::min<size_t>(count, pets->count()); ++i)
        addToList(pets->at<PetCurInfo>(i)->getNid(), kBurnTypePet);
    postNotification("burn_autolist");
}

void BurnModel::makeEquipAutoList() {
    auto* pieces = cheapestFirst(kEquipTypeALL);
    pieces->refill<EquipCurInfo>(pieces,
                                 [](auto* piece) { return !piece->isTreasure() && !piece->isEquiped(); });
    fillEquipSlots(pieces, kBurnTypeEquip);
}

void BurnModel::makeMatrixAutoList() {
    auto* pieces = cheapestFirst(kEquipTypeMatrix);
    // A battle array in use is told by its id, not by isEquiped.
    uint32_t inUse = battleArrays()->getMatrixId();
    pieces->refill<EquipCurInfo>(pieces, [=](auto* piece) { return piece->getId() != inUse; });
    fillEquipSlots(pieces, kBurnTypeMatrix);
}

// Pieces already selected keep their place. With 3 of the 5 slots taken, the first two candidates
// that are not yet in the list are added.
void BurnModel::fillEquipSlots(const eng::Array* pieces, BurnType kind) {
    for (auto* piece : pieces->each<EquipCurInfo>())
        if (m_equipList->count() < kSlots && !findEquip(piece->getId())) m_equipList->add(piece);
    changeItem(kind);
    // Looks at the whole selection, so there is no tip when nothing was added but something had
    // been selected before.
    finishAutoList(m_equipList->empty());
}

void BurnModel::makeTreasureAutoList(uint32_t fedId) {
    auto* pieces = cheapestFirst(kEquipTypeTreasure, fedId);
    pieces->refill<EquipCurInfo>(pieces, [](auto* piece) { return !piece->isEquiped(); });
    // Treasures that already lie in a slot must not get into a second one.
    for (auto& slot : *m_treasureDict) pieces->remove(slot.value);
    // Taken slots are kept: with 0 and 2 occupied, the first two candidates go to 1 and 3. Each
    // one is taken out of the list, so the next free slot gets the next treasure.
    for (uint32_t slot = 0; slot < kTreasureSlots && !pieces->empty(); ++slot)
        if (!m_treasureDict->get(slot)) m_treasureDict->set(slot, pieces->take(0));
    finishAutoList(m_treasureDict->empty());
}

// The notification goes out even when nothing was found.
void BurnModel::finishAutoList(bool isEmpty) {
    postNotification("burn_autolist");
    if (isEmpty) tip("TreasureTips4");
}
