/*
 * Turns rows of the product table and the server's list of goods into records, and answers how
 * many the player holds and whether a requirement is met. A `ProductInfo` leans on its
 * `ProductBase` for type, item and requirement, adding the server's price and a description looked
 * up once, while loading.
 */
#include "model/mall/Product.h"

#include "managers/DataManager.h"
#include "model/avatar/AvatarModel.h"
#include "model/equip/EquipModel.h"
#include "model/item/ItemModel.h"
#include "model/user/UserModel.h"

namespace mall {

namespace {

std::string textOf(const auto* record, auto getter) {
    return record ? (record->*getter)() : "";
}

std::string describe(const ProductBase& product) {
    uint32_t id = product.getItemId();
    switch (product.getType()) {
        case kProductTypeItem:
        case kProductTypeVipPk:
            return textOf(models()->getItemModel()->getItemBaseByID(id), &item::ItemBase::getItemDesc);
        case kProductTypeEquip:
            return textOf(equips()->getEquipBaseInfoByID(id), &equip::EquipBaseInfo::getEquipDesc);
        case kProductTypeDress:
            return textOf(models()->getAvatarModel()->getAvatarBaseInfoById(id),
                          &avatar::AvatarBaseInfo::getDesc);
        default:
            return "";
    }
}

}  // namespace

void ProductBase::load(const TableRow& row) {
    m_pId = row[0];
    m_type = row[1];
    m_itemId = row[2];
    m_name = row[3].text();
    m_num = row[4];
    m_reqDesc = row[5].text();
    m_reqNum = row[6];
    m_ifLook = row[7] == "1";
    m_oldPrice = row[8];
    m_ifTime = row[9] == "1";
    m_resId = row[10];
}

void ProductInfo::load(JsonView product, ProductBase* base) {
    // `base` must not be null, and the item, equipment and dress tables must be there already,
    // since `describe` reads them now and its text is kept.
    m_base = base;
    m_price = product["unit_price"];
    m_payType = product["pay_type"].value<int>(kProductPayTypePoint);
    m_desc = describe(*base);
}

uint32_t ProductInfo::getNum() const {
    if (!m_base) return 0;
    switch (m_base->getType()) {
        case kProductTypeItem:
        case kProductTypeVipPk:
            return itemsHeld(m_base->getItemId());
        case kProductTypeDress:
            return models()->getAvatarModel()->getAvatarInfoById(m_base->getItemId()) ? 1 : 0;
        default:
            return 0;
    }
}

bool ProductInfo::isCanBuy() const {
    if (!m_base) return false;
    if (m_base->requiresVip()) return player()->getVipLevel() >= m_base->getReqNum();
    // The cast keeps the comparison signed. Goods that `getNum` does not count give 0 here, so a
    // limit of 1 lets them through, while a dress already owned (1 < 1) is refused.
    if (m_base->getReqDesc() == "num_less") return int64_t(getNum()) < m_base->getReqNum();
    return true;
}

}  // namespace mall
