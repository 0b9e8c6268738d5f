/*
 * Fills a row with one prize and turns its two buttons into actions: viewing asks the delegate to
 * show details, drawing sends a request to the server. The row does not change itself after a
 * draw.
 */
#include "scenes/game/prize/PrizeCell.h"

#include "core/Log.h"
#include "model/drop/Drop.h"
#include "network/HttpClient.h"
#include "scenes/game/common/gui/ListedReward.h"

using namespace drop;

void PrizeCell::setPrizeItem(prize::PrizeItem* prize) {
    // The prize must not be null, as updateView reads it at once and the callbacks use it later.
    m_prize = prize;
    updateView();
}

void PrizeCell::updateView() {
    const auto look = ListedReward::of(m_prize->getDropType(), m_prize->getDropId(), m_prize->getDropNum());
    setLabel(m_pName, look.name);
    fill(m_pContainer, look.icon);
    // Cells are reused, so the background must be hidden again for a reward without a grade
    // colour.
    showIf(m_pBgGrade, look.gradeColor.has_value());
    if (look.gradeColor) tint(m_pBgGrade, *look.gradeColor);
    showIf(m_pSoulMark, m_prize->getDropType() == kDropTypeSoul);
    showIf(m_pDressMark, m_prize->getDropType() == kDropTypeAvatar);
    showIf(m_pAmountContainer, true);
    setLabel(m_pAmount, m_prize->getDropNum());
    setLabel(m_pDesc, m_prize->getDesc());
    showEither(m_pDrawContainer, m_pInProcess, m_prize->isQualified());
}

void PrizeCell::viewCallBack() {
    if (!m_delegate) return;
    const uint32_t id = m_prize->getDropId();
    // A soul opens the details of its warrior, an item or package those of an item with its
    // amount. Types not listed here, such as kDropTypeAvatar, open nothing.
    switch (m_prize->getDropType()) {
        case kDropTypeItem:
        case kDropTypePkg:
            return m_delegate->showInfoView(kItemInfo, item::ItemInfo::create(id, m_prize->getDropNum()),
                                            nullptr);
        case kDropTypeSoul:
        case kDropTypeWarrior:
            if (auto warrior = warrior::WarriorCurInfo::create(id))
                m_delegate->showInfoView(kWarriorInfo, warrior, nullptr);
            return;
        case kDropTypeEquip:
            if (auto piece = equip::EquipCurInfo::create(id))
                m_delegate->showInfoView(kEquipInfo, piece, nullptr);
            return;
    }
}

void PrizeCell::drawCallBack() {
    eng::log("draw call back");
    // The request names the prize by its threshold, not by an id, so the checker type has to
    // choose the right call. Other checker types send nothing.
    if (m_prize->getCheckerType() == prize::kCheckerLoginDays)
        gameServer()->activityTLoginAward(m_prize->getThreshold());
    else if (m_prize->getCheckerType() == prize::kCheckerLevel)
        gameServer()->activityLvUpAward(m_prize->getThreshold());
}
