-- The player's own experience and level.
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

return experience
