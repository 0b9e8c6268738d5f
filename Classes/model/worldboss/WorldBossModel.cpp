/*
 * Works out the hits on the boss locally and keeps today's counts, which the server's answers
 * overwrite. A tap goes through touchFresh, which draws a hit, adds it to the counts and stores
 * it; getHurtSign later signs the stored hits.
 */
#include "model/worldboss/WorldBossModel.h"

#include <algorithm>
#include <cmath>

#include "ResourceKeys.h"
#include "core/Random.h"
#include "core/Values.h"
#include "managers/DataManager.h"
#include "model/ConfigModel.h"
#include "utils/Cipher.h"

void worldBoss::WorldBossInfo::parseInfo(JsonView entry, int32_t rank) {
    m_rank = rank;
    entry["name"].to(m_name);
    entry["fight"].to(m_fight);
    entry["lv"].to(m_level);
    entry["damages"].to(m_damages);
}

WorldBossModel* worldBossModel() {
    return models()->getWorldBossModel();
}

/// By the next game the player may have become stronger.
void WorldBossModel::reset() {
    // A game in progress still needs its strength, since getOneHurt reads it for the next hit.
    if (!m_isFighting) m_fight = 0;
    Model::reset();
}

uint32_t WorldBossModel::getFightNum() const {
    // Worked out with signed 64 bits: a limit of 3 after 5 games gives -2 and then 0, where
    // unsigned numbers would wrap.
    return uint32_t(std::max<int64_t>(int64_t(configInt("WORLD_BOSS_TIMES_LIMIT")) - m_playTime, 0));
}

uint32_t WorldBossModel::getOneHurt() const {
    // The precision of each step shows in the result.
    const int percent = eng::random() % 20 - 10;
    // A strength of 1000 gives a base of 600, and percent from -10 to 9 spreads the hit from 540
    // to 654.
    const float base = float(std::pow(double(float(m_fight) / 1000.0f), 0.6)) * 600.0f;
    return uint32_t(float(base * (1 + 0.01 * percent)));
}

void WorldBossModel::touchFresh() {
    const uint32_t hit = getOneHurt();
    m_raidNum = m_raidNum + 1;
    m_damages = m_damages + hit;
    m_hits->add(eng::Integer::create(int32_t(hit)));
}

std::string WorldBossModel::getHurtSign() {
    // The 0 goes into the list and not just into the text, so the list and its signature agree.
    if (m_hits->empty()) m_hits->add(eng::Integer::create(0));
    std::string digits;
    // The hits follow one another in the order of the taps, without a separator: 540 and 600 give
    // "540600".
    for (auto* hit : m_hits->each<eng::Integer>()) digits += std::to_string(hit->getUnsigned());
    return md5(digits + WORLD_BOSS_SALT);
}

void WorldBossModel::parseInfo(JsonView info) {
    // A field that is missing leaves its count unchanged.
    m_playTime = info["playNum"].value<uint32_t>(m_playTime);
    m_raidNum = info["raidNum"].value<uint32_t>(m_raidNum);
    m_damages = info["damages"].value<uint32_t>(m_damages);
    postNotification("eventWorldBossChange");
}

void WorldBossModel::parseRankInfo(JsonView ranking) {
    m_ranking->clear();
    for (JsonView entry : ranking) {
        auto* row = eng::create<worldBoss::WorldBossInfo>();
        // The count is taken before the row is added, so the first entry gets rank 1.
        row->parseInfo(entry, int32_t(m_ranking->count()) + 1);
        m_ranking->add(row);
    }
    postNotification("eventWorldBossRank");
}
