-- How strong a warrior is: by himself, by what he wears, and by what the whole band has.
local arrays = require "arrays"
local destinies = require "destinies"
local lists = require "lists"
local places = require "places"
local tables = require "tables"

local strength = {}

local qualities = { "hp", "attack", "defence" }

-- --- by himself ---

local trained = { hp = "hpadd", attack = "attadd", defence = "defadd" }
local gainPerPromotion = 0.1

-- The beginnings of a fighter, as `fight` takes it.
function strength.atLevel(wid, level)
    local row = tables.row("data/warrior/warrior_base_info", wid)
    local fighter = { row = row, level = level, speed = row.speed, skill = row.skill }
    for _, quality in ipairs(qualities) do fighter[quality] = row[quality] + row[quality .. "_growth"] * (level - 1) end
    return fighter
end

function strength.ofWarrior(warrior)
    local fighter, dress = strength.atLevel(warrior.wid, warrior.lv), tables.row("data/dress/dress", warrior.dressId)
    for quality, member in pairs(trained) do
        fighter[quality] = fighter[quality] * (1 + gainPerPromotion * warrior.uplv) + warrior[member]
    end
    if dress and dress.skill ~= 0 then fighter.skill = dress.skill end
    fighter.dress = warrior.dressId
    return fighter
end

-- --- by what he wears ---

-- By bonus code, and by the type of equipment that is made for it. From 11 the codes mean percent of his own strength.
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

local function take(fighter, pill)
    local row = tables.row("data/alchemy/alchemys", pill.aid)
    local quality = raised[row.property]
    if quality then fighter[quality] = fighter[quality] + row.base_value + row.growth * (pill.lv - 1) end
end

-- With a gem in each slot, their lowest level decides about the bonuses.
local function inlay(fighter, own, inlays)
    local level = math.huge
    for _, gemId in ipairs({ inlays.gemId1, inlays.gemId2, inlays.gemId3 }) do
        local row = tables.row("data/Gem_set/Gem_set", gemId)
        if row then gain(fighter, own, row.property, row.value + row["extra value"]) end
        level = math.min(level, row and row.level or 0)
    end
    for _, row in ipairs(tables.rows("data/Gem_set/gem_master")) do
        if row.level <= level then gain(fighter, own, row.bonus, row.value) end
    end
end

-- Adds the equipment, the pills and the gems of the position, and the runes of its warrior.
function strength.equip(fighter, player, position)
    local own = lists.copy(fighter)
    for _, piece in ipairs(player.equips) do
        if piece.pid == position.id and piece.object == 1 then wear(fighter, own, piece) end
    end
    for _, rune in ipairs(player.jws) do
        if rune.wid == position.wid then wearRune(fighter, own, rune) end
    end
    for _, pill in ipairs(player.alchemyPills) do
        if pill.pid == position.id then take(fighter, pill) end
    end
    local inlays = lists.find(player.gems or {}, "posId", position.id)
    if inlays then inlay(fighter, own, inlays) end
end

-- --- by what the whole band has ---

local shareOfPartners = 0.1

-- The sums of what the partners have by themselves.
function strength.ofPartners(player)
    local sums = { hp = 0, attack = 0, defence = 0 }
    for _, wid in ipairs(places.partners(player)) do
        local warrior = lists.find(player.warriors, "wid", wid)
        local partner = warrior and strength.ofWarrior(warrior)
        for quality, sum in pairs(partner and sums or {}) do sums[quality] = sum + math.floor(partner[quality]) end
    end
    return sums
end

-- What partners, sword, battle array and destinies give to each warrior.
function strength.shared(player)
    local bonus = strength.ofPartners(player)
    local sword = player.sword and tables.row("data/super_weapon/super_weapon", player.sword.level)
    for quality, sum in pairs(bonus) do
        bonus[quality] = shareOfPartners * sum + (sword and sword[quality] or 0)
    end
    arrays.addTo(bonus, player)
    destinies.addTo(bonus, player)
    return bonus
end

return strength
