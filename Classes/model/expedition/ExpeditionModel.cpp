/*
 * Asks the server for the expedition's state, files the answers in dictionaries by id and serves
 * the screens from them. init reads the shop and VIP tables first and then sends the request; the
 * parse methods update stages and warriors in place, so that a field which an answer leaves out
 * keeps its value. The wounds are the exception after a reset: the first list of warriors that
 * arrives then replaces the old one.
 */
#include "model/expedition/ExpeditionModel.h"

#include <string>
#include <utility>

#include "core/EventCenter.h"
#include "core/Log.h"
#include "managers/DataManager.h"
#include "managers/GamePosts.h"
#include "managers/Shortcuts.h"
#include "model/warrior/WarriorModel.h"
#include "network/HttpClient.h"

using namespace expedition;

namespace {

constexpr uint32_t kMinimumLevel = 60;
constexpr uint32_t kPositionCount = 18;

/// The record under the key, which is made when there is none.
template <class Record>
Record* recordAt(eng::Dictionary& records, int32_t key) {
    if (!records.get(key)) records.set(key, eng::create<Record>());
    return records.get<Record>(key);
}

}  // namespace

ExpeditionModel* expeditionModel() {
    return models()->getExpeditionModel();
}

bool ExpeditionModel::init() {
    loadExpeditionData();
    getModelData();
    return Model::init();
}

void ExpeditionModel::reset() {
    Model::reset();
    // No wounds are cleared here. The flag leaves that to parseExpeditionMyWarriorInfo, which
    // drops the old records only when new ones are at hand.
    m_areWoundsOld = true;
}

void ExpeditionModel::getModelData() {
    // Raises the flag and reads its former value in one step, so a second call before the answer
    // sends nothing. onAnswer lowers it again.
    if (!std::exchange(m_question->isOpen, true))
        gameServer()->getExpeditionInit({m_question.get(), &Question::onAnswer});
}

void ExpeditionModel::loadExpeditionData() {
    loadExpeditionExchangeData();
    loadExpeditionVipCountData();
}

void ExpeditionModel::loadExpeditionExchangeData() {
    m_offers.clear();
    loadRecords<ExpeditionExchangeInfo>("data/shijieshilian/shijieshop", m_offers);
}

void ExpeditionModel::loadExpeditionVipCountData() {
    // Filed by the column from which the record reads its VIP level, so that allowanceOf can look
    // a level up directly.
    loadRecords<ExpeditionVipCount>("data/shijieshilian/shijievip", m_allowances,
                                    ExpeditionVipCount::kVipColumn);
}

ExMatchInfo* ExpeditionModel::getExpeditonMatchInfoByID(uint32_t matchId) const {
    return m_stages.get<ExMatchInfo>(int32_t(matchId));
}

uint32_t ExpeditionModel::getRevivesOf(uint32_t warriorId) const {
    auto* used = m_revives.get<ExpeditionReliveInfo>(int32_t(warriorId));
    // A warrior without a record has used no revives.
    return used ? used->getReliveNum() : 0;
}

const ExpeditionVipCount* ExpeditionModel::allowanceOf(uint32_t vipLevel) const {
    // A level that the table lacks is logged and gives null, which both callers turn into 0, so
    // that no revives or resets are allowed.
    if (auto* allowance = m_allowances.get<ExpeditionVipCount>(int32_t(vipLevel))) return allowance;
    eng::log("count is null");
    eng::log("vip = %d", int(vipLevel));
    return nullptr;
}

uint32_t ExpeditionModel::getExpeditionVipReliveCount(uint32_t vipLevel) const {
    auto* allowance = allowanceOf(vipLevel);
    return allowance ? allowance->getReliveCount() : 0;
}

uint32_t ExpeditionModel::getExpeditionVipResetCount(uint32_t vipLevel) const {
    auto* allowance = allowanceOf(vipLevel);
    return allowance ? allowance->getResetCount() : 0;
}

void ExpeditionModel::getExchangeArray(eng::Array* offers) const {
    copyRecords(m_offers, offers);
}

void ExpeditionModel::getWarriorsByWarriorLocationType(warrior::WarriorLocationType role,
                                                       eng::Array* chosen) const {
    if (!chosen) return;
    chosen->clear();
    auto* eligible =
        warriors()->getWarriorsByWarriorLocationTypeLimitLv(role, eng::Array::create(), kMinimumLevel);
    for (auto* owned : eligible->each<warrior::WarriorCurInfo>()) {
        auto* warrior = eng::create<ExMyWarriorInfo>();
        warrior->setWid(owned->getWid());
        // A new record starts out fallen with 0 hit points, so it is made whole first and then
        // takes over the wounds that are known. A warrior known at 40 percent gets 40; one without
        // a record gets 100.
        warrior->restore();
        if (auto* known = m_warriors.get<ExMyWarriorInfo>(int32_t(owned->getWid()))) {
            warrior->setRestHp(known->getRestHp());
            warrior->setState(known->getState());
        }
        warrior->setRelive(getRevivesOf(owned->getWid()));
        chosen->add(warrior);
    }
}

