local Activity = {}

function Activity.getSpecial() return { isOpen = false, activityId = 0 } end

function Activity.getLoginAward(player) return { loginAward = { loginTimes = player.daysPlayed, loginAward = 0 } } end

return Activity
