local festival = require "festival"
local gifts = require "gifts"
local given = require "given"
local lists = require "lists"
local offers = require "offers"
local pay = require "pay"
local prizes = require "prizes"
local refuse = require "refuse"
local rewards = require "rewards"
local tables = require "tables"
local tasks = require "tasks"
local tell = require "tell"

local Activity = {}

local pointsForSharing = 10

-- The game shows no popup for this reward, so it is told as the player's new amount.
function Activity.share(player)
    player.today.shares = (player.today.shares or 0) + 1
    if player.today.shares > tables.constant("MAX_SHARE_TIMES") then refuse "badRequest" end
    player.user.point = player.user.point + pointsForSharing
    return tell.user(player, {})
end

function Activity.get(player) return { activities = { festival.soulExchange(player) } } end

function Activity.getSpecial() return festival.special() end

function Activity.exchangeSouls(player, a)
    local offer = lists.find(festival.offers, "wid", a.wid) or refuse "badRequest"
    if (player.soulPoints or 0) < offer.price then refuse "tooFewItems" end
    local data = festival.changeSoulPoints(player, {}, -offer.price)
    return rewards.give(player, data, rewards.soul, offer.wid, offer.souls)
end

-- What smelting leaves behind buys equipment.
local ironEssence, treasureEssence = 11005, 10570
local smelters = {
    { equip = 1013, item = ironEssence, price = 24 }, { equip = 1006, item = ironEssence, price = 60 },
    { equip = 1103, item = treasureEssence, price = 24 }, { equip = 1104, item = treasureEssence, price = 60 },
}

function Activity.getSmelters() return { offers = smelters } end

function Activity.exchangeEssence(player, a)
    local offer = lists.find(smelters, "equip", a.equip) or refuse "badRequest"
    return rewards.give(player, pay(player, {}, { items = { [offer.item] = offer.price } }), rewards.equip, offer.equip)
end

function Activity.getLoginAward(player) return { loginAward = gifts.firstDays(player) } end

function Activity.loginAward(player, a) return gifts.takeFirstDay(player, {}, given.number(a.id)) end

function Activity.getSignIn(player) return { signin = gifts.calendar(player) } end

function Activity.signIn(player)
    return tasks.count(player, gifts.signIn(player, { signIn = gifts.calendar(player) }), "signIns")
end

function Activity.onlineGift(player) return gifts.takeOnline(player, { onlineGift = gifts.online(player) }) end

function Activity.getAward(player) return { award = prizes.state(player) } end

function Activity.tLoginAward(player, a) return prizes.draw(player, {}, prizes.forDays, a.d) end

local function isInPacket(packetId, productId)
    for _, row in ipairs(tables.rows("data/mall/200bonus")) do
        if row["red packet"] == packetId and row.product == productId then return true end
    end
end

-- One of the packet's products for the packet and its price.
function Activity.twoHundredBonus(player, a)
    if not isInPacket(a.id, a.mallId) then refuse "badRequest" end
    -- The game takes the packet on its own.
    pay(player, {}, { items = { [a.id] = 1 } })
    local product = tables.row("data/mall/products", a.mallId)
    local data = pay(player, {}, { points = offers.priceOf(product) })
    return rewards.give(player, data, product.type, product.item, product.count)
end

function Activity.lvUpAward(player, a) return prizes.draw(player, {}, prizes.forLevel, a.lv) end

return Activity
