/*
 * Loads the game's tables for warriors, pets, talents, souls and reincarnation, and answers
 * look-ups in them. loadWarriorLocalData runs the loaders in an order that matters, as some rows
 * refer to records of earlier tables. What warriors and pets have alike sits in UnitTables, used
 * once for each. The look-ups return null, zero or kNoColor when a row is missing, so callers must
 * allow for that.
 */
#include "core/Values.h"
#include "model/ConfigModel.h"
#include "model/drop/Drop.h"
#include "model/warrior/WarriorModel.h"

using namespace warrior;

namespace {

constexpr eng::Color3 kNoColor{0, 0, 0};

const std::vector<TableRow>& rowsOf(std::string_view table) {
    return CSVDecoder::create(table)->getData();
}

}  // namespace

void WarriorModel::loadWarriorLocalData() {
    eng::ReleasePool pool;
    // A warrior's row collects its fates, and its talents are looked up as they are read.
    loadRecords<FateInfo>("data/warrior/warrior_fate", m_fateDic);
    parseWarriorBaseData("data/warrior/warrior_base_info");
    loadRecords<WarriorGrowInfo>("data/warrior/warrior_grade_info", m_gradeDic);
    // The rows are read by index in getWarriorUpTotalAmount, so rows left from an earlier load
    // would shift or double the costs.
    m_upSoulList.clear();
    loadRecords<WarriorUpSoul>("data/warrior/warrior_up_soul", m_upSoulList);
    m_warriorTables.levels.load("data/warrior/warrior_lv_exp", configInt("WARRIOR_REAL_GRADE_MAX"));
    parseWarriorDialogInfoData("data/dialog/warrior_dialog");
    m_warriorTables.loadIcons("data/warrior/warrior_icons_info");
    m_petTables.loadIcons("data/pet/pet_icons_info");
    m_warriorTables.loadItems("data/warrior/warrior_strengthen");
    m_warriorTables.loadCriticals("data/warrior/warrior_Critical");
    m_warriorTables.loadSpeeds("data/warrior/warrior_Strenthenspeed");
    // Must come before the warriors' talents, which parseWarriorTalentData resolves through
    // getTalentInfoById.
    loadRecords<TalentInfo>("data/talent/talent", m_talentDic, 1);
    parseWarriorTalentData("data/warrior/warriortalent");
    parseWarriorPotentialByUpLevel("data/warrior/warrior_up_soul_qianlidian");
    loadRecords<WarriorHandBookInfo>("data/warrior/warrior_handbook", m_handBookDic, 1);
    refreshWarriorHandBookData();
    parseSoulExchangeUseItemInfo("data/warrior_soul/warrior_soul");
    loadRebornData();
    m_petTables.loadCriticals("data/pet/Critical");
    m_petTables.loadItems("data/pet/strengthen");
    m_petTables.loadSpeeds("data/pet/Strenthenspeed");
    m_petTables.levels.load("data/pet/exp", configInt("PET_REAL_GRADE_MAX"));
    loadRecords<PetBaseInfo>("data/pet/pet", m_petTables.bases);
    parsePetHeroConfigData("data/pet/PetRiravu");
    loadRecords<PetBurnUpInfo>("data/pet/pet_up", m_petBurnUpDic);
}

void WarriorModel::parseWarriorBaseData(std::string_view table) {
    loadRecords<WarriorBaseInfo>(table, m_warriorTables.bases);
    // Hangs each fate on its owner's base record, so both tables must be loaded by now. A fate
    // whose warrior has no row is passed over.
    for (auto fate : m_fateDic.each<FateInfo>())
        if (auto owner = getWarriorBaseByWID(fate->warriorId)) owner->getFateArray()->add(fate);
}

void WarriorModel::parseWarriorDialogInfoData(std::string_view table) {
    // Lines are appended to a warrior's record, so a second load without this would repeat them.
    // Two rows for warrior 7 make one record with two lines, in table order.
    m_dialogDic.clear();
    for (auto& row : rowsOf(table)) {
        WarriorDialogInfo* dialog = getWarriorDialogInfo(row[0]);
        if (!dialog) {
            dialog = eng::create<WarriorDialogInfo>();
            dialog->warriorId = row[0];
            m_dialogDic.set(int32_t(dialog->warriorId), dialog);
        }
        dialog->lines.push_back(row[1].text());
    }
}

