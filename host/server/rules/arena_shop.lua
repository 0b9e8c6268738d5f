-- The arena's shop. Each of its shelves holds one offer, and what is spent there opens more of them.
local chance = require "chance"
local lists = require "lists"
local pay = require "pay"
local refuse = require "refuse"
local rewards = require "rewards"
local tables = require "tables"

local shop = {}

-- What an offer costs: arena points or jade.
local score, jade = 1, 2
local item, equip, soul, coins = rewards.item, rewards.equip, rewards.soul, rewards.coins

-- Kind, id, count, and the price.
local shelves = {
    { { soul, 113, 5, score, 250 }, { soul, 107, 5, score, 400 }, { soul, 114, 5, score, 600 } },
    { { item, 2020, 1, score, 120 }, { item, 2020, 2, score, 230 } },
    { { coins, 0, 20000, jade, 40 }, { coins, 0, 60000, jade, 100 } },
    { { item, 2007, 10, score, 300 }, { item, 2005, 10, score, 350 }, { item, 2006, 10, score, 250 } },
    { { item, 2002, 1, jade, 30 }, { item, 2001, 2, jade, 50 } },
    { { equip, 1003, 1, score, 800 }, { equip, 1013, 1, score, 800 }, { equip, 1023, 1, score, 800 } },
    { { soul, 103, 5, score, 700 }, { soul, 108, 5, score, 700 } },
    { { item, 2015, 1, jade, 120 }, { item, 2016, 2, jade, 90 } },
    { { equip, 1004, 1, score, 2000 }, { equip, 1014, 1, score, 2000 } },
    { { soul, 110, 5, score, 1200 } },
}
local shelvesAtFirst = 5

-- Their ids are new each time: whoever still has a former offer before him must not be sold another one in its place.
local function draw(player, own)
    own.offers, own.drawnAt, own.draws = {}, front.time(), (own.draws or 0) + 1
    for number = 1, math.min(#shelves, shelvesAtFirst + own.level) do
        local kind, id, count, currency, price = unpack(chance.pick(player, shelves[number]))
        own.offers[number] = {
            cId = 100 * own.draws + number, type = kind, id = id, num = count, buyType = currency, cost = price,
            status = false,
        }
    end
    return own
end

local function of(player)
    player.arenaShop = player.arenaShop or draw(player, { level = 1, spent = 0 })
    local own = player.arenaShop
    local minutes = (front.time() - own.drawnAt) / 60
    return minutes < tables.constant("PVP_REFRESH_CD") and own or draw(player, own)
end

-- The member "chMall" of an answer.
function shop.tell(player, data)
    local own = of(player)
    data.chMall = { refresh_ts = own.drawnAt, lv = own.level, exp = own.spent, items = own.offers }
    return data
end

local function spend(player, own, price)
    if player.arenaScore < price then refuse "tooFewArenaPoints" end
    player.arenaScore, own.spent = player.arenaScore - price, own.spent + price
    while true do
        local needed = tables.row("data/pvp/shop_lv", own.level)[1]
        if needed < 0 or own.spent < needed then return end
        own.level = own.level + 1
    end
end

-- What the player has seen last, also when its time is over by now. The game takes the arena points on its own.
function shop.buy(player, id)
    local own, data = player.arenaShop or refuse "badRequest", {}
    local offer = lists.find(own.offers, "cId", id) or refuse "badRequest"
    if offer.status then refuse "alreadyTaken" end
    offer.status = true
    if offer.buyType == score then spend(player, own, offer.cost) else pay(player, data, { points = offer.cost }) end
    return shop.tell(player, rewards.give(player, data, offer.type, offer.id, offer.num))
end

local priceOfRefresh = 20

-- A bell calls for new offers, or else jade.
function shop.refresh(player)
    local bell = tables.constant("SHUAXINLING_ITEM")
    local hasBell = lists.find(player.items, "itemId", bell) ~= nil
    local data = pay(player, {}, hasBell and { items = { [bell] = 1 } } or { points = priceOfRefresh })
    draw(player, of(player))
    return shop.tell(player, data)
end

return shop
