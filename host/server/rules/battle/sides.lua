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

-- --- what a warrior wears ---

-- By bonus code, and by the type of equipment that is made for it. From 11 the codes mean percent of the warrior's own.
local raised = { "attack", "defence", "hp", "speed" }
local gainPerRefining, treasure = 0.025, 4

local function gain(fighter, own, code, value)
    local quality, share = raised[code], raised[code - 10]
    if quality then fighter[quality] = fighter[quality] + value end
    if share then fighter[share] = fighter[share] + own[share] * value / 100 end
end

local function gainForLevel(fighter, own, row, level)
    for from = 5, 30, 5 do
        local code = row["level " .. from .. " bonus"]
        if code and level >= from then gain(fighter, own, code, row["level " .. from .. " value"]) end
    end
end

local function bonusOfStars(piece, row)
    for _, stars in ipairs(tables.rows("data/starup/starup_s")) do
        if stars.type == row.type and stars.star == piece.star then return stars["quality " .. row.quality] or 0 end
    end
    return 0
end

local function wear(fighter, own, piece)
    local row = tables.row("data/equip/equips", piece.eid)
    if not row then return end
    local quality, value = raised[row.type], 0
    if row[quality] > 0 then value = row[quality] + row.growth * (piece.lv - 1) end
    if row.type ~= treasure then value = value * (1 + gainPerRefining * piece.refining) end
    fighter[quality] = fighter[quality] + value + row["refine value 1"] * piece.refining + bonusOfStars(piece, row)
    gain(fighter, own, row["refine bonus 2"], row["refine value 2"] * piece.refining)
    for _, line in ipairs(piece.ext_attr or {}) do gain(fighter, own, line.type, line.value) end
    gainForLevel(fighter, own, row, piece.lv)
end

local function wearRune(fighter, own, rune)
    for _, row in ipairs(tables.rows("data/jiwuxitong/jiwu_nature")) do
        if row.id == rune.jwid and row.level == rune.lv then
            for _, quality in ipairs(qualities) do fighter[quality] = fighter[quality] + row[quality] end
            return gainForLevel(fighter, own, row, rune.lv)
        end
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
            local own = lists.copy(fighter)
            for _, piece in ipairs(player.equips) do
                if piece.pid == position.id and piece.object == 1 then wear(fighter, own, piece) end
            end
            for _, rune in ipairs(player.jws) do
                if rune.wid == warrior.wid then wearRune(fighter, own, rune) end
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
