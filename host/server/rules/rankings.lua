-- The player among the rivals.
local lists = require "lists"
local profiles = require "profiles"
local rivals = require "rivals"

local rankings = {}

local worldCount = 2

local function entryOf(player, world)
    local user = player.user
    return {
        userId = user.uid, serverId = world, name = user.name, vip = user.vip, level = user.lv, fight = profiles.fight(player),
    }
end

-- Rivals never change.
local entriesOfRivals

local function known()
    if entriesOfRivals then return entriesOfRivals end
    entriesOfRivals = {}
    for number = 1, rivals.count do
        entriesOfRivals[number] = entryOf(rivals.get(number), number % worldCount + 1)
    end
    return entriesOfRivals
end

-- Everybody with userId, serverId, name, vip, level and fight. The entries may be changed.
function rankings.everybody(player)
    local entries = { entryOf(player, player.world) }
    for _, entry in ipairs(known()) do table.insert(entries, lists.copy(entry)) end
    return entries
end

-- Brings the entries into the order of that member, the highest first.
function rankings.sort(entries, member)
    table.sort(entries, function(one, other)
        if one[member] ~= other[member] then return one[member] > other[member] end
        return one.userId < other.userId
    end)
    return entries
end

return rankings
