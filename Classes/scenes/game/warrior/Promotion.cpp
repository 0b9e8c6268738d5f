/*
 * Raises a warrior by one promotion step or has him reborn, and shows the price before and the
 * result after. `confirmButtonCallBack` checks the step, fills the result popup while the warrior
 * is still in his old state, and then either sends the promotion or first asks about the rebirth.
 * A promotion comes back through `promotionCallBack`, a rebirth through the event "warrior
 * reborn"; both lead to `animatePlay`. While its effect runs, `m_isCelebrating` locks the buttons,
 * and `animateEnd` clears it and opens the popup.
 */
#include "scenes/game/warrior/Promotion.h"

#include "components/ArmatureLoader.h"
#include "managers/DataManager.h"
#include "model/ConfigModel.h"
#include "model/SoundModel.h"
#include "model/item/ItemModel.h"
#include "model/warrior/WarriorModel.h"
#include "network/HttpClient.h"
#include "scenes/game/Game.h"
#include "scenes/game/warrior/WarriorLook.h"

using namespace warrior;
using drop::Drop;

namespace {

constexpr float kPictureScale = 0.83f, kTalentTipHeight = 150;
constexpr Size kCostListSize{500, 134}, kCostSize{105, 132};
constexpr eng::Color3 kEnough{0, 255, 0}, kTooFew{255, 0, 0};
/// Promotes the rarest warriors in place of the usual item.
constexpr uint32_t kSpiritFeather = 10099;

void playPromotionSound(uint32_t number) {
    sounds()->playCommonEffectSound("warrior_soulup", number);
}

/// `drop::Drop`s for the souls, the item and the coins that his next promotion takes.
void listPromotionCosts(const WarriorCurInfo& warrior, eng::Array* costs) {
    const WarriorUpSoul* row = warriors()->getWarriorUpInfo(&warrior);
    // Without a row, or for a warrior who can't be promoted, nothing is added and the list stays
    // empty.
    if (!row || !warrior.isPromoteable()) return;
    const WarriorGrade grade = warrior.getColorGrade();
    const uint32_t item = grade == kWarGradeDeepRed ? kSpiritFeather : configUnsigned("WARRIORUP_ITEMID");
    const std::tuple<drop::DropType, uint32_t, uint32_t> all[] = {
        {drop::kDropTypeSoul, warrior.getWid(), row->getCost(kUpCostSouls, grade)},
        {drop::kDropTypeItem, item, row->getCost(kUpCostItems, grade)},
        {drop::kDropTypeCoin, 0, row->getCost(kUpCostCoins, grade)}};
    // A cost of 0 gets no cell.
    for (auto [type, id, count] : all)
        if (count > 0) costs->add(Drop::create(type, id, count));
}

}  // namespace

// --- the result ---

bool PromotionSettleView::init() {
    return DPopup::init() && addLayout(this, "SN_ui/ccb/sn_jinjie/SN_jinjiechenggong");
}

void PromotionSettleView::setWarriorInfo(WarriorCurInfo* warrior) {
    m_preview.show(warrior, resources()->getUnitAnimate2XAsync(int(warrior->getAvatarId()), nullptr));
    setLabel(m_pUpLevel, nextShownUpLevel(warrior));
    // `willReborn` is read before the step is taken, so it tells which kind of step lies ahead.
    showEither(m_pAnimateReborn, m_pAnimateUpgrade, warrior->willReborn());
}

// --- what it takes ---

void PromotionListItemCell::setCost(Drop* cost) {
    // Souls and items show the stock against the need; whatever is neither is taken for coins,
    // which show the price alone.
    if (const SoulInfo* souls = cost->getSoul()) {
        const uint32_t wid = souls->getWid();
        const WarriorCurInfo* owner = warriors()->getWarriorCurInfoByWID(wid);
        // An owned warrior is shown by his avatar, which may differ from his `wid`.
        const uint32_t picture = owner ? owner->getAvatarId() : wid;
        showStock(tr("%sSoul", cost->getName()), resources()->getWarriorHeadIcon(int(picture), {88, 88}),
                  warriors()->getSoulCount(wid), souls->getNum());
    } else if (const item::ItemInfo* item = cost->getItem()) {
        const uint32_t id = item->getItemId();
        showStock(models()->getItemModel()->getItemName(id), resources()->getItemIcon40P(int(id)),
                  itemsHeld(id), item->getNum());
    } else {
        const uint32_t coins = configUnsigned("ITEM_COIN");
        showContent(models()->getItemModel()->getItemName(coins), resources()->getItemIcon40P(int(coins)),
                    std::to_string(cost->getCoin()));
    }
}

