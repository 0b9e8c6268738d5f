-- What others are told of a player or a rival.
local lists = require "lists"
local sides = require "battle.sides"
local tables = require "tables"

local profiles = {}

local partnerPlaces = 16
local chances = { block = "block", crit = "critical", dodge = "dodge" }

-- As the game reckons it.
local function fightOf(fighter)
    return math.floor(0.15 * fighter.hp + 0.51 * fighter.attack + 1.71 * fighter.defence + 0.1 * fighter.speed)
end

-- --- in lists ---

-- The sum over the line-up.
function profiles.fight(player)
    local fight = 0
    for _, fighter in ipairs(sides.ofPlayer(player)) do fight = fight + fightOf(fighter) end
    return fight
end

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
        fight = fightOf(fighter), block = 0, crit = 0, dodge = 0,
    }
    local position = lists.find(player.formations, "wid", nature.wid)
    for _, piece in ipairs(player.equips) do
        local row = piece.pid == position.id and piece.object == 1 and tables.row("data/equip/equips", piece.eid)
        for member, column in pairs(row and chances or {}) do nature[member] = nature[member] + row[column] end
    end
    return nature
end

local function tellPet(pet)
    local row, told = tables.row("data/pet/pet", pet.petId), lists.copy(pet)
    local function grown(quality) return math.floor(row[quality] + row[quality .. "_growth"] * (pet.petLv - 1)) end
    told.hp, told.att, told.def = grown("hp"), grown("attack"), grown("defence")
    return told
end

-- The player as he stands now, in a copy that holds only what his line-up uses. Kept for a cup, it fights and shows
-- the same however he changes in the meantime.
function profiles.snapshot(player)
    local copy = { user = lists.copy(player.user), formations = {}, warriors = {}, pets = {} }
    for i, position in ipairs(player.formations) do
        copy.formations[i] = lists.copy(position)
        local warrior = lists.find(player.warriors, "wid", position.wid)
        local pet = lists.find(player.pets, "id", position.petid)
        if warrior then table.insert(copy.warriors, lists.copy(warrior)) end
        if pet then table.insert(copy.pets, lists.copy(pet)) end
    end
    for list, wearer in pairs({ equips = "pid", alchemyPills = "pid", jws = "wid" }) do
        copy[list] = {}
        for _, thing in ipairs(player[list]) do
            if thing[wearer] ~= 0 then table.insert(copy[list], lists.copy(thing)) end
        end
    end
    return copy
end

-- The member "otherFormation" of an answer.
function profiles.lineUp(player)
    local told = profiles.snapshot(player)
    told.user, told.uid = nil, player.user.uid
    told.natures, told.gem, told.petRiravus = {}, {}, {}
    for i, fighter in ipairs(sides.ofPlayer(player)) do told.natures[i] = natureOf(player, fighter) end
    for i, pet in ipairs(told.pets) do told.pets[i] = tellPet(pet) end
    -- The game reads as many places as there are keys.
    told.riravu = { total_attack = 0, total_defense = 0, total_hp = 0, masters = {}, uplv = {} }
    for place = 1, partnerPlaces do told.riravu.masters[tostring(place)] = 0 end
    return told
end

return profiles
