-- The game servers, in the order of the server list. A status is 1 for busy, 2 for new and 3 for under maintenance.
local beginnings = require "beginnings"
local refuse = require "refuse"

local worlds = {
    { id = 1, name = "Spring Valley", status = 2, begin = beginnings.newcomer },
    { id = 2, name = "Elder Peak", status = 1, begin = beginnings.veteran },
}

-- The world whose id stands in the path of a request.
function worlds.enter(path)
    local world = worlds[tonumber(path:match("%d+"))] or refuse "unknownAction"
    if world.status == 3 then refuse "maintenance" end
    return world
end

return worlds
