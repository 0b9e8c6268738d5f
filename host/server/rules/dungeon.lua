-- The friends' dungeon. A run is a few battles, fought with one warrior of a friend; wounds last until it ends, which a
-- lost battle and midnight bring about too. Each chapter can be run once a day, and each friend helps once a day.
local chance = require "chance"
local days = require "days"
local fight = require "battle.fight"
local friends = require "friends"
local lists = require "lists"
local owned = require "owned"
local pay = require "pay"
local profiles = require "profiles"
local refuse = require "refuse"
local rewards = require "rewards"
local rivals = require "rivals"
local sides = require "battle.sides"
local tables = require "tables"

local dungeon = {}

-- --- the player's state ---

-- `cleared` holds the chapters that he has won, `run` the one under way.
local function stateOf(player)
    player.dungeon = player.dungeon or { cleared = {} }
    local run = player.dungeon.run
    if run and run.day ~= days.of() then player.dungeon.run = nil end
    return player.dungeon
end

-- `done` holds chapters, `helpers` friends.
local function todayOf(player)
    player.today.dungeon = player.today.dungeon or { done = {}, helpers = {}, resets = 0 }
    return player.today.dungeon
end

local function placeIn(ids, wanted)
    for place, id in ipairs(ids) do
        if id == wanted then return place end
    end
end

local function note(ids, id)
    if not placeIn(ids, id) then table.insert(ids, id) end
end

local function highestCleared(player) return math.max(0, unpack(stateOf(player).cleared)) end

-- --- what friends lend ---

-- The first of the friend's front row and the first of his back row, as strong as the player's own level makes them.
local function lentBy(player, friendId)
    local rival, front, back = rivals.get(friendId), nil, nil
    for _, position in ipairs(rival.formations) do
        local warrior = lists.find(rival.warriors, "wid", position.wid)
        if position.pid % 2 == 1 then front = front or warrior else back = back or warrior end
    end
    for _, warrior in pairs({ front, back }) do
        warrior.lv = player.user.lv * tables.constant("TEAM_LEVEL_MULTIPLIER")
    end
    return front, back
end

local function tellGuest(player, guest)
    if not guest then return end
    local force = profiles.fightOf(sides.ofChosen(player, { { guest = guest, pid = 1 } }))
    return { wid = guest.wid, up = guest.uplv, did = guest.dressId, slv = guest.slv, f = force }
end

-- The members "fw" and "bw" of a friend.
function dungeon.tellLent(player, friendId)
    local front, back = lentBy(player, friendId)
    return tellGuest(player, front), tellGuest(player, back)
end

-- The chapter's place says which of the two comes: every second one is the front warrior's.
local function guestFor(player, chapter, friendId)
    local front, back = lentBy(player, friendId)
    local isForFront = math.floor((chapter["friend's position"] - 1) / 2) % 2 == 1
    return isForFront and front or not isForFront and back or refuse "hisWarriorIsGone"
end

-- --- what the game is told ---

local function tellBand(player, band)
    local told = {}
    for i, fighter in ipairs(sides.ofChosen(player, band)) do
        local place = fighter.chosenAs
        local warrior = place.guest or lists.find(player.warriors, "wid", place.wid)
        told[i] = {
            pos = place.pid, wid = warrior.wid, did = warrior.dressId, lv = warrior.lv, uplv = warrior.uplv,
            hp = fighter.hp, maxHp = fighter.maxHp,
        }
    end
    return told
end

function dungeon.tell(player, data)
    local state, today = stateOf(player), todayOf(player)
    local run = state.run or { chapter = 0, fought = 0, friend = 0, band = {} }
    data.friendDungeon = {
        cd = run.chapter, cr = run.fought, fid = run.friend, warriors = tellBand(player, run.band),
        cList = state.cleared, tc = today.done, ta = today.helpers, rt = today.resets,
    }
    return data
end

-- --- a run ---

-- The chapter, if the player may run it now with that friend.
local function enter(player, a)
    local chapter, today = tables.row("data/friend_dungeon/team_chapter", a.id) or refuse "badRequest", todayOf(player)
    if stateOf(player).run then refuse "badRequest" end
    if chapter.id > highestCleared(player) + 1 then refuse "chapterLocked" end
    if placeIn(today.done, chapter.id) then refuse "noMoreRuns" end
    if not friends.find(player, a.friendId) then refuse "noFriend" end
    if placeIn(today.helpers, a.friendId) then refuse "hasHelpedToday" end
    return chapter
end

local placesOfBand = 7

-- The line-up's upper places, with the guest in the place of whoever stands there.
local function gather(player, chapter, guest)
    local board, band = {}, {}
    for i, position in ipairs(player.formations) do board[i] = position end
    table.sort(board, function(one, other) return one.pid < other.pid end)
    for place = 1, placesOfBand do
        local position = board[place]
        if position.pid == chapter["friend's position"] then
            table.insert(band, { guest = guest, pid = position.pid, health = 1 })
        elseif position.wid ~= 0 then
            table.insert(band, { wid = position.wid, pid = position.pid, health = 1 })
        end
    end
    return band
