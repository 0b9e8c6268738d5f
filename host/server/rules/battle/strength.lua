-- How strong a warrior is, as the game reckons it: by himself, by what he has, and by what the whole band has.
local arrays = require "arrays"
local destinies = require "destinies"
local growth = require "growth"
local lists = require "lists"
local places = require "places"
local tables = require "tables"

local strength = {}

local qualities = { "hp", "attack", "defence" }

-- --- by himself ---

local trained = { hp = "hpadd", attack = "attadd", defence = "defadd" }
local gainPerPromotion = 0.025

-- The beginnings of a fighter, as `fight` takes it.
function strength.atLevel(wid, level, basics)
    local row = tables.row("data/warrior/warrior_base_info", wid)
    basics = basics or row
    local fighter = { row = row, level = level, speed = basics.speed, skill = row.skill }
    for _, quality in ipairs(qualities) do
        fighter[quality] = basics[quality] + basics[quality .. "_growth"] * (level - 1)
    end
    return fighter
end

local raisedByTalent = { [1] = "hp", [4] = "attack", [5] = "defence", [31] = "speed" }

local function addTalent(fighter, id)
    local talent = lists.find(tables.rows("data/talent/talent"), "id", id)
    local quality = talent and raisedByTalent[talent.kind]
    if quality then fighter[quality] = fighter[quality] + talent.value end
end

local function gainOfRebirth(row)
    local blue, red = 2, 4
    return tables.rows("data/warrior/attritube_increase")[1][math.max(blue, math.min(row.colour_grade, red)) - blue]
end

-- His talents wake with his promotions, those of speed only with his rebirth.
function strength.ofWarrior(player, warrior)
    local isReborn = warrior.isReincarnation == 1
    local fighter = strength.atLevel(warrior.wid, warrior.lv, growth.basicsOf(player, warrior))
    local speed = fighter.speed
    for _, row in ipairs(tables.rows("data/warrior/warriortalent")) do
        if row.warrior == warrior.wid and row.promotion <= warrior.uplv then addTalent(fighter, row.talent) end
    end
    if not isReborn then fighter.speed = speed end
    local factor = 1 + gainPerPromotion * warrior.uplv + (isReborn and gainOfRebirth(fighter.row) or 0)
    for quality, member in pairs(trained) do fighter[quality] = math.floor(fighter[quality] * factor) + warrior[member] end
    fighter.skill, fighter.dress = growth.skillOf(player, warrior).id, warrior.dressId
    return fighter
end

function strength.ofPet(pet)
    local row, own = growth.petRow(pet), {}
    for quality, member in pairs(trained) do
        local value = row[quality] + row[quality .. "_growth"] * (pet.petLv - 1)
        own[quality] = math.floor(value * (1 + gainPerPromotion * pet.uplv)) + pet[member]
    end
    return own
end

-- --- by what he has ---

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
    if quality then fighter[quality] = fighter[quality] + math.floor(row.base_value + row.growth * (pill.lv - 1)) end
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

local function wears(player, position, eid)
    for _, piece in ipairs(player.equips) do
        if piece.pid == position.id and piece.eid == eid then return true end
    end
    return false
end

-- A fate wakes when its partners are placed too, or when its piece is worn.
local function isAwake(player, position, fate)
    local ofWarriors = 1
    if fate.kind ~= ofWarriors then return wears(player, position, fate.equipment) end
    for place = 1, 4 do
        local partner = fate["partner" .. place]
        if partner ~= 0 and not places.isTaken(player, partner) then return false end
    end
    return true
end

local function follow(fighter, own, player, position)
    if not places.isTaken(player, fighter.row.id) then return end
    for _, fate in ipairs(tables.rows("data/warrior/warrior_fate")) do
        if fate.warrior == fighter.row.id and isAwake(player, position, fate) then
            for _, quality in ipairs(qualities) do
                fighter[quality] = fighter[quality] + own[quality] * fate[quality .. "_percent"] / 100
            end
        end
    end
end

local levelsPerSet = 10

-- Whoever also has a treasure gets more from his other three pieces, by the lowest of their levels.
local function completeSet(fighter, own, levelsByType)
    local weapon, armour, ornament = unpack(levelsByType, 1, 3)
    if not (weapon and armour and ornament and levelsByType[treasure]) then return end
    local level = math.floor(math.min(weapon, armour, ornament) / levelsPerSet)
    for _, row in ipairs(tables.rows("data/equip_master/equip_master")) do
        for bonus = 1, row.kind == 1 and row["set level"] == level and 4 or 0 do
            gain(fighter, own, row["bonus " .. bonus], row["value " .. bonus])
        end
    end
