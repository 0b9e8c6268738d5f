/*
 * Runs the arena screen with its two tabs, the rankings and the shop, and starts challenges from
 * it. Entering opens the rankings, subscribes to changes of the models and shows what the last
 * battle left behind. Tab views are built when first needed and dropped on exit. willChallenge
 * checks a request against the local data before sending it, and refusals become tips or popups.
 * Line-ups, items, equipment and warriors all open in m_details, which the back key closes first.
 */
#include "scenes/game/pvp/Pvp.h"

#include <algorithm>

#include "managers/DataManager.h"
#include "model/ConfigModel.h"
#include "model/ErrorTipModel.h"
#include "model/formation/FormationModel.h"
#include "model/item/ItemModel.h"
#include "model/pvp/PvpModel.h"
#include "model/user/UserModel.h"
#include "network/HttpClient.h"
#include "scenes/game/Game.h"
#include "scenes/game/friend/FriendFormation.h"
#include "scenes/game/inventory/RecoverEndurance.h"
#include "scenes/game/pvp/PvpBestEver.h"
#include "scenes/game/pvp/PvpExchangeView.h"
#include "scenes/game/pvp/PvpTargetView.h"

bool Pvp::init() {
    if (!DLayer::init() || !addLayout(this, "SN_ui/ccb/sn_lunjian/SN_lunjian")) return false;
    for (Tab tab : {kRanks, kShop}) whenTapped(m_pTabs[tab], this, &Pvp::callBackTab, tab);
    m_details = addDetails(this);
    return true;
}

void Pvp::onEnter() {
    arena()->getInitInfo();
    // Done before the base call, so that the tab's view is already in place when the layer enters.
    showTab(kRanks);
    DLayer::onEnter();
    arena()->observeOnScene(this, &Pvp::updateView, "update init", "update pvpInfo");
    player()->listenOnScene(this, &Pvp::updateView, "update useinfo");
    gameCenter()->listenOnScene(this, &Pvp::fetchChallenges, "user viplevelup", "fetched anew");
    showAftermath();
}

void Pvp::onExit() {
    DLayer::onExit();
    m_details->close();
    m_pContainer->removeAllChildren();
    // The references have to go along with the children, or showTab would take the old views for
    // existing ones and not add them again.
    for (auto& view : m_views) view = nullptr;
}

/// A higher VIP level brings more of them, and each day brings all.
void Pvp::fetchChallenges() {
    gameServer()->initPvpInfo();
}

void Pvp::updateView() {
    const int endurance = player()->getEndurance(), most = player()->getMaxEndu();
    setLabel(m_pBMFCoins, player()->getCoins());
    setLabel(m_pBMFPoints, player()->getPoints());
    setLabel(m_pBMFFight, lineUp()->getFormationTotalForce());
    setLabel(m_pBMFEndu, "%d/%d", endurance, most);
    // The bar takes a fraction and stops at 1, while the label shows the real numbers: 130 of 100
    // fills the bar and reads 130/100. A maximum of 0 gives an empty bar instead of a division by
    // zero.
    m_pPBEndu->setPercent(most > 0 ? std::min(float(endurance) / float(most), 1.f) : 0, 0);
}

void Pvp::showAftermath() {
    if (arena()->getBestEver()) {
        // Cleared at once, so that the next entry does not show the popup again.
        arena()->setBestEver(false);
        game()->openPopup(eng::create<PvpBestEver>());
        // The reward has come by mail.
        gameServer()->getNewMails({}, true, false);
    }
    const uint32_t opponent = arena()->getTargetID();
    // Read first and then cleared, so the opponent's line-up opens once; 0 means there is none.
    arena()->setTargetID(0);
    if (opponent != 0) showOtherFormation(opponent);
}

// --- tabs ---

void Pvp::showTab(Tab tab) {
    // A view once built is kept and only hidden when the other tab is chosen, until onExit drops
    // it.
    if (!m_views[tab]) addTabView(tab);
    for (Tab other : {kRanks, kShop}) {
        showIf(m_views[other], other == tab);
        // The button of the open tab is disabled.
        enableIf(m_pTabs[other], other != tab);
    }
    selectOnly(m_pTabs, tab);
    showIf(m_pNodeBg, tab == kRanks);
}

void Pvp::addTabView(Tab tab) {
    if (tab == kRanks) {
        auto ranks = eng::create<PvpView>();
        // True for the first ranking view of this screen and false for later ones, as the flag
        // outlives onExit.
        ranks->setFirstScroll(std::exchange(m_isFirstVisit, false));
        ranks->setDelegate(this);
        m_views[tab] = ranks;
    } else {
        auto shop = eng::create<PvpExchangeView>();
        shop->setDelegate(this);
        m_views[tab] = shop;
    }
    m_pContainer->addChild(m_views[tab]);
}

// --- challenges ---

