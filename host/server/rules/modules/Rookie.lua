local beginnings = require "beginnings"
local given = require "given"
local refuse = require "refuse"
local tables = require "tables"
local tell = require "tell"

local Rookie = {}

function Rookie.get(player) return { lastStep = player.lastStep } end

-- Two steps carry a choice: the first warrior, and the player's name.
function Rookie.finish(player, a)
    local data = {}
    if a.wid and #player.warriors == 0 then
        if not tables.row("data/warrior/first_warrior_info", a.wid) then refuse "badRequest" end
        data.warrior, data.formations = beginnings.chooseLeader(player, a.wid), player.formations
    end
    if a.name then
        player.user.name = given.text(a.name, "badName"):match("%S.*")
        tell.user(player, data)
    end
    player.lastStep = given.number(a.id)
    return data
end

return Rookie
