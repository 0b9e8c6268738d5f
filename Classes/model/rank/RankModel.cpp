/*
 * Fetches the leaderboards on a timer or on request and refills them from one answer. The lists
 * and the player's own rows are changed in place, so pointers from the getters stay valid across
 * refreshes. A failed answer changes nothing and posts nothing.
 */
#include "model/rank/RankModel.h"

#include "managers/DataManager.h"
#include "model/otherformation/OtherFormationModel.h"
#include "network/HttpClient.h"

using namespace rank;

void UserRankInfo::load(JsonView entry) {
    entry["id"].to(m_id);
    entry["userId"].to(m_userId);
    entry["serverId"].to(m_serverId);
    entry["rank"].to(m_rank);
    // Rows with a combat power carry it as "fight"; when that cannot be read, "num" supplies the
    // ranked value.
    if (!entry["fight"].to(m_num)) entry["num"].to(m_num);
    entry["vip"].to(m_vip);
    entry["name"].to(m_name);
    isSynced = true;
}

bool RankModel::init() {
    constexpr float kRefreshSeconds = 1800;
    m_refreshTimer.every(kRefreshSeconds, {this, &RankModel::getRankInfo});
    return Model::init();
}

eng::Array* RankModel::getRankListByType(RankType type) const {
    switch (type) {
        case RankTypeFight:
            return m_fightList;
        case RankTypeLevel:
            return m_levelList;
        case RankTypeGlobal:
            return m_globalList;
        default:
            return nullptr;
    }
}

void RankModel::getRankInfo(float) {
    gameServer()->getRankInfo({this, &RankModel::parseRankInfo});
}

void RankModel::parseRankInfo(const Json::Value&, const Json::Value& answer) {
    if (!succeeded(answer)) return;
    JsonView data = JsonView(answer)["data"];
    if (data.has("user_fight")) m_myFight->load(data["user_fight"]);
    if (data.has("user_level")) m_myLevel->load(data["user_level"]);
    parseList(data["list_fight"], RankTypeFight);
    parseList(data["list_level"], RankTypeLevel);
    parseList(data["list_global"], RankTypeGlobal);
    isSynced = true;
    postNotification("rank list update");
}

void RankModel::parseList(JsonView entries, RankType type) {
    // A board that the answer leaves out keeps its old rows, while one that is sent empty is
    // cleared.
    if (!entries.exists()) return;
    if (type == RankTypeGlobal) models()->getOtherFormationModel()->forgetRanks();
    eng::Array* list = getRankListByType(type);
    list->clear();
    for (JsonView entry : entries) {
        auto* row = createRecord<UserRankInfo>(entry);
        row->setType(type);
        list->add(row);
        // Global rows are ranked by their order in the answer, replacing any rank that was loaded.
        // The count is read after adding, so the first row gets 1.
        if (type == RankTypeGlobal) row->setRank(uint32_t(list->count()));
    }
}
