-- The leaderboards: two of the player's own world, and one of all.
local arrays = require "arrays"
local profiles = require "profiles"
local rankings = require "rankings"
local refuse = require "refuse"
local rivals = require "rivals"

local Rank = {}

local listed = 50

local function ofAll(player) return rankings.sort(rankings.everybody(player), "fight") end

local function ofOwnWorld(player, member)
    local entries = {}
    for _, entry in ipairs(rankings.everybody(player)) do
        if entry.serverId == player.world then table.insert(entries, entry) end
    end
    return rankings.sort(entries, member)
end

-- The best, and the player's own row wherever he stands.
local function tell(player, entries, member)
    local rows, own = {}, nil
    for place, entry in ipairs(entries) do
        local row = {
            id = place, rank = place, userId = entry.userId, name = entry.name, vip = entry.vip, num = entry[member],
        }
        if place <= listed then rows[place] = row end
        if entry.userId == player.user.uid then own = row end
    end
    return rows, own
end

function Rank.lists(player)
    local data, everybody = {}, ofAll(player)
    data.list_fight, data.user_fight = tell(player, ofOwnWorld(player, "fight"), "fight")
    data.list_level, data.user_level = tell(player, ofOwnWorld(player, "level"), "level")
    data.list_global = tell(player, everybody, "fight")
    for place, row in ipairs(data.list_global) do row.serverId = everybody[place].serverId end
    return data
end

-- The line-up of whoever has that place among all.
function Rank.globalRankFormation(player, a)
    local entry = ofAll(player)[a.rankId] or refuse "badRequest"
    local other = rivals.orSelf(player, entry.userId)
    local lineUp = profiles.lineUp(other)
    lineUp.magicEquip = arrays.inUse(other)
    return { otherFormation = lineUp }
end

return Rank
