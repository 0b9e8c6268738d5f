-- Purchases for real money. The desktop's payment plug-in tells no server, so an order counts as paid when the game
-- asks for its result.
local owned = require "owned"
local refuse = require "refuse"
local rewards = require "rewards"
local tables = require "tables"
local tasks = require "tasks"
local tell = require "tell"

local Charge = {}

local function findOffer(monthCard, price)
    for _, offer in ipairs(tables.rows("platform/recharge")) do
        if offer["month card"] == monthCard and offer.price == price then return offer end
    end
end

function Charge.getOrder(player, a)
    local offer = findOffer(a.pid, tonumber(a.amount)) or refuse "badRequest"
    player.order = offer.id
    return { billno = owned.newId(player), token = front.randomToken() }
end

-- What the offer's row in the shop promises: a first purchase has another bonus in place of the regular one.
local function promised(offer, isFirst)
    if offer["month card"] ~= 0 then return offer[isFirst and "card first points" or "card points"] end
    return offer.points - offer["extra points"] + offer[isFirst and "first extra points" or "extra points"]
end

function Charge.getResult(player)
    if not player.order then return { cAmount = 0 } end
    local user, offer = player.user, tables.row("platform/recharge", player.order)
    local isFirst = not user.charged
    local data = { cAmount = promised(offer, isFirst) }
    rewards.give(player, data, rewards.points, nil, data.cAmount)
    if isFirst then
        for _, gift in ipairs(tables.rows("data/FirstPunch/FirstPunch")) do
            rewards.give(player, data, gift["reward type"], gift.id, gift.count)
        end
    end
    player.order, user.charged = nil, true
    user.monthcard = user.monthcard or offer["month card"] ~= 0
    user.tamount = user.tamount + offer.points - offer["extra points"]
    for _, vip in ipairs(tables.rows("data/user/vips")) do
        if user.tamount >= vip.points then user.vip = math.max(user.vip, vip.level) end
    end
    return tasks.tell(player, tell.user(player, data))
end

return Charge
