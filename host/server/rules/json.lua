-- JSON as the game's server writes it: an empty table is a list, and members stand in the order of their names.
local cjson = require "cjson"

local json = {}

function json.encode(value)
    if type(value) ~= "table" then return cjson.encode(value) end
    local parts = {}
    if #value > 0 or next(value) == nil then
        for i, element in ipairs(value) do parts[i] = json.encode(element) end
        return "[" .. table.concat(parts, ",") .. "]"
    end
    for name, member in pairs(value) do
        parts[#parts + 1] = cjson.encode(tostring(name)) .. ":" .. json.encode(member)
    end
    table.sort(parts)
    return "{" .. table.concat(parts, ",") .. "}"
end

-- The table that a text stands for; nil for anything else.
function json.decode(text)
    local read, value = pcall(cjson.decode, text)
    return read and type(value) == "table" and value or nil
end

return json
