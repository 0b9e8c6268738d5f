-- A player's luck. Its state is saved with him, so the same play always takes the same course.
local chance = {}

local modulus = 2147483647

-- Between 0 and 1.
function chance.draw(player)
    player.luck = (player.luck or 20231114) * 16807 % modulus
    return player.luck / modulus
end

function chance.hits(player, probability) return chance.draw(player) < probability end

function chance.pick(player, list) return list[math.floor(chance.draw(player) * #list) + 1] end

return chance
