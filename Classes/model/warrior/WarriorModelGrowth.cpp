/*
 * Works out how warriors grow: levels from experience, the costs of promotion and reincarnation,
 * and potential. canWarriorUpNow is the central check and passes warriors due for reincarnation on
 * to canRebornNow; both report the first thing that is lacking. Potential follows a formula whose
 * float widths must stay as they are, and trained buffs wait in m_potBuffDic until dealWithPotBuff
 * applies or discards them.
 */
#include <algorithm>
#include <cmath>

#include "core/Log.h"
#include "model/ConfigModel.h"
#include "model/drop/Drop.h"
#include "model/item/ItemModel.h"
#include "model/user/UserModel.h"
#include "model/warrior/WarriorModel.h"
#include "network/HttpClient.h"
#include "utils/Saturate.h"

using namespace warrior;

namespace {

// Potential rises on a curve up to this level, and on a straight line from there.
constexpr int kCurveLevels = 180;
constexpr float kCurveBase = 1.05f;
constexpr double kCurveScale = 1.746228;
// The curve's value at level 180, (1.05^(179/3) - 1) * 1.746228, so that the line starts where the
// curve ends. It has to change along with the three constants above.
constexpr double kCurveEnd = 30.34561377708111;

}  // namespace

// --- levels ---

bool WarriorModel::checkLevelLimit(uint16_t level) const {
    return level >= kLevelsPerUserLevel * player()->getUserLv();
}

int WarriorModel::getWarriorCurExpByGetExp(int exp, int level, int grade) const {
    // Subtracted in 64 bits, as the difference of two large values could overflow an int.
    return saturate<int>(int64_t(exp) - getWarriorAddExp(level, grade));
}

int WarriorModel::getPetCurExpByGetExp(int exp, int level, int grade) const {
    return saturate<int>(int64_t(exp) - getPetAddExp(level, grade));
}

int WarriorModel::getWarriorLevelByExp(int exp, int grade, int level) const {
    return getWarriorLevels().levelByExp(exp, grade, level);
}

int WarriorModel::getPetLevelByExp(int exp, int grade, int level) const {
    return getPetLevels().levelByExp(exp, grade, level);
}

// --- promotion and reincarnation ---

WarriorUpSoul* WarriorModel::findNextUpRow(const WarriorCurInfo& warrior) const {
    // A row is named after the level it leads to: a warrior at promotion level 4 needs the row
    // with 5. Null when there is no further level.
    return m_upSoulList.find<WarriorUpSoul>(
        [&](WarriorUpSoul* row) { return row->getUpLevel() == warrior.getWarriorUpLv() + 1; });
}

// Falls back to the last row for a fully promoted or null warrior, so it is null only when the
// table has no usable last row.
WarriorUpSoul* WarriorModel::getWarriorUpInfo(const WarriorCurInfo* warrior) const {
    WarriorUpSoul* row = warrior ? findNextUpRow(*warrior) : nullptr;
    return row ? row : eng::as<WarriorUpSoul>(m_upSoulList.last());
}

// Has no such fallback: with no further promotion the cost is 0.
uint32_t WarriorModel::getWarriorUpSoul(const WarriorCurInfo* warrior) const {
    WarriorUpSoul* row = warrior ? findNextUpRow(*warrior) : nullptr;
    return row ? row->getCost(kUpCostSouls, warrior->getColorGrade()) : 0;
}

uint32_t WarriorModel::getWarriorUpTotalAmount(const WarriorCurInfo* warrior, int type) const {
    if (!warrior) return 0;
    int64_t total = 0;
    // Rows are taken by index, so the table must be in order of level: a warrior at promotion
    // level 3 adds up rows 0, 1 and 2. A missing row is logged and adds nothing.
    for (size_t i = 0; i < warrior->getWarriorUpLv(); ++i) {
        if (auto row = m_upSoulList.at<WarriorUpSoul>(i))
            total += row->getCost(UpCostType(type), warrior->getColorGrade());
        else
            eng::logError("ERROR:WarriorModel::getWarriorUpTotalAmount");
    }
    return saturate(total);
}