/// One talent a row: the warrior, the promotion level that unlocks it, the talent.
void WarriorModel::parseWarriorTalentData(std::string_view table) {
    m_warriorTalents.clear();
    for (auto& row : rowsOf(table))
        m_warriorTalents[row[0].value<uint32_t>()].idsByUpLevel->set(row[1].key(),
                                                                     eng::Integer::create(row[2].key()));
    // Done after all rows are in, so that when two rows share a warrior and a promotion level,
    // only the one left in the dictionary becomes known. An id without a talent record stays in
    // idsByUpLevel but is not added to known.
    for (auto& [warriorId, talents] : m_warriorTalents)
        for (auto& entry : *talents.idsByUpLevel)
            if (auto talent = getTalentInfoById(eng::as<eng::Integer>(entry.value.get())->getUnsigned()))
                talents.known.emplace_back(entry.id, talent);
}

void WarriorModel::parseWarriorPotentialByUpLevel(std::string_view table) {
    m_warriorPotentialFactorVec.clear();
    // The first column is not read: a factor's position is its promotion level, so the rows must
    // start at level 0 and have no gaps.
    for (auto& row : rowsOf(table)) m_warriorPotentialFactorVec.push_back(row[1]);
}

void WarriorModel::parseSoulExchangeUseItemInfo(std::string_view table) {
    for (auto& row : rowsOf(table)) {
        // Columns 2 to 6 are switches, and a number other than 0 means on.
        auto flag = [&](size_t column) { return row[column].value<int>() != 0; };
        m_soulExchangeDic.set(row[0].key(), SoulExchangeInfo::create(row[0], row[1], flag(2), flag(3),
                                                                     flag(4), flag(5), flag(6)));
    }
}

void WarriorModel::parsePetHeroConfigData(std::string_view table) {
    for (auto& row : rowsOf(table)) m_petHeroFightDic.set(row[0].key(), eng::Integer::create(row[1]));
}

/// Both tables are one row with the colour grades side by side, from blue on.
void WarriorModel::loadRebornData() {
    // For grade number i, columns 3i to 3i + 2 hold the item cost, and the coin cost comes after
    // all the item costs, in column 3 * kGrades + i. The second grade thus has its item in columns
    // 3 to 5. Costs that come out null are left off the list.
    constexpr size_t kGrades = WarriorUpSoul::kGrades;
    if (auto& rows = rowsOf("data/warrior/reincarnation_consume"); !rows.empty()) {
        const TableRow& row = rows.front();
        for (size_t i = 0; i < kGrades; ++i) {
            auto costs = eng::Array::create();
            for (auto cost : {drop::Drop::create(row[3 * i], row[3 * i + 1], row[3 * i + 2]),
                              drop::Drop::createCoin(row[3 * kGrades + i])})
                if (cost) costs->add(cost);
            // Stored under the colour grade itself, which is the key canRebornNow looks up.
            m_rebornCostDic.set(kWarGradeBlue + int32_t(i), costs);
        }
    }
    // Here the index counts from blue as 0, the same offset getRebornIncrease subtracts. Without a
    // row the present increases stay.
    if (auto& rows = rowsOf("data/warrior/attritube_increase"); !rows.empty())
        for (size_t i = 0; i < kGrades; ++i) m_rebornIncrease[i] = rows.front()[i];
}

// --- the tables that warriors and pets have alike ---

void WarriorModel::UnitTables::loadIcons(std::string_view table) {
    for (auto& row : rowsOf(table)) {
        auto types = eng::Dictionary::create();
        // The number of an icon type is also its column, so the enum and the table must change
        // together.
        for (int type = kIconTypeWarriorList; type < kIconTypeMax; ++type)
            types->set(type, IconsInfo::create(row[size_t(type)]));
        icons.set(row[0].key(), types);
    }
}

void WarriorModel::UnitTables::loadItems(std::string_view table) {
    // The key is the id as written in the table. itemExp builds the same text from a number, so an
    // id with leading zeros would not be found there, while findItem compares the numbers.
    for (auto& row : rowsOf(table))
        items.set(row[1].text(), UpgradeItemInfo::create(row[1], row[2], row[3], row[4]));
}

void WarriorModel::UnitTables::loadCriticals(std::string_view table) {
    for (auto& row : rowsOf(table))
        criticals.set(row[0].text(), UpgradeCriticalData::create(row[0], float(row[1].value<int>()),
                                                                 float(row[2].value<int>())));
}

