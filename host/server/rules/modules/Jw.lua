-- Runes, which warriors wear. The game changes its own record of a rune, so no answer tells it.
local lists = require "lists"
local pay = require "pay"
local refuse = require "refuse"
local tables = require "tables"

local Jw = {}

local function find(player, id) return lists.find(player.jws, "id", id) or refuse "badRequest" end

local function costsOf(type, level)
    for _, row in ipairs(tables.rows("data/jiwuxitong/jiwu_up")) do
        if row.type == type and row.level == level then
            return { coins = row.price, items = { [row.material] = row.count } }
        end
    end
end

-- A rune that rises comes off its wearer.
function Jw.up(player, a)
    local rune = find(player, a.id)
    local data = pay(player, {}, costsOf(rune.type, rune.lv) or refuse "badRequest")
    rune.lv, rune.wid = rune.lv + 1, 0
    return data
end

-- In place of the one of its type that the warrior wears.
function Jw.equip(player, a)
    local rune = find(player, a.id)
    if not lists.find(player.warriors, "wid", a.wid) then refuse "badRequest" end
    for _, worn in ipairs(player.jws) do
        if worn.wid == a.wid and worn.type == rune.type then worn.wid = 0 end
    end
    rune.wid = a.wid
end

return Jw
