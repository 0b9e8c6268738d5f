/*
 * Applies item answers to the item model and reports them to analytics. Data rows set or change
 * the item counts, while using an item also brings its effect, its drops and its cost. All state
 * lives in the shared models.
 */
#include "managers/AnalyticsManager.h"
#include "model/ConfigModel.h"
#include "model/guild/GuildModel.h"
#include "model/guildboss/GuildBossModel.h"
#include "model/item/ItemModel.h"
#include "model/user/UserModel.h"
#include "network/HttpClient.h"
#include "network/answers/Answers.h"

using namespace answers;

namespace {

void itemChange(JsonView change) {
    ItemModel* items = models()->getItemModel();
    uint32_t id = change["itemId"];
    int count = change["num"];
    items->changeItemNumByID(id, count);
    // The info is looked up after the change, so the name is asked only for an item that the model
    // still finds.
    if (items->getItemInfoByID(id)) analytics()->changeItem(items->getItemName(id), count);
}

void itemsChange(JsonView changes) {
    for (JsonView change : changes) itemChange(change);
}

void takeEffect(const item::ItemBase* used) {
    ItemModel* items = models()->getItemModel();
    switch (used->getItemType()) {
        case item::kItemTypePrivilege:
            // The held privileges are reset before the server is asked for them again.
            models()->getUserModel()->resetPrivileges();
            return gameServer()->userPrivileges();
        case item::kItemTypePow:
            return items->addPow(item::ItemInfo::create(used), false);
        case item::kItemTypeEndu:
            return items->addEndu(item::ItemInfo::create(used));
        case item::kItemTypeMaxPower:
            return items->upperMaxPower();
        case item::kItemTypeMaxEndu:
            return items->upperMaxEndu();
        default:
            return;
    }
}

/// The lists of his guild have the player's former name.
void outdateName() {
    guilds()->reset();
    guildBoss()->outdate();
}

void useItem(JsonView request, JsonView data) {
    ItemModel* items = models()->getItemModel();
    // The id comes from the request, the number of uses from the answer; without `useNum` one use
    // counts.
    uint32_t id = request["id"], uses = data["useNum"].value(1u);
    item::ItemBase* used = items->getItemBaseByID(id);
    if (used) takeEffect(used);
    if (id == configUnsigned("ITEM_CHANGE_NAME")) outdateName();
    showDrops(request);
    if (used) analytics()->useItem(used->getItemName(), int(uses));
    items->reduceItemNumByID(id, uses);
    // Posted last, so that listeners find the reduced count.
    items->postNotification("available equip");
}

const Rows rows{
    onData("item", &ItemModel::parseOneItem), onData("items", &ItemModel::parseItems),
    onData("item_change", itemChange),        onData("items_change", itemsChange),
    onRequest("Item_useItem", useItem),
};

}  // namespace
