-- What others are told of a player or a rival.
local destinies = require "destinies"
local lists = require "lists"
local places = require "places"
local sides = require "battle.sides"
local strength = require "battle.strength"
local tables = require "tables"

local profiles = {}

local chances = { block = "block", crit = "critical", dodge = "dodge" }

-- As the game reckons it.
local function strengthOf(fighter)
    return math.floor(0.15 * fighter.hp + 0.51 * fighter.attack + 1.71 * fighter.defence + 0.1 * fighter.speed)
end

-- --- in lists ---

-- The sum over a side of a battle that is still to be fought.
function profiles.fightOf(side)
    local fight = 0
    for _, fighter in ipairs(side) do fight = fight + strengthOf(fighter) end
    return fight
end

function profiles.fight(player) return profiles.fightOf(sides.ofPlayer(player)) end

-- Name, level and leader, under the keys that most lists have.
function profiles.brief(player)
    local user, leader = player.user, lists.find(player.formations, "pstatus", 2)
    local warrior = lists.find(player.warriors, "wid", leader.wid) or { wid = 0, dressId = 0, lv = 1 }
    return {
        uid = user.uid, name = user.name, lv = user.lv, vip = user.vip,
        lid = warrior.wid, ldid = warrior.dressId, llv = warrior.lv,
    }
end

-- The heads of the line-up, as the cups show it.
function profiles.heads(player)
    local heads = {}
    for _, position in ipairs(player.formations) do
        local warrior = lists.find(player.warriors, "wid", position.wid)
        if warrior then table.insert(heads, { sid = warrior.wid, lv = warrior.lv, pid = position.pid }) end
    end
    return heads
end

-- --- the whole line-up ---

local function natureOf(player, fighter)
    local nature = {
        wid = fighter.row.id, grade = fighter.row.colour_grade, hp = math.floor(fighter.hp),
        att = math.floor(fighter.attack), def = math.floor(fighter.defence), speed = fighter.speed,
        fight = strengthOf(fighter), block = 0, crit = 0, dodge = 0,
    }
    local position = lists.find(player.formations, "wid", nature.wid)
    for _, piece in ipairs(player.equips) do
        local row = piece.pid == position.id and piece.object == 1 and tables.row("data/equip/equips", piece.eid)
        for member, column in pairs(row and chances or {}) do nature[member] = nature[member] + row[column] end
    end
    return nature
end

local function tellPet(pet)
    local own, told = strength.ofPet(pet), lists.copy(pet)
    told.hp, told.att, told.def = own.hp, own.attack, own.defence
    return told
end

-- The player as he stands now, in a copy that holds only what his band uses. Kept for a cup, it fights and shows the
-- same however he changes in the meantime.
function profiles.snapshot(player)
    local copy = {
        user = lists.copy(player.user), partners = lists.copy(places.partners(player)),
        sword = player.sword and lists.copy(player.sword), arrayInUse = player.arrayInUse,
    }
    local function copyThose(list, isUsed)
        copy[list] = {}
        for _, thing in ipairs(player[list]) do
            if isUsed(thing) then table.insert(copy[list], lists.copy(thing)) end
        end
    end
    places.supports(player)
    player.gems = player.gems or {}
    destinies.of(player)
    for _, list in ipairs { "gems", "formations", "destinies", "dresses" } do copyThose(list, function() return true end) end
    copyThose("supports", function(slot) return slot.warriorId ~= 0 end)
    copyThose("warriors", function(warrior) return places.isTaken(player, warrior.wid) end)
    copyThose("pets", function(pet) return lists.find(player.formations, "petid", pet.id) end)
    copyThose("equips", function(piece) return piece.pid ~= 0 or piece.id == player.arrayInUse end)
    copyThose("alchemyPills", function(pill) return pill.pid ~= 0 end)
    copyThose("jws", function(rune) return rune.wid ~= 0 end)
    return copy
end

-- The game adds up the partners' strength on its own only for the player himself.
local function tellPartners(player)
    local sums, told = strength.ofPartners(player), places.tellPartners(player)
    told.total_attack, told.total_defense, told.total_hp, told.uplv = sums.attack, sums.defence, sums.hp, {}
    for _, warrior in ipairs(player.warriors) do told.uplv[tostring(warrior.wid)] = warrior.uplv end
    return told
end

-- The member "otherFormation" of an answer.
function profiles.lineUp(player)
    local copy = profiles.snapshot(player)
    local told = {
        uid = player.user.uid, formations = copy.formations, warriors = {}, natures = {}, pets = {}, gem = copy.gems,
        equips = {}, alchemyPills = copy.alchemyPills, jws = copy.jws,
        riravu = tellPartners(copy), petRiravus = copy.supports,
        superWeapon = { level = copy.sword and copy.sword.level or 0, point = 0, buyNum = 0 },
    }
    for i, fighter in ipairs(sides.ofPlayer(player)) do
        told.warriors[i] = lists.find(copy.warriors, "wid", fighter.row.id)
        told.natures[i] = natureOf(player, fighter)
    end
    for _, piece in ipairs(copy.equips) do
        if piece.pid ~= 0 then table.insert(told.equips, piece) end
    end
    for i, pet in ipairs(copy.pets) do told.pets[i] = tellPet(pet) end
    for _, slot in ipairs(copy.supports) do
        slot.uplv = lists.find(copy.warriors, "wid", slot.warriorId).uplv
    end
    return told
end

return profiles
