local beginnings = require "beginnings"
local campaign = require "campaign"
local given = require "given"
local refuse = require "refuse"
local tables = require "tables"
local tell = require "tell"

local Rookie = {}

-- The steps that lead into a battle, and the maps that they are written for.
local mapOfStep = { [1010] = 1001, [1110] = 1002 }

local function nextStep(player)
    for _, row in ipairs(tables.rows("data/rookie/tutorial")) do
        if row.step > player.lastStep then return row.step end
    end
end

-- After a restart the game begins its step anew. One whose battle is won counts as finished, or it would be repeated
-- on the next map.
function Rookie.get(player)
    local step = nextStep(player)
    if mapOfStep[step] and campaign.isWon(player, campaign.map(mapOfStep[step])) then player.lastStep = step end
    return { lastStep = player.lastStep }
end

-- Two steps carry a choice: the first warrior, and the player's name. Only the last step's name can be changed: a game
-- that has not heard the answer asks again, and one that is further behind changes nothing.
function Rookie.finish(player, a)
    local data, step = {}, given.number(a.id)
    if a.wid and #player.warriors == 0 then
        if not tables.row("data/warrior/first_warrior_info", a.wid) then refuse "badRequest" end
        data.warrior, data.formations = beginnings.chooseLeader(player, a.wid), player.formations
    end
    if a.name then
        local name = given.text(a.name, "badName"):match("%S.*")
        if step >= player.lastStep then player.user.name = name end
        tell.user(player, data)
    end
    player.lastStep = math.max(player.lastStep, step)
    return data
end

return Rookie
