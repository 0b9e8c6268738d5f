#pragma once

#include "model/Model.h"
#include "model/mall/Product.h"

/// The shop: its table of products and what the server sells of them. Posts "update malllist".
/// A look-up that finds nothing gives null.
class MallModel : public Model {
public:
    bool init() override;
    void reset() override;
    /// Asks for what is sold unless that is known.
    void syncFromServer();

    /// A product that is listed already keeps its place.
    void parseProducts(JsonView products);

    mall::ProductBase* getProductBaseByID(int productId) const;
    mall::ProductInfo* getProductById(uint32_t productId) const;
    /// The product must be on sale.
    uint32_t getProductPriceById(uint32_t productId) const;
    /// Also finds a product that the shop does not show.
    mall::ProductInfo* getProductByItemId(uint32_t itemId) const;
    bool isItemInMall(uint32_t itemId) const;
    /// Fills the array with what a tab of the shop shows, in the server's order.
    void getProductsInMallByType(mall::ProductType type, eng::Array* products) const;
    /// The product ids of a red packet, as eng::Integer.
    eng::Array* getRedPacketListById(uint32_t packetId) const;

    /// The item that the player lacks and is about to be offered; 0 for none.
    uint32_t getUnenoughItemID() const { return m_unenoughItemId; }
    void setUnenoughItemID(uint32_t itemId) { m_unenoughItemId = itemId; }

private:
    void loadRedPackets();

    eng::Dictionary m_bases, m_redPackets;
    eng::Array m_products;
    uint32_t m_unenoughItemId = 0;
};

MallModel* shop();
