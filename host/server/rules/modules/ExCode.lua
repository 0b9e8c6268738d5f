local refuse = require "refuse"
local rewards = require "rewards"

local ExCode = {}

-- Each reward is a kind, an id and a count.
local codes = {
    JADEBANNER = { { rewards.points, 0, 100 }, { rewards.item, 2008, 1 } },
    DUMPLINGS = { { rewards.item, 2001, 5 } },
}

function ExCode.exchange(player, a)
    local code = tostring(a.code):upper()
    local gift = codes[code] or refuse "unknownGiftCode"
    player.usedCodes = player.usedCodes or {}
    if player.usedCodes[code] then refuse "alreadyTaken" end
    player.usedCodes[code] = true
    local data = {}
    for _, reward in ipairs(gift) do rewards.give(player, data, unpack(reward)) end
    return data
end

return ExCode
