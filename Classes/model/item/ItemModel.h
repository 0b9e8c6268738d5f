#pragma once

#include <set>
#include <unordered_map>

#include "model/Model.h"
#include "model/item/ItemInfo.h"
#include "model/item/ItemTables.h"

/// The items: what the tables say and what the player has.
///
/// Posts "update itemList" when a stack comes or goes, "update itemNum" when any amount has changed, and
/// after a use "add pow", "add endu" and "available equip".
class ItemModel : public Model {
public:
    bool init() override;
    void reset() override;

    // --- the tables ---
    /// Null for an unknown item.
    item::ItemBase* getItemBaseByID(uint32_t itemId) const;
    /// Empty for an unknown item.
    std::string getItemName(uint32_t itemId) const;
    /// The number of the item's icon, 0 for an unknown item.
    uint32_t getResIDByID(uint32_t itemId) const;
    /// Black for an unknown grade.
    eng::Color3 getItemColorByGrade(int grade) const;
    /// The pages of the inventory.
    const std::set<uint32_t>& getSheets() const { return m_sheets; }
    /// The item's own row, or else that of id 0.
    item::ItemUnenoughInfo* getUnenoughInfo(uint32_t itemId) const;
    /// The contents of a package as drop::Drop.
    eng::Array* getVipPkgInfo(uint32_t packageId) const;

    // --- the player's stacks ---
    /// By grade, order priority and id, each from the highest.
    eng::Array* getItemInfoVec() const { return m_stacks; }
    /// Null when the player has none; a stack may also be empty.
    item::ItemInfo* getItemInfoByID(uint32_t itemId) const;
    /// The amount held, 0 for none.
    uint32_t getItemNum(uint32_t itemId) const;
    bool isMyItem(const item::ItemInfo* stack) const;
    /// Fills the array with the stacks that are listed on a page.
    void getItemsBySheet(uint32_t sheet, eng::Array* stacks) const;
    void getGemStoreItems(eng::Array* stacks) const;
    /// How many kinds of fragments suffice for a piece of equipment.
    uint32_t getAvailableEquipNum() const;
    uint32_t getEnduranceItemNum() const;

    // --- changes ---
    /// Fills the stack, or a new one, without making it the player's. Null for an unknown item.
    item::ItemInfo* parseItem(JsonView item, item::ItemInfo* stack = nullptr);
    /// Sets the amount held.
    void parseOneItem(JsonView item);
    /// Stacks that it does not name stay.
    void parseItems(JsonView items);
    void addItemInorder(item::ItemInfo* stack);
    void addItemNumByID(uint32_t itemId, uint32_t count);
    /// Takes what so many uses consume, keys included. A fragment takes one use's worth.
    void reduceItemNumByID(uint32_t itemId, uint32_t uses);
    /// Adds or takes exactly that many of that item.
    void changeItemNumByID(uint32_t itemId, int64_t change);

    // --- using ---
    /// Asks the server, unless the player's level or keys do not suffice.
    void useItem(item::ItemInfo* stack, uint32_t count);
    void useItem(uint32_t itemId) { useItem(getItemInfoByID(itemId), 1); }
    // These tell the player what a confirmed use has brought.
    void addPow(const item::ItemInfo* stack, bool forFullStars);
    void addEndu(const item::ItemInfo* stack);
    void upperMaxPower();
    void upperMaxEndu();

private:
    void loadVipPackages();
    void applyItem(JsonView item, bool keepOrder);
    void take(uint32_t itemId, uint64_t count);
    void removeStack(item::ItemInfo* stack);

    eng::Dictionary m_bases, m_packages, m_unenoughInfos, m_colors;
    std::set<uint32_t> m_sheets;
    eng::Ref<eng::Array> m_stacks = eng::Ref<eng::Array>::adopt(new eng::Array);
    std::unordered_map<uint32_t, eng::Ref<item::ItemInfo>> m_stackOfId;
};

/// The amount that the player holds of an item, 0 for none.
uint32_t itemsHeld(uint32_t itemId);
