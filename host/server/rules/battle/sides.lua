-- The sides of a battle: lists of fighters with a name, a level and, for a player, a user id.
local lists = require "lists"
local strength = require "battle.strength"
local tables = require "tables"

local sides = {}

-- The battlefield has nine rows of two positions; the odd ones are in front. Monsters fill it from the middle.
local rows = 9
local positionsOfMonsters = { 9, 5, 13, 8, 12, 4, 16, 1, 17 }

-- The table gives monsters a plain attack only.
local monsterSkills = { [202] = 28, [203] = 28, [206] = 29 }

-- A band keeps its places; one that does not fill the field stands in the middle.
local function moveToMiddle(side)
    if #side == 0 then return end
    local function rowOf(fighter) return math.ceil(fighter.position / 2) end
    local down = math.modf((rows + 1 - rowOf(side[1]) - rowOf(side[#side])) / 2)
    for _, fighter in ipairs(side) do fighter.position = fighter.position + 2 * down end
end

-- A line-up keeps the order of the board.
local function arrange(side)
    table.sort(side, function(one, other) return one.position < other.position end)
    moveToMiddle(side)
    return side
end

-- Of a guest's owner nothing counts but what the guest wears.
local function ownerOf(guest) return { dresses = { { id = guest.dressId } } } end

-- In his own line-up a warrior wears what his position has; elsewhere he has only his runes, and a guest has nothing.
local function fighterOf(player, place)
    if place.guest then return strength.ofWarrior(ownerOf(place.guest), place.guest) end
    local warrior = lists.find(player.warriors, "wid", place.wid)
    if not warrior then return end
    local fighter = strength.ofWarrior(player, warrior)
    strength.equip(fighter, player, lists.find(player.formations, "wid", place.wid) or { wid = place.wid })
    return fighter
end

-- Warriors of the player's choice, each at a place of the board: `{ { wid = 104, pid = 5, health = 0.5 }, ... }`. A
-- warrior who is not the player's own has his record under `guest`. Those whom the player has lost since are missing.
-- `health` is the share that is left: with it the fighter has `hp` and `maxHp`. `fight` leaves those without any behind,
-- and writes down in the list what the others keep, so that a saved list goes from battle to battle.
function sides.ofChosen(player, chosen)
    local side = { name = player.user.name, level = player.user.lv, userId = player.user.uid }
    local shared = strength.shared(player)
    for _, place in ipairs(chosen) do
        local fighter = fighterOf(player, place)
        if fighter then
            for quality, gain in pairs(shared) do fighter[quality] = fighter[quality] + gain end
            if place.health then
                fighter.maxHp = math.ceil(fighter.hp)
                fighter.hp = math.floor(fighter.maxHp * place.health + 0.5)
            end
            fighter.position, fighter.chosenAs = place.pid, place
            table.insert(side, fighter)
        end
    end
    return arrange(side)
end

-- The player's line-up, in full health.
function sides.ofPlayer(player)
    local chosen = {}
    for i, position in ipairs(player.formations) do chosen[i] = { wid = position.wid, pid = position.pid } end
    return sides.ofChosen(player, chosen)
end

-- One of the arena's, `{ name = "Ferry Monks", level = 3, warriors = { 104, 108 }, warriorLevel = 13 }`. They wear
-- nothing.
function sides.ofRobot(robot)
    local side, board = { name = robot.name, level = robot.level }, tables.rows("data/formation/formation_unlock")
    for place, wid in ipairs(robot.warriors) do
        side[place] = strength.atLevel(wid, robot.warriorLevel)
        side[place].position = board[place].position
    end
    return arrange(side)
end

-- A band of monsters for players of that level: `{ leader = 205, follower = 201, level = 6, isBoss = true }`; a leader
-- without followers comes alone. Up to level 6 a band is a match for one warrior, and for one more every six levels.
function sides.ofMonsters(band)
    local side = { name = tables.row("data/warrior/warrior_base_info", band.leader).name, level = band.level }
    local count = band.follower and math.min(6, math.floor(math.sqrt(band.level) + 0.6)) or 1
    local share = math.max(1, band.level / 6) / count
    for place = 1, count do
        local fighter = strength.atLevel(place == 1 and band.leader or band.follower, band.level)
        fighter.hp, fighter.attack = fighter.hp * share, fighter.attack * math.sqrt(share)
        fighter.skill, fighter.position = monsterSkills[fighter.row.id] or fighter.skill, positionsOfMonsters[place]
        side[place] = fighter
    end
    side[1].isBoss = band.isBoss
    return side
end

return sides
