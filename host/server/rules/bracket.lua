-- `local cup = bracket(entrants, seed)` is a knock-out among players, rivals and snapshots, in a number that is a power
-- of two. The same entrants and seed always give the same fights. Whoever changes between the rounds enters by a
-- snapshot.
--
--     cup:match(8, 3)      the third match of the last eight: finalNum, mid, players, winner (1 or 2) and record
--     cup:round(8)         all four of them
--     cup:matchesOf(uid)   the way of one of the players, from his first match on
--
-- With a third parameter the entrants need not be players: `contest(pair, luck)` gives the winner and what is kept as the
-- match's `record`. They are drawn by their `user.lv` and `user.uid` all the same.
--
-- The winner of match `mid` plays in match (mid + 1) / 2 of the next round, on the first side when `mid` is odd.
local chance = require "chance"
local fight = require "battle.fight"
local sides = require "battle.sides"

local Bracket = {}
Bracket.__index = Bracket

local matchesPerCup = 1000

-- The first round pairs the stronger half with the weaker one, so that the best meet late.
local function draw(entrants, seed)
    local stronger, weaker, order = {}, {}, { unpack(entrants) }
    table.sort(order, function(a, b)
        return a.user.lv > b.user.lv or a.user.lv == b.user.lv and a.user.uid < b.user.uid
    end)
    for place, entrant in ipairs(order) do table.insert(place <= #order / 2 and stronger or weaker, entrant) end
    local luck, drawn = chance.seeded(seed * matchesPerCup), {}
    chance.shuffle(luck, stronger)
    chance.shuffle(luck, weaker)
    for place, entrant in ipairs(stronger) do
        table.insert(drawn, entrant)
        table.insert(drawn, #drawn + place % 2, weaker[place])
    end
    return drawn
end

local function duel(players, luck)
    local stars, record = fight(luck, sides.ofPlayer(players[1]), sides.ofPlayer(players[2]))
    return stars > 0 and 1 or 2, record
end

function Bracket:winnerOf(finalNum, mid)
    local match = self:match(finalNum, mid)
    return match.players[match.winner]
end

function Bracket:playersOf(finalNum, mid)
    if finalNum == #self.drawn then return { self.drawn[2 * mid - 1], self.drawn[2 * mid] } end
    return { self:winnerOf(2 * finalNum, 2 * mid - 1), self:winnerOf(2 * finalNum, 2 * mid) }
end

-- Fought when it is first asked for. Nil when there is no such match.
function Bracket:match(finalNum, mid)
    local round = self.rounds[finalNum]
    if not round or type(mid) ~= "number" or mid < 1 or mid > finalNum / 2 or mid % 1 ~= 0 then return end
    if not round[mid] then
        local players = self:playersOf(finalNum, mid)
        local winner, record = self.contest(players, chance.seeded(self.seed * matchesPerCup + finalNum + mid))
        round[mid] = { finalNum = finalNum, mid = mid, players = players, winner = winner, record = record }
    end
    return round[mid]
end

function Bracket:round(finalNum)
    local matches = {}
    for mid = 1, finalNum / 2 do matches[mid] = self:match(finalNum, mid) end
    return matches
end

function Bracket:matchesOf(uid)
    local matches = {}
    for place, entrant in ipairs(self.drawn) do
        if entrant.user.uid == uid then
            local finalNum, mid, winner = #self.drawn, math.ceil(place / 2)
            repeat
                local match = self:match(finalNum, mid)
                table.insert(matches, match)
                winner = match.players[match.winner]
                finalNum, mid = finalNum / 2, math.ceil(mid / 2)
            until winner ~= entrant or finalNum < 2
        end
    end
    return matches
end

return function(entrants, seed, contest)
    local cup = setmetatable({ seed = seed, contest = contest or duel, drawn = draw(entrants, seed), rounds = {} }, Bracket)
    local finalNum = #entrants
    while finalNum > 1 do
        cup.rounds[finalNum], finalNum = {}, finalNum / 2
    end
    return cup
end
