-- Where a player's warriors stand: in the line-up, beside it as partners, or in support of a pet. Nobody stands in two
-- places.
local lists = require "lists"
local tables = require "tables"

local places = {}

local partnerCount, supportsOfPet = 16, 4

-- A position goes by its place on the board.
function places.isOpen(player, position)
    return lists.find(tables.rows("data/formation/formation_unlock"), "position", position.pid).level <= player.user.lv
end

-- The warriors' ids by place, 0 for nobody.
function places.partners(player)
    if not player.partners then
        player.partners = {}
        for place = 1, partnerCount do player.partners[place] = 0 end
    end
    return player.partners
end

function places.isPartnerOpen(player, place)
    local row = tables.row("data/guys/guys", place)
    return row ~= nil and row.level <= player.user.lv
end

-- Each position of the line-up has one slot for each quality that a supporter may lend.
function places.supports(player)
    if not player.supports then
        for _, position in ipairs(player.formations) do
            for type = 1, supportsOfPet do
                local id = (position.id - 1) * supportsOfPet + type
                lists.add(player, "supports", { id = id, posId = position.id, type = type, warriorId = 0 })
            end
        end
    end
    return player.supports
end

function places.isTaken(player, wid)
    for _, partner in ipairs(places.partners(player)) do
        if partner == wid then return true end
    end
    return lists.find(player.formations, "wid", wid) ~= nil
        or lists.find(places.supports(player), "warriorId", wid) ~= nil
end

-- A warrior who goes for good leaves his place beside the line-up.
function places.leave(player, wid)
    for place, partner in ipairs(places.partners(player)) do
        if partner == wid then player.partners[place] = 0 end
    end
    for _, support in ipairs(places.supports(player)) do
        if support.warriorId == wid then support.warriorId = 0 end
    end
end

-- The member "riravuFormation" of an answer. The game reads as many places as there are keys.
function places.tellPartners(player)
    local masters = {}
    for place, wid in ipairs(places.partners(player)) do masters[tostring(place)] = wid end
    return { masters = masters }
end

return places
