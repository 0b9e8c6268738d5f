-- The game's own tables. A row has its cells under the names of the header and under the column numbers, from 0;
-- a cell that is a number reads as one, an empty one as nil.
local tables = {}

local function cellsOf(line)
    local cells, column = {}, 0
    for cell in (line .. "\t"):gmatch("([^\t]*)\t") do
        cells[column] = cell ~= "" and (tonumber(cell) or cell) or nil
        column = column + 1
    end
    return cells
end

local function read(name)
    local nextLine = assert(front.readTable(name), "no table " .. name):gmatch("[^\r\n]+")
    local header, rows, byKey = cellsOf(nextLine()), {}, {}
    for line in nextLine do
        local row = cellsOf(line)
        for column, title in pairs(header) do row[title] = row[column] end
        rows[#rows + 1] = row
        if row[0] then byKey[row[0]] = row end
    end
    return { rows = rows, byKey = byKey }
end

local known = setmetatable({}, {
    __index = function(known, name)
        known[name] = read(name)
        return known[name]
    end,
})

function tables.rows(name) return known[name].rows end

-- The row with that first cell, or nil.
function tables.row(name, key) return known[name].byKey[key] end

function tables.constant(key)
    local row = tables.row("data/game/game_config", key)
    return row and row[1] or 0
end

return tables
