local days = require "days"
local given = require "given"
local lists = require "lists"
local pay = require "pay"
local refuse = require "refuse"
local rewards = require "rewards"
local tables = require "tables"
local tell = require "tell"

local Item = {}

local types = {
    chest = 1, package = 2, usage = 3, privilege = 5, power = 8, fragment = 9, endurance = 11, powerLimit = 13,
    enduranceLimit = 14,
}

-- What chests hold, in turn.
local chestContents = {
    plain = {
        { rewards.coins, 0, 2000 }, { rewards.item, 2005, 3 }, { rewards.item, 2006, 5 },
        { rewards.item, tables.constant("ITEM_ALCHEMY"), 100 },
    },
    fine = { { rewards.points, 0, 60 }, { rewards.equip, 1002, 1 }, { rewards.equip, 1012, 1 } },
}

-- By type: what one use of the item does.
local effects = {}

effects[types.chest] = function(player, data, item)
    local contents = item.grade >= 3 and chestContents.fine or chestContents.plain
    player.chestsOpened = (player.chestsOpened or 0) + 1
    rewards.give(player, data, unpack(contents[player.chestsOpened % #contents + 1]))
end

effects[types.package] = function(player, data, item)
    for _, row in ipairs(tables.rows("data/item/vip_box")) do
        if row.package == item.id then rewards.give(player, data, row["reward type"], row.id, row.count) end
    end
end

effects[types.usage] = function(player, _, item, a)
    if item.id ~= tables.constant("ITEM_CHANGE_NAME") then return end
    player.user.name = given.text(a.newName)
end

-- The marquee tells of it.
local passIsValid = 12

effects[types.privilege] = function(player, data)
    local id = tables.rows("data/privilege/privileges")[1][0]
    local privilege = lists.find(player.privileges, "id", id) or lists.add(player, "privileges", { id = id, endTs = 0 })
    privilege.endTs = math.max(privilege.endTs, front.time()) + days.length
    data.notice = { type = passIsValid }
end

effects[types.power] = function(player) player.user.pow = player.user.pow + 20 end

effects[types.endurance] = function(player, _, item)
    player.user.endurance = player.user.endurance + (item.id == tables.constant("Little_Endurance_Dan") and 2 or 20)
end

effects[types.fragment] = function(player, data, item) rewards.give(player, data, rewards.equip, item.picture) end

local function raiser(member, most)
    return function(player)
        if player.user[member] >= tables.constant(most) then refuse "badRequest" end
        player.user[member] = player.user[member] + 1
    end
end
effects[types.powerLimit] = raiser("powerPillCost", "LIMIT_MAX_NUM1")
effects[types.enduranceLimit] = raiser("enduPillCost", "LIMIT_MAX_NUM2")

-- The item itself and its keys; a fragment is its own key.
local function costOf(item, uses)
    local items = { [item.id] = uses }
    if item["use item"] ~= 0 then items[item["use item"]] = item["use count"] * uses end
    return { items = items }
end

function Item.useItem(player, a)
    local item = tables.row("data/item/items", a.id)
    local effect = item and item["can be used"] == 1 and effects[item.type] or refuse "badRequest"
    local uses = item.type == types.fragment and 1 or given.number(a.num, 1)
    if player.user.lv < item.level then refuse "badRequest" end
    -- The game takes what was used on its own.
    pay(player, {}, costOf(item, uses))
    local data = { useNum = uses }
    for _ = 1, uses do effect(player, data, item, a) end
    return tell.user(player, data)
end

return Item
