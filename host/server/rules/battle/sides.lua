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

-- The player's line-up.
function sides.ofPlayer(player)
    local side = { name = player.user.name, level = player.user.lv, userId = player.user.uid }
    local shared = strength.shared(player)
    for _, position in ipairs(player.formations) do
        local warrior = lists.find(player.warriors, "wid", position.wid)
        if warrior then
            local fighter = strength.ofWarrior(warrior)
            strength.equip(fighter, player, position)
            for quality, gain in pairs(shared) do fighter[quality] = fighter[quality] + gain end
            fighter.position = position.pid
            table.insert(side, fighter)
        end
    end
    return arrange(side)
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
