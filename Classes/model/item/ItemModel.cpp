/*
 * Loads the item tables and keeps the player's stacks in two containers, a map by id for lookup
 * and an array in display order. Both hold the same objects and must change together. A stack
 * enters them only with a known description, which is why sorting and filtering read it without a
 * check. Server data sets absolute amounts, while the add and take methods change them locally;
 * taking the last of an item removes its stack from both containers.
 */
#include "model/item/ItemModel.h"

#include <algorithm>
#include <tuple>

#include "core/Log.h"
#include "core/Values.h"
#include "managers/AnalyticsManager.h"
#include "managers/DataManager.h"
#include "managers/Shortcuts.h"
#include "model/ConfigModel.h"
#include "model/drop/DropModel.h"
#include "model/user/UserModel.h"
#include "network/HttpClient.h"
#include "utils/Saturate.h"

using namespace item;

namespace {

// The items whose tips name the amount that they restore.
constexpr uint32_t kPowerItem = 10021, kSmallPowerItem = 10149;
constexpr uint32_t kEnduranceItem = 10022, kSmallEnduranceItem = 10150;

// Tuples compare member by member, so grade decides before priority: grade 3 with priority 1
// precedes grade 2 with priority 9. The unique id settles ties, which gives sorting and single
// insertion the same order.
bool comesBefore(const ItemInfo* a, const ItemInfo* b) {
    auto rank = [](const ItemBase* base) {
        return std::tuple(base->getItemGrade(), base->getOrderPriority(), base->getItemId());
    };
    return rank(a->getBaseInfo()) > rank(b->getBaseInfo());
}

void reportChange(const ItemInfo* stack, uint32_t formerCount) {
    // Widened before subtracting, so that going from 5 to 3 gives -2 and does not wrap.
    int64_t change = int64_t(stack->getNum()) - formerCount;
    analytics()->changeItem(stack->getBaseInfo()->getItemName(), saturate<int>(change));
}

// Rebuilds a table entry in the JSON shape that parseDrop reads. An item with id 7 and count 3
// becomes an "item" member with "itemId" 7 and "num" 3; coins and points carry just their amount,
// and the id is ignored.
Json::Value asServerReward(const VipPkg::Entry& entry) {
    Json::Value reward;
    reward["type"] = entry.type;
    auto describe = [&](const char* member, const char* idName) {
        reward[member][idName] = entry.id;
        reward[member]["num"] = entry.count;
    };
    if (entry.type == drop::kDropTypeItem || entry.type == drop::kDropTypePkg) describe("item", "itemId");
    if (entry.type == drop::kDropTypeEquip) describe("equip", "eid");
    if (entry.type == drop::kDropTypeSoul) describe("soul", "wid");
    if (entry.type == drop::kDropTypeWarrior) describe("warrior", "wid");
    if (entry.type == drop::kDropTypePet) describe("pet", "petId");
    if (entry.type == drop::kDropTypeCoin) reward["coin"] = entry.count;
    if (entry.type == drop::kDropTypePoint) reward["point"] = entry.count;
    return reward;
}

}  // namespace

bool ItemModel::init() {
    loadRecords<ItemColorConfig>("data/item/item_color", m_colors);
    loadRecords<ItemBase>("data/item/items", m_bases);
    // Needs the item table loaded just above. Pages of unlisted items are included too.
    for (ItemBase* base : m_bases.each<ItemBase>()) m_sheets.insert(base->getSheet());
    loadVipPackages();
    loadRecords<ItemUnenoughInfo>("data/errorcode/item_unenough", m_unenoughInfos);
    return Model::init();
}

void ItemModel::loadVipPackages() {
    for (auto& row : CSVDecoder::create("data/item/vip_box")->getData()) {
        int32_t id = row[0].key();
        // A package spans several rows: the first creates it, and the others append to it in table
        // order.
        if (!m_packages.get(id)) m_packages.set(id, eng::create<VipPkg>());
        m_packages.get<VipPkg>(id)->entries.push_back({row[1], row[2], row[3]});
    }
}

// Only the player's stacks go; the tables stay, since init alone loads them.
void ItemModel::reset() {
    m_stackOfId.clear();
    m_stacks->clear();
    Model::reset();
}

uint32_t itemsHeld(uint32_t itemId) {
    return models()->getItemModel()->getItemNum(itemId);
}

// --- the tables ---

ItemBase* ItemModel::getItemBaseByID(uint32_t itemId) const {
    return m_bases.get<ItemBase>(int32_t(itemId));
}

std::string ItemModel::getItemName(uint32_t itemId) const {
    ItemBase* base = getItemBaseByID(itemId);
    return base ? base->getItemName() : "";
}

uint32_t ItemModel::getResIDByID(uint32_t itemId) const {
    if (auto base = getItemBaseByID(itemId)) return base->getResID();
    eng::logError("error item id: %d.", int(itemId));
    return 0;
}

