/*
 * Works out the contest's phase and countdowns from the server's clock, and keeps the match and
 * the player's bet as the answers tell them. getForceTime stores what it reads and sets a timer
 * for the next full hour; the stored values do not run on by themselves, so it has to be called
 * again. parseVSForce updates the match, lets parseBet fill the talents and posts its notification
 * last, when all of it is in place.
 */
#include "model/force/ForceModel.h"

#include <algorithm>

#include "core/Values.h"
#include "managers/DataManager.h"
#include "managers/Shortcuts.h"
#include "utils/TimeUtil.h"

using namespace Force;

namespace {

constexpr int kOpeningHour = 10, kFirstFightHour = 11, kLastFightHour = 20, kClosingHour = 22;
constexpr int kHoursBetweenFights = 3;

ForceType phaseAt(int hour) {
    if (hour < kOpeningHour || hour >= kClosingHour) return kForceNone;
    // The phases repeat every three hours from the opening: 10 o'clock gives prepare, 11 fight, 12
    // result, and 13 prepare again. 21 is the last hour with a result.
    return ForceType(kForcePrepare + (hour - kOpeningHour) % kHoursBetweenFights);
}

/// For an hour without a fight.
uint32_t nextFightAfter(int hour) {
    // Tomorrow's first fight is counted from today's last second.
    if (hour > kLastFightHour) return todayAt(23, 59, 59) + kFirstFightHour * 3600;
    // Steps through 11, 14, 17 and 20 up to the first that is not before the hour: 9 gives 11, and
    // both 12 and 13 give 14.
    int fightHour = kFirstFightHour;
    while (fightHour < hour) fightHour += kHoursBetweenFights;
    return todayAt(fightHour);
}

void parseFormation(JsonView warriors, VSPlayer* side, uint32_t& headId) {
    // A missing line-up keeps the side as it was; an empty one clears it and sets its head to 0.
    if (!warriors.exists()) return;
    side->formation->clear();
    headId = 0;
    for (JsonView data : warriors) {
        auto* warrior = createRecord<FormationInfo>(data);
        if (warrior->isHead()) headId = warrior->wid;
        side->formation->add(warrior);
    }
    side->formation->sort<FormationInfo>([](FormationInfo* a, FormationInfo* b) { return a->pid < b->pid; });
}

}  // namespace

ForceModel* factions() {
    return models()->getForceModel();
}

bool ForceModel::init() {
    loadRecords<ForceBaseInfo>("data/shili/nature", *m_talentTypes);
    return Model::init();
}

void ForceModel::reset() {
    Model::reset();
    // This is a new object, so a pointer from getVsInfo must be fetched again after a reset. The
    // two talent containers are emptied in place and stay the same.
    m_vsInfo = eng::create<VSInfo>();
    m_heroTalents->clear();
    m_heroTalentTimes->clear();
}

ForceBaseInfo* ForceModel::getBaseInfoByGemId(uint32_t typeId) const {
    return m_talentTypes->get<ForceBaseInfo>(typeId);
}

int32_t ForceModel::getForceTime() {
    const uint32_t now = serverTime();
    const int hour = int(TimeUtil::getHour(now));
    m_phase = phaseAt(hour);
    m_secondsToHour = TimeUtil::getDiff(now, todayAt(hour + 1));
    m_hourTimer.at(todayAt(hour + 1), {this, &ForceModel::onNextHour});
    // During a fight nextFightAfter would give the start of the current hour, which has passed, so
    // that phase is handled here.
    m_secondsToFight = m_phase == kForceFight ? 0 : TimeUtil::getDiff(now, nextFightAfter(hour));
    return m_secondsToFight;
}

void ForceModel::onNextHour(float) {
    postNotification("force next hour");
}

bool ForceModel::isUpToDate() const {
    const int hour = int(TimeUtil::getHour(serverTime()));
    // Gives the time from which an answer still holds. At 14:30 that is 14:00, at 23:15 it is
    // 22:00, and at 8:00 it is midnight.
    return m_matchTime.isSince(todayAt(hour < kOpeningHour ? 0 : std::min(hour, kClosingHour)));
}

VSInfo* ForceModel::parseVSForce(JsonView data) {
    isSynced = true;
    m_matchTime.note();
    VSInfo& match = *m_vsInfo;
    JsonView info = data["influenceInfo"];
    info["todayId"].to(match.todayId);
    info["win"].to(match.win);
    info["addType"].to(match.addType);
    info["lLv"].to(match.lLv);
    info["rLv"].to(match.rLv);
    info["lServerId"].to(match.lServerId);
    info["rServerId"].to(match.rServerId);
    info["lName"].to(match.lName);
    info["rName"].to(match.rName);
    parseFormation(info["lFormation"], match.left, match.lHeadWid);
    parseFormation(info["rFormation"], match.right, match.rHeadWid);
    data["betState"].to(match.betState);
    if (data.has("influence")) parseBet(data["influence"]);
    // Both flags follow the stored winner, so an answer without "win" leaves them as they were.
    // Without a winner both are false.
    match.left->isWin = match.win == kSideLeft;
    match.right->isWin = match.win == kSideRight;
    postNotification("force update vsinfo");
    return m_vsInfo;
}

void ForceModel::parseBet(JsonView influence) {
    influence["wid"].to(m_vsInfo->betWid);
    // The talents are replaced as a whole, whereas betWid keeps its value if the answer does not
    // name it.
    m_heroTalents->clear();
    m_heroTalentTimes->clear();
    JsonView talents = influence["talents"];
    const std::vector<std::string> names = talents.names();
    for (auto name = names.rbegin(); name != names.rend(); ++name) {
        // The field's name is the type of talent and its value the number of times: "3": 2 means
        // type 3 twice.
        const uint32_t typeId = Cell(*name), times = talents[*name];
        m_heroTalentTimes->set(typeId, eng::Integer::create(times));
        m_heroTalents->add(eng::make<ForceTalentInfo>(typeId, times));
    }
}

// Notes only the state and the warrior. The talents stay as parseBet left them, and nothing is
// posted.
void ForceModel::updateBet(int32_t betState, uint32_t warriorId) {
    m_vsInfo->betState = uint32_t(betState);
    m_vsInfo->betWid = warriorId;
}
