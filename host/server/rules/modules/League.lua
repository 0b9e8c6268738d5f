local pay = require "pay"
local rewards = require "rewards"

local League = {}

local enduranceToMarch, coinsForMarch = 20, 6000

function League.march(player)
    return rewards.give(player, pay(player, {}, { endurance = enduranceToMarch }), rewards.coins, 0, coinsForMarch)
end

return League
