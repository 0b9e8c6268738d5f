local offers = require "offers"
local pay = require "pay"
local refuse = require "refuse"
local tables = require "tables"

local Mall = {}

function Mall.buyPow(player, a)
    local user, product = player.user, tables.row("data/mall/products", tables.constant("PRODUCT_POW"))
    local vip, count = tables.row("data/user/vips", user.vip), tonumber(a.num) or 0
    if count < 1 or user.pow_times + count > (vip and vip["power purchases"] or 1) then refuse "badRequest" end
    user.pow, user.pow_times = user.pow + product.count * count, user.pow_times + count
    return pay(player, {}, { points = offers.priceOf(product) * count })
end

return Mall