void ExpeditionModel::setBattleWarrior(ExMyWarriorInfo* warrior) {
    // A warrior can stand in the line-up only once. A repeated choice changes nothing and posts
    // nothing.
    if (!warrior || isWarriorInBattle(warrior->getWid())) return;
    m_lineUp->add(warrior);
    eng::EventCenter::shared().post("update expedition battleList", warrior);
}

bool ExpeditionModel::isWarriorInBattle(uint32_t warriorId) const {
    return m_lineUp->find<ExMyWarriorInfo>([&](auto* warrior) { return warrior->getWid() == warriorId; });
}

void ExpeditionModel::setWarriorRelive(uint32_t warriorId) {
    // A warrior without a record needs no healing, since getWarriorsByWarriorLocationType takes it
    // as whole. The event goes out in either case, and the count of revives is not touched here.
    if (auto* warrior = m_warriors.get<ExMyWarriorInfo>(int32_t(warriorId))) warrior->restore();
    eng::EventCenter::shared().post("update expedition relive");
}

void ExpeditionModel::setAllBattleWarriorRelive() {
    // Heals the known records only and, unlike setWarriorRelive, posts no event.
    for (auto* warrior : m_warriors.each<ExMyWarriorInfo>()) warrior->restore();
}

void ExpeditionModel::parseExpeditionBaseInfo(JsonView state) {
    state["matchId"].to(m_matchId);
    state["exchangeNum"].to(m_exchangeNum);
    // The present count is the fallback, so an answer without the field leaves the number as it
    // reads now.
    m_resetNum = state["resetNum"].value<uint32_t>(m_resetNum);
    m_reliveNum = state["reliveNum"].value<uint32_t>(m_reliveNum);
    parseReliveInfo(state["reliveInfo"]);
    eng::EventCenter::shared().post("update expedition info");
}

void ExpeditionModel::parseReliveInfo(JsonView revives) {
    // Puts a new record in place of the former one for each warrior named; the others keep theirs.
    for (JsonView used : revives) m_revives.set(used["wid"].key(), createRecord<ExpeditionReliveInfo>(used));
}

void ExpeditionModel::parseExpeditionMatchInfo(JsonView stages, bool clear) {
    // With clear, stages that the answer does not name are gone afterwards. Without it they stay,
    // and those named are updated in their existing records.
    if (clear) m_stages.clear();
    for (JsonView stage : stages) parseOneMatchInfo(stage);
    isSynced = true;
    eng::EventCenter::shared().post("update expedition target");
}

void ExpeditionModel::parseOneMatchInfo(JsonView stage) {
    auto* record = recordAt<ExMatchInfo>(m_stages, stage["matchId"].key());
    record->load(stage);
    parseMatchWarriorInfo(record, stage["formation"]);
}

void ExpeditionModel::parseMatchWarriorInfo(ExMatchInfo* stage, JsonView formation) {
    // An answer without a line-up keeps the enemies known so far, while one that has it replaces
    // them all.
    if (formation.empty()) return;
    stage->getWarriorInfos()->clear();
    // Asking for "1" to "18" in turn gives the list in order of position, whatever the order of
    // the fields. Sorted as text, "10" would come before "2".
    for (uint32_t posId = 1; posId <= kPositionCount; ++posId)
        parseOneMatchWarriorInfo(stage, formation[std::to_string(posId)], posId);
}

void ExpeditionModel::parseOneMatchWarriorInfo(ExMatchInfo* stage, JsonView enemy, uint32_t posId) {
    if (enemy.empty()) return;
    auto* record = eng::create<ExWarriorInfo>();
    record->setPosId(posId);
    record->setWid(enemy["wid"]);
    record->setHp(enemy["hp_percent"]);
    stage->getWarriorInfos()->add(record);
}

void ExpeditionModel::parseExpeditionMyWarriorInfo(JsonView warriors) {
    // The whole state names all who are wounded: a restart whose answer was lost has healed the others.
    if (std::exchange(m_areWoundsOld, false)) m_warriors.clear();
    for (JsonView warrior : warriors) {
        auto* record = recordAt<ExMyWarriorInfo>(m_warriors, warrior["wid"].key());
        record->setWid(warrior["wid"]);
        // For a known warrior a missing field keeps its value. For a new one the fallback is the
        // record's start, 0 hit points and fallen.
        record->setRestHp(warrior["hp_percent"].value(record->getRestHp()));
        record->setState(warrior["state"].value(record->getState()));
    }
}

void ExpeditionModel::onChallengeComplete() {
    startBattle(battle::kSkipArena);
}
