/*
 * Presents the VIP levels one at a time and sells the gift bag of the chosen one. Two numbers
 * drive it: m_playersLevel decides which buttons are there, and m_level decides what the page
 * shows and what is bought. updateLevels has to run before selectLevel on entering, because it
 * sets the player's level. The bag, its product and its price are looked up from m_level at each
 * use, so a refreshed shop needs no more than updateInfo.
 */
#include "scenes/game/account/VipView.h"

#include <algorithm>

#include "managers/DataManager.h"
#include "model/mall/MallModel.h"
#include "model/user/UserModel.h"
#include "model/user/VipProgress.h"
#include "network/HttpClient.h"
#include "scenes/game/common/PriceQuestion.h"

namespace {

// The height that one button takes up in the scrolling list.
constexpr float kButtonPitch = 85;

}  // namespace

bool VipView::init() {
    if (!DLayer::init() || !addLayout(this, "SN_ui/ccb/vip/sn_vip")) return false;
    whenTapped(m_pBuy, this, &VipView::buyCallBack);
    whenTapped(m_pRechargeButton, this, &VipView::backCallBack);
    whenTapped(m_pCloseButton, this, &VipView::closeCallBack);
    const Size view = m_pScrollView->getViewSize();
    // A short screen shrinks the window, not the content behind it.
    m_pScrollView->setViewSize({view.width, view.height - heightShortfall()});
    // Measured once, before anything is shortened: shortenList subtracts from these values on each
    // call, so repeated calls do not add up.
    m_listSize = m_pScrollView->getContentSize();
    m_buttonsY = m_pButtonsNode->getPositionY();
    return true;
}

void VipView::onEnter() {
    DLayer::onEnter();
    updateLevels();
    selectLevel(std::max<uint32_t>(m_playersLevel, 1));
    // At level 0 the first page shows, but no level is the player's own.
    if (m_playersLevel == 0) selectOnly(m_pVips, -1);
    player()->listenOnScene(this, &VipView::followPlayer, "update useinfo");
    shop()->listenOnScene(this, &VipView::updateInfo, "update malllist");
    gameCenter()->observeOnScene(this, &VipView::fetchPrices, "fetched anew");
}

void VipView::fetchPrices() {
    shop()->syncFromServer();
}

// --- the levels ---

/// A payment may be confirmed while the page is open, and while the player is asked about a gift bag: the
/// chosen level stays.
void VipView::followPlayer() {
    // With the level unchanged the buttons are left alone, and the list stays where the player has
    // scrolled it.
    if (m_playersLevel == player()->getVipLevel()) return showProgress();
    updateLevels();
    selectLevel(m_level);
}

void VipView::updateLevels() {
    const uint32_t highest = models()->getUserModel()->getMaxVipLevel();
    m_playersLevel = std::min<uint32_t>(player()->getVipLevel(), highest);
    // One level beyond the player's own is on offer: of 12 levels, a player at 3 gets 4 in the
    // list, and one at 12 gets 12.
    const uint32_t last = std::min(m_playersLevel + 1, highest);
    // The fixed node has nine buttons. At level 8 the next one, 9, still fits; from level 9 on the
    // scrolling list takes over.
    showEither(m_pScrollNode, m_pFixNode, m_playersLevel >= m_pVips.size());
    showFirst(m_pVips, highest);
    showLevels(last);
    shortenList(last);
}

/// In the list each level has a node of its own, around the menu of its button.
void VipView::showLevels(uint32_t last) {
    // The level advances for a missing button too, so the later ones keep their numbers.
    for (uint32_t level = 1; ImageMenuItem * button : m_pVipAlls) {
        Node* menu = button ? button->getParent() : nullptr;
        showIf(menu ? menu->getParent() : nullptr, level++ <= last);
    }
}

/// It begins at its end, where the player's level stands.
void VipView::shortenList(uint32_t lastLevel) {
    // With 15 buttons and lastLevel 4, 11 are hidden and 11 * 85 = 935 is cut off. The min keeps
    // the unsigned subtraction from wrapping for levels above 15.
    const float missing =
        kButtonPitch * float(m_pVipAlls.size() - std::min<size_t>(lastLevel, m_pVipAlls.size()));
    const float height = m_listSize.height - missing;
    m_pScrollView->setContentSize({m_listSize.width, height});
    // Content of 340 in a view of 400 is raised by 60 to reach the top; content taller than the
    // view gets 0.
    m_pScrollView->setContentOffset({0, std::max(0.f, m_pScrollView->getViewSize().height - height)});
    m_pButtonsNode->setPositionY(m_buttonsY - missing);
}

