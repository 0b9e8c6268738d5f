local announcements = require "announcements"
local Mail = require "modules.Mail"
local campaign = require "campaign"
local days = require "days"
local gifts = require "gifts"
local offers = require "offers"
local prizes = require "prizes"
local tell = require "tell"

local System = {}

local toldAsKept = {
    "formations", "warriors", "pets", "souls", "dresses", "items", "equips", "jws", "alchemyPills", "chiNum",
}

-- All that the game needs after a login and at the start of a day.
function System.init(player)
    local data = {
        timezone = days.timezone,
        ENABLE_AD = "0",
        award = prizes.state(player),
        signin = gifts.calendar(player),
        onlineGift = gifts.online(player),
        announces = announcements,
        newMail = Mail.getNew(player).newMail,
        exploreActivity = campaign.tellActivity(player),
        products = offers.list(),
    }
    for _, member in ipairs(toldAsKept) do data[member] = player[member] end
    return tell.user(player, data)
end

function System.notice() return { notices = {} } end

-- Every answer tells the time.
function System.syncTime() end

return System
