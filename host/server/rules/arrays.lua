-- Battle arrays, which are kept among the equipment. One of them is in use.
local lists = require "lists"
local tables = require "tables"

local arrays = {}

-- What the five slots of an array raise: 1 attack, 2 defence, 3 health.
local slots = { { 2, 2, 1, 3, 3 }, { 1, 1, 2, 3, 3 }, { 1, 1, 1, 2, 3 }, { 1, 2, 2, 2, 3 } }
local qualities = { "attack", "defence", "hp" }

function arrays.rowOf(piece) return tables.row("data/MagicArray/MagicArray", piece.eid) end

-- Gives a new piece what only arrays have.
function arrays.prepare(piece)
    local row = arrays.rowOf(piece)
    if row then piece.m_attrelem, piece.m_attr = slots[row.grade], slots[row.grade][1] end
    return piece
end

function arrays.inUse(player) return lists.find(player.equips, "id", player.arrayInUse) end

-- The member "magicArray" of an answer.
function arrays.tellUse(player) return { magicId = player.arrayInUse or 0, userId = player.user.uid } end

-- Adds to the table of qualities what the array in use gives to each warrior.
function arrays.addTo(bonus, player)
    local piece = arrays.inUse(player)
    if not piece then return end
    local row, sums = arrays.rowOf(piece), { attack = 0, defence = 0, hp = 0 }
    for _, code in ipairs(piece.m_attrelem) do sums[qualities[code]] = sums[qualities[code]] + row[qualities[code]] end
    for quality, sum in pairs(sums) do
        bonus[quality] = bonus[quality] + sum + math.floor(sum * row.growth * (piece.lv - 1))
    end
end

-- What it gives beside that to a warrior with that row: a code and a value for each bonus.
function arrays.bonusesFor(player, warrior)
    local piece, speed, everybody = arrays.inUse(player), 4, 4
    if not piece then return {} end
    local row, bonuses = arrays.rowOf(piece), {}
    if row.speed > 0 then
        bonuses[1] = { code = speed, value = row.speed + math.floor(row["rate growth"] * piece.refining) }
    end
    if row["fate location"] ~= everybody and row["fate location"] ~= warrior.role then return bonuses end
    for number = 1, 12 do
        if lists.find(player.formations, "wid", row["fate warrior " .. number]) and row["fate warrior " .. number] ~= 0 then
            table.insert(bonuses, { code = row["fate bonus"], value = row["fate value"] })
            break
        end
    end
    return bonuses
end

return arrays