eng::Color3 ItemModel::getItemColorByGrade(int grade) const {
    auto config = m_colors.get<ItemColorConfig>(grade);
    return config ? config->getColor() : eng::Color3{0, 0, 0};
}

ItemUnenoughInfo* ItemModel::getUnenoughInfo(uint32_t itemId) const {
    auto own = m_unenoughInfos.get<ItemUnenoughInfo>(int32_t(itemId));
    // The result is still null if the table has no row 0.
    return own ? own : m_unenoughInfos.get<ItemUnenoughInfo>(0);
}

eng::Array* ItemModel::getVipPkgInfo(uint32_t packageId) const {
    eng::Array* rewards = eng::Array::create();
    auto package = m_packages.get<VipPkg>(int32_t(packageId));
    if (!package) return rewards;
    for (auto& entry : package->entries) {
        Json::Value reward = asServerReward(entry);
        rewards->add(models()->getDropModel()->parseDrop(reward));
    }
    return rewards;
}

// --- the player's stacks ---

ItemInfo* ItemModel::getItemInfoByID(uint32_t itemId) const {
    auto found = m_stackOfId.find(itemId);
    return found == m_stackOfId.end() ? nullptr : found->second.get();
}

uint32_t ItemModel::getItemNum(uint32_t itemId) const {
    ItemInfo* stack = getItemInfoByID(itemId);
    return stack ? stack->getNum() : 0;
}

// Compares the object, not just the id: a stack made for display is not the player's even if the
// player holds the same item.
bool ItemModel::isMyItem(const ItemInfo* stack) const {
    return stack && getItemInfoByID(stack->getItemId()) == stack;
}

void ItemModel::getItemsBySheet(uint32_t sheet, eng::Array* stacks) const {
    if (!stacks) return;
    stacks->refill<ItemInfo>(m_stacks, [&](ItemInfo* stack) {
        return stack->getBaseInfo()->getSheet() == sheet && stack->getBaseInfo()->getShow();
    });
}

void ItemModel::getGemStoreItems(eng::Array* stacks) const {
    if (!stacks) return;
    stacks->refill<ItemInfo>(
        m_stacks, [](ItemInfo* stack) { return stack->getBaseInfo()->getItemType() == kItemTypeGem; });
}

uint32_t ItemModel::getAvailableEquipNum() const {
    return uint32_t(m_stacks->countIf<ItemInfo>([](ItemInfo* stack) {
        ItemBase* base = stack->getBaseInfo();
        // Counts kinds, not pieces: 50 fragments at 20 per use count once.
        return base->getItemType() == kItemTypeFragment && stack->getNum() >= base->getUseItemNum();
    }));
}

uint32_t ItemModel::getEnduranceItemNum() const {
    // The 64-bit sum of two amounts cannot wrap before it is capped.
    int64_t large = getItemNum(configUnsigned("Endurance_Dan"));
    return saturate(large + getItemNum(configUnsigned("Little_Endurance_Dan")));
}

// --- changes ---

ItemInfo* ItemModel::parseItem(JsonView item, ItemInfo* stack) {
    if (!stack) stack = ItemInfo::create();
    item["itemId"].to(stack->m_itemId);
    item["num"].to(stack->m_num);
    stack->m_base = getItemBaseByID(stack->m_itemId);
    if (stack->m_base) return stack;
    eng::logError("item info error");
    return nullptr;
}

void ItemModel::parseOneItem(JsonView item) {
    applyItem(item, true);
    postNotification("update itemNum");
}

void ItemModel::parseItems(JsonView items) {
    for (JsonView item : items) applyItem(item, false);
    // New stacks were appended at the end, so one sort here replaces a search for each stack's
    // place.
    m_stacks->sort<ItemInfo>(comesBefore);
    isSynced = true;
    postNotification("update itemList");
    postNotification("update itemNum");
}

/// Without `keepOrder` a new stack goes to the end, unannounced: the caller sorts and posts once.
void ItemModel::applyItem(JsonView item, bool keepOrder) {
    // The reference keeps the stack alive while listeners run and while it is removed below.
    eng::Ref<ItemInfo> owned = getItemInfoByID(item["itemId"]);
    // Must be read before parseItem, which writes the new amount into the same object.
    uint32_t formerCount = owned ? owned->getNum() : 0;
    ItemInfo* stack = parseItem(item, owned);
    if (!stack) return;
    stack->isSynced = true;
    if (owned) {
        stack->postNotification("update itemInfo");
        // Only a stack already held is dropped at 0; a new one that arrives with 0 stays as an
        // empty stack.
        if (stack->getNum() == 0) return removeStack(stack);
    } else if (keepOrder) {
        addItemInorder(stack);
        postNotification("update itemList");
    } else {
        m_stackOfId[stack->getItemId()] = stack;
        m_stacks->add(stack);
    }
    reportChange(stack, formerCount);
}

