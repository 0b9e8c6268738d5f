-- Power and endurance, which come back a point at a time up to the limit of the player's level.
local tables = require "tables"

local stamina = {}

local kinds = {
    pow = { since = "up_ts", limit = "power limit", extra = "powerPillCost", interval = "USER_POWER_REFRESH_INTERVAL" },
    endurance = {
        since = "endu_up_ts", limit = "endurance limit", extra = "enduPillCost", interval = "ENDUR_REFRESH_INTERVAL",
    },
}

local function limitOf(user, kind) return tables.row("data/user/user_lv_exp", user.lv)[kind.limit] + user[kind.extra] end

-- Runs before every action.
function stamina.recover(player)
    local user, now = player.user, front.time()
    for member, kind in pairs(kinds) do
        local interval = tables.constant(kind.interval)
        local due = math.max(0, math.floor((now - user[kind.since]) / interval))
        local missing = math.max(0, limitOf(user, kind) - user[member])
        user[member] = user[member] + math.min(due, missing)
        user[kind.since] = due >= missing and now or user[kind.since] + due * interval
    end
end

function stamina.refill(player)
    local user = player.user
    for member, kind in pairs(kinds) do user[member] = math.max(user[member], limitOf(user, kind)) end
end

return stamina
