-- The calendar of the servers.
local days = {}

days.timezone = "UTC0"
days.length = 86400

-- The number of the day of that time, or of today.
function days.of(time) return math.floor((time or front.time()) / days.length) end

function days.startOfToday() return days.of() * days.length end

-- Runs before every action. What a module keeps in `player.today` is gone on the next day.
function days.turn(player)
    if player.day == days.of() then return end
    player.day, player.today = days.of(), {}
    player.daysPlayed = player.daysPlayed + 1
    player.user.pow_times = 0
end

return days