void VipView::selectLevel(uint32_t level) {
    m_level = level;
    // Levels count from 1, buttons from 0. The signed type turns level 0 into -1 instead of a huge
    // index.
    selectOnly(m_pVips, int64_t(level) - 1);
    selectOnly(m_pVipAlls, int64_t(level) - 1);
    updateInfo();
}

const user_zelk::VipInfo* VipView::selected() const {
    return models()->getUserModel()->getVipInfoByVipLevel(m_level);
}

void VipView::updateInfo() {
    setLabel(m_pVipNow, player()->getVipLevel());
    setLabel(m_pVipSelected, m_level);
    showProgress();
    const user_zelk::VipInfo* level = selected();
    if (!level) return;
    setLabel(m_pTitle, tr("Vip%dTitle%d", level->getPoint(), level->getVipLv()));
    setLabel(m_pContent, level->getVipDesc());
    showBag(*level);
}

void VipView::showProgress() {
    const auto vip = user_zelk::VipProgress::ofPlayer();
    // No progress value means that the text for the highest level takes the place of the bar.
    showEither(m_pExpInfoNode, m_pExpInfo, vip.has_value());
    setLabel(m_pExpInfo, tr("VipMaxTip"));
    if (!vip) return;
    setLabel(m_pExpCoin, vip->missing);
    setLabel(m_pExpLevel, vip->level + 1);
    setLabel(m_pExp, "%d/%d", vip->gained, vip->span);
    m_pProgress->setPercent(0, 0);
    m_pProgress->setPercent(vip->fraction(), 0.5f);
}

// --- the gift bag ---

mall::ProductBase* VipView::bagOf(const user_zelk::VipInfo& level) const {
    return shop()->getProductBaseByID(int(level.getVipBoxId()));
}

// One box id leads to two records: the ProductBase has the old price and the icon, the ProductInfo
// the current price and whether it can be bought.
void VipView::showBag(const user_zelk::VipInfo& level) {
    const bool isBought = player()->hasBoughtVipBag(level.getVipLv());
    showEither(m_pHave, m_pCanBuy, isBought);
    enableIf(m_pBuy, !isBought);
    const mall::ProductBase* bag = bagOf(level);
    // Left blank without a product, since price() would give 0 and look like a free bag.
    setLabel(m_pPriceNow, product() ? std::to_string(price()) : "");
    setLabel(m_pPrice, product() && bag ? std::to_string(bag->getOldPrice()) : "");
    fill(m_pContainer, bag ? resources()->getItemIcon30P(bag->getItemId()) : nullptr);
}

const mall::ProductInfo* VipView::product() const {
    const user_zelk::VipInfo* level = selected();
    return level ? shop()->getProductById(level->getVipBoxId()) : nullptr;
}

uint32_t VipView::price() const {
    return product() ? product()->getPrice() : 0;
}

void VipView::buyCallBack() {
    // The price goes in as text for the question and also as a function, which can be read again
    // later.
    askForPrice(this, tr("EquipRefineTip10", price()), &VipView::price, &VipView::buyCallBack,
                &VipView::onConfirm);
}

void VipView::onConfirm() {
    const user_zelk::VipInfo* level = selected();
    // Looked up anew, because the state may have changed while the question was open. A bag bought
    // meanwhile ends this silently; one that cannot be bought brings a tip.
    if (!level || player()->hasBoughtVipBag(level->getVipLv())) return;
    if (!product() || !product()->isCanBuy()) return tip("VIPLVNotEnough", m_level);
    gameServer()->buyProduct(uint32_t(product()->getPId()), 1, {this, &VipView::onBought});
}

void VipView::onBought(const Json::Value&, const Json::Value& answer) {
    // The answer may come after the player has left the page, which is then not to be updated.
    if (!succeeded(answer) || !isRunning()) return;
    tip("$mall_purchase");
    updateInfo();
}

void VipView::viewCallBack() {
    const user_zelk::VipInfo* level = selected();
    const mall::ProductBase* bag = level ? bagOf(*level) : nullptr;
    if (!bag || !m_delegate) return;
    // Other kinds of product have no details to open here.
    if (bag->getType() != mall::kProductTypeItem && bag->getType() != mall::kProductTypeVipPk) return;
    m_delegate->showInfoView(kItemInfo, item::ItemInfo::create(uint32_t(bag->getItemId()), 0), nullptr);
}

// --- leaving ---

void VipView::backCallBack() {
    // With no delegate to change the page, the view takes itself away.
    m_delegate ? m_delegate->showInfo(kAccountRecharge) : removeFromParent();
}

void VipView::closeCallBack() {
    m_delegate ? m_delegate->closeInfo() : removeFromParent();
}
