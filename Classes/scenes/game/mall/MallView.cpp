/*
 * Lists the products of one type and runs the purchase of one piece. The array is refilled from
 * the shop on entering and after each notice, and rows are filled from it by index. A tap on a buy
 * button stores the product's id, ask checks level and points and puts the question, and onConfirm
 * sends the order. After a successful answer the list is refreshed.
 */
#include "scenes/game/mall/MallView.h"

#include "managers/DataManager.h"
#include "model/item/ItemModel.h"
#include "model/user/UserModel.h"
#include "network/HttpClient.h"
#include "scenes/game/common/PriceQuestion.h"

using namespace mall;

namespace {

constexpr Size kRowSize{640, 175};

}  // namespace

// --- a row ---

bool MallViewCell::init() {
    return TableCell::init() && addLayout(this, "SN_ui/ccb/sn_shop/SN_shop_cell");
}

void MallViewCell::setProductInfo(ProductInfo* product) {
    constexpr float kDressScale = 0.35f;
    m_product = product;
    const ProductBase* base = product->getBaseInfo();
    const bool isDress = base->getType() == kProductTypeDress;
    setLabel(m_pItemName, base->getProductName());
    Sprite* icon = resources()->getProductIconForList(base->getPId());
    // The scale is applied to dress icons alone, and only if there is an icon.
    if (icon && isDress) icon->setScale(kDressScale);
    fill(m_pContainer, icon);
    showIf(m_pPriceBeforeNode, base->getOldPrice() != 0);
    setLabel(m_pPriceBefore, base->getOldPrice());
    setLabel(m_pPriceNow, product->getPrice());
    setLabel(m_pCount, product->getNum());
    setLabel(m_pItemInfo, product->getDesc());
    // Carries the product to MallView::buyMenuCallback, which reads it back from the tapped
    // button.
    if (auto button = menuItemOf(m_pBuy)) button->setUserObject(product);
    // A dress can be bought only while its number is 0; other types stay enabled.
    enableIf(m_pBuy, !isDress || product->getNum() == 0);
    const item::ItemBase* item = models()->getItemModel()->getItemBaseByID(uint32_t(base->getItemId()));
    // Turns the grade into an index of m_grades: blue gives 0, the grade one above gives 1. The
    // signed 64-bit type keeps lower grades negative instead of wrapping, and -1 stands for an
    // unknown item.
    showOnly(m_grades, item ? int64_t(item->getItemGrade()) - item::kItemGradeBlue : -1);
    showIf(m_pLimiteBuy, base->getIfTime());
    // Stopped explicitly, because a reused cell may still be playing for its former product.
    base->getIfTime() ? m_pLimiteBuy->playAtIndex(0) : m_pLimiteBuy->stop();
}

void MallViewCell::viewCallBack() {
    if (!m_delegate) return;
    const ProductBase* base = m_product->getBaseInfo();
    if (base->getType() == kProductTypeItem || base->getType() == kProductTypeVipPk)
        m_delegate->showInfoView(kItemInfo, item::ItemInfo::create(uint32_t(base->getItemId()), 0), nullptr);
    else if (base->getType() == kProductTypeDress)
        m_delegate->showAvatar(m_product);
}

// --- the list ---

bool MallView::initWithType(ProductType type, Size size) {
    constexpr float kIndent = 10;
    m_type = type;
    shop()->getProductsInMallByType(type, m_products);
    // Failing on an empty list makes create return null, which Mall takes as a sign to add no tab.
    if (m_products->empty() || !DLayer::init()) return false;
    ListHost place(this);
    place.size = size;
    m_list = addList<MallViewCell>(
        place, kRowSize, [this] { return m_products->count(); },
        [this](MallViewCell* cell, unsigned i) { showRow(cell, i); }, eng::FlyInStyle::OnEnter);
    m_list->setPositionX(kIndent);
    return true;
}

void MallView::onEnter() {
    shop()->listenOnScene(this, &MallView::updateMallView, "update malllist");
    models()->getItemModel()->listenOnScene(this, &MallView::updateMallView, "update itemNum");
    // The gifts of a VIP level leave the list once they are bought.
    if (m_type == kProductTypeVipPk)
        player()->listenOnScene(this, &MallView::updateMallView, "update useinfo");
    // The products may have changed while the page was off the scene, so they are read again on
    // entering.
    updateMallView();
    DLayer::onEnter();
}

void MallView::updateMallView() {
    shop()->getProductsInMallByType(m_type, m_products);
    m_list->reloadData();
    showLackingItem();
    m_list->updateContentOffset();
}

/// The player was sent here since he lacks it.
void MallView::showLackingItem() {
    constexpr int kRowsBelow = 3;
    const uint32_t itemId = shop()->getUnenoughItemID();
    // Cleared before any return, so the list jumps to the item once and later updates leave the
    // player's position alone.
    shop()->setUnenoughItemID(0);
    if (!itemId) return;
    auto sells = [itemId](const ProductInfo* product) {
        return uint32_t(product->getBaseInfo()->getItemId()) == itemId;
    };
    const int row = m_products->indexOf(m_products->find<ProductInfo>(sells));
    // Row 0 needs no scrolling, and a negative row means there is none to go to.
    if (row <= 0) return;
    const float height = m_list->getContentSize().height;
    // The offset is counted from the list's lower end. For row 5 and a content height of 3500 it
    // is (5 + 3) * 175 - 3500 = -2100.
    m_list->setContentOffset({0, std::trunc(float(row + kRowsBelow) * kRowSize.height - height)});
}

void MallView::showRow(MallViewCell* cell, unsigned index) {
    // Passed on when a row is shown, because Mall sets the delegate only after the page and its
    // list exist.
    cell->setDelegate(m_delegate);
    whenTapped(cell->getBuyButton(), this, &MallView::buyMenuCallback);
    cell->setProductInfo(m_products->at<ProductInfo>(index));
}

// --- buying ---

void MallView::buyMenuCallback(Object* sender) {
    auto button = eng::as<Node>(sender);
    const auto product = button ? eng::as<ProductInfo>(button->getUserObject()) : nullptr;
    // Keeps the id and not the product, so later steps look it up afresh and notice if it is gone
    // or its price has changed.
    m_chosenId = product ? uint32_t(product->getPId()) : 0;
    ask();
}

uint32_t MallView::price() const {
    const ProductInfo* chosen = shop()->getProductById(m_chosenId);
    return chosen ? chosen->getPrice() : 0;
}

// Also handed to askForPrice as a callback, so it takes no argument and works from m_chosenId
// alone. An unknown id, 0 included, ends it if the shop finds no such product.
void MallView::ask() {
    const ProductInfo* chosen = shop()->getProductById(m_chosenId);
    if (!chosen) return;
    if (!chosen->isCanBuy()) return postToGame("not enough vip level");
    if (lacksPoints(price())) return;
    askForPrice(this, tr("cost_tips3", price(), chosen->getBaseInfo()->getProductName()), &MallView::price,
                &MallView::ask, &MallView::onConfirm);
}

void MallView::onConfirm() {
    gameServer()->buyProduct(m_chosenId, 1, {this, &MallView::buyCallback});
}

void MallView::buyCallback(const Json::Value&, const Json::Value& answer) {
    // An answer that comes after the page has left the scene is ignored, as is a failed one.
    if (!succeeded(answer) || !isRunning()) return;
    tip("$mall_purchase");
    updateMallView();
}