void PromotionListItemCell::showContent(std::string_view name, Node* icon, std::string_view amount) {
    setLabel(m_pItemBox->getName(), name);
    fill(m_pItemBox->getContainer(), icon);
    setLabel(m_pItemBox->getCount(), amount);
    // Set each time, so that a cell filled again doesn't keep the red of an earlier shortage.
    tint(m_pItemBox->getCount(), kEnough);
}

void PromotionListItemCell::showStock(std::string_view name, Node* icon, uint32_t owned, uint32_t needed) {
    showContent(name, icon, eng::format("%u/%u", owned, needed));
    // Has to follow `showContent`, which paints the amount green: 3/5 turns red, 5/5 stays green.
    if (owned < needed) tint(m_pItemBox->getCount(), kTooFew);
}

// --- the page ---

bool PromotionView::init() {
    if (!WarriorPage::init() || !addLayout(this, "SN_ui/ccb/sn_jinjie/SN_jinjie")) return false;
    whenTapped(m_pConfirmButton, this, &PromotionView::confirmButtonCallBack);
    whenTapped(m_pCancelButton, this, &PromotionView::closeCallBack);
    ListHost place(m_pTableNode);
    place.size = kCostListSize;
    // The list is given `m_costs` itself, so `updateCosts` refills that array and reloads instead
    // of putting another in its place.
    m_costList = addList<PromotionListItemCell>(place, kCostSize, m_costs, &PromotionListItemCell::setCost);
    m_costList->setDirection(eng::ScrollDirection::Horizontal);
    return true;
}

void PromotionView::onEnter() {
    WarriorPage::onEnter();
    warriors()->listenOnScene(this, &PromotionView::animatePlay, "warrior reborn");
    models()->getItemModel()->listenOnScene(this, &PromotionView::updateCosts, "update itemNum");
    // Its host is still busy with showing it.
    if (m_warrior && m_warrior->checkPromoteLimit()) callAfter(this, 0, [this] { closeCallBack(); });
}

void PromotionView::onExit() {
    // Ends the wait for the effect, so that `animateEnd` doesn't open the result for a page that
    // has gone.
    stopWaiting(m_pEffectNode);
    lodge(m_pEffectNode, nullptr);
    // With the wait ended, `animateEnd` won't clear the flag, and the buttons would be locked when
    // the page is shown again.
    m_isCelebrating = false;
    WarriorPage::onExit();
}

void PromotionView::updateWarriorInfo() {
    const bool isRebirth = m_warrior->willReborn();
    m_preview.show(m_warrior,
                   resources()->getWarriorIcon(int(m_warrior->getAvatarId()), kPictureScale, false));
    showEither({m_pTitleReborn, m_pDescReborn}, {m_pTitle, m_pDesc}, isRebirth);
    showUpLevel(m_pCurUpLevel, m_pCurUpLevelReborn, m_warrior);
    showUpLevel(m_pToUpLevel, m_pToUpLevelReborn, nextShownUpLevel(m_warrior),
                isRebirth || m_warrior->getReborn());
    setLabel(m_pCurrentFight, m_warrior->computeWarriorForce());
    setLabel(m_pNextFight, m_warrior->computeNextUpLevelWarriorProps(kPropTypeAll));
    updateCosts();
    updateButtons();
}

void PromotionView::updateCosts() {
    // The event "update itemNum" also leads here, and it may come when no warrior is set.
    if (!m_warrior) return;
    m_costs->clear();
    // A promotion is priced by its row, a rebirth by a ready list for the warrior's grade. If
    // there is no such list, no costs are shown.
    if (!m_warrior->willReborn())
        listPromotionCosts(*m_warrior, m_costs);
    else if (auto costs =
                 warriors()->getRebornCostDic()->get<eng::Array>(int32_t(m_warrior->getColorGrade())))
        m_costs->addAll(costs);
    m_costList->reloadData();
}

