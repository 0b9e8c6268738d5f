-- Lists of records, as the player's file and the answers hold them.
local lists = {}

-- The first record with that value under the key, and its place.
function lists.find(list, key, value)
    for place, record in ipairs(list) do
        if record[key] == value then return record, place end
    end
end

-- Adds the record to the list of that name in `owner`, which need not have it yet, and returns the record.
function lists.add(owner, name, record)
    owner[name] = owner[name] or {}
    table.insert(owner[name], record)
    return record
end

-- Takes the first record with that value under the key out, and returns it.
function lists.remove(list, key, value)
    local _, place = lists.find(list, key, value)
    return place and table.remove(list, place)
end

-- One level deep.
function lists.copy(record)
    local copy = {}
    for key, value in pairs(record) do copy[key] = value end
    return copy
end

return lists
