#pragma once

#include "model/ValueObjcet.h"
#include "utils/Json.h"

class ItemModel;

namespace item {

/// The tables may hold further ones.
enum ItemType : int32_t {
    kItemTypeNormal = 0,
    kItemTypeBox = 1,
    kItemTypeVipPk = 2,
    kItemTypeUsage = 3,
    kItemTypeReward = 4,
    kItemTypePrivilege = 5,
    kItemTypeSpecialPrivilege = 6,
    kItemTypePow = 8,
    kItemTypeFragment = 9,
    kItemTypeEndu = 11,
    kItemTypeRedPacket = 12,
    kItemTypeMaxPower = 13,
    kItemTypeMaxEndu = 14,
    kItemTypeGem = 15,
};

enum ItemGrade : int32_t {
    kItemGradeWhite,
    kItemGradeGreen,
    kItemGradeBlue,
    kItemGradePurple,
    kItemGradeRed
};

/// An item as the tables describe it.
class ItemBase : public ValueObjcet {
public:
    static ItemBase* create() { return eng::create<ItemBase>(); }
    void load(const TableRow& row);

    uint32_t getItemId() const { return m_itemId; }
    ItemType getItemType() const { return m_type; }
    const std::string& getItemName() const { return m_name; }
    const std::string& getItemDesc() const { return m_desc; }
    bool getCanBeUsed() const { return m_canBeUsed; }
    /// What one use consumes: a key, several of the item itself, or 0.
    uint32_t getUseItemId() const { return m_useItemId; }
    uint16_t getUseItemNum() const { return m_useItemNum; }
    uint32_t getOrderPriority() const { return m_orderPriority; }
    /// The number of the icon; for a fragment, the equipment that it makes.
    uint32_t getResID() const { return m_resId; }
    /// The page of the inventory.
    uint32_t getSheet() const { return m_sheet; }
    ItemGrade getItemGrade() const { return m_grade; }
    bool isNeedShowGradeColor() const { return m_grade != kItemGradeWhite; }
    /// It is listed in the inventory.
    bool getShow() const { return m_show; }
    uint32_t getLevelUnLock() const { return m_levelUnLock; }

private:
    std::string m_name, m_desc;
    uint32_t m_itemId = 0, m_useItemId = 0, m_orderPriority = 0, m_resId = 0, m_sheet = 0, m_levelUnLock = 0;
    ItemType m_type = kItemTypeNormal;
    ItemGrade m_grade = kItemGradeWhite;
    uint16_t m_useItemNum = 0;
    bool m_canBeUsed = false, m_show = false;
};

/// A stack of one item: the player's, which posts "update itemInfo", or one that is only shown.
class ItemInfo : public ValueObjcet {
public:
    static ItemInfo* create() { return eng::create<ItemInfo>(); }
    static ItemInfo* create(uint32_t itemId, uint32_t count);
    static ItemInfo* create(const ItemBase* base) { return create(base ? base->getItemId() : 0, 0); }

    uint32_t getItemId() const { return m_itemId; }
    uint32_t getNum() const { return m_num; }
    /// Null for an id that the tables lack; never for a stack of the player's.
    ItemBase* getBaseInfo() const { return m_base; }
    bool isItemForRename() const;

private:
    friend class ::ItemModel;

    uint32_t m_itemId = 0, m_num = 0;
    eng::Ref<ItemBase> m_base;
};

}  // namespace item
