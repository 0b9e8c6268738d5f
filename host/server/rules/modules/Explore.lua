-- The campaign. A pass of a map is some walks and then its battle. The game works out for itself what a step costs and
-- brings in power, experience and coins, so those answers must not tell it the player's new amounts.
local campaign = require "campaign"
local chance = require "chance"
local encounters = require "encounters"
local experience = require "experience"
local fight = require "battle.fight"
local lists = require "lists"
local offers = require "offers"
local pay = require "pay"
local refuse = require "refuse"
local rewards = require "rewards"
local sides = require "battle.sides"
local tables = require "tables"
local tasks = require "tasks"
local tell = require "tell"

local Explore = {}

local bossStyle, lootChance, allStarsPower, activityPoints = 2, 0.5, 20, 100
-- On a map that is this long, the step of this number is an ambush.
local longMap, ambushStep = 5, 3

local function openMap(player, mid)
    local map = campaign.map(mid)
    return map and campaign.isOpen(player, map) and map or refuse "badRequest"
end

local function knownChapter(cid) return campaign.chapter(cid) and cid or refuse "badRequest" end

-- --- lists ---

function Explore.getC(player)
    local chapters = {}
    for _, map in ipairs(campaign.maps()) do
        if campaign.isOpen(player, map) and not lists.find(chapters, "cid", map.chapter) then
            table.insert(chapters, campaign.tellChapter(player, map.chapter))
        end
    end
    return { chapters = chapters }
end

-- The maps that were set foot on; the game opens the next one.
function Explore.get(player, a)
    local maps = {}
    for _, map in ipairs(campaign.mapsOf(knownChapter(a.cid))) do
        if campaign.progress(player, map).times > 0 then table.insert(maps, campaign.tellMap(player, map)) end
    end
    return { explores = maps }
end

function Explore.getHero(player)
    local maps = {}
    for _, map in ipairs(campaign.elites()) do
        if campaign.isOpen(player, map) then table.insert(maps, campaign.tellMap(player, map)) end
    end
    return { explores = maps }
end

-- --- steps ---

local function timesLeft(player, map) return map["times a day"] - campaign.today(player, map).times end

local function nextStep(player, map) return campaign.progress(player, map).times % map.steps + 1 end

local function payForStep(player, map)
    if timesLeft(player, map) <= 0 then refuse "noTimesLeft" end
    pay(player, {}, { power = map.power })
    local today = campaign.today(player, map)
    today.times = today.times + 1
end

local function advance(player, map)
    local progress, standing = campaign.progress(player, map), campaign.standing(player, map.chapter)
    progress.times = progress.times + 1
    if campaign.isElite(map) then return end
    standing.pres = math.min(standing.pres + map.power, campaign.maxPrestige(player, map.chapter))
end

-- What that many steps bring, and how the map and its chapter stand then.
local function earn(player, map, steps)
    local power, level = map.power * steps, map["suggested level"]
    local result = campaign.tellMap(player, map)
    result.pres = campaign.standing(player, map.chapter).pres
    result.great_num = campaign.countPerfect(player, map.chapter)
    result.exp = experience.atMostOneLevel(player, power * (12 + player.user.lv))
    result.wExp = power * (16 + 2 * level)
    result.coin = map.coins and map.coins * steps or power * (40 + 10 * level)
    player.user.coin = player.user.coin + result.coin
    experience.gain(player, {}, result.exp)
    experience.trainLineUp(player, result.wExp)
    return result
end

-- The first victory brings all that the map shows, later ones each thing by chance.
local function loot(player, data, map, isFirst)
    local nextId = tostring(map["reward ids"]):gmatch("%d+")
    for kind in tostring(map["reward types"]):gmatch("%d+") do
        local id = tonumber(nextId())
        if isFirst or chance.hits(player, lootChance) then rewards.give(player, data, tonumber(kind), id) end
    end
    if isFirst and map.points then rewards.give(player, data, rewards.points, nil, map.points) end
end

local function countVictory(player, data, map)
    tasks.count(player, data, "victories")
    if campaign.isElite(map) then tasks.count(player, data, "eliteVictories") end
end

local function conquer(player, data, map, stars)
    local user, progress = player.user, campaign.progress(player, map)
    loot(player, data, map, progress.score == 0)
    countVictory(player, data, map)
    progress.score = math.max(progress.score, stars)
    if campaign.isElite(map) or campaign.chapter(map.chapter).activity ~= 0 then return end
    user.mid = math.max(user.mid, map.map)
    -- Clearing a chapter earns the right to sweep.
    local sweepingVip = tables.constant("PVE_RUSH_MIN_VIPLEV")
    if user.vip < sweepingVip and campaign.isCleared(player, map.chapter) then
        rewards.give(player, data, rewards.vip, nil, sweepingVip)
    end
