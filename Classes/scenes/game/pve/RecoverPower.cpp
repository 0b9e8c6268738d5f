/*
 * Sells purchases in a popup that runs in one of two modes, power or the super weapon's points.
 * Each figure on show comes from `offer`, which is worked out from the models again at every
 * redraw, so the popup itself keeps only the chosen count. Taps change that count through
 * `setCount`, which bounds it and redraws. Submitting sends the count to the server, and a
 * successful answer closes the popup.
 */
#include "scenes/game/pve/RecoverPower.h"

#include <algorithm>

#include "managers/DataManager.h"
#include "model/ConfigModel.h"
#include "model/mall/MallModel.h"
#include "model/sword/SwordModel.h"
#include "model/user/UserModel.h"
#include "network/HttpClient.h"

namespace {

// Used for the gain on show: a count of 3 reads 60. The server is sent the count, not the power.
constexpr uint32_t kPowerOfAPurchase = 20;

// Without a record of the weapon nothing counts as bought, so the whole allowance is left.
uint32_t swordPurchases() {
    const sword::UserInfo* sword = swords()->getUserInfo();
    return sword ? sword->getBuyNum() : 0;
}

// Strictly below the maximum: at the top level there is nowhere to lead the player.
bool hasHigherVipLevel() {
    return player()->getVipLevel() < models()->getUserModel()->getMaxVipLevel();
}

}  // namespace

bool RecoverPower::init() {
    if (!DPopup::init() || !addLayout(this, "SN_ui/ccb/sn_tilibuzu/SN_tilibuzu_tankuang")) return false;
    whenTapped(m_pCannelButton, this, &RecoverPower::closeCallBack);
    whenTapped(m_pCloseButton, this, &RecoverPower::closeCallBack);
    whenTapped(m_pAddButton, this, &RecoverPower::addCallBack);
    whenTapped(m_pAddMaxButton, this, &RecoverPower::addMaxCallBack);
    whenTapped(m_pSubButton, this, &RecoverPower::subCallBack);
    whenTapped(m_pSubmitButton, this, &RecoverPower::submitCallBack);
    return true;
}

// Each showing starts at one purchase, whatever was chosen before.
void RecoverPower::onEnter() {
    m_count = 1;
    DPopup::onEnter();
    player()->observeOnScene(this, &RecoverPower::updateView, "update useinfo");
    // A new day brings the player first and the prices then.
    shop()->listenOnScene(this, &RecoverPower::updateView, "update malllist");
    // `fetchPrices` only starts the sync; the redraw is left to the "update malllist" listener
    // above.
    gameCenter()->observeOnScene(this, &RecoverPower::fetchPrices, "fetched anew");
}

void RecoverPower::fetchPrices() {
    shop()->syncFromServer();
}

uint32_t RecoverPower::getSwordRemainTimes() {
    const auto* allowed = swords()->getVipTimes()->at<eng::Integer>(player()->getVipLevel());
    // Subtracted as signed 64-bit numbers, since more may have been bought than the level now
    // allows: 3 allowed and 5 bought give -2 and so 0, where unsigned numbers would wrap to a huge
    // rest.
    return uint32_t(std::max<int64_t>(int64_t(allowed ? allowed->get() : 0) - swordPurchases(), 0));
}

RecoverPower::Offer RecoverPower::offer() const {
    if (m_isSwordPage) {
        const uint32_t made = swordPurchases(), left = getSwordRemainTimes();
        // The total is made plus left, so it never falls below what was bought: 2 made and 3 left
        // show 5.
        return {made, made + left, left, configUnsigned("super_weapon_price"),
                configUnsigned("super_weapon_point")};
    }
    const auto* vip = models()->getUserModel()->getVipInfoByVipLevel(player()->getVipLevel());
    const auto* product = shop()->getProductById(configUnsigned("PRODUCT_POW"));
    return {player()->getPowTimes(), vip ? vip->getAddPowerCountMax() : 0u, player()->getRemainBuyPowTimes(),
            product ? product->getPrice() : 0, kPowerOfAPurchase};
}

void RecoverPower::updateView() {
    const Offer sale = offer();
    if (m_isSwordPage) showIf(m_pFontSword, true);
    setLabel(m_pTodayCurrent, sale.made);
    setLabel(m_pTodayTotal0, sale.allowed);
    setLabel(m_pCount, m_count);
    // Widened before the multiplication, which could overflow 32 bits.
    setLabel(m_pCost, uint64_t(sale.price) * m_count);
    setLabel(m_pPower, uint64_t(sale.gain) * m_count);
    for (Node* less : NodeList{m_pSubButton, m_pSubMinButton}) enableIf(less, m_count > 1);
    for (Node* more : NodeList{m_pAddButton, m_pAddMaxButton}) enableIf(more, m_count < sale.left);
    // Without purchases left, the button leads to the next VIP level.
    enableIf(m_pSubmitButton, m_isSwordPage || m_count <= sale.left || hasHigherVipLevel());
}

void RecoverPower::setCount(uint32_t count) {
    // The lower bound is applied last and wins: with 3 left a count of 5 becomes 3, but with none
    // left it becomes 1. A count above `left` is how `submitCallBack` and `updateView` tell that
    // nothing can be bought.
    m_count = std::max(std::min(count, offer().left), 1u);
    updateView();
}

void RecoverPower::submitCallBack() {
    if (m_isSwordPage) return gameServer()->superWeaponBuy(m_count, {this, &RecoverPower::buyCallBack});
    const Offer sale = offer();
    if (m_count > sale.left) {
        if (hasHigherVipLevel()) postToGame("not enough vip level");
    } else if (!lacksPoints(uint64_t(sale.price) * m_count)) {
        gameServer()->buyPow(m_count, {this, &RecoverPower::buyCallBack});
    }
}

void RecoverPower::buyCallBack(const Json::Value&, const Json::Value& answer) {
    // The answer may come after the popup has left the scene. Closing then would reach the
    // delegate's `closePopup`, which isn't told which popup is meant.
    if (succeeded(answer) && isRunning()) closeCallBack();
}

void RecoverPower::closeCallBack() {
    // Closing may drop the last outside reference, and members are still read after the first
    // `closePopup`.
    const Ref<Node> hold(this);
    if (m_isSwordPage) closePopup();
    if (m_delegate)
        m_delegate->closePopup();
    else
        removeFromParent();
}
