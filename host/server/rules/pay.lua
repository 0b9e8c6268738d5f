-- `pay(player, data, { coins = 500, points = 10, power = 6, endurance = 2, chi = 30, items = { [2004] = 1 },
-- souls = { [103] = 20 } })` takes all that from the player and tells the game, or refuses the request.
local lists = require "lists"
local owned = require "owned"
local refuse = require "refuse"
local tell = require "tell"

local amounts = {
    { cost = "coins", member = "coin", lack = "tooFewCoins" },
    { cost = "points", member = "point", lack = "tooFewPoints" },
    { cost = "power", member = "pow", lack = "tooLittlePower" },
    { cost = "endurance", member = "endurance", lack = "tooLittleEndurance" },
}

local function check(held, cost, lack)
    if cost < 0 then refuse "badRequest" end
    if held < cost then refuse(lack) end
end

return function(player, data, costs)
    for _, amount in ipairs(amounts) do
        local cost = costs[amount.cost]
        if cost then
            check(player.user[amount.member], cost, amount.lack)
            player.user[amount.member] = player.user[amount.member] - cost
            tell.user(player, data)
        end
    end
    for id, count in pairs(costs.items or {}) do
        check(owned.countItems(player, id), count, "tooFewItems")
        owned.changeItems(player, id, -count)
        lists.add(data, "items_change", { itemId = id, num = -count })
    end
    for wid, count in pairs(costs.souls or {}) do
        check(owned.countSouls(player, wid), count, "tooFewSouls")
        lists.add(data, "souls", lists.copy(owned.changeSouls(player, wid, -count)))
    end
    if costs.chi then
        check(player.chiNum, costs.chi, "tooFewItems")
        player.chiNum = player.chiNum - costs.chi
        data.chiNum = player.chiNum
    end
    return data
end
