-- Who guards the posts of the player's estate: the warriors' ids by post, 0 for nobody.
local given = require "given"
local lists = require "lists"
local refuse = require "refuse"

local Manor = {}

local function isOwned(player, wid) return lists.find(player.warriors, "wid", wid) ~= nil end

function Manor.get(player)
    local guards = player.manorGuards or { 0, 0, 0 }
    for post, wid in ipairs(guards) do guards[post] = isOwned(player, wid) and wid or 0 end
    player.manorGuards = guards
    return { guards = guards }
end

function Manor.guard(player, a)
    local guards = Manor.get(player).guards
    if not guards[given.number(a.post, 1)] or not isOwned(player, a.wid) then refuse "badRequest" end
    guards[a.post] = a.wid
    return { guards = guards }
end

return Manor
