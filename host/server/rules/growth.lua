-- How warriors and pets gain levels, and the potential that a warrior's training spends. Either is a record of the
-- player's, here called a unit.
local single = require "single"
local tables = require "tables"

local growth = {}

local levelsPerUserLevel = 3

-- The highest level that warriors and pets are trained to.
function growth.levelLimit(player) return levelsPerUserLevel * player.user.lv end

local function warriorRow(warrior) return tables.row("data/warrior/warrior_base_info", warrior.wid) end

function growth.petRow(pet) return tables.row("data/pet/pet", pet.petId) end

-- Of the player's dresses for him that bring such a thing, the row of the one that he wears, or else of the last;
-- without any, his own row.
local function rowThatBrings(player, warrior, column)
    local found = warriorRow(warrior)
    for _, dress in ipairs(player.dresses) do
        local row = tables.row("data/dress/dress", dress.id)
        if row and row.warrior == warrior.wid and row[column] ~= 0 then
            found = row
            if dress.id == warrior.dressId then break end
        end
    end
    return found
end

-- What he begins with at level 1, and gains with each more.
function growth.basicsOf(player, warrior) return rowThatBrings(player, warrior, "changes_basics") end

-- His row of the skills.
function growth.skillOf(player, warrior)
    return tables.row("data/skill/skill", rowThatBrings(player, warrior, "skill").skill)
end

-- --- potential ---

-- Free and spent together.
local function wholePotential(player, warrior)
    local grade, basics = warriorRow(warrior).real_grade, growth.basicsOf(player, warrior)
    local withheld = tables.row("data/warrior/warrior_grade_info", grade).withheld_potential
    local factor = tables.row("data/warrior/warrior_up_soul_qianlidian", warrior.uplv).potential_factor
    local growths = single(single(basics.attack_growth) + single(basics.defence_growth))
    growths = single(single(basics.hp_growth) * 0.125 + growths)
    local curve = single(1.05) ^ single((warrior.lv - 1) / 3)
    return math.floor(single(growths * single((curve - 1) * 1.746228 * single(1 - single(withheld)) * single(factor))))
end

-- Sets members of the warrior, such as `{ uplv = 3 }`. What the whole potential gains by that is free.
function growth.set(player, warrior, members)
    local spent = wholePotential(player, warrior) - warrior.potential
    for member, value in pairs(members) do warrior[member] = value end
    warrior.potential = math.max(0, wholePotential(player, warrior) - spent)
    return warrior
end

-- Gives potential back that was spent.
function growth.restorePotential(player, warrior, amount)
    warrior.potential = math.min(wholePotential(player, warrior), warrior.potential + amount)
end

-- --- levels ---

-- The level's first total of experience; nil above the highest. Also how many levels there are.
local function levelsOf(unit)
    local rows = tables.rows(unit.petId and "data/pet/exp" or "data/warrior/warrior_lv_exp")
    local total = "total_" .. (unit.petId and growth.petRow(unit).colour_grade or warriorRow(unit).real_grade)
    return function(level) return rows[level] and rows[level][total] end, #rows
end

local function setLevel(player, unit, experience, level)
    if not unit.petId then return growth.set(player, unit, { exp = experience, lv = level }) end
    unit.petExp, unit.petLv = experience, level
    return unit
end

-- Puts it at the beginning of a level.
function growth.reach(player, unit, level) return setLevel(player, unit, levelsOf(unit)(level), level) end

-- Returns whether it has gained anything. At the highest level, by default the last, it stops short of the next.
function growth.train(player, unit, amount, highest)
    local start, last = levelsOf(unit)
    local former, level = unit.petExp or unit.exp, unit.petLv or unit.lv
    local most = highest and highest < last and start(highest + 1) - 1 or start(last)
    local experience = math.max(former, math.min(former + amount, most))
    while level < last and experience >= start(level + 1) do level = level + 1 end
    setLevel(player, unit, experience, level)
    return experience > former
end

return growth
