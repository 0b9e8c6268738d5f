local chance = require "chance"
local given = require "given"
local lists = require "lists"
local owned = require "owned"
local pay = require "pay"
local refuse = require "refuse"
local tables = require "tables"

local Wish = {}

local slots, tenfold, chanceOfAWished = 5, 10, 0.4
-- The ring has no place for a rarer one.
local rarestUnwished = 4

-- The warriors in the slots that are open to the player, 0 for none.
local function remember(player, wishes)
    if type(wishes) ~= "table" or #wishes > slots then refuse "badRequest" end
    player.wishes = {}
    for slot, wid in ipairs(wishes) do player.wishes[slot] = given.number(wid) end
    return player.wishes
end

function Wish.get(player) return { wish = player.wishes or {} } end

function Wish.changeWarrior(player, a) remember(player, a.wishes) end

local function unwished()
    local wids = {}
    for _, row in ipairs(tables.rows("data/warrior/warrior_handbook")) do
        if row.colour_grade <= rarestUnwished then table.insert(wids, row.warrior) end
    end
    return wids
end

-- Each wish brings one soul. The game takes the lanterns and adds the souls on its own.
function Wish.wish(player, a)
    local wished, won = remember(player, a.wishes), {}
    for _, wid in ipairs(wished) do
        if not lists.find(player.warriors, "wid", wid) then refuse "badRequest" end
    end
    local times = a.isTen == 1 and tenfold or 1
    local lanterns = times * tables.constant("WISH_SKY_LIGHT_NUM_PER_TIME")
    pay(player, {}, { items = { [tables.constant("ITEM_SKYLIGHT")] = lanterns } })
    for i = 1, times do
        local isWished = #wished > 0 and chance.hits(player, chanceOfAWished)
        won[i] = chance.pick(player, isWished and wished or unwished())
        owned.changeSouls(player, won[i], 1)
    end
    return { wishRes = won }
end

return Wish
