local announcements = require "announcements"
local Alchemy = require "modules.Alchemy"
local Card = require "modules.Card"
local Gem = require "modules.Gem"
local GuildBoss = require "modules.GuildBoss"
local SuperWeapon = require "modules.SuperWeapon"
local User = require "modules.User"
local arrays = require "arrays"
local campaign = require "campaign"
local days = require "days"
local destinies = require "destinies"
local festival = require "festival"
local gifts = require "gifts"
local mail = require "mail"
local offers = require "offers"
local places = require "places"
local prizes = require "prizes"
local rivals = require "rivals"
local tasks = require "tasks"
local tell = require "tell"

local System = {}

local toldAsKept = {
    "formations", "warriors", "pets", "souls", "dresses", "items", "equips", "jws", "alchemyPills", "chiNum",
    "potBuffs",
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
        newMail = mail.countNew(player),
        privileges = User.privileges(player).privileges,
        exploreActivity = campaign.tellActivity(player),
        sharedTimes = player.today.shares or 0,
        products = offers.list(),
        riravuFormation = places.tellPartners(player),
        petRiravus = places.supports(player),
        magicArray = arrays.tellUse(player),
        superWeapon = SuperWeapon.tell(player),
        destinies = destinies.of(player),
        alchemy = Alchemy.tell(player),
        gem = Gem.tell(player),
        weeklyActivities = festival.weekly(),
    }
    for _, member in ipairs(toldAsKept) do data[member] = player[member] end
    GuildBoss.opening(data)
    return Card.tell(player, tasks.tell(player, tasks.tellToday(player, tell.user(player, data))))
end

-- What rivals are said to have done: types of data/notice/notice_template.
local feats = {
    { type = 7, name = rivals.nameOf(1), args = 108 },
    { type = 9, name = rivals.nameOf(12), args = { cid = 3, drop = { type = 7, point = 200 } } },
    { type = 7, name = rivals.nameOf(3), args = 103 },
    { type = 6, name = rivals.nameOf(6), args = { times = 100, drop = { type = 6, coin = 5000 } } },
}

-- One feat for the marquee, and another each time, so that tips come between them.
function System.notice(player)
    player.noticesTold = (player.noticesTold or 0) + 1
    return { notices = { feats[(player.noticesTold - 1) % #feats + 1] } }
end

-- Every answer tells the time.
function System.syncTime() end

return System
