local feeding = require "feeding"
local growth = require "growth"
local lists = require "lists"
local places = require "places"
local refuse = require "refuse"
local tables = require "tables"

local Pet = {}

local function ownPet(player, id) return lists.find(player.pets, "id", id) or refuse "badRequest" end

local function upgradeRow(pet) return tables.row("data/pet/pet_up", growth.petRow(pet).colour_grade) end

function Pet.enhance(player, a)
    local pet = ownPet(player, a.petId)
    local data = feeding.feed(player, pet, feeding.ofPets, a.itemId, a.num)
    data.pet = pet
    return data
end

-- Other pets are fed to it until its second talent wakes. The game removes them on its own.
function Pet.up(player, a)
    local pet = ownPet(player, a.petId)
    local needed = upgradeRow(pet).needed
    if type(a.upPetIds) ~= "table" or #a.upPetIds == 0 or pet.petUpExp >= needed then refuse "badRequest" end
    for _, id in ipairs(a.upPetIds) do
        if id == pet.id or lists.find(player.formations, "petid", id) then refuse "badRequest" end
        local eaten = lists.remove(player.pets, "id", id) or refuse "badRequest"
        pet.petUpExp = math.min(needed, pet.petUpExp + upgradeRow(eaten).worth)
    end
    return { pet = pet }
end

-- A warrior supports the pet of a position.
function Pet.riravu(player, a)
    local slot = lists.find(places.supports(player), "id", a.id) or refuse "badRequest"
    if not lists.find(player.warriors, "wid", a.wid) or places.isTaken(player, a.wid) then refuse "badRequest" end
    slot.warriorId = a.wid
    return { petRiravu = slot }
end

return Pet
