-- What a player owns: lists of records in the very form that the game is told. Nothing here writes to an answer.
local arrays = require "arrays"
local growth = require "growth"
local lists = require "lists"
local places = require "places"
local tables = require "tables"

local owned = {}

local function rowOf(name, id) return tables.row(name, id) or error(("%s has no row %s"):format(name, id), 2) end

-- A number that no other thing of this player has.
function owned.newId(player)
    player.lastId = player.lastId + 1
    return player.lastId
end

-- --- stacks ---

local function count(stacks, key, id)
    local stack = lists.find(stacks, key, id)
    return stack and stack.num or 0
end

local function change(stacks, key, id, by)
    local stack = lists.find(stacks, key, id)
    if not stack then
        stack = { [key] = id, num = 0 }
        table.insert(stacks, stack)
    end
    stack.num = stack.num + by
    if stack.num <= 0 then lists.remove(stacks, key, id) end
    return stack
end

function owned.countItems(player, id) return count(player.items, "itemId", id) end

function owned.countSouls(player, wid) return count(player.souls, "wid", wid) end

function owned.changeItems(player, id, by)
    rowOf("data/item/items", id)
    return change(player.items, "itemId", id, by)
end

function owned.changeSouls(player, wid, by) return change(player.souls, "wid", wid, by) end

-- --- single things; each function returns the new record ---

function owned.addWarrior(player, wid, level)
    rowOf("data/warrior/warrior_base_info", wid)
    return growth.reach(player, lists.add(player, "warriors", {
        wid = wid, lv = 1, exp = 0, uplv = 0, slv = 1, sexp = 0, potential = 0, hpadd = 0, attadd = 0, defadd = 0,
        dressId = 0, developItemNum = 0, isReincarnation = 0,
    }), level or 1)
end

-- His runes stay, and his places beside the line-up are free. A result of his training that waits goes with him.
function owned.removeWarrior(player, wid)
    lists.remove(player.warriors, "wid", wid)
    lists.remove(player.potBuffs or {}, "wid", wid)
    for _, rune in ipairs(player.jws) do
        if rune.wid == wid then rune.wid = 0 end
    end
    places.leave(player, wid)
end

function owned.addPet(player, petId, level)
    rowOf("data/pet/pet", petId)
    return growth.reach(player, lists.add(player, "pets", {
        id = owned.newId(player), petId = petId, petLv = 1, petExp = 0, uplv = 0, petUpExp = 0,
        hpadd = 0, attadd = 0, defadd = 0,
    }), level or 1)
end

-- Also treasures and battle arrays. "pid" is the position that wears it; "object" is 1 for its warrior, 2 for its pet.
function owned.addEquip(player, eid, level)
    return arrays.prepare(lists.add(player, "equips", {
        id = owned.newId(player), eid = eid, lv = level or 1, exp = 0, star = 0, breach = 0,
        refining = 0, refiningExp = 0, pid = 0, object = 0,
    }))
end

function owned.addJiwu(player, jwid, level)
    local row = assert(lists.find(tables.rows("data/jiwuxitong/jiwu_nature"), "id", jwid), "no such jiwu")
    return lists.add(player, "jws", { id = owned.newId(player), jwid = jwid, type = row.type, lv = level or 1, wid = 0 })
end

function owned.addPill(player, aid)
    return lists.add(player, "alchemyPills", { id = owned.newId(player), aid = aid, lv = 1, pid = 0, pos = 0 })
end

-- A dress is owned once.
function owned.addDress(player, id)
    return lists.find(player.dresses, "id", id) or lists.add(player, "dresses", { id = id, lv = 1 })
end

-- --- more at once ---

-- A weapon, an armour, an ornament and a treasure of that grade, worn by the position's warrior.
function owned.arm(player, position, grade)
    for _, first in ipairs({ 1000, 1010, 1020, 1100 }) do
        local piece = owned.addEquip(player, first + grade, first == 1100 and 1 or 10 * grade)
        piece.pid, piece.object = position.id, 1
    end
end

return owned