// The order of the checks decides which lack is reported when there are several: level, souls,
// items, then coins.
UpState WarriorModel::canWarriorUpNow(const WarriorCurInfo* warrior) const {
    if (!warrior) return kUpNoWarrior;
    WarriorGrade grade = warrior->getColorGrade();
    if (warrior->willReborn()) return canRebornNow(grade);
    if (!warrior->checkWarriorLevelForPromotion()) return kUpLevelTooLow;
    WarriorUpSoul* row = getWarriorUpInfo(warrior);
    if (!row) return kUpNoRow;
    if (getSoulCount(warrior->getWid()) < getWarriorUpSoul(warrior)) return kUpLacksSouls;
    if (itemsHeld(configUnsigned("WARRIORUP_ITEMID")) < row->getCost(kUpCostItems, grade))
        return kUpLacksItems;
    if (player()->getCoins() < row->getCost(kUpCostCoins, grade)) return kUpLacksCoins;
    return kUpReady;
}

UpState WarriorModel::canRebornNow(WarriorGrade grade) const {
    auto costs = m_rebornCostDic.get<eng::Array>(int32_t(grade));
    // A grade without a cost list can be reborn free of charge.
    if (!costs) return kUpReady;
    for (drop::Drop* cost : costs->each<drop::Drop>()) {
        if (auto item = cost->getItem(); item && itemsHeld(item->getItemId()) < item->getNum())
            return kUpLacksItems;
        if (player()->getCoins() < cost->getCoin()) return kUpLacksCoins;
    }
    return kUpReady;
}

bool WarriorModel::isPromotionReady(const WarriorCurInfo* warrior) const {
    return warrior && warrior->isPromoteable() && !warrior->checkPromoteLimit() &&
           canWarriorUpNow(warrior) == kUpReady;
}

// The warrior changes only in onReborn, once the answer has come.
void WarriorModel::doReborn(const WarriorCurInfo* warrior) {
    if (warrior) gameServer()->rebornWarrior(warrior->getWid(), {this, &WarriorModel::onReborn});
}

// --- potential ---

int WarriorModel::getWarriorPotentialByLevel(int level, int upLevel, const WarriorBaseInfo* base) const {
    // Potential is 0 at level 1, where the power is 1. A promotion level past the table takes the
    // last factor, and so does a negative one, which turns into a huge unsigned number.
    auto& factors = m_warriorPotentialFactorVec;
    if (!base || factors.empty()) {
        eng::logError(base ? "error m_warriorPotentialFactorVec" : "error warrior");
        return 0;
    }
    WarriorGrowInfo* grade = getWarriorGrowInfoByGrade(base->getRealGrade());
    if (!grade) return 0;

    // The server works with the same widths in the same order: a float too many or too few changes the
    // result.
    float factor = factors[std::min<size_t>(uint32_t(upLevel), factors.size() - 1)];
    float share = 1 - grade->getGrowRate();
    // Health counts an eighth as much as the others: 80 health, 6 attack and 4 defence give 10 +
    // 10 = 20.
    float growth = base->getBasicHpAdd() * 0.125f + (base->getBasicAttackAdd() + base->getBasicDefenceAdd());
    if (level <= kCurveLevels) {
        double curve = std::pow(double(kCurveBase), double(float(level - 1.0) / 3));
        return saturate<int>(growth * float((curve - 1) * kCurveScale * share * factor));
    }
    float line = float(int64_t(level - kCurveLevels) * grade->getGrowValue());
    // fma rounds once; a separate product and sum could differ in the last digit. At level 183 the
    // line adds three times the grow value to the curve's end.
    return saturate<int>(std::fma(growth, float(share * kCurveEnd * factor), line));
}

PotBuff* WarriorModel::getWarriorPotBuff(const WarriorCurInfo* warrior) const {
    return warrior ? m_potBuffDic.get<PotBuff>(int32_t(warrior->getWid())) : nullptr;
}

void WarriorModel::dealWithPotBuff(WarriorCurInfo* warrior, bool apply) {
    PotBuff* buff = getWarriorPotBuff(warrior);
    if (!buff) return;
    if (apply) warrior->train(buff->hp, buff->attack, buff->defence);
    // The buff is used up whether it was applied or turned down. A null warrior never gets here,
    // as it has no buff.
    m_potBuffDic.remove(int32_t(warrior->getWid()));
    warrior->postNotification("update warriorInfo");
}
