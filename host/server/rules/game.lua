-- The game server. An action is the function of its name in the file of its module, modules/<Module>.lua. It takes
-- the player, whom it may change, and the request's parameters; it returns the answer's data and, after a battle,
-- the record.
local arena = require "arena"
local guildWar = require "guild_war"
local players = require "players"
local refuse = require "refuse"

local function findAction(module, action)
    if not module:match("^%w+$") then return end
    local name = "modules." .. module
    local exists = package.loaded[name] or type(package.loaders[2](name)) == "function"
    return exists and require(name)[action]
end

return function(world, account, module, action, parameters)
    local act = findAction(module, action)
    if not act then
        front.complain(("no action %s/%s"):format(module, action))
        refuse "unknownAction"
    end
    local player = players.load(world, account)
    arena.payOut(player)
    guildWar.payOut(player)
    local data, record = act(player, parameters)
    players.save(player)
    -- Whether the fates come before the battle; the game keeps that until it is told otherwise.
    if record then data.isShowFateAnimation = module == "Challenge" end
    return data, record
end
