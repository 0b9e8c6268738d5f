/*
 * Works out what it costs to enhance and wash equipment, what selling or burning it returns, and
 * whether the player may go ahead. The amounts come from the enhance rows, the wash tables and the
 * configuration, chosen by the piece's level and grade. The checks compare them with the player's
 * coins, points and items and, on failure, show a tip or post an event to the game. Nothing here
 * spends anything; a caller that goes on must do so itself.
 */
#include <algorithm>
#include <cmath>

#include "core/Log.h"
#include "core/Values.h"
#include "managers/AnalyticsManager.h"
#include "managers/DataManager.h"
#include "managers/Shortcuts.h"
#include "model/ConfigModel.h"
#include "model/activity/ActivityModel.h"
#include "model/equip/EquipModel.h"
#include "model/item/ItemModel.h"
#include "model/user/UserModel.h"

using namespace equip;

namespace {

WashLack lackFor(const EquipWashCost::Line& line, uint32_t washes) {
    // Multiplied in 64 bits: 100,000 washes at 50,000 each come to 5,000,000,000, which 32 bits
    // cannot hold.
    uint64_t needed = uint64_t(washes) * line.cost;
    switch (line.type) {
        case EquipWashCost::kCoins:
            return player()->getCoins() < needed ? kWashLacksCoins : kWashLacksNothing;
        case EquipWashCost::kPoints:
            return player()->getPoints() < needed ? kWashLacksPoints : kWashLacksNothing;
        case EquipWashCost::kItems:
            return itemsHeld(EquipModel::kWashItemId) < needed ? kWashLacksItems : kWashLacksNothing;
        default:
            return kWashLacksNothing;
    }
}

bool mayEnhanceAutomatically() {
    constexpr uint32_t kVipLevel = Piece::kAutoEnhanceVipLevel;
    auto user = models()->getUserModel();
    // Either the VIP level or the privilege is enough.
    if (player()->getVipLevel() >= kVipLevel || user->checkPrivilegeType(user_zelk::kPrivilegeAutoEnhance))
        return true;
    std::string text = tr("NEED_VIP%d%d", user->getToVipLevelCost(kVipLevel), kVipLevel);
    postToGame("not enough vip level", eng::String::create(text));
    return false;
}

}  // namespace

// The first test that fails ends the check, so the player gets one message at a time. The level
// limit comes before the coins because a missing next row makes the cost 0, which the coin test
// would let pass.
bool EquipModel::doEnhanceCheck(const EquipCurInfo* piece, bool automatic) const {
    if (!piece || (automatic && !mayEnhanceAutomatically())) return false;
    if (piece->checkLevelLimit()) {
        tip("EquipMaxLevel");
        return false;
    }
    if (player()->getCoins() < getEquipEnhanceCost(piece)) {
        postToGame("not enough coin");
        return false;
    }
    // Stones are asked of treasures alone, and getTreasureEnhanceCostItem logs an error for other
    // pieces.
    if (!piece->isTreasure()) return true;
    uint32_t stones = itemsHeld(configUnsigned("LIANHUA_QIANGHUASHI"));
    if (stones >= getTreasureEnhanceCostItem(piece)) return true;
    tip("$NotEnoughQianghuashi");
    return false;
}

bool EquipModel::needToEnhance() const {
    return m_equipList.all()->find<EquipCurInfo>(
        [](auto piece) { return piece->isEquiped() && piece->isCanEnhance(); });
}

uint32_t EquipModel::getEquipEnhanceCost(const EquipCurInfo* piece) const {
    constexpr uint32_t kCheapEnhancingDay = 7;
    // The price stands in the row of the level to be reached: a piece at level 4 pays what row 5
    // says.
    auto next = piece ? getEnhanceRow(piece->getLevel() + 1) : nullptr;
    if (!next) {
        eng::log("ERROR : EquipModel::getEquipEnhanceCost");
        return 0;
    }
    uint32_t cost = (piece->isTreasure() ? next->treasureCoinCost : next->cost).of(piece->getEquipGrade());
    bool isCheap = models()->getActivityModel()->getDailyactivityType() == kCheapEnhancingDay;
    // On the cheap day 70 percent is charged, so 1000 coins become 700.
    return eng::toUnsigned(float(cost) * (isCheap ? 0.7f : 1.0f));
}

uint32_t EquipModel::getTreasureEnhanceCostItem(const EquipCurInfo* piece) const {
    if (!piece || !piece->isTreasure()) {
        eng::log("ERROR : EquipModel::getTreasureEnhanceCostItem wrong type");
        return 0;
    }
    if (auto next = getEnhanceRow(piece->getLevel() + 1))
        return next->treasureStoneNum.of(piece->getEquipGrade());
    eng::log("ERROR : EquipModel::getTreasureEnhanceCostItem");
    return 0;
}

