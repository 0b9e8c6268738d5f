/*
 * Keeps the tables of battle arrays, the player's own arrays and the list of holders who can be
 * robbed. The tables are read once in init, and parseMatrix depends on them to find an array's
 * kind. The list of holders is asked for by getMatrixRobList and filled by onMatrixRobList when
 * the reply comes. Listeners get the same notification whether the list was already there or has
 * just arrived.
 */
#include "model/matrix/MatrixModel.h"

#include <set>

#include "core/Format.h"
#include "core/Log.h"
#include "core/Values.h"
#include "managers/AnalyticsManager.h"
#include "managers/DataManager.h"
#include "managers/Shortcuts.h"
#include "model/ConfigModel.h"
#include "model/equip/EquipModel.h"
#include "model/pvp/ChallengeInfo.h"
#include "network/HttpClient.h"

using namespace matrix;

MatrixModel* battleArrays() {
    return models()->getMatrixModel();
}

bool MatrixModel::init() {
    eng::ReleasePool pool;
    LoadBaseData(CSVDecoder::create("data/MagicArray/MagicArray")->getData());
    LoadEnhanceData(CSVDecoder::create("data/MagicArray/MagicArray_lv")->getData());
    LoadPromotionData(CSVDecoder::create("data/MagicArray/MagicArray_up")->getData());
    return Model::init();
}

void MatrixModel::reset() {
    m_holders->clear();
    Model::reset();
}

void MatrixModel::LoadBaseData(const std::vector<TableRow>& rows) {
    // The map belongs to the equipment model. Arrays are entered there under their own ids, so
    // those ids must not clash with the ids of other equipment.
    auto pieces = equips()->getEquipBaseInfoMap();
    for (auto& row : rows) {
        auto base = createRecord<MatrixBaseInfo>(row);
        m_bases->set(base->getId(), base);
        pieces->set(base->getId(),
                    equip::EquipBaseInfo::createForMatrix(uint32_t(base->getId()), base->getMatrixName(),
                                                          equip::EquipGrade(base->getGrade())));
    }
}

void MatrixModel::LoadEnhanceData(const std::vector<TableRow>& rows) {
    for (auto& row : rows) {
        auto costs = eng::Array::create();
        // The grade's own number is the column, since column 0 holds the level. slotCost reads
        // grade g at index g - 1, so the list must start at grade 1 and have no gaps.
        for (size_t grade = equip::kEquipGradeGreen; grade <= equip::kEquipGradeRed; ++grade)
            costs->add(eng::Integer::create(row[grade]));
        m_enhanceCosts->set(row[0].key(), costs);
    }
}

void MatrixModel::LoadPromotionData(const std::vector<TableRow>& rows) {
    for (auto& row : rows) m_promotions->set(row[0].key(), createRecord<MatrixPromotionInfo>(row));
}

MatrixInfo* MatrixModel::parseMatrix(JsonView record, bool fresh) {
    // The dictionary has signed keys. getCurrentMatrix casts its id in the same way, so large ids
    // still meet.
    int32_t id = int32_t(record["id"].value<uint32_t>());
    auto base = m_bases->get<MatrixBaseInfo>(record["eid"].key());
    if (!base) {
        eng::log("MatrixModel::parseMatrix error matrix %d", id);
        return nullptr;
    }
    // An array already owned is updated in place, so pointers to it see the new values. A fresh
    // one is neither looked up nor stored, and leaves an owned array with the same id untouched.
    auto array = fresh ? nullptr : m_owned->get<MatrixInfo>(id);
    if (!array) array = MatrixInfo::create();
    if (!fresh) m_owned->set(id, array);
    array->setBaseInfo(base);
    array->load(record);
    return array;
}

MatrixInfo* MatrixModel::getCurrentMatrix() const {
    if (m_matrixId == 0) return nullptr;
    // The id in use is set by onMatrixGet without a look at the owned arrays, so it can name one
    // that isn't among them; that case is reported and gives null.
    if (auto array = m_owned->get<MatrixInfo>(int32_t(m_matrixId))) return array;
    analytics()->logErrorWithMsg("MatrixModel::getCurrentMatrix", kErrorPointer);
    analytics()->logErrorWithMsg(eng::format("%u", m_matrixId), kErrorUnknow);
    return nullptr;
}

void MatrixModel::onMatrixGet(JsonView, JsonView data) {
    m_matrixId = data["magicId"];
    postNotification("matrix_get");
}

void MatrixModel::getMatrixRobList(bool refresh) {
    // An empty list counts as unknown, so after reset the server is asked again.
    if (!refresh)
        return m_holders->empty() ? gameServer()->matrixRobGet() : postNotification("matrix_rob_list");
    // The sum is made in 64 bits so that it can't wrap. With a refresh at 1000 and a wait of 60,
    // 1059 is too early and 1060 is allowed.
    if (serverTime() < uint64_t(m_refreshTs) + configUnsigned("MAGICARRAY_REFRESH_CD"))
        return tip("NotReadyForRefresh");
    gameServer()->matrixRobRefresh();
}

void MatrixModel::onMatrixRobList(JsonView, JsonView data) {
    JsonView info = data["info"];
    m_refreshTs = info["refresh_ts"];
    // The present count is handed over as the default for a reply without "num".
    m_challengeTimes = data["num"].value<uint32_t>(m_challengeTimes);
    m_holders->clear();
    // The next key is the current count, which numbers the holders from 0 without gaps because the
    // list has just been cleared.
    auto add = [this](MatrixUserInfo* holder) { m_holders->set(int32_t(m_holders->count()), holder); };
    std::set<uint32_t> ranksOfPlayers;
    for (JsonView holder : info["db_list"]) {
        add(MatrixUserInfo::create(holder["rank"], holder["level"], holder["name"], holder["lid"]));
        ranksOfPlayers.insert(holder["rank"].value<uint32_t>());
    }
    for (uint32_t rank : info["rank_list"]) {
        // A rank held by a player gets no robot. With players at ranks 3 and 7 and a rank list of
        // 3, 5, 7, only rank 5 is filled by a robot, under key 2.
        if (ranksOfPlayers.contains(rank)) continue;
        auto* robot = pvp::ChTargetInfo::createRobot(rank);
        add(MatrixUserInfo::create(rank, robot->getLevel(), robot->getName(), robot->getAvatarId()));
    }
    postNotification("matrix_rob_list");
}
