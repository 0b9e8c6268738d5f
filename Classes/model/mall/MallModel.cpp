/*
 * Joins the product records of the table with the offers that the server sends. init loads the
 * records and the red packets; parseProducts then pairs each offer with its record by id, and
 * until it has run the searches find nothing. An offer without a record is never added, and so the
 * searches use getBaseInfo without a test for null. reset drops the offers and keeps what came
 * from the tables.
 */
#include "model/mall/MallModel.h"

#include "core/Log.h"
#include "core/Values.h"
#include "managers/DataManager.h"
#include "model/user/UserModel.h"
#include "network/HttpClient.h"

using namespace mall;

namespace {

/// A VIP gift bag is offered until it is bought; the highest ones only from the level below theirs.
bool isOffered(const ProductBase* product) {
    constexpr int kFirstSecretVipLevel = 10;
    if (!product->getIfLook()) return false;
    // Other products need nothing more than to be marked for show.
    if (!product->requiresVip()) return true;
    int level = product->getReqNum();
    if (player()->hasBoughtVipBag(level)) return false;
    // A bag of level 12 appears from VIP level 11, as 11 + 1 >= 12; one of level 9 appears at
    // every level.
    return level < kFirstSecretVipLevel || player()->getVipLevel() + 1 >= level;
}

bool sells(const ProductInfo* product, uint32_t itemId) {
    return uint32_t(product->getBaseInfo()->getItemId()) == itemId;
}

}  // namespace

MallModel* shop() {
    return models()->getMallModel();
}

bool MallModel::init() {
    loadRecords<ProductBase>("data/mall/products", m_bases);
    loadRedPackets();
    return Model::init();
}

/// A packet is a run of rows; an id that comes again later starts anew.
void MallModel::loadRedPackets() {
    // Null until the first row, which therefore opens a packet even if its id equals the initial
    // 0. Rows with the ids 1, 1, 2 make two arrays, of two entries and one.
    eng::Array* products = nullptr;
    int32_t packetId = 0;
    for (auto& row : CSVDecoder::create("data/mall/200bonus")->getData()) {
        if (!products || row[0].key() != packetId) {
            packetId = row[0].key();
            products = eng::Array::create();
            // The array is entered while empty; the rows that follow are added through the
            // pointer.
            m_redPackets.set(packetId, products);
        }
        products->add(eng::Integer::create(row[1]));
    }
}

void MallModel::reset() {
    m_products.clear();
    Model::reset();
}

void MallModel::syncFromServer() {
    // Asks until the first answer has set isSynced; after that, calls send nothing.
    if (!isSynced) gameServer()->getProducts();
}

void MallModel::parseProducts(JsonView products) {
    for (JsonView offer : products) {
        uint32_t id = offer["id"];
        ProductBase* base = getProductBaseByID(int(id));
        // One unknown id is logged and skipped, and the other offers are still taken.
        if (!base) {
            eng::logError("%s, %d", "error product!!", int(id));
            continue;
        }
        // A known product is loaded anew in place, so a repeated answer makes no duplicates and
        // pointers to it stay good.
        ProductInfo* product = getProductById(id);
        if (!product) m_products.add(product = ProductInfo::create());
        product->load(offer, base);
    }
    isSynced = true;
    postNotification("update malllist");
}

ProductBase* MallModel::getProductBaseByID(int productId) const {
    return m_bases.get<ProductBase>(productId);
}

ProductInfo* MallModel::getProductById(uint32_t productId) const {
    return m_products.find<ProductInfo>(
        [&](ProductInfo* product) { return uint32_t(product->getPId()) == productId; });
}

uint32_t MallModel::getProductPriceById(uint32_t productId) const {
    ProductInfo* product = getProductById(productId);
    // A product that has no offer gets the price 0.
    return eng::check(product, "the product is not on sale") ? product->getPrice() : 0;
}

ProductInfo* MallModel::getProductByItemId(uint32_t itemId) const {
    return m_products.find<ProductInfo>([&](ProductInfo* product) { return sells(product, itemId); });
}

// Stricter than getProductByItemId, which also finds products that are not marked for show.
// Neither looks at the VIP rules of isOffered.
bool MallModel::isItemInMall(uint32_t itemId) const {
    return m_products.find<ProductInfo>(
        [&](ProductInfo* product) { return product->getBaseInfo()->getIfLook() && sells(product, itemId); });
}

void MallModel::getProductsInMallByType(ProductType type, eng::Array* products) const {
    if (!products) return;
    // The caller's array is filled by the state of this moment, so after a bag is bought or the
    // VIP level rises it has to be asked for again.
    products->refill<ProductInfo>(&m_products, [&](ProductInfo* product) {
        return uint32_t(product->getBaseInfo()->getType()) == type && isOffered(product->getBaseInfo());
    });
}

eng::Array* MallModel::getRedPacketListById(uint32_t packetId) const {
    return m_redPackets.get<eng::Array>(int32_t(packetId));
}
