-- The line-up. The game repeats a join or a change on its own when it is allowed, so those answers do not tell the
-- positions.
local lists = require "lists"
local places = require "places"
local profiles = require "profiles"
local refuse = require "refuse"
local rivals = require "rivals"
local tables = require "tables"

local Formation = {}

local leader = 2

local function openPosition(player, id)
    local position = lists.find(player.formations, "id", id)
    return position and places.isOpen(player, position) and position or refuse "badRequest"
end

local function freeWarrior(player, wid)
    if not lists.find(player.warriors, "wid", wid) or places.isTaken(player, wid) then refuse "badRequest" end
    return wid
end

-- --- places ---

function Formation.join(player, a) openPosition(player, a.id).wid = freeWarrior(player, a.wid) end

function Formation.petJoin(player, a)
    if not lists.find(player.pets, "id", a.petId) or lists.find(player.formations, "petid", a.petId) then
        refuse "badRequest"
    end
    openPosition(player, a.posId).petid = a.petId
end

-- Everything else stays with the position that moves.
function Formation.change(player, a)
    local one, other = openPosition(player, a.id1), openPosition(player, a.id2)
    local holdsLeader = one.pstatus == leader or other.pstatus == leader
    if holdsLeader and (one.wid == 0 or other.wid == 0) then refuse "badRequest" end
    one.pid, other.pid, one.pstatus, other.pstatus = other.pid, one.pid, other.pstatus, one.pstatus
end

function Formation.joinMaster(player, a)
    if not places.isPartnerOpen(player, a.pos) then refuse "badRequest" end
    places.partners(player)[a.pos] = freeWarrior(player, a.wid)
    return { riravuFormation = places.tellPartners(player) }
end

-- --- equipment ---

-- The piece that comes off is told first, so that it cannot take the new one's place.
local function wear(player, data, position, id, wearer)
    local piece = lists.find(player.equips, "id", id) or refuse "badRequest"
    local row = tables.row("data/equip/equips", piece.eid) or refuse "badRequest"
    for _, worn in ipairs(player.equips) do
        local isInPlace = worn.pid == position.id and worn.object == wearer and worn ~= piece
        if isInPlace and tables.row("data/equip/equips", worn.eid).type == row.type then
            worn.pid, worn.object = 0, 0
            lists.add(data, "equips", worn)
        end
    end
    piece.pid, piece.object = position.id, wearer
    lists.add(data, "equips", piece)
end

function Formation.quickEquip(player, a)
    local position, data = openPosition(player, a.fid), {}
    local isKnownWearer = a.object == 1 or a.object == 2
    if not isKnownWearer or type(a.eids) ~= "table" or #a.eids == 0 then refuse "badRequest" end
    for _, id in ipairs(a.eids) do wear(player, data, position, id, a.object) end
    return data
end

function Formation.equip(player, a)
    return Formation.quickEquip(player, { fid = a.fid, eids = { a.eid }, object = a.object })
end

-- --- others ---

function Formation.getOtherFormation(player, a)
    local other = rivals.orSelf(player, a.uid) or refuse "badRequest"
    return { otherFormation = profiles.lineUp(other) }
end

return Formation
