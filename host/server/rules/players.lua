-- An account has one player in each world.
local days = require "days"
local lists = require "lists"
local saved = require "saved"
local stamina = require "stamina"
local tables = require "tables"

local players = {}

local function fileOf(world, number) return ("players/%d-%d"):format(world, number) end

-- The game opens the positions by the player's level; it only has to be told which is the leader's.
local function emptyLineUp()
    local positions = {}
    for id, row in ipairs(tables.rows("data/formation/formation_unlock")) do
        positions[id] = { id = id, pid = row.position, wid = 0, petid = 0, pstatus = id == 1 and 2 or 0 }
    end
    return positions
end

-- Each position holds a place of the board, also when the table has got others since.
local function fitToBoard(positions)
    local board = tables.rows("data/formation/formation_unlock")
    for _, row in ipairs(board) do
        if not lists.find(positions, "pid", row.position) then
            for id, position in ipairs(positions) do position.pid = board[id].position end
            return
        end
    end
end

-- Somebody who owns nothing yet.
function players.blank(user)
    return {
        lastId = 100, user = user, formations = emptyLineUp(),
        warriors = {}, pets = {}, souls = {}, dresses = {}, items = {}, equips = {}, jws = {}, alchemyPills = {},
        privileges = {}, chiNum = 0, arenaScore = 0, ling = 0,
    }
end

local function create(world, number)
    local now = front.time()
    local player = players.blank {
        uid = world.id * 100000 + number, pid = tostring(number), name = "Wanderer " .. number, lv = 1, exp = 0,
        coin = 0, point = 0, pow = 0, endurance = 0, up_ts = now, endu_up_ts = now, powerPillCost = 0,
        enduPillCost = 0, pow_times = 0, vip = 0, vip_bag = 0, tamount = 0, charged = false, monthcard = false,
        mid = tables.rows("data/explore/map")[1].map, lastRush = 0, reg_ts = now,
    }
    player.world, player.account, player.lastStep, player.daysPlayed = world.id, number, 0, 0
    world.begin(player)
    stamina.refill(player)
    return player
end

-- The player as he is now: rested, and in the present day.
function players.load(world, number)
    local player = saved.read(fileOf(world.id, number)) or create(world, number)
    fitToBoard(player.formations)
    days.turn(player)
    stamina.recover(player)
    return player
end

function players.save(player) saved.write(fileOf(player.world, player.account), player) end

return players
