-- What the cup of one server and the cup of all have in common: 64 players and the brackets among them.
local bracket = require "bracket"
local profiles = require "profiles"
local rivals = require "rivals"

local cups = {}

-- A day's fights take their time, so each cup's last bracket is kept.
local latest = {}

-- The bracket of a cup, "Cup" or "CrossCup", on that day. The entry of the player, a snapshot, is in the place of the
-- weakest rival; without one he only watches.
function cups.bracket(cup, day, entry)
    local key = ("%d of %d"):format(day, entry and entry.user.uid or 0)
    if not latest[cup] or latest[cup].key ~= key then
        local entrants = { entry }
        for number = 1, rivals.count - #entrants do table.insert(entrants, rivals.get(number)) end
        latest[cup] = { key = key, bracket = bracket(entrants, cup == "Cup" and 2 * day or 2 * day + 1) }
    end
    return latest[cup].bracket
end

function cups.display(player)
    local brief = profiles.brief(player)
    return { name = brief.name, lv = brief.lv, lid = brief.lid, ldid = brief.ldid }
end

-- A match with what both cups tell of its sides.
function cups.tell(match)
    local one, other = unpack(match.players)
    return {
        finalNum = match.finalNum, mid = match.mid, disp1 = cups.display(one), disp2 = cups.display(other),
        detail1 = profiles.heads(one), detail2 = profiles.heads(other),
    }
end

-- The first side's share of both sides' strength.
function cups.shareOfFirst(match)
    local one, other = profiles.fight(match.players[1]), profiles.fight(match.players[2])
    return one / math.max(1, one + other)
end

return cups
