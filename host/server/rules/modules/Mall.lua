local given = require "given"
local offers = require "offers"
local owned = require "owned"
local pay = require "pay"
local refuse = require "refuse"
local rewards = require "rewards"
local tables = require "tables"

local Mall = {}

-- Power and further battles have actions of their own.
local serviceType = 6

local function isOnSaleFor(player, product)
    if product.requirement == "vip" then return player.user.vip >= product["required number"] end
    if product.requirement == "num_less" then return owned.countItems(player, product.item) < product["required number"] end
    return product.type ~= serviceType
end

function Mall.get() return { products = offers.list() } end

function Mall.buy(player, a)
    local product, count = tables.row("data/mall/products", a.id), given.number(a.num, 1)
    if not product or not isOnSaleFor(player, product) then refuse "badRequest" end
    local data = pay(player, {}, { points = offers.priceOf(product) * count })
    return rewards.give(player, data, product.type, product.item, product.count * count)
end

function Mall.buyPow(player, a)
    local user, product = player.user, tables.row("data/mall/products", tables.constant("PRODUCT_POW"))
    local vip, count = tables.row("data/user/vips", user.vip), given.number(a.num, 1)
    if user.pow_times + count > (vip and vip["power purchases"] or 1) then refuse "badRequest" end
    user.pow, user.pow_times = user.pow + product.count * count, user.pow_times + count
    return pay(player, {}, { points = offers.priceOf(product) * count })
end

return Mall
