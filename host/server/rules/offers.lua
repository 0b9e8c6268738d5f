-- What the shop asks for its products.
local tables = require "tables"

local offers = {}

local usualPrice = 20
local pricesByType = { [2] = 100, [3] = 80, [4] = 40, [5] = 60, [6] = 50, [15] = 500 }

-- In points.
function offers.priceOf(product) return pricesByType[product.type] or usualPrice end

-- The member "products" of an answer.
function offers.list()
    local list = {}
    for i, product in ipairs(tables.rows("data/mall/products")) do
        list[i] = { id = product.id, unit_price = offers.priceOf(product) }
    end
    return list
end

return offers
