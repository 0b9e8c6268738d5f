#include "scenes/game/prize/PrizeCell.h"

#include <optional>
#include <string>

#include "core/Log.h"
#include "model/drop/Drop.h"
#include "network/HttpClient.h"
#include "scenes/game/common/gui/RewardLook.h"

using namespace drop;

namespace {

struct PrizeLook {
    std::string name = {};
    Sprite* icon = nullptr;
    std::optional<eng::Color3> gradeColor = {};
};

/// Empty for a kind that is never a prize, and for an id that the tables lack.
PrizeLook lookOf(const prize::PrizeItem& prize) {
    const Drop* reward = Drop::create(prize.getDropType(), prize.getDropId(), prize.getDropNum());
    const std::optional<RewardLook> look = RewardLook::of(reward);
    if (!look) return {};
    const int id = int(prize.getDropId());
    switch (prize.getDropType()) {
        case kDropTypeItem:
        case kDropTypePkg:
            return {look->name, resources()->getItemIcon50PForList(id), look->color};
        case kDropTypeEquip:
            return {look->name, resources()->getEquipIcon50PForList(id), look->color};
        case kDropTypeSoul:
        case kDropTypeWarrior:
            return {look->name, resources()->getWarriorIcon50PForActivityList(id), look->color};
        case kDropTypeCoin:
        case kDropTypePoint:
            return {reward->getName(), resources()->getItemIcon50PForList(look->pictureId)};
        case kDropTypeVip:
            return {look->name, resources()->getItemIcon50PForList(look->pictureId)};
        case kDropTypeAvatar:
            return {look->name, resources()->getWarriorIcon50PForActivityList(look->pictureId)};
        case kDropTypePet:
            return {look->name, resources()->getPetIcon50PForActivityList(id)};
        default:
            return {};
    }
}

}  // namespace

void PrizeCell::setPrizeItem(prize::PrizeItem* prize) {
    m_prize = prize;
    updateView();
}

void PrizeCell::updateView() {
    const PrizeLook look = lookOf(*m_prize);
    setLabel(m_pName, look.name);
    fill(m_pContainer, look.icon);
    showIf(m_pBgGrade, look.gradeColor.has_value());
    if (look.gradeColor) tint(m_pBgGrade, *look.gradeColor);
    showIf(m_pSoulMark, m_prize->getDropType() == kDropTypeSoul);
    showIf(m_pDressMark, m_prize->getDropType() == kDropTypeAvatar);
    showIf(m_pAmountContainer, true);
    setLabel(m_pAmount, m_prize->getDropNum());
    setLabel(m_pDesc, m_prize->getDesc());
    showIf(m_pDrawContainer, m_prize->isQualified());
    showIf(m_pInProcess, !m_prize->isQualified());
}

void PrizeCell::viewCallBack(Object*) {
    const uint32_t type = m_prize->getDropType();
    if (m_delegate && (type == kDropTypeItem || type == kDropTypePkg))
        m_delegate->showInfoView(
            kItemInfo, item::ItemInfo::create(m_prize->getDropId(), m_prize->getDropNum()), nullptr);
}

void PrizeCell::drawCallBack(Object*) {
    eng::log("draw call back");
    if (m_prize->getCheckerType() == prize::kCheckerLoginDays)
        gameServer()->activityTLoginAward(m_prize->getThreshold());
    else if (m_prize->getCheckerType() == prize::kCheckerLevel)
        gameServer()->activityLvUpAward(m_prize->getThreshold());
}
