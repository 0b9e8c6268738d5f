local gifts = require "gifts"
local prizes = require "prizes"
local refuse = require "refuse"
local tables = require "tables"
local tell = require "tell"

local Activity = {}

local pointsForSharing = 10

-- The game shows no popup for this reward, so it is told as the player's new amount.
function Activity.share(player)
    player.today.shares = (player.today.shares or 0) + 1
    if player.today.shares > tables.constant("MAX_SHARE_TIMES") then refuse "badRequest" end
    player.user.point = player.user.point + pointsForSharing
    return tell.user(player, {})
end

function Activity.getSpecial() return { isOpen = false, activityId = 0 } end

function Activity.getLoginAward(player) return { loginAward = { loginTimes = player.daysPlayed, loginAward = 0 } } end

function Activity.getSignIn(player) return { signin = gifts.calendar(player) } end

function Activity.signIn(player) return gifts.signIn(player, { signIn = gifts.calendar(player) }) end

function Activity.onlineGift(player) return gifts.takeOnline(player, { onlineGift = gifts.online(player) }) end

function Activity.getAward(player) return { award = prizes.state(player) } end

function Activity.tLoginAward(player, a) return prizes.draw(player, {}, prizes.forDays, a.d) end

function Activity.lvUpAward(player, a) return prizes.draw(player, {}, prizes.forLevel, a.lv) end

return Activity
