// Attacks on the boss, and robs.
#include <algorithm>

#include "core/Random.h"
#include "managers/Shortcuts.h"
#include "model/ParsedRecords.h"
#include "model/guildboss/GuildBossModel.h"
#include "network/HttpClient.h"

using namespace guildboss;

namespace {

/// The share goes to the robber only while the target has that much left.
uint32_t robValue(const GuildBossUserBasic* target, const GuildBossConfig* config) {
    // The share is the robbable base times the percent factor. With a base of 1000, a factor of
    // 0.1 and a bonus of 50, the share is 100: a target with 80 left yields 50, one with exactly
    // 100 left yields 150. The bonus is paid in both cases.
    const float share = float(target->getDamageForRobBase()) * config->getRobPercent();
    if (float(target->getDamageForRob()) < share) return config->getRobBonus();
    return eng::toUnsigned(share + float(config->getRobBonus()));
}

}  // namespace

// --- attacks ---

void GuildBossModel::loadPositions(const std::vector<TableRow>& rows) {
    // Columns 1 and 2 are the coordinates. Rows are appended, so a second load adds to the
    // positions of the first.
    for (auto& row : rows)
        m_damagePositions.push_back({float(row[1].value<int>()), float(row[2].value<int>())});
}

void GuildBossModel::loadColor(const std::vector<TableRow>& rows) {
    for (auto& row : rows) m_angerColors[row[0].value<uint32_t>()] = {row[1], row[2], row[3]};
}

eng::Point GuildBossModel::randomPosition() const {
    // The index below is scaled by the size minus one, which would wrap around for an empty list.
    if (m_damagePositions.empty()) return {};
    return m_damagePositions[size_t(eng::randomUnit() * float(m_damagePositions.size() - 1))];
}

// The ratio stays within 0 and 1: 30 of 100 gives 0.3, 150 of 100 gives 1. A maximum of zero never
// reaches the division.
float GuildBossModel::getPercentOfSelfAnger() const {
    const uint32_t anger = m_self->getAnger(), full = m_config->getAngerMax();
    if (anger > full) return 1;
    return full ? float(anger) / float(full) : 0;
}

// Each current value is passed along as the fallback for its field. The attempt is counted down
// here and not read from the answer.
void GuildBossModel::parseDamage(JsonView data) {
    JsonView own = data["guildBossUserDetail"];
    m_self->setNextTime(data["cdEnd"].value(m_self->getNextTime()));
    m_self->setRobBlood(own["robBlood"].value(m_self->getRobBlood()));
    m_self->setDamageForRobBase(own["dmgForRobBase"].value(m_self->getDamageForRobBase()));
    m_self->setAnger(own["bonusScores"].value(m_self->getAnger()));
    takeHits(data["dmgObj"]);
    m_self->useAttempt();
    postNotification("guildboss_attack");
}

void GuildBossModel::parseAutoDamage(JsonView data) {
    // Worked out before the anger is overwritten, as the fallback for the answer: 130 with a
    // maximum of 100 leaves 30. Unlike parseDamage, this attack uses up no attempt and sets no
    // cool-down.
    const uint32_t left = isSelfAngry() ? m_self->getAnger() - m_config->getAngerMax() : 0;
    m_self->setAnger(data["guildBossUserDetail"]["bonusScores"].value(left));
    takeHits(data["dmgObj"]);
    postNotification("guildboss_auto_attack");
}

// Hits wait in m_hits until they are credited one by one. Those still waiting from the previous
// attack are credited first, so that none is lost and the queue holds just the new attack.
void GuildBossModel::takeHits(JsonView hits) {
    addRemainingDamage();
    appendRecords<GuildBossDamage>(hits, *m_hits);
    outdateRanks();
}

void GuildBossModel::addDamageAndRemove() {
    auto* hit = m_hits->at<GuildBossDamage>(0);
    if (!hit) return;
    m_boss->addDamage(hit);
    m_self->addDamage(hit);
    // Removed last, because the boss and the player still read the hit through a plain pointer
    // above.
    m_hits->removeAt(0);
}

void GuildBossModel::addRemainingDamage() {
    while (!m_hits->empty()) addDamageAndRemove();
}

// --- robs ---

void GuildBossModel::syncAttackTargets() {
    if (isOfThisPhase(m_loaded.attackTargets)) return postNotification("guildboss_fight_list");
    gameServer()->guildBossGetTargetList(m_boss->getGuildID());
}

void GuildBossModel::parseAttackTargets(JsonView members) {
    parseRecords<GuildBossUserBasic>(members, *m_attackTargets);
    // The values must be set before the sort, which uses them as its key.
    for (auto* target : m_attackTargets->each<GuildBossUserBasic>())
        target->setDamageForRobSuccess(robValue(target, m_config));
    m_attackTargets->sort<GuildBossUserBasic>(
        [](auto* a, auto* b) { return a->getDamageForRobSuccess() > b->getDamageForRobSuccess(); });
    m_declaredUsers->refill<GuildBossUserBasic>(
        m_attackTargets, [&](auto* target) { return target->getGuildID() == m_boss->getTargetID(); });
    m_loaded.attackTargets.note();
    postNotification("guildboss_fight_list");
}

void GuildBossModel::parseRobDamage(JsonView data) {
    m_robResult->setRobDamage(data["robDmg"].value(m_robResult->getRobDamage()));
    m_self->setNextTime(data["cdEnd"].value(m_self->getNextTime()));
    m_self->setRobBlood(data["robBlood"].value(m_self->getRobBlood()));
    // The exchange clears m_robTarget, so a repeated answer can't take a second life from the same
    // target.
    if (GuildBossUserBasic* target = std::exchange(m_robTarget, nullptr)) {
        // Lives are unsigned, so a target at zero must not be counted down.
        if (data["isWin"].value<bool>() && target->getRobBlood())
            target->setRobBlood(target->getRobBlood() - 1);
        target->setDamageForRob(data["DmgForRob"].value(target->getDamageForRob()));
    }
    m_self->useAttempt();
    outdateRanks();
}

void GuildBossModel::parseRobResult(JsonView data) {
    // This puts the rob damage back to kNoRob, so whoever needs the amount stored by
    // parseRobDamage must read it before the settlement is parsed.
    m_robResult->parse(data);
    m_self->setRobBlood(data["robBlood"].value(m_self->getRobBlood()));
    m_self->setDamageForRobBase(0);
    postNotification("guildboss_refresh");
    postNotification("guildboss_rob_settle");
}
