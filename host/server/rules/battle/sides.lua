-- The sides of a battle: lists of fighters with a name, a level and, for a player, a user id.
local lists = require "lists"
local tables = require "tables"

local sides = {}

-- The battlefield fills from its middle. Odd positions are the front row.
local positions = { 9, 5, 13, 8, 12, 4, 16, 1, 17 }
local qualities = { "hp", "attack", "defence" }
local trained = { hp = "hpadd", attack = "attadd", defence = "defadd" }
local gainPerPromotion = 0.1

-- The table gives monsters a plain attack only.
local monsterSkills = { [202] = 28, [203] = 28, [206] = 29 }

local function join(side, wid, level)
    local row = tables.row("data/warrior/warrior_base_info", wid)
    local fighter = { row = row, level = level, speed = row.speed, skill = row.skill, position = positions[#side + 1] }
    for _, quality in ipairs(qualities) do fighter[quality] = row[quality] + row[quality .. "_growth"] * (level - 1) end
    table.insert(side, fighter)
    return fighter
end

local function wear(fighter, piece)
    local row = tables.row("data/equip/equips", piece.eid)
    for _, quality in ipairs(row and qualities or {}) do
        if row[quality] > 0 then fighter[quality] = fighter[quality] + row[quality] + row.growth * (piece.lv - 1) end
    end
end

-- The player's line-up.
function sides.ofPlayer(player)
    local side = { name = player.user.name, level = player.user.lv, userId = player.user.uid }
    for _, position in ipairs(player.formations) do
        local warrior = lists.find(player.warriors, "wid", position.wid)
        if warrior then
            local fighter = join(side, warrior.wid, warrior.lv)
            fighter.dress = warrior.dressId
            for quality, member in pairs(trained) do
                fighter[quality] = fighter[quality] * (1 + gainPerPromotion * warrior.uplv) + warrior[member]
            end
            for _, piece in ipairs(player.equips) do
                if piece.pid == position.id and piece.object == 1 then wear(fighter, piece) end
            end
        end
    end
    return side
end

-- A band of monsters for players of that level: `{ leader = 205, follower = 201, level = 6, isBoss = true }`; a leader
-- without followers comes alone. Up to level 6 a band is a match for one warrior, and for one more every six levels.
function sides.ofMonsters(band)
    local side = { name = tables.row("data/warrior/warrior_base_info", band.leader).name, level = band.level }
    local count = band.follower and math.min(6, math.floor(math.sqrt(band.level) + 0.6)) or 1
    local share = math.max(1, band.level / 6) / count
    for place = 1, count do
        local fighter = join(side, place == 1 and band.leader or band.follower, band.level)
        fighter.hp, fighter.attack = fighter.hp * share, fighter.attack * math.sqrt(share)
        fighter.skill = monsterSkills[fighter.row.id] or fighter.skill
    end
    side[1].isBoss = band.isBoss
    return side
end

return sides
