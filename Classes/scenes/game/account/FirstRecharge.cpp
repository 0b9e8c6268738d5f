/*
 * Shows the gifts for a first recharge in a popup with a fixed time label, and leads on to the
 * recharge screen. The boxes and the taps both read the player's gift list through giftAt, so box
 * and details agree by index. A tapped gift is looked up in the item or the equipment table, and
 * both kinds of details share one holder.
 */
#include "scenes/game/account/FirstRecharge.h"

#include "managers/DataManager.h"
#include "model/equip/EquipModel.h"
#include "model/user/UserModel.h"
#include "scenes/game/Game.h"
#include "scenes/game/account/FirstRechargeGift.h"

namespace {

constexpr int kWeek = 7 * 24 * 60 * 60;

const user_zelk::FirstPunchInfo* giftAt(int64_t index) {
    const eng::Array* gifts = models()->getUserModel()->getFirstPunchInfos();
    return index >= 0 ? gifts->at<user_zelk::FirstPunchInfo>(size_t(index)) : nullptr;
}

}  // namespace

bool FirstRecharge::init() {
    if (!DPopup::init(kAnimated) || !addLayout(this, "SN_ui/ccb/sn_shouchong/sn_shouchong")) return false;
    closes(m_pCloseButton, this);
    showGifts();
    fill(m_pHeroContainer, nullptr);
    // The label is set once to a full week, 604800 seconds, and does not count down here.
    setLabel(m_pTime, TimeUtil::getSeconds2String(kWeek));
    m_details = addDetails(this);
    return true;
}

void FirstRecharge::showGifts() {
    for (size_t i = 0; i < m_pItemBoxes.size(); ++i) {
        auto& box = m_pItemBoxes[i];
        const std::optional<int> grade = showFirstRechargeGift(box, giftAt(int64_t(i)));
        // A grade comes back only for a box that exists and was filled, so the box needs no check
        // of its own.
        if (grade && box->getGradeBg()) box->getGradeBg()->setWarriorGrade(*grade);
    }
}

void FirstRecharge::rechargeCallBack() {
    game()->showRecharge(true);
    closePopup();
}

void FirstRecharge::onItemTouch(Object* sender) {
    // Tags count from 1 and the list from 0: tag 1 is gift 0, and tag 0 becomes -1, for which
    // giftAt gives null.
    const user_zelk::FirstPunchInfo* gift = giftAt(tagOf(sender) - 1);
    if (!gift) return;
    if (gift->getType() == drop::kDropTypeItem) {
        auto* item = models()->getItemModel()->getItemBaseByID(gift->getID());
        if (item) showInfoView(kItemInfo, item::ItemInfo::create(item), sender);
    } else if (gift->getType() == drop::kDropTypeEquip) {
        auto* kind = equips()->getEquipBaseInfoByID(gift->getID());
        if (kind) showInfoView(kEquipInfo, equip::EquipCurInfo::create(kind), sender);
    }
}

void FirstRecharge::showInfoView(InventoryType, item::ItemInfo* item, Object*) {
    showDetails(m_details, this, item);
}

void FirstRecharge::showInfoView(EquipViewType, equip::EquipCurInfo* piece, Object*) {
    showDetails(m_details, this, piece);
}
