-- What a player has put into his destinies. Each one is kept in the very form that the game is told.
local lists = require "lists"
local tables = require "tables"

local destinies = {}

local takesAny, lastingBonus = 2, 3
local qualities = { "attack", "defence", "hp" }
local growth = 1.05

-- By the id of the destiny, its rows in the order of their levels.
local function levels()
    local byId = {}
    for _, row in ipairs(tables.rows("data/destiny/destiny")) do
        byId[row.id] = byId[row.id] or {}
        table.insert(byId[row.id], row)
    end
    return byId
end

function destinies.rowsOf(id) return levels()[id] end

function destinies.takesAny(row) return row.require_type == takesAny end

-- The row that the screen shows: that of the level being filled, or the last one.
function destinies.shownRow(destiny)
    local rows = destinies.rowsOf(destiny.destinyId)
    return rows[math.min(destiny.level + 1, #rows)]
end

-- A new level begins empty.
function destinies.emptySlots(destiny)
    local row = destinies.shownRow(destiny)
    local nums = {}
    repeat table.insert(nums, 0) until not row["warrior" .. #nums + 1] or row["warrior" .. #nums + 1] == 0
    return nums
end

-- All of them, in the order of the table.
function destinies.of(player)
    player.destinies = player.destinies or {}
    for _, row in ipairs(tables.rows("data/destiny/destiny")) do
        if not lists.find(player.destinies, "destinyId", row.id) then
            local destiny = lists.add(player, "destinies", { destinyId = row.id, level = 0, rewardTs = 0 })
            destiny.nums = destinies.emptySlots(destiny)
        end
    end
    return player.destinies
end

-- Adds to the table of qualities what the reached levels give to each warrior.
function destinies.addTo(bonus, player)
    for _, destiny in ipairs(destinies.of(player)) do
        local row = destinies.rowsOf(destiny.destinyId)[1]
        if row.reward_type == lastingBonus then
            local quality, gain = qualities[row.reward_id], row.reward_amount * (growth ^ destiny.level - 1) / (growth - 1)
            bonus[quality] = bonus[quality] + math.floor(gain)
        end
    end
end

return destinies
