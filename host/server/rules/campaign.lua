-- How far a player has come in the campaign. A map or a chapter is its row of the tables.
local days = require "days"
local lists = require "lists"
local tables = require "tables"

local campaign = {}

campaign.fullStars = 3

-- The activity is always on, for some days more.
local activityId, activityDays = 1, 7

function campaign.maps() return tables.rows("data/explore/map") end

function campaign.elites() return tables.rows("data/elitemap/elitemap") end

function campaign.map(mid) return tables.row("data/explore/map", mid) or tables.row("data/elitemap/elitemap", mid) end

function campaign.isElite(map) return tables.row("data/elitemap/elitemap", map.map) ~= nil end

function campaign.chapter(cid) return tables.row("data/explore/chapter", cid) end

function campaign.mapsOf(cid)
    local maps = {}
    for _, map in ipairs(campaign.maps()) do
        if map.chapter == cid then table.insert(maps, map) end
    end
    return maps
end

-- --- what is remembered ---

local function entry(owner, list, key, fresh)
    return lists.find(owner[list] or {}, key, fresh[key]) or lists.add(owner, list, fresh)
end

function campaign.progress(player, map)
    return entry(player, "maps", "mid", { mid = map.map, score = 0, times = 0, lastBattleTs = 0 })
end

-- Its "times" are the explorations of today.
function campaign.today(player, map) return entry(player.today, "maps", "mid", { mid = map.map, times = 0 }) end

function campaign.standing(player, cid)
    return entry(player, "chapters", "cid", { cid = cid, pres = 0, af = 0, grade_award = false })
end

-- --- what follows from it ---

function campaign.isWon(player, map) return campaign.progress(player, map).score > 0 end

function campaign.isCleared(player, cid)
    local maps = campaign.mapsOf(cid)
    return #maps > 0 and campaign.isWon(player, maps[#maps])
end

-- A map opens when the one before is won; an elite map also needs its chapter cleared.
function campaign.isOpen(player, map)
    local before = campaign.map(map.map - 1)
    if before and not campaign.isWon(player, before) then return false end
    return not campaign.isElite(map) or campaign.isCleared(player, map.chapter)
end

function campaign.countPerfect(player, cid)
    local count = 0
    for _, map in ipairs(campaign.mapsOf(cid)) do
        if campaign.progress(player, map).score == campaign.fullStars then count = count + 1 end
    end
    return count
end

function campaign.maxPrestige(player, cid)
    local vip, roundingSlack = tables.row("data/user/vips", player.user.vip), 0.001
    return math.floor(campaign.chapter(cid).prestige * (vip and vip["prestige ratio"] or 1) + roundingSlack)
end

-- The activity's last map, and the furthest of its maps that is won or else the first.
function campaign.activityMaps(player)
    local last, reached
    for _, map in ipairs(campaign.maps()) do
        if campaign.chapter(map.chapter).activity == activityId then
            last, reached = map, (not reached or campaign.isWon(player, map)) and map or reached
        end
    end
    return last, reached
end

-- Wins every map up to that one, some of the later ones short of a star, and the elite maps of the chapters cleared.
function campaign.winUpTo(player, mid)
    local function win(map, stars)
        local progress = campaign.progress(player, map)
        progress.score, progress.times = stars, map.steps
    end
    for _, map in ipairs(campaign.maps()) do
        if map.map <= mid then win(map, map.chapter > 1 and map.map % 3 == 0 and 2 or campaign.fullStars) end
    end
    for _, map in ipairs(campaign.elites()) do
        if campaign.isCleared(player, map.chapter) then
            win(map, campaign.fullStars)
            campaign.standing(player, map.chapter).pres = campaign.maxPrestige(player, map.chapter)
        end
    end
    player.user.mid = mid
end

-- --- as the game is told ---

function campaign.tellMap(player, map)
    local told = lists.copy(campaign.progress(player, map))
    told.todayTimes = campaign.today(player, map).times
    return told
end

function campaign.tellChapter(player, cid)
    local told = lists.copy(campaign.standing(player, cid))
    told.great_num = campaign.countPerfect(player, cid)
    return told
end

function campaign.tellActivity(player)
    local _, reached = campaign.activityMaps(player)
    local today = days.startOfToday()
    return {
        exploreActivityId = activityId, activityMid = reached.map, isGetAward = player.hasActivityAward and 1 or 0,
        startTs = today, endTs = today + activityDays * days.length,
    }
end

return campaign