void Pvp::willChallenge(pvp::ChTargetInfo* target, bool isBoss, bool isNpc) {
    const pvp::ChallengeInfo* own = arena()->getChallengeInfo();
    // The list may have changed since it was drawn, so the rank has to be among the present
    // targets. Boss and NPC challenges may come without a target.
    if (target && !arena()->isTarget(target->getRank()))
        return models()->getErrorTipModel()->showErrorTips("2206");
    if (own->getRemainChallengeTimes() == 0) return tellThatNoChallengeIsLeft();
    const AnswerCallback answer{arena(), &PvpModel::handleError};
    if (isBoss) {
        // The boss has a limit of its own on top of the common one checked above.
        if (own->getRemainBossTimes() == 0) return tip("PvpNotEnoughBossTimes");
        return gameServer()->chPvpBoss(own->getRank(), answer);
    }
    if (isNpc) return gameServer()->chPvpNPC(own->getRank(), answer);
    // The popup stops the challenge only if it really opens; otherwise the request is sent. Boss
    // and NPC challenges have returned before this and are not checked for endurance.
    if (!target || (lacksEndurance() && showEnduranceNotEnough())) return;
    gameServer()->chPvpTarget(target->getUserId(), target->getRank(), own->getRank(), answer);
}

/// Names the first VIP level that brings more of them, if there is one.
void Pvp::tellThatNoChallengeIsLeft() {
    const UserModel* users = models()->getUserModel();
    auto challengesOf = [users](uint32_t vipLevel) {
        const user_zelk::VipInfo* vip = users->getVipInfoByVipLevel(vipLevel);
        // A level without an entry counts as 0 and so is never offered as an improvement.
        return vip ? vip->getPvpMax() : 0;
    };
    // A player without VIP is compared as level 1, so the search starts at level 2.
    const uint32_t own = std::max<uint32_t>(player()->getVipLevel(), 1);
    // If levels 2, 3 and 4 bring 5, 5 and 8 challenges, a player at level 2 is told of level 4,
    // because level 3 brings no more.
    for (uint32_t level = own + 1; level <= users->getMaxVipLevel(); ++level)
        if (challengesOf(level) > challengesOf(own))
            return postToGame("not enough vip level", eng::String::create(tr("PVP_NEED_VIP%d", level)));
    tip("PvpNotEnoughChTimes");
}

/// Without anything that would restore it, the server may decide.
bool Pvp::lacksEndurance() const {
    // With a cost of 2, an endurance of 1 and no restoring item this is false, and the challenge
    // goes to the server.
    return configInt("PVP_ENDURANCE_COST") > player()->getEndurance() &&
           models()->getItemModel()->getEnduranceItemNum() > 0;
}

bool Pvp::showEnduranceNotEnough() {
    return game()->openPopup(eng::create<RecoverEndurance>());
}

// --- details ---

void Pvp::showTargetInfo(pvp::ChTargetInfo* target) {
    auto view = eng::create<PvpTargetView>();
    view->setInfo(target);
    view->setDelegate(this);
    game()->openPopup(view);
}

void Pvp::showOtherFormation(uint32_t userId) {
    auto view = eng::create<FriendFormation>();
    // Only the id is known here, so no line-up is passed along; the overload below hands over one
    // that is already loaded.
    view->setInfo(userId, false, nullptr);
    m_details->show(view);
}

void Pvp::showOtherFormation(otherFormation::FormationInfo* formation) {
    auto view = eng::create<FriendFormation>();
    view->setInfo(formation->getID(), formation->getIsRobot(), formation);
    m_details->show(view);
}

void Pvp::showAwardInfo(pvp::ChMallItem* offer) {
    if (!offer) return;
    // Packages open like items, and souls like the warrior with the offer's id. Other types open
    // nothing.
    switch (offer->getItemType()) {
        case drop::kDropTypeItem:
        case drop::kDropTypePkg:
            return showItem(offer->getItemID());
        case drop::kDropTypeEquip:
            return showEquip(offer->getItemID());
        case drop::kDropTypeSoul:
        case drop::kDropTypeWarrior:
            return showWarrior(offer->getItemID());
        default:
            return;
    }
}

void Pvp::showItem(uint32_t itemId) {
    const Ref<item::ItemInfo> stack = item::ItemInfo::create(itemId, itemsHeld(itemId));
    const item::ItemBase* base = stack ? stack->getBaseInfo() : nullptr;
    if (!base) return;
    // A fragment is shown as the equipment it refers to, not as an item.
    if (base->getItemType() == item::kItemTypeFragment) return showEquip(base->getResID());
    showDetails(m_details, nullptr, stack);
}

void Pvp::showEquip(uint32_t equipId) {
    showDetails(m_details, nullptr, equip::EquipCurInfo::create(equipId));
}

void Pvp::showWarrior(uint32_t warriorId) {
    const Ref<warrior::WarriorCurInfo> warrior = warrior::WarriorCurInfo::create(warriorId);
    // Nothing opens if no warrior could be created for the id.
    if (warrior) showDetails(m_details, nullptr, warrior);
}

void Pvp::onBackKey() {
    // The first press closes open details and ends here; with none open, the key gets its usual
    // handling.
    if (!m_details->close()) return BackKeyInterface::onBackKey();
    // A line-up has taken the bottom bar away.
    game()->setNavigatorVisable(true);
}
