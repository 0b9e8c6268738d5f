-- What is on for a while: the soul exchange, the festival, and one of the weekly features.
local days = require "days"
local tables = require "tables"

local festival = {}

local soulExchange, plumFestival, weeklyKinds, weathers = 16, 1, 3, 3

festival.offers = { { wid = 103, price = 50, souls = 10 }, { wid = 114, price = 50, souls = 10 } }

function festival.special() return { isOpen = true, activityId = plumFestival } end

function festival.soulExchange(player)
    local state = { type = soulExchange, point = player.soulPoints or 0, endTs = days.startOfToday() + 7 * days.length }
    state.offers, state.recommend = festival.offers, {}
    for _, offer in ipairs(festival.offers) do table.insert(state.recommend, offer.wid) end
    return state
end

-- Each kind of draw earns its own.
function festival.earnSoulPoints(player, data, draw)
    local row = tables.row("data/soul_exchange/soul_point", draw)
    if row then festival.changeSoulPoints(player, data, row.points) end
end

function festival.changeSoulPoints(player, data, change)
    player.soulPoints = (player.soulPoints or 0) + change
    data.soulExchange = festival.soulExchange(player)
    return data
end

-- They take turns, with changing weather.
function festival.weekly()
    local day = days.of()
    return { { type = day % weeklyKinds + 1, weather = math.floor(day / weeklyKinds) % weathers + 1 } }
end

return festival