end

-- A pet adds its own strength and its talents; the second one wakes with its upgrade.
local function accompany(fighter, pet)
    for quality, value in pairs(strength.ofPet(pet)) do fighter[quality] = fighter[quality] + value end
    local row = growth.petRow(pet)
    addTalent(fighter, row.talent)
    if pet.petUpExp >= tables.row("data/pet/pet_up", row.colour_grade).needed then addTalent(fighter, row.upgraded_talent) end
end

-- Each supporter of the pet lends a share of one quality.
local function support(fighter, player, position)
    for _, slot in ipairs(places.supports(player)) do
        local supporter = slot.posId == position.id and lists.find(player.warriors, "wid", slot.warriorId)
        if supporter then
            local helper, quality = strength.ofWarrior(player, supporter), raised[slot.type]
            strength.equip(helper, player, { wid = supporter.wid })
            destinies.addTo(helper, player)
            local percent = tables.row("data/pet/PetRiravu", supporter.uplv).percent
            fighter[quality] = fighter[quality] + math.floor(helper[quality]) * percent / 100
        end
    end
end

-- What sword and battle array give to those in the line-up beside the amounts for everybody.
local function inspire(fighter, own, player)
    for _, row in ipairs(player.sword and tables.rows("data/super_weapon/super_weapon") or {}) do
        if row.brings_bonus ~= 0 and row.level <= player.sword.level then gain(fighter, own, row.bonus_code, row.bonus_value) end
    end
    for _, bonus in ipairs(arrays.bonusesFor(player, fighter.row)) do gain(fighter, own, bonus.code, bonus.value) end
end

-- Adds what the warrior has by himself, and what his position has: equipment, pills, gems, a pet and its supporters.
-- Outside of the line-up, `{ wid = 104 }` stands for a position.
function strength.equip(fighter, player, position)
    local own, levelsByType = lists.copy(fighter), {}
    follow(fighter, own, player, position)
    for _, dress in ipairs(player.dresses) do
        local row = tables.row("data/dress/dress", dress.id)
        if row.warrior == fighter.row.id then gain(fighter, own, row.bonus_code, row.bonus_value) end
    end
    for _, rune in ipairs(player.jws) do
        if rune.wid == position.wid then wearRune(fighter, own, rune) end
    end
    if not position.id then return end
    for _, piece in ipairs(player.equips) do
        if piece.pid == position.id then
            wear(fighter, own, piece)
            if piece.object == 1 then levelsByType[tables.row("data/equip/equips", piece.eid).type] = piece.lv end
        end
    end
    completeSet(fighter, own, levelsByType)
    for _, pill in ipairs(player.alchemyPills) do
        if pill.pid == position.id then take(fighter, pill) end
    end
    local inlays, pet = lists.find(player.gems or {}, "posId", position.id), lists.find(player.pets, "id", position.petid)
    if inlays then inlay(fighter, own, inlays) end
    if pet then accompany(fighter, pet) end
    support(fighter, player, position)
    inspire(fighter, own, player)
end

-- --- by what the whole band has ---

local partnersForOne = 10

-- The sums of what the partners have by themselves.
function strength.ofPartners(player)
    local sums = { hp = 0, attack = 0, defence = 0 }
    for _, wid in ipairs(places.partners(player)) do
        local warrior = lists.find(player.warriors, "wid", wid)
        local partner = warrior and strength.ofWarrior(player, warrior)
        for quality, sum in pairs(partner and sums or {}) do sums[quality] = sum + math.floor(partner[quality]) end
    end
    return sums
end

-- What partners, sword, battle array and destinies give to each warrior.
function strength.shared(player)
    local bonus = strength.ofPartners(player)
    local sword = player.sword and tables.row("data/super_weapon/super_weapon", player.sword.level)
    for quality, sum in pairs(bonus) do
        bonus[quality] = math.floor(sum / partnersForOne) + (sword and sword[quality] or 0)
    end
    arrays.addTo(bonus, player)
    destinies.addTo(bonus, player)
    return bonus
end

return strength
