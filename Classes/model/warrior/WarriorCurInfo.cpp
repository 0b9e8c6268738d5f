/*
 * Works out a warrior's stored properties, shown talents, potential and soul exchange rules from
 * its table row and the record's own level, promotion level and reincarnation mark. Tables and
 * roster are reached through warriors(). Growth and training both end in computeWarriorProps,
 * which rewrites the stored properties; computeWarriorFinalProps hands these out as they are for a
 * record outside the player's roster. The previews change the record for a moment, so they have to
 * put back what they touched. Spent potential is not loaded but derived from the free part, and
 * from then on the free part is derived from it.
 */
#include "model/warrior/WarriorCurInfo.h"

#include <tuple>
#include <utility>

#include "core/Format.h"
#include "core/Log.h"
#include "managers/AnalyticsManager.h"
#include "model/warrior/AvatarId.h"
#include "model/warrior/FinalProps.h"
#include "model/warrior/WarriorModel.h"
#include "network/HttpClient.h"
#include "utils/Saturate.h"

namespace warrior {

WarriorCurInfo* WarriorCurInfo::create(WarriorBaseInfo* base, uint32_t upLevel) {
    if (!base) return nullptr;
    WarriorCurInfo* warrior = create();
    warrior->m_wid = base->getWarriorId();
    warrior->m_base = base;
    // Runs before the promotion level is set, so a caller that wants the properties of upLevel has
    // to compute them again.
    warrior->computeWarriorProps();
    warrior->m_upLevel = uint8_t(upLevel);
    return warrior;
}

WarriorCurInfo* WarriorCurInfo::create(uint32_t warriorId) {
    return create(warriors()->getWarriorBaseByWID(warriorId));
}

void WarriorCurInfo::load(JsonView warrior) {
    warrior["isReincarnation"].to(m_reborn);
    warrior["sexp"].to(m_skillExp);
    warrior["slv"].to(m_skillLevel);
    warrior["exp"].to(m_exp);
    warrior["wid"].to(m_wid);
    warrior["lv"].to(m_level);
    warrior["potential"].to(m_potential);
    loadTraining(warrior);
    warrior["dressId"].to(m_dressId);
    warrior["developItemNum"].to(m_developItemNum);
    // Comes after "wid" is read, as the row is looked up by that id.
    m_base = warriors()->getWarriorBaseByWID(m_wid);
}

void WarriorCurInfo::resetWarriorCurInfo() {
    m_skillLevel = 1;
    m_skillExp = m_speed = m_potential = m_costedPotential = 0;
    UnitCurInfo::resetWarriorCurInfo();
}

// --- properties ---

void WarriorCurInfo::computeWarriorProps() {
    // A record that was given only an id finds its row here. If there is none, the stored
    // properties keep their former values.
    if (!m_base) m_base = warriors()->getWarriorBaseByWID(m_wid);
    if (!m_base) return eng::logError("error warrior!, id:%d", int(m_wid));

    computeTalentProps();
    auto grown = [&](uint32_t basic, float grow, WarriorTalentType type) {
        return warriors()->computeBasicAddProps(m_wid, m_base->getRealGrade(), basic, grow, m_level,
                                                m_upLevel, type, m_reborn);
    };
    storeProps(grown(m_base->getBasicHp(), m_base->getBasicHpAdd(), kTalentTypeHP),
               grown(m_base->getBasicAttack(), m_base->getBasicAttackAdd(), kTalentTypeAttack),
               grown(m_base->getBasicDefence(), m_base->getBasicDefenceAdd(), kTalentTypeDefence));
    // Speed has a growth of 0 and is kept apart, since storeProps takes only the other three.
    m_speed = grown(m_base->getBasicSpeed(), 0, kTalentTypeSpeed);
}

// Each unlocked talent overwrites the one before it of the same kind: with HP talents of 100 and
// then 200, m_hpTalent ends as 200, not 300.
void WarriorCurInfo::computeTalentProps() {
    warriors()->forEachUnlockedTalent(m_wid, m_upLevel, [&](const TalentInfo& talent) {
        switch (talent.talentType) {
            case kTalentTypeHP:
                m_hpTalent = talent.talentValue;
                break;
            case kTalentTypeAttack:
                m_attackTalent = talent.talentValue;
                break;
            case kTalentTypeDefence:
                m_defenceTalent = talent.talentValue;
                break;
            case kTalentTypeSpeed:
                m_speedTalent = talent.talentValue;
                break;
            default:
                break;
        }
    });
}

uint32_t WarriorCurInfo::computeWarriorFinalProps(WarriorPropType type,
                                                  formation::PositionInfo* position) const {
    if (warriors()->isMyWarrior(this)) {
        // Calls for the same warrior may nest. An inner call finds true and puts true back, so
        // only the outermost one clears the mark.
        bool wasBeingComputed = std::exchange(m_isBeingComputed, true);
        uint32_t result = computeFinalProp(*this, type, position);
        m_isBeingComputed = wasBeingComputed;
        return result;
    }
    // A record that is not the player's own gets its stored values, and the position is ignored.
    return type == kPropTypeSpeed ? m_speed : storedProp(type, m_speed);
}

uint32_t WarriorCurInfo::computeNextUpLevelWarriorProps(WarriorPropType type) {
    // Shown talent values are never cleared: one that only the preview unlocks would stay.
    auto shownTalents = std::tie(m_hpTalent, m_attackTalent, m_defenceTalent, m_speedTalent);
    // The value types are spelled out because auto would copy the references of the tie, and
    // nothing would be saved.
    std::tuple<uint32_t, uint32_t, uint32_t, uint32_t> formerTalents = shownTalents;
    uint32_t preview = willReborn() ? previewReborn(type) : UnitCurInfo::computeNextUpLevelWarriorProps(type);
    // Assigning to the tie writes the saved values back into the four members.
    shownTalents = formerTalents;
    computeTalentProps();
    return preview;
}

// Counts on willReborn() having been checked: the mark is put back to 0, not to a remembered
// value. The second computeWarriorProps is needed because the first one overwrote the stored
// properties.
uint32_t WarriorCurInfo::previewReborn(WarriorPropType type) {
    m_reborn = 1;
    computeWarriorProps();
    uint32_t preview = computeWarriorFinalProps(type);
    m_reborn = 0;
    computeWarriorProps();
    return preview;
}

// --- growth ---

UnitCurInfo::LevelColumn WarriorCurInfo::levelColumn() const {
    return {warriors()->getWarriorLevels(), m_base ? m_base->getRealGrade() : 0};
}

// A new level changes the whole potential too. What was spent stays the same, so the gain goes to
// the free part.
void WarriorCurInfo::onGrown() {
    computeWarriorProps();
    computePotential();
}

uint32_t WarriorCurInfo::getWarriorLevelForPromotion() const {
    auto promotion = warriors()->getWarriorUpInfo(this);
    // With a limit of 0, checkWarriorLevelForPromotion passes at any level.
    return promotion ? promotion->getLevelLimit() : 0;
}

uint32_t WarriorCurInfo::totalPotential(int upLevel) const {
    return saturate(warriors()->getWarriorPotentialByLevel(m_level, upLevel, m_base));
}

void WarriorCurInfo::computePotential() {
    // Subtracts in 64 bits because an unsigned difference would wrap: 100 in total with 120 spent
    // gives -20, which is stored as 0.
    m_potential = saturate(int64_t(totalPotential(m_upLevel)) - m_costedPotential);
}

// The reverse of computePotential: 100 in total with 30 free means 70 spent. It needs the loaded
// m_potential, so it has to run before computePotential overwrites that.
void WarriorCurInfo::computeCostedPotential() {
    uint32_t total = totalPotential(m_upLevel);
    m_costedPotential = total >= m_potential ? total - m_potential : total;
}

uint32_t WarriorCurInfo::getWarriorNextUpLevelPotential() const {
    // Reincarnation does not raise the promotion level. At level 10 the next step still counts the
    // total of 10, and once reincarnated that of 11.
    uint32_t total = totalPotential(willReborn() ? m_upLevel : m_upLevel + 1);
    if (total >= m_costedPotential) return total - m_costedPotential;
    analytics()->logErrorWithMsg("warrior::WarriorCurInfo::getWarriorNextUpLevelPotential costed = ",
                                 kErrorUnknow);
    analytics()->logErrorWithMsg(eng::format("%u", m_costedPotential), kErrorUnknow);
    return 0;
}

// The changes may be negative. They are added in 64 bits, so 50 with -80 gives -30 and is stored
// as 0. The free potential is not touched here.
void WarriorCurInfo::train(int32_t hp, int32_t attack, int32_t defence) {
    m_hpAdd = saturate(int64_t(m_hpAdd) + hp);
    m_attackAdd = saturate(int64_t(m_attackAdd) + attack);
    m_defenceAdd = saturate(int64_t(m_defenceAdd) + defence);
    computeWarriorProps();
}

// --- looks ---

uint32_t WarriorCurInfo::getAvatarId() const {
    return avatarIdOf(m_base, m_dressId);
}

uint32_t avatarIdOf(const WarriorBaseInfo* base, uint32_t dressId) {
    return dressedAvatarId(base ? base->getResId() : 0, dressId);
}

std::string WarriorCurInfo::getSkeletonName() const {
    return eng::format("UNIT_%d", getAvatarId());
}

void WarriorCurInfo::unDress() const {
    // Sends nothing if no dress is worn. m_dressId is not changed here.
    if (m_dressId) gameServer()->unDress(m_wid);
}

// --- souls ---

uint32_t WarriorCurInfo::getSoulCount() const {
    return warriors()->getSoulCount(m_wid);
}

const SoulExchangeInfo* WarriorCurInfo::soulExchange() const {
    return warriors()->getSoulExchangeInfoByWID(m_wid);
}

// The regular exchange shows at any time, the activity's only while the activity is running.
bool WarriorCurInfo::isShowSoulExchange() const {
    auto rules = soulExchange();
    if (!rules) return false;
    return rules->getCanExchange() ||
           (rules->getActivityExchange() && warriors()->getIsSoulExchangeUseItemOpened());
}

bool WarriorCurInfo::checkSoulExchange() const {
    if (!isShowSoulExchange()) return false;
    // Not null here, since isShowSoulExchange has already refused a warrior without rules.
    auto rules = soulExchange();
    // If both exchanges are allowed, the condition of the regular one decides.
    bool mustOwn = rules->getCanExchange() ? rules->getHaveCondition() : rules->getActivityCondition();
    return !mustOwn || warriors()->isWarriorExist(m_wid);
}

bool WarriorCurInfo::isShowSoulExchangeTip() const {
    auto rules = soulExchange();
    return rules && rules->getShowSpecialTip() && rules->getActivityExchange();
}

// Does not ask whether the activity is running: a warrior with only the activity's exchange is not
// prohibited, even while isShowSoulExchange is false.
bool WarriorCurInfo::isProhibitToExchangeWithItem() const {
    auto rules = soulExchange();
    return !rules || !(rules->getCanExchange() || rules->getActivityExchange());
}

}  // namespace warrior