void ItemModel::addItemInorder(ItemInfo* stack) {
    // emplace both checks and registers: if the id is already present it inserts nothing, and the
    // array is left alone as well.
    if (!stack || !stack->getBaseInfo() || !m_stackOfId.emplace(stack->getItemId(), stack).second) return;
    m_stacks->insertBefore(stack, [&](ItemInfo* other) { return comesBefore(stack, other); });
}

void ItemModel::removeStack(ItemInfo* stack) {
    if (!isMyItem(stack)) return;
    // The array still holds a reference at this point, so the stack survives being erased from the
    // map.
    m_stackOfId.erase(stack->getItemId());
    // Whoever has just asked for the stack may go on using it.
    eng::Ref<ItemInfo> leaving = stack;
    m_stacks->remove(stack);
    eng::letGo(leaving);
    postNotification("update itemList");
}

void ItemModel::addItemNumByID(uint32_t itemId, uint32_t count) {
    if (!getItemBaseByID(itemId)) return eng::logError("error item id: %d.", int(itemId));
    // A missing stack is first placed with 0, so that the addition below is the same for old and
    // new stacks.
    if (!getItemInfoByID(itemId)) addItemInorder(ItemInfo::create(itemId, 0));
    ItemInfo* stack = getItemInfoByID(itemId);
    // Added in 64 bits and then capped, so a large sum does not wrap round to a small amount.
    stack->m_num = saturate(int64_t(stack->m_num) + count);
    stack->postNotification("update itemInfo");
    postNotification("update itemList");
    postNotification("update itemNum");
}

// An item without a key loses one per use. An item that is its own key loses the amount of a
// single use, whatever `uses` says. Otherwise both go: with 2 keys per use, 3 uses take 6 keys and
// 3 items.
void ItemModel::reduceItemNumByID(uint32_t itemId, uint32_t uses) {
    ItemInfo* stack = getItemInfoByID(itemId);
    uint32_t keyId = stack ? stack->getBaseInfo()->getUseItemId() : 0;
    if (keyId == 0) return take(itemId, uses);
    // Held in 64 bits so that the product with `uses` cannot overflow.
    uint64_t perUse = stack->getBaseInfo()->getUseItemNum();
    if (keyId == itemId) return take(itemId, perUse);
    take(keyId, perUse * uses);
    take(itemId, uses);
}

// For a negative change the unsigned subtraction yields the magnitude: -5 becomes 5. It also works
// for the lowest int64_t, which plain negation would overflow. A change of 0 goes through take,
// which still posts.
void ItemModel::changeItemNumByID(uint32_t itemId, int64_t change) {
    if (change > 0)
        addItemNumByID(itemId, saturate(change));
    else
        take(itemId, 0 - uint64_t(change));
}

void ItemModel::take(uint32_t itemId, uint64_t count) {
    eng::Ref<ItemInfo> stack = getItemInfoByID(itemId);
    if (!stack) return eng::log("item %u not found", itemId);
    // Takes at most what is there: 10 from a stack of 3 leaves 0.
    stack->m_num -= uint32_t(std::min<uint64_t>(count, stack->m_num));
    // Listeners of the stack learn of the new amount, even 0, before it leaves the containers.
    stack->postNotification("update itemInfo");
    if (stack->m_num == 0) removeStack(stack);
    postNotification("update itemNum");
}

// --- using ---

void ItemModel::useItem(ItemInfo* stack, uint32_t count) {
    ItemBase* base = stack ? stack->getBaseInfo() : nullptr;
    if (!base) return;
    if (player()->getUserLv() < base->getLevelUnLock()) return tip("ItemUseLimit");
    // If the item is its own key, as fragments may be, this compares the stack with its own amount
    // per use.
    if (uint32_t keyId = base->getUseItemId()) {
        ItemInfo* keys = getItemInfoByID(keyId);
        if (!keys || keys->getNum() < base->getUseItemNum())
            return postToGame("not enough items", eng::Integer::create(int32_t(keyId)));
    }
    // No amount changes here; the request alone is sent.
    gameServer()->useItem(stack->getItemId(), count, nullptr);
}

// The full-stars tip takes precedence over the stack. Without either there is no tip, but the
// notification is still posted.
void ItemModel::addPow(const ItemInfo* stack, bool forFullStars) {
    if (forFullStars) {
        tip("$quansanxingjiangli");
    } else if (stack) {
        uint32_t id = stack->getItemId();
        tip("$usetips_10021", id == kSmallPowerItem ? 5 : id == kPowerItem ? 20 : 0);
    }
    postNotification("add pow");
}

void ItemModel::addEndu(const ItemInfo* stack) {
    uint32_t id = stack ? stack->getItemId() : 0;
    // A null stack or another item gives the amount 0.
    tip("$usetips_10022", id == kSmallEnduranceItem ? 2 : id == kEnduranceItem ? 20 : 0);
    postNotification("add endu");
}

void ItemModel::upperMaxPower() {
    tip("$usetips_10326");
    postNotification("add pow");
}

void ItemModel::upperMaxEndu() {
    tip("$usetips_10327");
    postNotification("add endu");
}
