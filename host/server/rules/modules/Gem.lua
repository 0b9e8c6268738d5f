local chance = require "chance"
local given = require "given"
local lists = require "lists"
local owned = require "owned"
local pay = require "pay"
local places = require "places"
local refuse = require "refuse"
local tables = require "tables"

local Gem = {}

-- --- inlaid gems: `player.gems` holds the three of each position that ever had one ---

local slots = { { level = 30, key = "gemId1" }, { level = 40, key = "gemId2" }, { level = 50, key = "gemId3" } }

-- The member "gem" of an answer.
function Gem.tell(player) return player.gems or {} end

local function inlaysOf(player, position)
    return lists.find(Gem.tell(player), "posId", position.id) or
        lists.add(player, "gems", { posId = position.id, gemId1 = 0, gemId2 = 0, gemId3 = 0 })
end

local function rowOf(gemId) return tables.row("data/Gem_set/Gem_set", gemId) end

local function giveGems(player, data, gemId, count)
    owned.changeItems(player, gemId, count)
    lists.add(data, "items_change", { itemId = gemId, num = count })
end

-- The gem that was there returns to the bag.
function Gem.useGem(player, a)
    local position = lists.find(player.formations, "id", a.posId) or refuse "badRequest"
    local slot = slots[a.posGemId]
    if not slot or not rowOf(a.gemId) or not places.isOpen(player, position) then refuse "badRequest" end
    if player.user.lv < slot.level then refuse "ownLevelTooLow" end
    local data, inlays = pay(player, {}, { items = { [a.gemId] = 1 } }), inlaysOf(player, position)
    if inlays[slot.key] ~= 0 then giveGems(player, data, inlays[slot.key], 1) end
    inlays[slot.key] = a.gemId
    data.gem = { inlays }
    return data
end

-- --- composing: two alike become the next one ---

local needed, sure = 2, 100

local function nextOf(gemId) return rowOf(given.number(gemId) + 1) or refuse "badRequest" end

-- A failure costs one of the two, unless they were protected.
function Gem.compose(player, a)
    local made, costs = nextOf(a.gemId), {}
    if owned.countItems(player, a.gemId) < needed then refuse "tooFewItems" end
    if a.isProtect == 1 and made["protection items"] > 0 then
        costs[tables.constant("ITEM_PROTECTGEM")] = made["protection items"]
    end
    local isSuccess = chance.hits(player, made.chance / sure)
    if isSuccess then
        costs[a.gemId] = needed
    elseif a.isProtect ~= 1 then
        costs[a.gemId] = 1
    end
    local data = pay(player, { success = isSuccess and 1 or 0 }, { coins = made.silver, items = costs })
    if isSuccess then giveGems(player, data, made.id, 1) end
    return data
end

-- As many as there are gems and silver for.
function Gem.composes(player, a)
    local made = nextOf(a.gemId)
    if made.chance ~= sure then refuse "badRequest" end
    local count = math.floor(owned.countItems(player, a.gemId) / needed)
    if count == 0 then refuse "tooFewItems" end
    if made.silver > 0 then count = math.max(1, math.min(count, math.floor(player.user.coin / made.silver))) end
    local data = pay(player, {}, { coins = count * made.silver, items = { [a.gemId] = count * needed } })
    giveGems(player, data, made.id, count)
    return data
end

return Gem
