-- The member "user" of an answer. The game reads it first, and then adds rewards and the award for a new level on
-- its own: it must hold the amounts without them.
local lists = require "lists"

local tell = {}

local addedByGame = setmetatable({}, { __mode = "k" })

function tell.user(player, data)
    data.user = lists.copy(player.user)
    for member, amount in pairs(addedByGame[data] or {}) do
        data.user[member] = math.max(0, data.user[member] - amount)
    end
    return data
end

-- Adds to "coin", "point" or "pow" what the game will add too when it gets this answer.
function tell.addOnBothSides(player, data, member, amount)
    player.user[member] = player.user[member] + amount
    local added = addedByGame[data] or {}
    added[member] = (added[member] or 0) + amount
    addedByGame[data] = added
end

return tell