end

local function begin(player, a)
    local chapter = enter(player, a)
    note(todayOf(player).helpers, a.friendId)
    stateOf(player).run = {
        chapter = chapter.id, fought = 0, friend = a.friendId, day = days.of(),
        band = gather(player, chapter, guestFor(player, chapter, a.friendId)),
    }
    return stateOf(player).run
end

local function reward(player, data, chapter)
    rewards.give(player, data, chapter["reward type"], chapter["reward id"])
    local chances = {}
    for _, row in ipairs(tables.rows("data/friend_dungeon/team_drop")) do
        if row.rewards == chapter.rewards then table.insert(chances, row) end
    end
    local drop = chance.pick(player, chances)
    return rewards.give(player, data, drop.type, drop.id)
end

local function finish(player, chapterId)
    stateOf(player).run = nil
    note(todayOf(player).done, chapterId)
end

-- --- items ---

local itemOf = { r = 9093, h = 9094, e = 9095 }
local gainOfEnhanced = 1.4

-- `buff` names the position and the items that its warrior gets. The game takes them off by itself.
local function use(player, place, buff)
    for key, item in pairs(itemOf) do
        if buff[key] then
            if owned.countItems(player, item) == 0 then refuse "tooFewItems" end
            owned.changeItems(player, item, -1)
        end
    end
    if buff.r and place.health == 0 then place.health = tables.constant("TEAM_REVIVAL_PERCENT") / 100 end
    if buff.h and place.health > 0 then
        place.health = math.min(1, place.health + tables.constant("TEAM_RECOVER_PERCENT") / 100)
    end
end

local function useAll(player, band, buffs)
    local enhanced = {}
    for _, buff in ipairs(type(buffs) == "table" and buffs or {}) do
        local place = lists.find(band, "pid", buff.pos) or refuse "badRequest"
        use(player, place, buff)
        enhanced[place] = buff.e
    end
    return enhanced
end

-- Whoever stands in front gets the better defence.
local function sideOf(player, band, enhanced)
    local side = sides.ofChosen(player, band)
    for _, fighter in ipairs(side) do
        if enhanced[fighter.chosenAs] then
            local quality = fighter.chosenAs.pid % 2 == 1 and "defence" or "attack"
            fighter[quality] = fighter[quality] * gainOfEnhanced
        end
    end
    return side
end

-- --- the game's actions ---

-- How far each chapter is beyond the one before, by the player's own level.
local harderEach = 0.1

local function battlesOf(chapter)
    local battles = {}
    for _, battle in ipairs(tables.rows("data/friend_dungeon/team_battle")) do
        if battle.chapter == chapter.id then table.insert(battles, battle) end
    end
    return battles
end

-- The next battle of the run, or the first of a new one.
function dungeon.fight(player, a)
    local run = stateOf(player).run or begin(player, a)
    if run.chapter ~= a.id then refuse "badRequest" end
    local chapter = tables.row("data/friend_dungeon/team_chapter", run.chapter)
    local battles = battlesOf(chapter)
    local battle = battles[run.fought + 1]
    local foes = sides.ofMonsters {
        leader = battle.leader, follower = battles[1].leader, isBoss = battle == battles[#battles],
        level = math.ceil(player.user.lv * (1 + harderEach * chapter.id)),
    }
    local enhanced = useAll(player, run.band, a.buffs)
    local stars, record = fight(player, sideOf(player, run.band, enhanced), foes, battle.scene)
    run.fought = run.fought + 1

    local data = {}
    if stars == 0 then
        finish(player, chapter.id)
    elseif run.fought == #battles then
        finish(player, chapter.id)
        note(stateOf(player).cleared, chapter.id)
        reward(player, data, chapter)
    end
    return dungeon.tell(player, data), record
end

function dungeon.sweep(player, a)
    local chapter = enter(player, a)
    if chapter["swept after"] > highestCleared(player) then refuse "badRequest" end
    note(todayOf(player).helpers, a.friendId)
    finish(player, chapter.id)
    return dungeon.tell(player, reward(player, {}, chapter))
end

-- Lets the player run a chapter once more today.
function dungeon.reset(player, a)
    local today = todayOf(player)
    local place = placeIn(today.done, a.id) or refuse "badRequest"
    if today.resets >= tables.row("data/user/vips", math.max(1, player.user.vip))["team resets"] then refuse "noMoreRuns" end
    local data = pay(player, {}, { points = tables.constant("TEAM_RESET_COST") })
    table.remove(today.done, place)
    today.resets = today.resets + 1
    return data
end

return dungeon
