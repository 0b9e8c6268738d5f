local given = require "given"
local offers = require "offers"
local owned = require "owned"
local pay = require "pay"
local refuse = require "refuse"
local rewards = require "rewards"
local tables = require "tables"
local tasks = require "tasks"

local Mall = {}

-- Power and further battles have actions of their own.
local serviceType = 6

-- The member "vip_bag" has a bit for each VIP level whose gift is bought.
local function giftBit(level) return 2 ^ (level - 1) end

local function hasGift(player, level) return math.floor(player.user.vip_bag / giftBit(level)) % 2 == 1 end

local function isOnSaleFor(player, product)
    local level = product["required number"]
    if product.requirement == "vip" then return player.user.vip >= level and not hasGift(player, level) end
    if product.requirement == "num_less" then return owned.countItems(player, product.item) < product["required number"] end
    return product.type ~= serviceType
end

function Mall.get() return { products = offers.list() } end

function Mall.buy(player, a)
    local product, count = tables.row("data/mall/products", a.id), given.number(a.num, 1)
    if not product or not isOnSaleFor(player, product) then refuse "badRequest" end
    if product.requirement == "vip" then
        if count > 1 then refuse "badRequest" end
        player.user.vip_bag = player.user.vip_bag + giftBit(product["required number"])
    end
    local data = pay(player, {}, { points = offers.priceOf(product) * count })
    rewards.give(player, data, product.type, product.item, product.count * count)
    return tasks.count(player, data, "purchases")
end

function Mall.buyPow(player, a)
    local user, product = player.user, tables.row("data/mall/products", tables.constant("PRODUCT_POW"))
    local vip, count = tables.row("data/user/vips", user.vip), given.number(a.num, 1)
    if user.pow_times + count > (vip and vip["power purchases"] or 1) then refuse "badRequest" end
    user.pow, user.pow_times = user.pow + product.count * count, user.pow_times + count
    return pay(player, {}, { points = offers.priceOf(product) * count })
end

return Mall
