-- The experience and levels of the player and his warriors.
local growth = require "growth"
local lists = require "lists"
local stamina = require "stamina"
local tables = require "tables"
local tell = require "tell"

local experience = {}

function experience.totalFor(level) return tables.row("data/user/user_lv_exp", level)["total experience"] end

-- A new level fills power and endurance; of several at once only the last brings its award. Where the game adds the
-- experience on its own, as after a battle, let this write to a table that is thrown away.
function experience.gain(player, data, amount)
    local user, highest = player.user, tables.constant("USER_LEVEL_MAX")
    local former = user.lv
    if former >= highest then return data end
    user.exp = user.exp + amount
    while user.lv < highest and user.exp >= experience.totalFor(user.lv + 1) do user.lv = user.lv + 1 end
    if user.lv > former then
        local award = tables.row("data/user/user_up_award", user.lv)
        tell.addOnBothSides(player, data, "coin", award.coins)
        tell.addOnBothSides(player, data, "point", award.points)
        stamina.refill(player)
    end
    return tell.user(player, data)
end

-- The amount, cut to what the game can add on its own: it rises one level at a time.
function experience.atMostOneLevel(player, amount)
    local user = player.user
    if user.lv + 2 > tables.constant("USER_LEVEL_MAX") then return amount end
    return math.min(amount, experience.totalFor(user.lv + 2) - user.exp - 1)
end

-- Gives each warrior of the line-up that much, as the game does after a battle.
function experience.trainLineUp(player, amount)
    for _, position in ipairs(player.formations) do
        local warrior = lists.find(player.warriors, "wid", position.wid)
        if warrior then growth.train(player, warrior, amount) end
    end
end

return experience
