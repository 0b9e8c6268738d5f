/*
 * Lets the player trade an item for a warrior's souls and holds the rewards back until an
 * animation has played. `setWarrior` fills the popup, `exchange` checks and sends the request, and
 * `exchangeCallBack` notes its id in `m_pendingRewards`. Whichever comes first, the end of the
 * animation, the next successful answer or `onExit`, shows the rewards through `showRewards`.
 */
#include "scenes/game/warrior/PictureExchangeView.h"

#include "managers/GamePosts.h"
#include "managers/TipsManager.h"
#include "model/ConfigModel.h"
#include "model/item/ItemModel.h"
#include "model/warrior/WarriorModel.h"
#include "network/HttpClient.h"

using namespace warrior;

namespace {

uint32_t tokensHeld() {
    return itemsHeld(configUnsigned("ITEM_SOUL_EXCHANGE"));
}

}  // namespace

bool PictureExchangeView::init() {
    if (!DPopup::init(kAnimated) || !addLayout(this, "SN_ui/ccb/sn_hero/Sn_heroTujianDuihuan")) return false;
    whenTapped(m_pExchangeButton, this, &PictureExchangeView::exchange);
    closes(m_pCloseButton, this);
    showIf(m_pChangeAnimation, false);
    return true;
}

void PictureExchangeView::onExit() {
    // Closing during the animation must not swallow the rewards.
    showRewards();
    DPopup::onExit();
}

void PictureExchangeView::setWarrior(WarriorCurInfo* warrior) {
    // `updateWarriorInfo` uses the base data unchecked, so a warrior without it is refused and the
    // one shown before stays.
    if (!warrior || !warrior->getBaseInfo()) return;
    m_warrior = warrior;
    updateWarriorInfo();
    updateSoulInfo();
}

void PictureExchangeView::updateWarriorInfo() {
    constexpr float kPictureScale = 0.8f;
    WarriorBaseInfo* base = m_warrior->getBaseInfo();
    m_pWarriorTypeMark->setWarriorInfo(base);
    m_pWarriorGradeBg->setWarriorGrade(base->getColorGrade());
    setLabel(m_pZizhiNum, tr(std::to_string(base->getQuality())));
    fill(m_pNodeHead, resources()->getWarriorIcon(int(m_warrior->getWid()), kPictureScale, false));
    setLabel(m_pTTFName, base->getWarriorName());
    // Without a rule the label keeps its text.
    if (auto rules = warriors()->getSoulExchangeInfoByWID(m_warrior->getWid()))
        setLabel(m_pNeednum, rules->getExchangeRate());
}

void PictureExchangeView::updateSoulInfo() {
    setLabel(m_pExchageItemAmount, tokensHeld());
    setLabel(m_pSoulAmount, m_warrior->getSoulCount());
}

void PictureExchangeView::exchange() {
    if (!m_warrior || !m_warrior->checkSoulExchange())
        return BaseTips::error(tr("SoulExchangeWithItemError"));
    if (tokensHeld() == 0) return BaseTips::error(tr("SoulExchangeItemNotEnough"));
    gameServer()->exchageSoulUseItem(m_warrior->getWid(), {this, &PictureExchangeView::exchangeCallBack});
}

void PictureExchangeView::exchangeCallBack(const Json::Value& request, const Json::Value& answer) {
    if (!succeeded(answer)) return;
    // Rewards of an earlier exchange may still wait, and the next line would overwrite their id.
    showRewards();
    m_pendingRewards = JsonView(request)["uuid"].key();
    updateSoulInfo();
    // Off the scene there is no animation to wait for, so the rewards come at once.
    if (!isRunning()) return showRewards();
    showIf(m_pChangeAnimation, true);
    sp::Armature* armature = m_pChangeAnimation ? m_pChangeAnimation->getArmature() : nullptr;
    playOnce(this, armature, 0, [this] { showRewards(); });
}

void PictureExchangeView::showRewards() {
    // Taking the id and leaving 0 makes later calls do nothing, so an exchange shows its rewards
    // once.
    if (int32_t request = std::exchange(m_pendingRewards, 0)) showDrops(request);
}
