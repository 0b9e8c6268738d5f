-- The encounters that wait, and the choices of each, which end it.
local encounters = require "encounters"
local experience = require "experience"
local fight = require "battle.fight"
local pay = require "pay"
local rewards = require "rewards"
local sides = require "battle.sides"
local tables = require "tables"

local Wonder = {}

local doublingPrice, boughtChestFactor, bossEndurance, bossCoinsPerLevel = 10, 3, 2, 300
local scene, robber = 1, 201

function Wonder.get(player) return { encounters = encounters.waiting(player) } end

-- Returns the answer's data, and how many times the gift is given.
local function payForDouble(player, a)
    if a.double ~= 1 then return {}, 1 end
    return pay(player, {}, { points = doublingPrice }), 2
end

local function giveProduct(player, data, encounter, times)
    local product = tables.row("data/mall/products", encounter.product.id)
    return rewards.give(player, data, product.type, product.item, product.count * times)
end

local function buy(player, encounter, times)
    return giveProduct(player, pay(player, {}, { points = encounter.product.unit_price }), encounter, times)
end

function Wonder.superior(player, a)
    local encounter = encounters.take(player, a.id, encounters.expert)
    local data, times = payForDouble(player, a)
    return experience.gain(player, data, encounter.exp * times)
end

function Wonder.treasure(player, a)
    local item = encounters.take(player, a.id, encounters.scroll).item
    local data, times = payForDouble(player, a)
    return rewards.give(player, data, rewards.item, item.itemId, item.num * times)
end

function Wonder.trader(player, a)
    local encounter = encounters.take(player, a.id, encounters.trader)
    if a.buy == 1 then return buy(player, encounter, 1) end
end

-- Who is not hired leaves a soul as a keepsake.
function Wonder.warrior(player, a)
    local encounter = encounters.take(player, a.id, encounters.warrior)
    if a.buy == 1 then return buy(player, encounter, 1) end
    return rewards.give(player, {}, rewards.soul, tables.row("data/mall/products", encounter.product.id).item)
end

function Wonder.box(player, a)
    local encounter = encounters.take(player, a.id, encounters.chest)
    return a.buy == 1 and buy(player, encounter, boughtChestFactor) or giveProduct(player, {}, encounter, 1)
end

-- "gg" walks past, which the game is told with an empty record.
function Wonder.fight(player, a)
    local item = encounters.take(player, a.id, encounters.robbers).item
    if a.gg == 1 then return {}, "" end
    local robbers = sides.ofMonsters { leader = robber, follower = robber, level = player.user.lv }
    local stars, record = fight(player, sides.ofPlayer(player), robbers, scene)
    return stars > 0 and rewards.give(player, {}, rewards.item, item.itemId, item.num) or {}, record
end

-- The game takes the endurance off on its own.
function Wonder.boss(player, a)
    local encounter = encounters.take(player, a.id, encounters.boss)
    pay(player, {}, { endurance = bossEndurance })
    local boss = sides.ofMonsters { leader = encounter.bossWarriorId, level = encounter.bossLevel, isBoss = true }
    local stars, record = fight(player, sides.ofPlayer(player), boss, scene)
    local data = { useEndu = -bossEndurance }
    if stars > 0 then rewards.give(player, data, rewards.coins, nil, bossCoinsPerLevel * encounter.bossLevel) end
    return data, record
end

return Wonder
