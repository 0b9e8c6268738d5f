local lists = require "lists"
local refuse = require "refuse"
local tables = require "tables"

local Alchemy = {}

local slots, firstLevel, levelsPerSlot = 8, 25, 5

local function isOpen(player, slot) return player.user.lv >= firstLevel + levelsPerSlot * (slot - 1) end

local function openSlot(player, slot)
    for known = 1, slots do
        if known == slot and isOpen(player, slot) then return slot end
    end
    refuse "badRequest"
end

local function positionOf(player, id) return lists.find(player.formations, "id", id) or refuse "badRequest" end

-- The pill that comes off is told first, so that it cannot take the new one's place.
local function wear(player, data, position, slot, pill)
    if pill.pid == position.id and pill.pos == slot then return end
    for _, worn in ipairs(player.alchemyPills) do
        if worn.pid == position.id and worn.pos == slot then
            worn.pid, worn.pos = 0, 0
            lists.add(data, "alchemyPills", worn)
        end
    end
    pill.pid, pill.pos = position.id, slot
    lists.add(data, "alchemyPills", pill)
end

function Alchemy.equipAlchemyPill(player, a)
    local pill, data = lists.find(player.alchemyPills, "id", a.aid) or refuse "badRequest", {}
    wear(player, data, positionOf(player, a.fid), openSlot(player, a.pos), pill)
    return data
end

-- Puts the best that nobody else wears into the open slots.
function Alchemy.quickEquipAlchemyPill(player, a)
    local position, pills, data = positionOf(player, a.fid), {}, {}
    for _, pill in ipairs(player.alchemyPills) do
        if pill.pid == 0 or pill.pid == position.id then table.insert(pills, pill) end
    end
    local function rank(pill) return 100 * tables.row("data/alchemy/alchemys", pill.aid).grade + pill.lv end
    table.sort(pills, function(one, other)
        return rank(one) > rank(other) or rank(one) == rank(other) and one.id < other.id
    end)
    for slot = 1, math.min(slots, #pills) do
        if isOpen(player, slot) then wear(player, data, position, slot, pills[slot]) end
    end
    return data
end

return Alchemy
