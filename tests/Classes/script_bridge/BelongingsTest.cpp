/*
 * Checks that scripts and C++ work on the same player data: C++ grants coins and an item drop from
 * JSON, a script spends and reads them through the model classes, and C++ then reads the item
 * count back.
 */
#include "common/Scripts.h"
#include "model/item/ItemModel.h"
#include "script_bridge/LuaModules.h"
#include "support/ModelTest.h"

using namespace testing;

using BelongingsInScriptsTest = ModelTest;

TEST_F(BelongingsInScriptsTest, ScriptsShareThePlayersItemsAndRewards) {
    // 5e9 is more than 32 bits can hold, so after the script takes one coin all the digits of
    // 4999999999 must survive.
    int uuid = give(R"({"user":{"coin":5e9},"drop":{"type":1,"item":{"itemId":2004,"num":3}}})");
    Scripts scripts;
    luaopen_ZELK(scripts.state());
    auto printed = scripts.run("local uuid = " + std::to_string(uuid) + R"(
        local data = DataManager:sharedDataManager()
        local user = data:getUserModel():getUserInfo()
        user:changeCoins(-1, 0)
        print(user:getCoins())
        local reward = data:getDropModel():getDropArray(uuid, true):first()
        print(reward:getType() == kDropTypeItem and reward:getItem():getBaseInfo():getItemName())
        print(data:getDropModel():getDropCount(Drop:create(ItemInfo:create(2001, 4))))
        print(Drop:create(kDropTypeCoin, 0, 9):getCoin())
        data:getItemModel():changeItemNumByID(2004, -2)
        data:getConfigModel():loadGameConfig({{"A", "b"}, 7})
        print(data:getConfigModel():getConfigByKey("A"):get()))");
    EXPECT_THAT(printed, IsSupersetOf({"4999999999", "Bronze Key", "4", "9", "b"}));
    // 3 given less the 2 that the script took leaves 1.
    EXPECT_EQ(itemsHeld(2004), 1u);
}
