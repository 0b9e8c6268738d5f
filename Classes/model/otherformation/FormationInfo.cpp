/*
 * Holds one line-up, filled from server answers or built from a robot's table row, and answers
 * questions that span its parts. The parts are separate containers joined by ids: a position names
 * its warrior, while equipment and pills name their position. For an answer, setOwner has to run
 * before the parts are parsed, because it drops what a former owner left behind. Observers are
 * notified only after the record is complete. Robots skip the answers altogether and get their
 * values from setRobotLevel.
 */
#include "model/otherformation/FormationInfo.h"

#include "core/Log.h"
#include "managers/Shortcuts.h"
#include "model/ConfigModel.h"
#include "model/alchemy/AlchemyModel.h"
#include "model/equip/EquipModel.h"
#include "model/matrix/MatrixModel.h"
#include "model/sword/SwordModel.h"
#include "model/user/UserModel.h"

using formation::PetGundomPosInfo;
using formation::PositionInfo;

namespace otherFormation {

namespace {

constexpr uint32_t kFreshSeconds = 3600;
/// A robot's warriors have this many levels for each of its own; half as many below the top ranks.
constexpr uint32_t kLevelsPerRobotLevel = 9, kLastTopRank = 200;

// A linear search for records whose dictionary key is not what the caller knows: equipment and
// pills are kept by their own id but wanted by position. The first match wins.
template <class Record, class Test>
Record* findIn(const eng::Dictionary& records, Test test) {
    for (auto* record : records.each<Record>())
        if (test(record)) return record;
    return nullptr;
}

}  // namespace

FormationInfo* FormationInfo::create(uint32_t id) {
    auto* info = eng::create<FormationInfo>();
    info->m_id = id;
    return info;
}

// The hour counts from the time that parse noted. A robot needs no such time, as its record is
// built from the tables.
bool FormationInfo::isFresh() const {
    return m_isRobot || m_time.isWithin(kFreshSeconds);
}

// An owner id of 0 means that setOwner has not named anyone yet, so it is not compared with the
// player's id.
bool FormationInfo::isToBeFetched() const {
    return !isFresh() || (m_ownerId && m_ownerId == player()->getUserId());
}

// --- warriors and pets ---

WarriorPropInfo* FormationInfo::getWarriorAtIndex(size_t index) const {
    auto* position = m_positions.at<formation::PositionInfo>(index);
    return position ? getWarriorPropInfoByWid(position->getWarriorId()) : nullptr;
}

PositionInfo* FormationInfo::getPositionInfoByIndex(uint8_t index) const {
    return m_positions.at<PositionInfo>(index);
}

// Adds up the stored force values. A warrior for which no force was loaded or computed counts as
// 0.
uint32_t FormationInfo::getFormationTotalForce() const {
    uint32_t force = 0;
    for (auto* warrior : m_warriors.each<WarriorPropInfo>()) force += warrior->getFight();
    return force;
}

WarriorPropInfo* FormationInfo::getWarriorPropInfoByWid(uint32_t warriorId) const {
    return m_warriors.get<WarriorPropInfo>(warriorId);
}

// --- partners and supports ---

FormationInfo::PartnerPosition* FormationInfo::getRiravuPosInfoByWid(uint32_t warriorId) const {
    return m_partners.find<PartnerPosition>(
        [=](auto* position) { return position->iWarriorId == warriorId; });
}

// The stored totals are larger than the real bonus by the factor kBonusDivisor. The results are
// whole numbers, so a fraction is dropped.
void FormationInfo::calcRiravuPropertyAdd(uint32_t& attack, uint32_t& defence, uint32_t& hp) const {
    using riravu_engineer_formation::kBonusDivisor;
    attack = m_partnerAttack / kBonusDivisor;
    defence = m_partnerDefence / kBonusDivisor;
    hp = m_partnerHp / kBonusDivisor;
}

PetGundomPosInfo* FormationInfo::getPetGundomPosInfoByPosType(uint32_t positionId, uint32_t type) const {
    return m_supportSlots.find<PetGundomPosInfo>(
        [=](auto* slot) { return slot->iPosId == positionId && slot->iType == type; });
}

PetGundomPosInfo* FormationInfo::getPetGundomInfoByWid(uint32_t warriorId) const {
    return m_supportSlots.find<PetGundomPosInfo>([=](auto* slot) { return slot->iWarriorId == warriorId; });
}

bool FormationInfo::isWarriorInFormation(uint32_t warriorId) const {
    return getWarriorPropInfoByWid(warriorId) || getRiravuPosInfoByWid(warriorId);
}

// --- what they carry ---

equip::EquipCurInfo* FormationInfo::getEquipInfoByPidAndType(uint32_t positionId, equip::EquipType type,
                                                             equip::EquipToType wearer) const {
    // A piece has to match in position, wearer and type. One without base info has no known type
    // and is passed over.
    return findIn<equip::EquipCurInfo>(m_equips, [=](auto* piece) {
        auto* base = piece->getBaseInfo();
        return piece->getPid() == positionId && piece->getTargetType() == wearer && base &&
               base->getEquipType() == type;
    });
}

// An empty dictionary is stored on the first request, so parseJiwus can write into the result
// directly. This is why the method is not const.
eng::Dictionary* FormationInfo::getJiwuEquipedByWid(uint32_t warriorId) {
    auto* pieces = m_jiwus.get<eng::Dictionary>(warriorId);
    if (!pieces) m_jiwus.set(warriorId, pieces = eng::Dictionary::create());
    return pieces;
}

equip::JiwuCurInfo* FormationInfo::getJiwuEquipedByWidAndType(uint32_t warriorId, uint32_t type) {
    return getJiwuEquipedByWid(warriorId)->get<equip::JiwuCurInfo>(type);
}

alchemy::AlchemyCurInfo* FormationInfo::getAlchemyInfoByPidAndPos(uint32_t positionId, uint32_t slot) const {
    return findIn<alchemy::AlchemyCurInfo>(
        m_pills, [=](auto* pill) { return pill->getPid() == positionId && pill->getPos() == slot; });
}

GemStore::GemStoreFormationInfo* FormationInfo::getGemStoreFormationInfoByFormationId(
    uint32_t positionId) const {
    return m_gems.get<GemStore::GemStoreFormationInfo>(positionId);
}

// --- joint skills and fates ---

int FormationInfo::getSpecialSkillLv(const skill::Skill* skill) const {
    // Takes the minimum over the skill's warriors: with promotion levels 5, 3 and 7 the result is
    // 3. Only fighters count, so a warrior who is here merely as a partner gives -1.
    if (!skill) return -1;
    auto warriorIds = skill->getPartners();
    size_t count = std::min<size_t>(configUnsigned("SKILL_SPECIAL_MAXWARRIOR"), warriorIds.size());
    std::optional<uint16_t> lowest;
    for (size_t i = 0; i < count; ++i) {
        // An id of 0 names no warrior and is skipped, though it still uses up one of the places
        // counted above. If all are 0, lowest stays empty and the result is -1.
        if (warriorIds[i] == 0) continue;
        auto* warrior = getWarriorPropInfoByWid(warriorIds[i]);
        if (!warrior) return -1;
        // The first warrior is compared with UINT16_MAX, so its level is taken as it is.
        lowest = std::min(lowest.value_or(UINT16_MAX), warrior->getWarriorUpLv());
    }
    return lowest ? int8_t(*lowest) : -1;
}

// A fate of a type other than these two is not active.
bool FormationInfo::checkFateActivated(const warrior::FateInfo* fate) const {
    if (!fate) return false;
    if (fate->fateType == warrior::kFateTypeWarrior) return hasPartnersOf(fate);
    return fate->fateType == warrior::kFateTypeEquip && wearsEquipOf(fate);
}

bool FormationInfo::hasPartnersOf(const warrior::FateInfo* fate) const {
    // Searches for a partner who is absent; the fate holds when none is found, and so also when
    // the list is empty. Here a warrior in a support slot counts as present, which
    // isWarriorInFormation alone would not accept.
    return !fate->partnerIds->find<eng::Integer>([&](auto* id) {
        return !isWarriorInFormation(id->getUnsigned()) && !getPetGundomInfoByWid(id->getUnsigned());
    });
}

bool FormationInfo::wearsEquipOf(const warrior::FateInfo* fate) const {
    auto* base = equips()->getEquipBaseInfoByID(fate->equipId);
    // Goes from the fate's warrior to its position, and from there to the piece worn in the slot
    // that the fate's equipment would use. That piece must be the very kind the fate names;
    // another of the same type is not enough.
    auto* position =
        m_positions.find<PositionInfo>([=](auto* at) { return at->iWarriorId == fate->warriorId; });
    // A position can name a warrior that the tables lack, so having a position does not prove that
    // there is a warrior record.
    if (!base || !position || !getWarriorPropInfoByWid(fate->warriorId)) return false;
    auto* worn = getEquipInfoByPidAndType(position->iId, base->getEquipType(), equip::kEquipToTypeHero);
    return worn && worn->getEquipId() == fate->equipId;
}

// --- robots ---

FormationInfo* FormationInfo::createRobot(uint32_t id, const RobotFormationInfo* row) {
    auto* info = create(id);
    // Synced from the start, since no answer will come for a robot.
    info->m_isRobot = info->isSynced = true;
    if (!row) return info;
    for (auto* warriorId : row->getWarriorIds().each<eng::Integer>()) {
        auto* warrior = WarriorPropInfo::create(warriorId->getUnsigned());
        // Skipped before the position is made, so each position of a robot has its warrior record.
        if (!warrior) continue;
        auto* position = PositionInfo::create();
        position->iWarriorId = warrior->getWid();
        position->iStatus = formation::kPositionOpen;
        info->m_positions.add(position);
        info->m_warriors.set(warrior->getWid(), warrior);
    }
    return info;
}

void FormationInfo::setRobotLevel(uint32_t level, uint32_t rank) {
    // The product is taken first and then halved, rounding down: level 5 gives 45 at rank 200 but
    // 22 at rank 201.
    auto warriorLevel = uint16_t(kLevelsPerRobotLevel * level / (rank > kLastTopRank ? 2 : 1));
    // Ranks on the same side of the limit give the same pair, so asking again for the same robot
    // level costs nothing.
    if (m_robotLevels == std::pair(level, warriorLevel)) return;
    m_robotLevels = {level, warriorLevel};
    for (auto* warrior : m_warriors.each<WarriorPropInfo>()) warrior->computeAt(warriorLevel, level);
}

// --- answers ---

void FormationInfo::setOwner(uint32_t userId) {
    if (!userId) return;
    // A record kept by rank can pass to another user. The first owner clears nothing, and neither
    // does the same owner again.
    const uint32_t former = std::exchange(m_ownerId, userId);
    if (!former || former == userId) return;
    // These are the parts that parse replaces only when the answer has them, plus the battle
    // array, which comes through parseMatrix. Without clearing they would show the former owner's
    // things. The remaining parts are reset by parse itself.
    m_matrixId = 0;
    m_matrix = nullptr;
    m_sword = nullptr;
    m_pets.clear();
    m_supportSlots.clear();
    m_jiwus.clear();
}

void FormationInfo::parse(JsonView data, uint32_t time) {
    // Parts guarded by has() keep their content when the answer leaves them out. The others are
    // reset with every answer.
    if (data.has("superWeapon")) m_sword = swords()->parseSwordInfo(data["superWeapon"], false);
    parsePositions(data["formations"]);
    // Has to come before parseWarriorProps: it clears the warriors, and would throw away the
    // properties if it ran later.
    parseWarriors(data["warriors"]);
    parseEquips(data["equips"]);
    parseWarriorProps(data["natures"]);
    parsePills(data["alchemyPills"]);
    parsePartners(data["riravu"]);
    parseGems(data["gem"]);
    if (data.has("pets")) parsePets(data["pets"]);
    if (data.has("petRiravus")) parseSupportSlots(data["petRiravus"]);
    if (data.has("jws")) parseJiwus(data["jws"]);
    m_time.note(time);
    isSynced = true;
    // Posted last, so that observers read the new parts, time and synced flag together.
    postNotification("update otherformation");
}

void FormationInfo::parseMatrix(JsonView piece) {
    // Without an "eid" the record stays as it is and nothing is posted.
    if (!piece.has("eid")) return eng::log("OtherFormationModel::parseOtherMatrix : this user has no matrix");
    m_matrixId = piece["eid"];
    if (auto* matrix = battleArrays()->parseMatrix(piece, true)) m_matrix = matrix;
    postNotification("update otherformation matrix");
}

void FormationInfo::parsePositions(JsonView positions) {
    m_positions.clear();
    for (JsonView data : positions)
        if (auto* position = createRecord<PositionInfo>(data); position->iWarriorId != 0)
            m_positions.add(position);
    // Look-ups by index rely on this order. As empty positions were left out, an index counts
    // occupied positions and is not a position id.
    formation::sortPositions(m_positions);
}

// Lets the two warrior lists of an answer fill the same record, whichever names the warrior first.
// The step only labels the log line.
WarriorPropInfo* FormationInfo::findOrAddWarrior(uint32_t warriorId, const char* step) {
    if (auto* known = getWarriorPropInfoByWid(warriorId)) return known;
    auto* warrior = WarriorPropInfo::create(warriorId);
    if (warrior)
        m_warriors.set(warriorId, warrior);
    else
        eng::log("%s : %s", step, "error warrior info");
    return warrior;
}

void FormationInfo::parseWarriors(JsonView warriors) {
    m_warriors.clear();
    for (JsonView data : warriors)
        if (auto* warrior = findOrAddWarrior(data["wid"], "parseWarriors")) warrior->loadGrowth(data);
}

// Clears nothing, because it completes the records from parseWarriors. A warrior found only in
// this list is added with its default growth values.
void FormationInfo::parseWarriorProps(JsonView natures) {
    for (JsonView data : natures)
        if (auto* warrior = findOrAddWarrior(data["wid"], "parseWarriorProps")) warrior->loadProperties(data);
}

void FormationInfo::parseEquips(JsonView pieces) {
    m_equips.clear();
    for (JsonView data : pieces) {
        auto* piece = equips()->parseOtherEquip(data);
        m_equips.set(piece->getId(), piece);
    }
}

void FormationInfo::parseJiwus(JsonView pieces) {
    m_jiwus.clear();
    for (JsonView data : pieces) {
        auto* piece = equips()->parseJiwu(data, nullptr);
        // Filed under the warrior and then the type, the two keys that getJiwuEquipedByWidAndType
        // uses.
        getJiwuEquipedByWid(piece->getWid())->set(piece->getEquipType(), piece);
    }
}

void FormationInfo::parsePills(JsonView worn) {
    m_pills.clear();
    for (JsonView data : worn) {
        auto* pill = pills()->parseAlchemy(data);
        m_pills.set(pill->getId(), pill);
    }
}

void FormationInfo::parsePartners(JsonView partners) {
    m_partnerAttack = partners["total_attack"];
    m_partnerDefence = partners["total_defense"];
    m_partnerHp = partners["total_hp"];
    m_partners.clear();
    JsonView masters = partners["masters"];
    // The masters are keyed by place number written as text, "1", "2" and so on, not held in an
    // array. A number without an entry is passed over.
    for (uint32_t number = 1; number <= masters.size(); ++number) {
        JsonView warriorId = masters[std::to_string(number)];
        if (!warriorId.exists()) continue;
        auto* position = PartnerPosition::create(number, warriorId);
        // The promotion levels are keyed by warrior id instead of place, so the position has to be
        // created first to supply that id.
        position->iUpLevel = partners["uplv"][std::to_string(position->iWarriorId)];
        m_partners.add(position);
    }
}

void FormationInfo::parseGems(JsonView gems) {
    m_gems.clear();
    for (JsonView data : gems) {
        int positionId = data["posId"];
        // Several entries may belong to one position. The first creates its record and the later
        // ones load into the same one.
        auto* inlay = getGemStoreFormationInfoByFormationId(positionId);
        if (!inlay) m_gems.set(positionId, inlay = GemStore::GemStoreFormationInfo::create());
        inlay->load(data);
    }
}

void FormationInfo::parsePets(JsonView pets) {
    m_pets.clear();
    for (JsonView data : pets) {
        // The pets were just cleared, so this finds only a pet that the same answer has already
        // listed.
        auto* pet = getPetPropInfoByNid(data["id"]);
        if (!pet) pet = eng::create<PetPropInfo>();
        pet->load(data);
        // Base info is looked up during load, so it can be tested only now. A pet of unknown kind
        // is logged and left out, which means that pets in m_pets have base info.
        if (pet->getBaseInfo())
            m_pets.set(pet->getNid(), pet);
        else
            eng::log("%s : %s", "parsePets", "error pet info in otherForamtionmodel");
    }
}

void FormationInfo::parseSupportSlots(JsonView slots) {
    m_supportSlots.clear();
    // Unlike the positions, slots without a warrior are kept.
    for (JsonView data : slots) m_supportSlots.add(createRecord<PetGundomPosInfo>(data));
}

}  // namespace otherFormation