void PromotionView::updateButtons() {
    enableIf(m_pConfirmButton,
             !m_isCelebrating && m_warrior->isPromoteable() && !m_warrior->checkPromoteLimit());
    enableIf(m_pCancelButton, !m_isCelebrating);
}

// --- the step ---

void PromotionView::confirmButtonCallBack() {
    if (!canStep()) return;
    // A rebirth sets no name, so one left from an earlier promotion would be announced again.
    m_nextTalentName.clear();
    // Filled before the request goes out, because the popup shows the level that comes next, seen
    // from the warrior's present one.
    createOnce(m_settleView)->setWarriorInfo(m_warrior);
    if (m_warrior->willReborn()) {
        DMessageBox::showMessageBox(tr("HeroRebornTips"), {this, &PromotionView::confirmReborn});
        return;
    }
    // Counts from the present level as well, so it can't wait for the answer.
    updateNextTalentName();
    gameServer()->promoteWarrior(m_warrior->getWid(), {this, &PromotionView::promotionCallBack});
}

/// If not, the player learns why. Whether there are enough items is the server's to say.
bool PromotionView::canStep() const {
    switch (warriors()->canWarriorUpNow(m_warrior)) {
        case kUpReady:
        case kUpLacksItems:
            return true;
        case kUpNoWarrior:
            tip("WarriorInfoError");
            return false;
        case kUpLacksCoins:
            tip("CoinNotEnoughGoMall");
            return false;
        case kUpLacksSouls:
            tip("NotEnoughSoul");
            return false;
        case kUpLevelTooLow:
            tip("PromotionLevelLimit", m_warrior->getWarriorLevelForPromotion());
            return false;
        case kUpNoRow:
            tip("SoulInfoError");
            return false;
        default:
            tip("unkonw error");
            return false;
    }
}

void PromotionView::confirmReborn(MessageType answer, DMessageBox*) {
    // Any answer but a cancel counts as consent, provided that the page is still on the scene.
    if (answer != kMessageTypeCancel && isRunning()) warriors()->doReborn(m_warrior);
}

void PromotionView::updateNextTalentName() {
    const eng::Dictionary* talents = warriors()->getWarriorTalentsDic(m_warrior->getWid());
    // Talents are keyed by promotion level: for a warrior at 3, the entry under 4 is looked up. If
    // there is none, the name stays empty.
    auto id = talents ? eng::as<eng::Integer>(talents->get(m_warrior->getWarriorUpLv() + 1)) : nullptr;
    const TalentInfo* talent = id ? warriors()->getTalentInfoById(uint32_t(id->get())) : nullptr;
    if (talent) m_nextTalentName = talent->talentName;
}

void PromotionView::promotionCallBack(const Json::Value&, const Json::Value& answer) {
    // An answer that arrives after the page has left plays no effect and opens no popup.
    if (succeeded(answer) && isRunning()) animatePlay();
}

void PromotionView::animatePlay() {
    playPromotionSound(0);
    // At the limit the page closes, so the effect is skipped and the result is opened right away.
    if (m_warrior->checkPromoteLimit()) {
        closeCallBack();
        return animateEnd();
    }
    // Set before `updateWarriorInfo`, which ends in `updateButtons` and locks them by this flag.
    m_isCelebrating = true;
    updateWarriorInfo();
    auto effect = resources()->getUIAnimate("heroupgrade");
    lodge(m_pEffectNode, effect);
    playOnce(m_pEffectNode, effect, 0, [this] { animateEnd(); });
}

void PromotionView::animateEnd() {
    playPromotionSound(1);
    lodge(m_pEffectNode, nullptr);
    m_isCelebrating = false;
    // Comes after the flag is cleared, or the buttons would stay locked.
    updateButtons();
    game()->openPopup(m_settleView);
    // Empty after a rebirth, or when the new level brings no talent.
    if (!m_nextTalentName.empty())
        BaseTips::sharedTips()->append(tr("TalentOpenTip") + m_nextTalentName, {255, 255, 255},
                                       kTalentTipHeight);
}
