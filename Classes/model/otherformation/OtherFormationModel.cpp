/*
 * Keeps line-up records by rank, by user id and by robot id, and leads each server answer to the
 * right one. A look-up creates a missing record, and the answer later fills that same object, so
 * whoever observes it sees the result. One user may therefore have two separate records, one by
 * rank and one by id.
 */
#include "model/otherformation/OtherFormationModel.h"

#include "managers/Shortcuts.h"
#include "network/HttpClient.h"

using namespace otherFormation;

namespace {

FormationInfo* findOrAdd(eng::Dictionary& lineUps, uint32_t id) {
    auto* info = lineUps.get<FormationInfo>(id);
    if (!info) lineUps.set(id, info = FormationInfo::create(id));
    return info;
}

}  // namespace

bool OtherFormationModel::init() {
    loadRecords<RobotFormationInfo>("data/pvp/pvp_robot_formation", m_robotRows);
    return Model::init();
}

FormationInfo* OtherFormationModel::getForamtionInfoByRank(uint32_t rank) {
    return findOrAdd(m_byRank, rank);
}

void OtherFormationModel::forgetRanks() {
    // The loop removes entries from m_byRank, so it walks a copy.
    const eng::Ref<eng::Dictionary> known = m_byRank.copy();
    // A screen may wait for one that is not fresh.
    for (const auto* info : known->each<FormationInfo>())
        if (info->isFresh()) m_byRank.remove(int32_t(info->getID()));
}

FormationInfo* OtherFormationModel::getForamtionInfoByUid(uint32_t userId) {
    return findOrAdd(m_byUser, userId);
}

RobotFormationInfo* OtherFormationModel::getRobotFormationByFid(uint32_t robotId) const {
    return m_robotRows.get<RobotFormationInfo>(robotId);
}

FormationInfo* OtherFormationModel::getRobotFormationInfoByFid(uint32_t robotId, uint32_t level,
                                                               uint32_t rank) {
    auto* robot = m_robots.get<FormationInfo>(robotId);
    if (!robot)
        m_robots.set(robotId, robot = FormationInfo::createRobot(robotId, getRobotFormationByFid(robotId)));
    // Runs on every request, since the shared record still has the values of the level and rank
    // last asked for.
    robot->setRobotLevel(level, rank);
    return robot;
}

void OtherFormationModel::fetch(const FormationInfo& info, const AnswerCallback& answer) const {
    if (info.getIsRobot()) return;
    const bool isWanted = info.isToBeFetched();
    if (isWanted) gameServer()->getOtherFormation(info.getID(), answer);
    if (isWanted || !info.getMatrixInfo()) gameServer()->matrixGet(info.getID());
}

void OtherFormationModel::parseOtherFomations(JsonView request, JsonView data, uint32_t time) {
    uint32_t rank = request["rankId"];
    // Rank 0 means that the request was not made by rank, so the user id in the answer decides.
    FormationInfo* info = rank ? getForamtionInfoByRank(rank) : getForamtionInfoByUid(data["uid"]);
    // Comes before both parsing steps; after them it could wipe the battle array just stored.
    info->setOwner(data["uid"]);
    if (rank && data.has("magicEquip")) parseOtherMatrix(data, true, rank);
    info->parse(data, time);
}

void OtherFormationModel::parseOtherMatrix(JsonView data, bool byRank, uint32_t rank) {
    // Without a rank, the owner's id is taken from the answer itself.
    auto* info = byRank ? getForamtionInfoByRank(rank) : getForamtionInfoByUid(data["magicArray"]["userId"]);
    info->parseMatrix(data["magicEquip"]);
}
