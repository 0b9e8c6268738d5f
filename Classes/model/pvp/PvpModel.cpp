/*
 * Keeps the arena's state: the player's own record, the targets around that rank, the top list,
 * the awards and the shop. When an answer brings both, the own record is parsed before the ranks,
 * because setRanksAndTargets picks the targets by the own rank. Robots stand in for target ranks
 * without a known player. Notifications follow once the data is replaced.
 */
#include "model/pvp/PvpModel.h"

#include <algorithm>

#include "core/Random.h"
#include "managers/DataManager.h"
#include "managers/GamePosts.h"
#include "managers/Shortcuts.h"
#include "model/ConfigModel.h"
#include "network/HttpClient.h"
#include "utils/ClockText.h"
#include "utils/Saturate.h"

using namespace pvp;

PvpModel* arena() {
    return models()->getPvpModel();
}

bool PvpModel::init() {
    loadRecords<ArenaInfo>("data/pvp/arena_reward", *m_bands);
    loadRecords<MallLvInfo>("data/pvp/shop_lv", *m_mallLevels);
    loadRecords<AwardInfo>("data/pvp/pvp_award_info", *m_awards);
    const ClockText payout(configText("PVP_PRIZE_TIME"));
    // Subtracting midnight leaves the time of day in seconds: a payout at 21:00 gives 21 * 3600 =
    // 75600.
    m_prizeTime = todayAt(payout.hour, payout.minute) - todayAt(0);
    return Model::init();
}

void PvpModel::getTarges(eng::Array* targets) const {
    copyRecords(m_targets, targets);
}

bool PvpModel::isTarget(uint32_t rank) const {
    return m_targets.find<ChTargetInfo>([=](ChTargetInfo* target) { return target->getRank() == rank; });
}

uint32_t PvpModel::countTopRanks() {
    // A negative setting must become 0 before the cast, or -1 would turn into 4294967295 and the
    // loop over the top ranks would run that far.
    return uint32_t(std::max(0, configInt("PVP_TOPLIST_NUM")));
}

void PvpModel::getTopRanks(eng::Dictionary* ranks) const {
    if (!ranks) return;
    ranks->clear();
    for (auto& entry : m_topRanks) ranks->set(entry.id, entry.value);
}

AwardInfo* PvpModel::getAward(uint32_t id) const {
    return m_awards->find<AwardInfo>([=](AwardInfo* award) { return award->getId() == id; });
}

int32_t PvpModel::getMallLvInfo(uint32_t level) const {
    auto* found = m_mallLevels->find<MallLvInfo>([=](MallLvInfo* row) { return row->getMallLvl() == level; });
    return found ? found->getNeedPoint() : 0;
}

void PvpModel::getInitInfo() {
    isSynced = false;
    gameServer()->initPvpInfo();
}

void PvpModel::handleError(const Json::Value&, const Json::Value& answer) {
    const std::string code = JsonView(answer)["code"].text();
    if (!code.empty() && code == configText("PVP_REFRESH_TARGET_ERROR")) getInitInfo();
}

void PvpModel::onInitComplete(JsonView data) {
    parseChallengeInfo(data["challenge"]);
    setRanksAndTargets(data, true);
    parseChMall(data["chMall"]);
    isSynced = true;
    postNotification("update init");
}

void PvpModel::onTargetsComplete(JsonView data) {
    isSynced = true;
    setRanksAndTargets(data, false);
}

void PvpModel::parseChallengeInfo(JsonView challenge) {
    m_own->loadData(challenge);
    postNotification("update pvpInfo");
}

