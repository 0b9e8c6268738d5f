-- An account has one player in each world.
local saved = require "saved"

local players = {}

local function fileOf(world, number) return ("players/%d-%d"):format(world, number) end

local function create(world, number)
    return {
        world = world.id,
        account = number,
        user = { uid = world.id * 100000 + number, name = "Wanderer " .. number, lv = world.startLevel },
    }
end

function players.load(world, number) return saved.read(fileOf(world.id, number)) or create(world, number) end

function players.save(player) saved.write(fileOf(player.world, player.account), player) end

return players