uint32_t EquipModel::getPriceForSell(const EquipCurInfo* piece) const {
    auto row = piece ? getEnhanceRow(piece->getLevel()) : nullptr;
    // A tenth of the total in the row of the present level, not the next. The added half serves
    // rounding: a total of 1236 gives 123.6 + 0.5 = 124.1 before the conversion.
    return row ? eng::toUnsigned(row->total.of(piece->getEquipGrade()) * 0.1 + 0.5) : 0;
}

uint32_t EquipModel::getEquipBurnCount(const EquipCurInfo* piece, uint32_t kind) const {
    if (!piece) return 0;
    switch (kind) {
        case kBurnCoins:
            return getPriceForSell(piece);
        case kBurnItems:
            return piece->getBaseInfo() ? piece->getBaseInfo()->getBurnItemNum() : 0;
        case kBurnRefineItems: {
            auto item = getRefineItemOf(*piece);
            // Without a refine item the divisor is 1, and an item worth no experience gives 0
            // instead of a division by zero. Otherwise 80 percent comes back: 1000 experience at
            // 100 an item is 10 items, of which 8 return.
            uint32_t expOfItem = item ? item->getExpDouble() : 1;
            return expOfItem ? eng::toUnsigned(piece->getRefineExp() / expOfItem * 0.8) : 0;
        }
        case kBurnWashItems:
            return eng::toUnsigned(float(piece->getWashCost()) * 0.8f);
        default:
            return 0;
    }
}

uint32_t EquipModel::getEquipBurnItemId(const EquipCurInfo* piece) const {
    auto item = piece ? getRefineItemOf(*piece) : nullptr;
    return item ? item->getItemId() : 0;
}

bool EquipModel::getEquipRefineIsCanUpLevel(const EquipCurInfo* piece, bool showsTip) const {
    if (!piece) return false;
    bool isRefinable = piece->getEquipGrade() >= kEquipGradeBlue && !piece->isTreasure();
    // The refine level is held by the table's maximum and by the enhance level, which allows one
    // refine level for each full kLevelsPerStep. Reaching either limit shows the same tip.
    uint32_t highest = std::min(getRefineMaxLevel(), piece->getLevel() / kLevelsPerStep);
    if (isRefinable && piece->getRefineLevel() < highest) return true;
    if (showsTip) tip(isRefinable ? "EquipRefineMax" : "EquipCantRefine");
    return false;
}

bool EquipModel::getWashLockState(const EquipCurInfo* piece, uint32_t slot) const {
    // Read from the configuration on the first call and kept, so later changes there go unnoticed.
    // The names count from 1 and the slots from 0: slot 0 takes WASH_EQUIP_LV1 and
    // WASH_REFINE_LV1.
    if (!m_washUnlocks) {
        int number = 1;
        for (auto& unlock : m_washUnlocks.emplace(WashUnlocks{})) {
            unlock = {configUnsigned(eng::format("WASH_EQUIP_LV%d", number)),
                      configUnsigned(eng::format("WASH_REFINE_LV%d", number))};
            ++number;
        }
    }
    if (!piece || slot >= kWashSlots) return false;
    auto& unlock = (*m_washUnlocks)[slot];
    // True means that the slot is open, for which both levels must be reached.
    return piece->getLevel() >= unlock.level && piece->getRefineLevel() >= unlock.refineLevel;
}

float EquipModel::getWashMaxValue(const EquipCurInfo* piece, uint32_t washedType) const {
    // The limit is the base plus the growth for each full step of levels: at 3 steps, a growth of
    // 2 and a base of 10 give 16.
    auto limit = m_washConfigMap.get<EquipWashInfo>(int32_t(washedType));
    if (limit && piece)
        return std::fma(float(piece->getLevel() / kLevelsPerStep), limit->getGrow(), limit->getMaxBase());
    eng::log("error EquipModel::getWashMaxValue");
    return 0;
}

uint32_t EquipModel::getPropertyWashCost(const EquipCurInfo* piece) const {
    auto lines = piece ? piece->getWashProperty() : nullptr;
    // The price depends on how many washed lines the piece has. The clamp keeps the index inside
    // the array: no lines cost as much as one, and two lines read index 1.
    return lines ? m_washTypeCost[std::clamp<size_t>(lines->count(), 1, kWashSlots) - 1] : 0;
}

WashLack EquipModel::getWashLockStateByItems(uint32_t washType, uint32_t count) const {
    auto cost = m_washCosts->get<EquipWashCost>(int32_t(washType));
    if (!cost) {
        analytics()->logErrorWithMsg("EquipModel::getWashLockStateByItems local data", kErrorUnknow);
        return kWashLacksNothing;
    }
    // The second line of the cost is tested first. If both fall short, the player hears about that
    // one alone.
    WashLack lack = lackFor(cost->getLines()[1], count);
    if (lack == kWashLacksNothing) lack = lackFor(cost->getLines()[0], count);

    if (lack == kWashLacksCoins) postToGame("not enough coin");
    if (lack == kWashLacksPoints) postToGame("not enough point");
    if (lack == kWashLacksItems) tip("WashItemsNotEnough");
    return lack;
}