void PvpModel::setRanksAndTargets(JsonView data, bool isRanks) {
    eng::Dictionary players;
    for (JsonView target : data[data.has("chRanks") ? "chRanks" : "chTargets"]) {
        auto* holder = eng::create<ChTargetInfo>();
        holder->loadData(target);
        players.set(holder->getRank(), holder);
    }
    // Entered after the server's players, so that the own rank is held by the own record even when
    // the answer lists it too.
    players.set(m_own->getRank(), ChTargetInfo::createSelf(m_own));
    auto holderOf = [&](uint32_t rank) {
        auto* holder = players.get<ChTargetInfo>(rank);
        return holder ? holder : ChTargetInfo::createRobot(rank);
    };

    if (isRanks) m_topRanks.clear();
    bool hasTopChanged = false;
    for (uint32_t rank = 1, last = countTopRanks(); rank <= last; ++rank) {
        // An answer with targets alone does not tell who holds the other top ranks, so those keep
        // their holders instead of becoming robots.
        if (!isRanks && !players.get(rank)) continue;
        m_topRanks.set(rank, holderOf(rank));
        hasTopChanged = true;
    }

    std::deque<uint32_t> ranks;
    m_own->getTargetRanks(ranks, data["chAvailRanks"]);
    m_targets.clear();
    uint32_t belowTopTen = 0;
    for (uint32_t rank : ranks) {
        m_targets.add(holderOf(rank));
        // In the top ten the index is the rank less one, so rank 4 gives 3. Below, it counts the
        // targets after rank 10 that precede the player: with 40, 50 and 57, an own rank of 57
        // gives 2. The counter must therefore rise only after this line.
        if (rank == m_own->getRank()) m_userIndex = rank <= kTopTen ? excess(rank, 1) : belowTopTen;
        if (rank > kTopTen) ++belowTopTen;
    }

    postNotification("update targetlist");
    if (hasTopChanged) postNotification("update toplist");
}

void PvpModel::spendChallenge() {
    m_own->setRemainChallengeTimes(excess(m_own->getRemainChallengeTimes(), 1));
    postNotification("update pvpInfo");
}

void PvpModel::spendPoints(uint32_t points) {
    m_own->setPoint(excess(m_own->getPoint(), points));
    postNotification("update pvpInfo");
}

// A win takes the state and then the targets from the answer. A loss ignores both and only takes
// off one attempt here.
void PvpModel::onChallengeTargetComplete(int32_t uuid, JsonView challenge, JsonView data) {
    if (m_grade != 0) {
        showDrops(uuid);
        parseChallengeInfo(challenge);
        setRanksAndTargets(data, false);
    } else {
        spendChallenge();
    }
    startBattle(battle::kSkipArena);
}

void PvpModel::onChallengeNpcComplete(int32_t uuid) {
    if (m_grade != 0) showDrops(uuid);
    spendChallenge();
    startBattle(battle::kSkipArena);
}

void PvpModel::onChallengeBossComplete(int32_t uuid) {
    // Lowered before the call below, whose notification then covers both counts, as a boss fight
    // also uses up an ordinary attempt.
    m_own->setRemainBossTimes(excess(m_own->getRemainBossTimes(), 1));
    onChallengeNpcComplete(uuid);
}

// An Exchange award costs its threshold in points and a Once award is noted as taken; for null
// only the drops are shown.
void PvpModel::drawAward(int32_t uuid, const AwardInfo* award) {
    if (award && award->getType() == AwardInfo::AwardType::Exchange) spendPoints(award->getThreshold());
    if (award && award->getType() == AwardInfo::AwardType::Once) {
        m_own->addTakenAward(award->getId());
        postNotification("update awardlist");
    }
    showDrops(uuid);
}

// Replaces the offers and moves the first to a random place. Of five offers four remain once it is
// taken out, and a random number of 2^30 gives 0.5 * 4 = 2, the third place. The reference keeps
// it alive in between.
void PvpModel::parseChMall(JsonView mall) {
    mall["refresh_ts"].to(m_refreshTs);
    mall["lv"].to(m_mallLevel);
    mall["exp"].to(m_exchangePoint);
    m_offers->clear();
    for (JsonView offer : mall["items"]) m_offers->add(createRecord<ChMallItem>(offer));
    // The server's first offer may stand anywhere.
    if (eng::Ref<eng::Object> first = m_offers->take(0))
        m_offers->insert(first, size_t(float(eng::random()) * 0x1p-31f * float(m_offers->count())));
    postNotification("update exmall");
}

void PvpModel::exchanged(JsonView request, JsonView data) {
    const uint32_t id = request["id"];
    // Must be looked up before parseChMall clears the offers. An unknown offer costs 0 arena
    // points.
    auto* bought = m_offers->find<ChMallItem>([=](ChMallItem* offer) { return offer->getID() == id; });
    spendPoints(bought && bought->costsArenaPoints() ? bought->getCost() : 0);
    parseChMall(data["chMall"]);
}