end

-- Only the last battle opens with the map's dialog.
local function fightOn(player, map, isLast)
    local others = map["enemy of other steps"]
    local band = sides.ofMonsters {
        leader = isLast and map.boss or others, follower = others, level = map["suggested level"],
        isBoss = isLast and map.style == bossStyle,
    }
    campaign.progress(player, map).lastBattleTs = front.time()
    return fight(player, sides.ofPlayer(player), band, map.chapter, isLast and map.map or nil)
end

-- A lost battle costs its power, brings nothing, and is to be fought again.
function Explore.exec(player, a)
    local map = openMap(player, a.mid)
    payForStep(player, map)
    local step = nextStep(player, map)
    local isLast = step == map.steps
    local isBattle = isLast or map.steps >= longMap and step == ambushStep
    local data, stars, record = {}, 0, ""
    if isBattle then
        stars, record = fightOn(player, map, isLast)
    elseif campaign.isWon(player, campaign.maps()[1]) then
        -- On the first road there is only the guide.
        data.wonder = encounters.walk(player)
    end
    local isLost = isBattle and stars == 0
    if not isLost then advance(player, map) end
    if isLast and not isLost then conquer(player, data, map, stars) end
    data.pve = earn(player, map, isLost and 0 or 1)
    data.pve.battle, data.pve.grade = isBattle, stars
    return data, record
end

-- --- sweeps ---

local function coolDownOf(player) return player.user.lastRush + tables.constant("PVE_RUSH_CD_TIME") - front.time() end

-- As many steps as a pass has, or as power and the day allow. Elite maps need no cool-down.
function Explore.rush(player, a)
    local map, user = openMap(player, a.mid), player.user
    if not campaign.isWon(player, map) then refuse "badRequest" end
    local data = { type = a.type }
    if not campaign.isElite(map) then
        if coolDownOf(player) > 0 then refuse "sweptTooLately" end
        user.lastRush = front.time()
        data.user = { lastRush = user.lastRush }
    end
    local steps = math.max(1, math.min(map.steps, timesLeft(player, map), math.floor(user.pow / map.power)))
    for _ = 1, steps do
        payForStep(player, map)
        if nextStep(player, map) == map.steps then
            loot(player, data, map, false)
            countVictory(player, data, map)
        else
            local encounter = encounters.walk(player)
            if encounter then lists.add(data, "wonders", encounter) end
        end
        advance(player, map)
    end
    data.rush = earn(player, map, steps)
    data.rush.grade, data.rush.power = data.rush.score, user.pow
    return data
end

-- A point for each minute begun.
function Explore.clearRushCD(player)
    local price = math.ceil(math.max(0, coolDownOf(player)) / 60)
    player.user.lastRush = 0
    return pay(player, {}, { points = price })
end

function Explore.onceMore(player, a)
    local product = tables.row("data/mall/products", tables.constant("PRODUCT_PVE_EXEC_TIMES"))
    campaign.today(player, openMap(player, a.mid)).times = 0
    return pay(player, { todayTimes = 0 }, { points = offers.priceOf(product) })
end

-- --- awards ---

local function prestigeReward(cid, vip)
    for _, row in ipairs(tables.rows("data/explore/chapter")) do
        if row.chapter == cid and row["reward vip level"] == vip then return row end
    end
end

-- "af" has a bit for each VIP level; levels 0 and 1 share the lowest.
function Explore.cAward(player, a)
    local reward = prestigeReward(a.cid, a.vip) or refuse "badRequest"
    local standing, bit = campaign.standing(player, a.cid), 2 ^ math.max(0, a.vip - 1)
    if math.floor(standing.af / bit) % 2 == 1 then refuse "alreadyTaken" end
    if a.vip > player.user.vip or standing.pres < campaign.maxPrestige(player, a.cid) then refuse "notEarnedYet" end
    standing.af = standing.af + bit
    return rewards.give(player, {}, reward["reward type"], reward["reward id"], reward["reward count"])
end

function Explore.gradeAward(player, a)
    local standing = campaign.standing(player, knownChapter(a.cid))
    if standing.grade_award then refuse "alreadyTaken" end
    if campaign.countPerfect(player, a.cid) < #campaign.mapsOf(a.cid) then refuse "notEarnedYet" end
    standing.grade_award, player.user.pow = true, player.user.pow + allStarsPower
    return tell.user(player, { chapter = campaign.tellChapter(player, a.cid) })
end

function Explore.getExploreActivityAward(player)
    local lastMap = campaign.activityMaps(player)
    if player.hasActivityAward then refuse "alreadyTaken" end
    if not campaign.isWon(player, lastMap) then refuse "notEarnedYet" end
    player.hasActivityAward = true
    return rewards.give(player, {}, rewards.points, nil, activityPoints)
end

return Explore
