-- The other players, whom everybody meets in every world. A rival is computed from his number, which is also his user
-- id; number 1 is the strongest. He has the members of a player, so whatever reads a player's line-up reads his. He
-- is never saved: what happens between him and a player stands in that player's file.
local lists = require "lists"
local owned = require "owned"
local places = require "places"
local players = require "players"
local tables = require "tables"

local rivals = {}

local names = {
    "Quiet Heron", "Iron Lotus", "Lantern Li", "Northwind", "Madam Fang", "Red Kite", "Twelve Bells", "Stone Ox",
    "Ferry Jon", "Silk Tiger", "Reed Walker", "Old Pine", "Ashen Crow", "Doctor Yu", "Blue Sparrow", "Hollow Oak",
    "Plum Rain", "Sergeant Bo", "Tea Thief", "White Ember", "Snow Heron", "Little Carp", "Long Shadow", "Mossback",
    "Granny Wei", "Paper Crane", "Salt Merchant", "Ninth Son", "Copper Bell", "Fog Rider", "Sun Weaver", "Jade Otter",
    "Barefoot Min", "Thistle", "Moon Baker", "Harbour Cat", "Slow Arrow", "Amber Wasp", "Brother Tao", "Rain Drummer",
    "Wild Ginger", "Lost Sandal", "Pearl Diver", "Cinder Fox", "Two Rivers", "Hidden Well", "Lady Quince", "Owl Post",
    "Kite Maker", "Dusty Boots", "Green Willow", "Bramble", "Cloud Herder", "Night Soup", "Pepper", "Bamboo Flute",
    "Tall Gao", "Sleepy Toad", "First Frost", "Clay Horse", "Moth", "Duck Keeper", "Small Thunder", "New Broom",
}

rivals.count = #names

function rivals.nameOf(number) return names[number] end

local highestLevel, levelsPerNumber = 52, 0.74
local firstWarrior, warriorCount, firstPet, petCount = 101, 12, 301, 4
-- How long he has been away: everything from just now to weeks, in any eight that follow each other.
local hoursAway = { 0, 2, 25, 49, 73, 121, 200, 400 }

-- Strides that share no divisor with the count, so that neighbours differ and nobody has a warrior twice.
local function warriorOf(number, place) return firstWarrior + (7 * number + 5 * place) % warriorCount end

local function dress(rival, warrior)
    local row = lists.find(tables.rows("data/dress/dress"), "warrior", warrior.wid)
    if row then warrior.dressId = owned.addDress(rival, row.id).id end
end

local function gatherBand(rival, number)
    local level = rival.user.lv
    for place, position in ipairs(rival.formations) do
        if tables.rows("data/formation/formation_unlock")[place].level > level then return end
        local warrior = owned.addWarrior(rival, warriorOf(number, place), math.max(1, level + 1 - place))
        position.wid = warrior.wid
        if number % 2 == 0 then dress(rival, warrior) end
        owned.arm(rival, position, math.max(1, math.ceil(level / 13) - math.floor(place / 2)))
        if place <= 2 then
            position.petid = owned.addPet(rival, firstPet + (number + place) % petCount, math.ceil(level / 2)).id
        end
    end
end

local function levelAt(level, share) return math.max(1, math.floor(level * share)) end

-- Those who find no place in the line-up stand beside it. Whoever has partners also has a sword and a battle array.
local function gatherHelpers(rival, number)
    local level = rival.user.lv
    local function helper(place) return owned.addWarrior(rival, warriorOf(number, place), levelAt(level, 0.7)).wid end
    places.supports(rival)[1].warriorId = helper(warriorCount)
    if not places.isPartnerOpen(rival, 1) then return end
    places.partners(rival)[1] = helper(warriorCount - 1)
    if places.isPartnerOpen(rival, 2) then places.partners(rival)[2] = helper(warriorCount - 2) end
    rival.sword = { level = levelAt(level, 0.4), point = 0 }
    local arrays = tables.rows("data/MagicArray/MagicArray")
    rival.arrayInUse = owned.addEquip(rival, arrays[number % #arrays + 1].id, levelAt(level, 0.2)).id
end

-- Made anew each time, so it may be changed; nil when nobody has that number. `away` is in seconds.
function rivals.get(number)
    if not names[number] then return end
    local rival = players.blank {
        uid = number, name = names[number], lv = math.ceil(highestLevel - levelsPerNumber * (number - 1)),
        vip = number * 5 % 7,
    }
    rival.away = 3600 * hoursAway[number % #hoursAway + 1]
    rival.today = {}
    gatherBand(rival, number)
    gatherHelpers(rival, number)
    return rival
end

-- Whoever has that user id, also when it is the player's own.
function rivals.orSelf(player, uid) return uid == player.user.uid and player or rivals.get(uid) end

return rivals