void WarriorModel::UnitTables::loadSpeeds(std::string_view table) {
    for (auto& row : rowsOf(table)) speeds.set(row[0].text(), eng::Integer::create(row[1]));
}

// Null both for an unknown id and for a type that the id has no icon for.
IconsInfo* WarriorModel::UnitTables::findIcon(uint32_t id, int type) const {
    auto types = icons.get<eng::Dictionary>(int32_t(id));
    return types ? types->get<IconsInfo>(type) : nullptr;
}

UpgradeItemInfo* WarriorModel::UnitTables::findItem(uint32_t itemId) const {
    for (auto item : items.each<UpgradeItemInfo>())
        if (item->getItemId() == itemId) return item;
    return nullptr;
}

// An unknown item is worth 0 experience.
uint32_t WarriorModel::UnitTables::itemExp(uint32_t itemId) const {
    auto item = items.get<UpgradeItemInfo>(std::to_string(itemId));
    return item ? item->getExperience() : 0;
}

void WarriorModel::UnitTables::listItems(eng::Array* list) const {
    copyRecords(*listRecords(items), list);
}

// --- look-ups ---

WarriorBaseInfo* WarriorModel::getWarriorBaseByWID(uint32_t warriorId) const {
    return m_warriorTables.bases.get<WarriorBaseInfo>(int32_t(warriorId));
}

PetBaseInfo* WarriorModel::getPetBaseByWID(uint32_t petId) const {
    return m_petTables.bases.get<PetBaseInfo>(int32_t(petId));
}

WarriorDialogInfo* WarriorModel::getWarriorDialogInfo(uint32_t warriorId) const {
    return m_dialogDic.get<WarriorDialogInfo>(int32_t(warriorId));
}

IconsInfo* WarriorModel::getWarriorIconInfoByType(uint32_t warriorId, int type) const {
    return m_warriorTables.findIcon(warriorId, type);
}

IconsInfo* WarriorModel::getPetIconInfoByType(uint32_t petId, int type) const {
    return m_petTables.findIcon(petId, type);
}

eng::Integer* WarriorModel::getPetHeroFightByLevel(int32_t level) const {
    return m_petHeroFightDic.get<eng::Integer>(level);
}

PetBurnUpInfo* WarriorModel::getPetBurnUpInfo(int colorGrade) const {
    return m_petBurnUpDic.get<PetBurnUpInfo>(colorGrade);
}

WarriorGrowInfo* WarriorModel::getWarriorGrowInfoByGrade(int realGrade) const {
    return m_gradeDic.get<WarriorGrowInfo>(int32_t(realGrade));
}

// Goes from the warrior to the real grade in its base row and from there to the grade's row; null
// when either is missing. The look-ups by warrior below build on this.
WarriorGrowInfo* WarriorModel::getWarriorGrowInfoByWid(uint32_t warriorId) const {
    auto base = getWarriorBaseByWID(warriorId);
    return base ? getWarriorGrowInfoByGrade(base->getRealGrade()) : nullptr;
}

// The 0 for an unknown warrior cannot be told from a real cost of 0.
uint32_t WarriorModel::getSoulsToRecruit(uint32_t warriorId) const {
    auto grade = getWarriorGrowInfoByWid(warriorId);
    return grade ? grade->getRctSoul() : 0;
}

eng::Color3 WarriorModel::getWarriorColorByGrade(uint8_t realGrade) const {
    auto grade = getWarriorGrowInfoByGrade(realGrade);
    return grade ? grade->getColorValue() : kNoColor;
}

eng::Color3 WarriorModel::getWarriorColorByWid(uint32_t warriorId) const {
    auto grade = getWarriorGrowInfoByWid(warriorId);
    return grade ? grade->getColorValue() : kNoColor;
}

// The rows are keyed by real grade, not by colour, so they are searched; if several share the
// colour, the first one met decides.
eng::Color3 WarriorModel::getWarriorColorByColorGrade(int colorGrade) const {
    for (auto grade : m_gradeDic.each<WarriorGrowInfo>())
        if (grade->getColor() == colorGrade) return grade->getColorValue();
    return kNoColor;
}

// Gives the colour grade, not the real one, and 0 for an unknown warrior.
uint16_t WarriorModel::getWarriorGradeColorByWid(uint32_t warriorId) const {
    auto grade = getWarriorGrowInfoByWid(warriorId);
    return grade ? grade->getColor() : 0;
}
