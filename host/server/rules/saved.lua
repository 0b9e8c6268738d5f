-- What the servers remember: JSON files in the data folder, each replaced whole. Keys come back as texts, so
-- what is kept by number is kept in a list.
local json = require "json"

local saved = {}

-- Nil when there is no such file. A damaged one is a fault, so that nothing is written over it.
function saved.read(name)
    local text = front.readSaved(name .. ".json")
    return text and assert(json.decode(text), name .. ".json is damaged")
end

function saved.write(name, value)
    assert(front.save(name .. ".json", json.encode(value)), name .. ".json cannot be written")
end

return saved
