-- A player's luck. Its state is saved with him, so the same play always takes the same course.
local chance = {}

local modulus = 2147483647

-- What everybody must see alike goes by a luck of its own, in the place of a player.
function chance.seeded(seed) return { luck = seed * 48271 % (modulus - 1) + 1 } end

-- Between 0 and 1.
function chance.draw(player)
    player.luck = (player.luck or 20231114) * 16807 % modulus
    return player.luck / modulus
end

function chance.hits(player, probability) return chance.draw(player) < probability end

function chance.pick(player, list) return list[math.floor(chance.draw(player) * #list) + 1] end

-- The list in another order.
function chance.shuffle(player, list)
    for last = #list, 2, -1 do
        local place = math.floor(chance.draw(player) * last) + 1
        list[place], list[last] = list[last], list[place]
    end
    return list
end

return chance
