/*
 * Loads the shop's products and finds them by product id, not by the item id that each also
 * carries.
 */
#include "model/MallModel.h"

void mall::ProductBase::load(const TableRow& row) {
    m_pId = row[0];
    m_type = row[1];
    m_itemId = row[2];
    m_resId = row[10];
}

bool MallModel::init() {
    loadRecords<mall::ProductBase>("data/mall/products", m_products);
    return Model::init();
}

mall::ProductBase* MallModel::getProductBaseByID(int productId) const {
    return m_products.get<mall::ProductBase>(productId);
}
