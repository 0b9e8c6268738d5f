/*
 * Offers one item in a chosen number and buys it. The item's id is taken from the shop model on
 * creation, offer opens the popup once the product list is there, and updateInfo turns the id into
 * a product. Changes of the number update the total, and doBuy either sends the order or closes
 * the popup.
 */
#include "scenes/game/mall/BuyPopup.h"

#include <algorithm>

#include "model/mall/MallModel.h"
#include "model/user/UserModel.h"
#include "network/HttpClient.h"
#include "scenes/game/Game.h"

namespace {

/// The last one on the shop's tab of items that sells it.
mall::ProductInfo* findProduct(uint32_t itemId) {
    eng::Array products;
    shop()->getProductsInMallByType(mall::kProductTypeItem, &products);
    mall::ProductInfo* last = nullptr;
    for (auto* product : products.each<mall::ProductInfo>())
        if (uint32_t(product->getBaseInfo()->getItemId()) == itemId) last = product;
    return last;
}

}  // namespace

bool BuyPopup::init() {
    if (!DPopup::init(kAnimated) || !addLayout(this, "SN_ui/ccb/sn_beibao/SN_beibao_tankuang_goumai"))
        return false;
    m_itemId = shop()->getUnenoughItemID();
    // Cleared once read, because MallView takes the same field as the item to scroll to.
    shop()->setUnenoughItemID(0);
    // The starting number is the one written in the layout's label, raised to 1 if it is lower.
    m_count = std::max(1, int(eng::toInteger(m_pCount->getString())));
    whenTapped(m_pJianhao, this, &BuyPopup::changeCallBackReduce);
    whenTapped(m_pJiahao, this, &BuyPopup::changeCallBackAdd);
    whenTapped(m_pJiajiahao, this, &BuyPopup::changeCallBackAdd10);
    whenTapped(m_pConfirmButton, this, &BuyPopup::doBuy);
    closes(m_pCancelButton, this);
    closes(m_pCloseButton, this);
    return true;
}

// With an unsynced shop the popup waits for the answer in onProducts, and a failed answer leaves
// it unopened.
void BuyPopup::offer() {
    if (shop()->isSynced)
        game()->openPopup(this);
    else
        gameServer()->getProducts({this, &BuyPopup::onProducts});
}

void BuyPopup::onProducts(const Json::Value&, const Json::Value& answer) {
    if (succeeded(answer)) game()->openPopup(this);
}

void BuyPopup::onEnter() {
    // Fills the labels before the popup enters, as the notice that also calls updateInfo may come
    // later or not at all.
    updateInfo();
    DPopup::onEnter();
    shop()->listenOnScene(this, &BuyPopup::updateInfo, "update malllist");
    gameCenter()->observeOnScene(this, &BuyPopup::fetchPrices, "fetched anew");
}

void BuyPopup::fetchPrices() {
    shop()->syncFromServer();
}

void BuyPopup::updateInfo() {
    // Keeps what it offers while the shop's list is on its way.
    if (auto* product = m_itemId ? findProduct(m_itemId) : nullptr) m_product = product;
    if (!m_product) return;

    const mall::ProductBase* base = m_product->getBaseInfo();
    fill(m_pContainer, resources()->getProductIconForList(base->getPId()));
    setLabel(m_pItemName, base->getProductName());
    setLabel(m_pItemInfo, tr("FastPay%s", base->getProductName()));
    setLabel(m_pTotalPrice, getTotalPrice());
}

void BuyPopup::addNum(int change) {
    // Without a product there is no price for getTotalPrice to read. A change that would fall
    // below 1 is dropped whole: 3 - 1 gives 2, but 1 - 1 leaves 1.
    if (!m_product || m_count + change < 1) return;
    m_count += change;
    setLabel(m_pCount, m_count);
    setLabel(m_pTotalPrice, getTotalPrice());
}

void BuyPopup::doBuy() {
    if (!m_product) return;
    if (!m_product->isCanBuy())
        postToGame("not enough vip level");
    else if (!lacksPoints(getTotalPrice()))
        return gameServer()->buyProduct(m_product->getPId(), m_count, {this, &BuyPopup::buyCallback});
    closePopup();
}

void BuyPopup::buyCallback(const Json::Value&, const Json::Value& answer) {
    // The answer may arrive after the popup has left the scene. A failed order leaves it open for
    // another try.
    if (!succeeded(answer) || !isRunning()) return;
    tip("$mall_purchase");
    postToGame("buyitem success");
    closePopup();
}
