-- Other players are hunted for the souls of one's own warriors.
local chance = require "chance"
local fight = require "battle.fight"
local lists = require "lists"
local profiles = require "profiles"
local refuse = require "refuse"
local rewards = require "rewards"
local rivals = require "rivals"
local sides = require "battle.sides"

local Hunt = {}

local huntsADay, soulsADay, battlefield = 10, 3, 3
local success, escaped, defeat = 1, 2, 3
local soulChance, offered = 0.6, 4

local function huntsLeft(player) return huntsADay - (player.today.hunts or 0) end

-- The souls that were taken today, by warrior.
local function takenToday(player)
    player.today.hunted = player.today.hunted or {}
    return player.today.hunted
end

local function checkWarrior(player, wid)
    if not lists.find(player.warriors, "wid", wid) then refuse "badRequest" end
    if (takenToday(player)[tostring(wid)] or 0) >= soulsADay then refuse "noMoreSouls" end
end

function Hunt.get(player) return { hunt = { power = huntsLeft(player), maxPower = huntsADay, protectTs = 0 } } end

-- Others each time. One of them has lost his souls by the time that he is attacked.
function Hunt.targets(player, a)
    checkWarrior(player, a.wid)
    local told = {}
    for _ = 1, offered do
        local rival = rivals.get(math.floor(chance.draw(player) * rivals.count) + 1)
        if not lists.find(told, "uid", rival.user.uid) then
            local row = profiles.brief(rival)
            row.isNpc = 0
            table.insert(told, row)
        end
    end
    player.today.huntersGone = told[#told].uid
    return { huntTargets = told }
end

function Hunt.attack(player, a)
    checkWarrior(player, a.wid)
    if huntsLeft(player) < 1 then refuse "noTimesLeft" end
    local rival = rivals.get(a.tid) or refuse "badRequest"
    if rival.user.uid == player.today.huntersGone then refuse "rivalGone" end
    player.today.hunts = (player.today.hunts or 0) + 1
    local stars, record = fight(player, sides.ofPlayer(player), sides.ofPlayer(rival), battlefield)
    if stars == 0 then return { huntRes = defeat }, record end
    if not chance.hits(player, soulChance) then
        return rewards.give(player, { huntRes = escaped }, rewards.coins, 0, 2000), record
    end
    local taken, wid = takenToday(player), tostring(a.wid)
    taken[wid] = (taken[wid] or 0) + 1
    return rewards.give(player, { huntRes = success }, rewards.soul, a.wid, 1), record
end

return Hunt
